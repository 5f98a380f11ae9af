import { isBulkMark, isWordSent } from './check-in.ts';
import type { AttendanceRecord } from './class-session.ts';

type Mark = Pick<AttendanceRecord, 'student_id' | 'status'> & { readonly updated_at?: string };

/**
 * The marks of a day for which two devices each made a session. Once present counts as present, and a tick stays wherever
 * it was made. But as within one session, "All present" on one device gives way to an absence marked by name on the other.
 */
export function marksOfDay<M extends Mark>(
  session_date: string,
  sessions: readonly { readonly attendance_records: readonly M[] }[],
): M[] {
  const marks = new Map<string, M>();
  for (const mark of sessions.flatMap(held => held.attendance_records)) {
    const known = marks.get(mark.student_id);
    if (known?.status === mark.status) marks.set(mark.student_id, { ...mark, ...known });
    else if (!known || weightOf(mark, session_date) > weightOf(known, session_date)) {
      marks.set(mark.student_id, mark);
    }
  }
  return [...marks.values()];
}

/** A family's word from before the day says less than a check-in. */
function weightOf({ status, updated_at }: Mark, session_date: string): number {
  const mark = { status, updated_at: updated_at ?? session_date };
  const isSeen = !isBulkMark(mark, { session_date }) && !isWordSent(mark, { session_date });
  return (isSeen ? 2 : 0) + (status === 'P' ? 1 : 0);
}
