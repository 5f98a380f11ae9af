import { reviewOfDecisions } from '../../club/move-up/promotions.ts';
import {
  heirOfDecisions,
  inheritedDecisions,
  type SessionTombstone,
} from '../../club/sessions/session-deletion.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { RecordLists } from '../cohort-state.ts';
import { withNewerMoves } from './merge-session.ts';

/**
 * The lists without the deleted sessions. A day that fell out may be deleted on a device that hasn't heard of the moves
 * up that were decided on it: the session before takes them over, as it does where they were made. A bundle may lack
 * that one, so it can be among the `others`.
 */
export function withoutSessions(
  lists: RecordLists,
  deletions: readonly SessionTombstone[],
  others: readonly ClassSession[] = [],
): RecordLists {
  const idOf = ({ class_session_id }: Pick<ClassSession, 'class_session_id'>) => class_session_id;
  const gone = new Map(deletions.map(deletion => [idOf(deletion), deletion]));
  const isLeft = (session: ClassSession) => !gone.has(idOf(session));
  const left = new Map(lists.class_sessions.filter(isLeft).map(held => [idOf(held), held]));
  for (const session of lists.class_sessions) {
    if (!gone.get(idOf(session))?.was_unmarked) continue;
    // A check-in of which that device didn't know goes with the day.
    const unmarked = { ...session, attendance_records: [] };
    const unheard = others.filter(other => isLeft(other) && !left.has(idOf(other)));
    const heir = heirWithDecisions(unmarked, [...left.values(), ...unheard]);
    if (heir) left.set(idOf(heir), heir);
  }
  return { ...lists, class_sessions: [...left.values()] };
}

/** The session before, with the decisions on moves up that a day which fell out would take along. */
export function heirWithDecisions(
  deleted: ClassSession,
  others: readonly ClassSession[],
): ClassSession | null {
  const heir = heirOfDecisions(deleted, others);
  if (!heir) return null;
  const decisions = inheritedDecisions(heir, deleted).map(made => ({
    review_date: deleted.session_date,
    ...made,
  }));
  if (decisions.length === 0) return null;
  const huddle_summary = { ...deleted.huddle_summary!, ...reviewOfDecisions(decisions) };
  return withNewerMoves(heir, { ...deleted, huddle_summary });
}
