/*
 * Combines the deletions known to two devices and takes deleted children and sessions out of the
 * record lists. The functions return new lists and leave the given ones as they are; without
 * tombstones the purge hands back the same object.
 */
import { scrubStudentFromClassSession } from '../../club/children/scrub-student.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { makeLists, type RecordLists, type Tombstone } from '../cohort-state.ts';
import { mergeTable } from './merge-table.ts';

/** One entry for each child, the earliest deletion. */
export function mergeTombstones(
  local: readonly Tombstone[],
  incoming: readonly Tombstone[],
): Tombstone[] {
  // On equal times the held entry stays.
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
  // Records without a `student_id` pass the filter. Sessions name children inside, so each one is
  // scrubbed of every deleted child in turn, and this list has to come after the spread to replace
  // the merely filtered one.
  return {
    ...makeLists(list =>
      lists[list].filter(record => !('student_id' in record && gone.has(record.student_id))),
    ),
    class_sessions: lists.class_sessions.map(session => [...gone].reduce(withoutChild, session)),
  };
}

export function withoutSessions(lists: RecordLists, ids: ReadonlySet<string>): RecordLists {
  const class_sessions = lists.class_sessions.filter(session => !ids.has(session.class_session_id));
  return { ...lists, class_sessions };
}

function withoutChild(session: ClassSession, studentId: string): ClassSession {
  // Without a scrubbed copy the session stays as it was.
  return scrubStudentFromClassSession(session, studentId) ?? session;
}
