import { listText } from '../../../base/figure-text.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { isPlacementForm } from '../../assessment/placement/placement-result.ts';
import { namesById } from '../../model/child-names.ts';
import { bandOf } from '../../model/levels.ts';
import { formatSessionDate } from '../../model/session-label.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';

/**
 * Names the children whom two adults placed on one day, each on a device of their own, with different results. The
 * child may be in the class of the first one by then.
 */
export function placedTwice({ local, bundle }: Pick<MergePreview, 'local' | 'bundle'>): string[] {
  const held = local.assessments.filter(isPlacement);
  const known = new Set(held.map(({ assessment_id }) => assessment_id));
  const names = namesById(local.students);
  const doubled = incomingLists(bundle).assessments.filter(
    record =>
      isPlacement(record) &&
      !known.has(record.assessment_id) &&
      held.some(other => contradicts(record, other)),
  );
  return [...groupedBy(doubled, ({ assessed_on }) => assessed_on)].flatMap(([day, records]) => {
    const ids = new Set(records.map(({ student_id }) => student_id));
    const children = [...ids].flatMap(id => names.get(id) ?? []);
    return children.length > 0 ? textOf(day, children) : [];
  });
}

function textOf(day: string, children: readonly string[]): string {
  const [were, fit] = children.length === 1 ? ['was', 'class fits'] : ['were', 'classes fit'];
  return `${listText(children)} ${were} placed on two devices on ${formatSessionDate(day)}, with different levels. The later result counts: check that the ${fit}.`;
}

function isPlacement(record: Assessment): boolean {
  return isRealAssessment(record) && isPlacementForm(record.form_id);
}

function contradicts(a: Assessment, b: Assessment): boolean {
  const levelOf = ({ computed_result: result }: Assessment) =>
    result && `${result.assigned_level} ${bandOf(result)}`;
  return (
    a.student_id === b.student_id &&
    a.assessed_on === b.assessed_on &&
    a.device_id !== b.device_id &&
    levelOf(a) !== levelOf(b)
  );
}
