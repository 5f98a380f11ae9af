import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { ClassSession } from '../../model/class-session.ts';

/**
 * A result that names no session, such as one typed in from paper, belongs to that of its day. So does one
 * whose session is gone: a day with two sessions, or one made anew, keeps its results when one is deleted.
 */
export function isResultOf(
  { class_session_id, session_date }: ClassSession,
  record: Pick<Assessment, 'class_session_id' | 'assessed_on'>,
  sessions: readonly ClassSession[],
): boolean {
  const named = record.class_session_id;
  if (named === class_session_id) return true;
  if (record.assessed_on !== session_date) return false;
  return !named || !sessions.some(other => other.class_session_id === named);
}

/**
 * A skill check belongs to the day on which it was done: most name no session, and one that a class note
 * asked for names that of the note.
 */
export function isCheckOf(
  session: ClassSession,
  { session_id, assessed_on }: Pick<SkillCheck, 'session_id' | 'assessed_on'>,
  sessions: readonly ClassSession[],
): boolean {
  if (session.session_date !== assessed_on) return false;
  const namesAnother = sessions.some(
    other => other.class_session_id === session_id && other.session_date === assessed_on,
  );
  return !namesAnother || session_id === session.class_session_id;
}
