import { compareCodeUnits } from '../../../base/compare.ts';
import { type AttendanceStatus, attendanceOfWeek } from '../../model/attendance-weeks.ts';
import { hasFallenOut, isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { type AttendanceCounts, childrenOnRoll, countMarks } from './attendance.ts';
import { clubDays } from './club-days.ts';

export interface RegisterRow {
  student: Student;
  /** One status for each session of the week, in their order. */
  bySession: (AttendanceStatus | undefined)[];
  week: AttendanceStatus | undefined;
}

/**
 * Of the sessions of a week, oldest first: every active child and everybody else who was marked. The counts are
 * of active children: of those who joined or came back later, nobody forgot the mark.
 */
export function weekRegister(
  sessions: readonly ClassSession[],
  children: readonly Student[],
): { rows: RegisterRow[]; counts: AttendanceCounts } {
  // Where families have only sent word, the day may still be to come.
  const marked = sessions.filter(day => isCheckedIn(day) || hasFallenOut(day));
  const week = attendanceOfWeek(marked);
  const bySession = sessions.map(session =>
    attendanceOfWeek(marked.includes(session) ? [session] : []),
  );
  const rows = children
    .filter(child => child.active || week.has(child.student_id))
    .sort((a, b) => compareCodeUnits(a.learner_code, b.learner_code))
    .map(student => ({
      student,
      bySession: bySession.map(marks => marks.get(student.student_id)),
      week: week.get(student.student_id),
    }));
  return { rows, counts: countMarks(childrenOnRoll(clubDays(sessions), children), week) };
}
