import { compareCodeUnits } from '../../../base/compare.ts';
import { type AttendanceStatus, attendanceOfWeek } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { type AttendanceCounts, countMarks } from './attendance.ts';

export interface RegisterRow {
  student: Student;
  /** One status for each session of the week, in their order. */
  bySession: (AttendanceStatus | undefined)[];
  week: AttendanceStatus | undefined;
}

/** Every active child and everybody else who was marked; the counts are of active children. */
export function weekRegister(
  sessions: readonly ClassSession[],
  children: readonly Student[],
): { rows: RegisterRow[]; counts: AttendanceCounts } {
  const week = attendanceOfWeek(sessions);
  const bySession = sessions.map(session => attendanceOfWeek([session]));
  const rows = children
    .filter(child => child.active || week.has(child.student_id))
    .sort((a, b) => compareCodeUnits(a.learner_code, b.learner_code))
    .map(student => ({
      student,
      bySession: bySession.map(marks => marks.get(student.student_id)),
      week: week.get(student.student_id),
    }));
  return { rows, counts: countMarks(children, week) };
}
