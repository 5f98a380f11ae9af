import { compareCodeUnits } from '../../../base/compare.ts';
import { attendanceOfWeek, presentIds } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { type PhonicsTeam, phonicsTeamOf } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';

/** The active children who are marked present, by learner code. */
export function presentChildren(
  session: Pick<ClassSession, 'attendance_records'>,
  students: readonly Student[],
  team: PhonicsTeam | 'ALL' = 'ALL',
): Student[] {
  const present = presentIds(session);
  return students
    .filter(child => child.active && present.has(child.student_id))
    .filter(child => team === 'ALL' || phonicsTeamOf(child.current_group) === team)
    .sort((a, b) => compareCodeUnits(a.learner_code, b.learner_code));
}

/** Until somebody is checked in, all who may still come. Of a child who is new on a phone only that phone knows. */
export function expectedChildren(
  session: Pick<ClassSession, 'attendance_records'>,
  students: readonly Student[],
): readonly Student[] {
  const here = presentChildren(session, students);
  if (here.length > 0) return here;
  const marks = attendanceOfWeek([session]);
  return students.filter(child => child.active && marks.get(child.student_id) !== 'A');
}
