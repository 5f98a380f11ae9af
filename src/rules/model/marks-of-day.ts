import type { AttendanceRecord } from './class-session.ts';

type Mark = Pick<AttendanceRecord, 'student_id' | 'status'>;

/**
 * The marks of a day for which two devices each made a session. Once present counts as present, and a tick stays wherever
 * it was made.
 */
export function marksOfDay<M extends Mark>(
  sessions: readonly { readonly attendance_records: readonly M[] }[],
): M[] {
  const marks = new Map<string, M>();
  for (const mark of sessions.flatMap(held => held.attendance_records)) {
    const known = marks.get(mark.student_id);
    if (known?.status === mark.status) marks.set(mark.student_id, { ...mark, ...known });
    else if (known?.status !== 'P') marks.set(mark.student_id, mark);
  }
  return [...marks.values()];
}
