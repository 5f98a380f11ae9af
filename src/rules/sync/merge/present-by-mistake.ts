import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { finishedAt, isRemovedResult } from '../../assessment/placement/removed-results.ts';
import { mayBePresentByResult } from '../../club/sessions/attendance.ts';
import { checkedInDays } from '../../club/sessions/club-days.ts';
import { namesById } from '../../model/child-names.ts';
import { formatSessionDate } from '../../model/session-label.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';

/**
 * Names the children whose result a phone has taken out, as another child had read. The result has checked them in
 * here, and the phone, which may lack the day's check-in, could not ask about that.
 */
export function presentByMistake({
  local,
  bundle,
  result,
}: Pick<MergePreview, 'local' | 'bundle' | 'result'>): string[] {
  // The children's list brings the laptop's own check-in along.
  if (bundle.kind === 'ROSTER' || !result.ok) return [];
  const { assessments, class_sessions } = result.nextState;
  const held = new Set(local.assessments.filter(isRealAssessment).map(idOf));
  const stays = assessments.filter(isRealAssessment);
  const names = namesById(local.students);
  // A phone that has the check-in may have corrected it.
  const days = checkedInDays(class_sessions);
  const removed = incomingLists(bundle).assessments.filter(isRemovedResult);
  return removed.flatMap(record => {
    const { student_id, assessed_on } = record;
    const isRead = stays.some(
      other => other.student_id === student_id && other.assessed_on === assessed_on,
    );
    const day = days.find(({ session_date }) => session_date === assessed_on);
    const name = names.get(student_id);
    if (!held.has(idOf(record)) || isRead || !name || !day) return [];
    if (!mayBePresentByResult(student_id, day, finishedAt(record))) return [];
    const date = formatSessionDate(assessed_on);
    return `${name}’s result of ${date} was taken out on the other device, and ${name} is marked present that day. Was ${name} away? Then correct the check-in.`;
  });
}

const idOf = ({ assessment_id }: Assessment) => assessment_id;
