import { scrubStudentFromClassSession } from '../../club/children/scrub-student.ts';
import type { SessionTombstone } from '../../club/sessions/session-deletion.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { makeLists, type RecordLists, type Tombstone } from '../cohort-state.ts';
import { heirWithDecisions } from './inherited-moves.ts';
import { mergeTable } from './merge-table.ts';

/** One entry for each child, the earliest deletion. */
export function mergeTombstones(
  local: readonly Tombstone[],
  incoming: readonly Tombstone[],
): Tombstone[] {
  const earlier = (held: Tombstone, other: Tombstone) =>
    Date.parse(other.deleted_at) < Date.parse(held.deleted_at) ? other : held;
  return mergeTable([], [...local, ...incoming], child => child.student_id, earlier).merged;
}

/** The lists without the deleted children, their records and their traces in sessions. */
export function purgeTombstonedChildren(
  lists: RecordLists,
  tombstones: readonly Tombstone[],
): RecordLists {
  if (tombstones.length === 0) return lists;
  const gone = new Set(tombstones.map(child => child.student_id));
  return {
    ...makeLists(list =>
      lists[list].filter(record => !('student_id' in record && gone.has(record.student_id))),
    ),
    class_sessions: lists.class_sessions.map(session => [...gone].reduce(withoutChild, session)),
  };
}

/**
 * One device's lists without the deleted sessions. A session may be deleted on a device that hasn't heard of the moves up
 * that were decided on it: the session before takes them over, as it does where they were made. These lists may lack that
 * one, so it can be among the `others`, the sessions of the other device.
 */
export function withoutSessions(
  lists: RecordLists,
  deletions: readonly SessionTombstone[],
  others: readonly ClassSession[],
): RecordLists {
  const idOf = ({ class_session_id }: Pick<ClassSession, 'class_session_id'>) => class_session_id;
  const gone = new Set(deletions.map(idOf));
  const isLeft = (session: ClassSession) => !gone.has(idOf(session));
  const left = new Map(lists.class_sessions.filter(isLeft).map(held => [idOf(held), held]));
  for (const session of lists.class_sessions) {
    if (isLeft(session)) continue;
    const unheard = others.filter(other => isLeft(other) && !left.has(idOf(other)));
    const heir = heirWithDecisions(session, [...left.values(), ...unheard]);
    if (!heir) continue;
    // The check-in of the other device's session is still to be merged.
    left.set(idOf(heir), left.has(idOf(heir)) ? heir : { ...heir, attendance_records: [] });
  }
  return { ...lists, class_sessions: [...left.values()] };
}

function withoutChild(session: ClassSession, studentId: string): ClassSession {
  return scrubStudentFromClassSession(session, studentId) ?? session;
}
