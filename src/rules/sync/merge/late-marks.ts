import type { SyncBundle } from '../bundle/sync-bundle.ts';
import type { RecordLists } from '../cohort-state.ts';

/** The incoming lists with the marks and ends that a children's list brings for older sessions of this device. */
export function withLateMarks(
  incoming: RecordLists,
  { late_marks = [] }: Pick<SyncBundle, 'late_marks'>,
  local: Pick<RecordLists, 'class_sessions'>,
): RecordLists {
  const held = new Map(local.class_sessions.map(session => [session.class_session_id, session]));
  // Beside its own details an older session merges like any other: mark by mark.
  const corrected = late_marks.flatMap(({ class_session_id, attendance_records, ...end }) => {
    const session = held.get(class_session_id);
    if (!session) return [];
    const { ended_at, ended_by } = end.ended_at ? end : session;
    return [{ ...session, attendance_records: [...attendance_records], ended_at, ended_by }];
  });
  if (corrected.length === 0) return incoming;
  return { ...incoming, class_sessions: [...incoming.class_sessions, ...corrected] };
}
