import { mentorIds } from '../../course/buddies/buddy-pairing.ts';
import { type AttendanceSession, checkedInOrAll } from '../../model/attendance-weeks.ts';
import type { Student } from '../../model/student.ts';

/*
 * The mentors read in the Book Circle. The lessons of the later seasons have tasks for it, but many clubs have no
 * mentor yet.
 */

/** One of those checked in is a mentor, or before the check-in anybody who may come. */
export function mayHaveBookCircle(
  students: readonly Student[],
  session: Pick<AttendanceSession, 'attendance_records'> | null,
): boolean {
  return mentorIds(checkedInOrAll(students, session)).size > 0;
}
