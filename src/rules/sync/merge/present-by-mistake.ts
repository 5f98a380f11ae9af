import { isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { finishedAt } from '../../assessment/placement/removed-results.ts';
import { mayBePresentByResult } from '../../club/sessions/attendance.ts';
import { checkedInDays } from '../../club/sessions/club-days.ts';
import { namesById } from '../../model/child-names.ts';
import { formatSessionDate } from '../../model/session-label.ts';
import type { MergePreview } from './merge-bundle.ts';
import { takenOutThere } from './taken-out-there.ts';

/**
 * Names the children whose result a phone has taken out, as another child had read. The result has checked them in
 * here, and the phone, which may lack the day's check-in, could not ask about that.
 */
export function presentByMistake({
  local,
  bundle,
  result,
}: Pick<MergePreview, 'local' | 'bundle' | 'result'>): string[] {
  if (!result.ok) return [];
  const { assessments, class_sessions } = result.nextState;
  const stays = assessments.filter(isRealAssessment);
  const names = namesById(local.students);
  // A phone that has the check-in may have corrected it.
  const days = checkedInDays(class_sessions);
  return takenOutThere({ local, bundle }).flatMap(record => {
    const { student_id, assessed_on } = record;
    const isRead = stays.some(
      other => other.student_id === student_id && other.assessed_on === assessed_on,
    );
    const day = days.find(({ session_date }) => session_date === assessed_on);
    const name = names.get(student_id);
    if (isRead || !name || !day) return [];
    if (!mayBePresentByResult(student_id, day, finishedAt(record))) return [];
    const date = formatSessionDate(assessed_on);
    return `${name}’s result of ${date} was taken out on the other device, and ${name} is marked present that day. Was ${name} away? Then correct the check-in.`;
  });
}
