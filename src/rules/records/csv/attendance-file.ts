/*
 * Joins the sessions of a date range to their attendance records and children, and names the
 * columns that print the result. attendanceRows settles which rows exist and in what order; the
 * columns only read a session, record and child that stand together already. A record whose child
 * is no longer known gives no row.
 */
import { clubDays } from '../../club/sessions/club-days.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import { sessionsInOrder } from '../../model/session-order.ts';
import type { Student } from '../../model/student.ts';
import { type DateRange, inDateRange } from '../date-range.ts';
import {
  byCodeOfChild,
  type ChildRow,
  codeColumn,
  NAME_COLUMN,
  withChildren,
} from './child-columns.ts';
import { type ColumnOf, column } from './csv-file.ts';

interface Row extends ChildRow {
  session: ClassSession;
  record: AttendanceRecord;
}

export function attendanceRows(
  sessions: readonly ClassSession[],
  childrenById: ReadonlyMap<string, Student>,
  range: DateRange,
): Row[] {
  const held = sessions.filter(({ session_date }) => inDateRange(session_date, range));
  // The sort runs inside one session, on the new array from withChildren, so the session's own
  // records keep their order.
  return sessionsInOrder(clubDays(held)).flatMap(session =>
    withChildren(session.attendance_records, childrenById)
      .sort(byCodeOfChild)
      .map(({ record, child }) => ({ session, record, child })),
  );
}

export const ATTENDANCE_COLUMNS: readonly ColumnOf<Row>[] = [
  column('week_number', ({ session }) => session.week_number, 'Club week.'),
  column(
    'session_date',
    ({ session }) => session.session_date,
    'Date of the session (YYYY-MM-DD).',
  ),
  column('day', ({ session }) => session.day_kind, 'SAT, FRI or OTHER.'),
  codeColumn(),
  NAME_COLUMN,
  column('status', ({ record }) => record.status, 'P = present, A = absent.'),
];
