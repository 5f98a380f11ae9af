import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { isRemovedResult } from '../../assessment/placement/removed-results.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';

/** The results that counted here, and that a phone has taken out, as another child had read. */
export function takenOutThere({
  local,
  bundle,
}: Pick<MergePreview, 'local' | 'bundle'>): Assessment[] {
  // With the children's list a phone takes the laptop's own corrections.
  if (bundle.kind === 'ROSTER') return [];
  const held = new Set(
    local.assessments.filter(isRealAssessment).map(({ assessment_id }) => assessment_id),
  );
  return incomingLists(bundle)
    .assessments.filter(isRemovedResult)
    .filter(({ assessment_id }) => held.has(assessment_id));
}
