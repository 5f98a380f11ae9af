import { listText } from '../../../base/figure-text.ts';
import { latestRealByStudent } from '../../assessment/placement/latest-results.ts';
import { isRegroupedSince } from '../../club/move-up/move-up-advice.ts';
import { namesById } from '../../model/child-names.ts';
import { bandOf } from '../../model/levels.ts';
import { trackOfGroupCode } from '../../model/tracks.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';

/**
 * Names the children whose class was chosen here while only a phone knew their first result, and that speaks for another
 * one. By the times alone the class looks like an adult's answer to the result, so no page asks whether it fits.
 */
export function placedBeforeClass({
  local,
  bundle,
}: Pick<MergePreview, 'local' | 'bundle'>): string[] {
  if (bundle.kind !== 'RESULTS_SUMMARY') return [];
  const results = latestRealByStudent(incomingLists(bundle).assessments);
  const names = namesById(local.students);
  const children = local.students.flatMap(child => {
    const result = results.get(child.student_id);
    if (!result?.computed_result || child.last_assessed_at || !child.active) return [];
    const isFitting = bandOf(result.computed_result) === trackOfGroupCode(child.current_group);
    return isFitting || !isRegroupedSince(child, result) ? [] : names.get(child.student_id)!;
  });
  if (children.length === 0) return [];
  const [were, fit] = children.length === 1 ? ['was', 'class fits'] : ['were', 'classes fit'];
  return [
    `${listText(children)} ${were} placed on another device before a class was chosen here, and the result speaks for another level: check that the ${fit}.`,
  ];
}
