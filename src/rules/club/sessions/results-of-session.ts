import { localDateOf } from '../../../base/dates.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { ClassSession } from '../../model/class-session.ts';

/**
 * A result that names no session, such as one typed in from paper, belongs to that of its day. So does one
 * whose session is gone, and one that names the session which another device made for the same day.
 */
export function isResultOf(
  { class_session_id, session_date }: ClassSession,
  record: Pick<Assessment, 'class_session_id' | 'assessed_on'>,
  sessions: readonly ClassSession[],
): boolean {
  const named = record.class_session_id;
  if (named === class_session_id) return true;
  const other = named && sessions.find(held => held.class_session_id === named);
  return (other ? other.session_date : record.assessed_on) === session_date;
}

/**
 * A skill check belongs to the day on which it was done: most name no session, and one that a class note
 * asked for names that of the note. After a result from a clock that was ahead a check takes that one's date,
 * so as to count as newer; then only its stamp tells the day.
 */
export function isCheckOf(
  { session_date }: Pick<ClassSession, 'session_date'>,
  { assessed_on, updated_at }: Pick<SkillCheck, 'assessed_on' | 'updated_at'>,
): boolean {
  if (session_date === assessed_on) return true;
  return session_date < assessed_on && session_date === localDateOf(updated_at);
}
