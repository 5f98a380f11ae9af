import { compareCodeUnits } from '../../../base/compare.ts';
import { hasStoppedComing, presentIds } from '../../model/attendance-weeks.ts';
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

/** Until the check-in is taken, all active children who have not stopped coming. */
export function expectedChildren(
  session: Pick<ClassSession, 'attendance_records'>,
  students: readonly Student[],
): readonly Student[] {
  return session.attendance_records.length > 0
    ? presentChildren(session, students)
    : childrenToCome(students);
}

/** After weeks in which nobody came, as in heavy rain, that is the whole club. */
export function childrenToCome(students: readonly Student[]): readonly Student[] {
  const active = students.filter(child => child.active);
  const coming = active.filter(child => !hasStoppedComing(child));
  return coming.length > 0 ? coming : active;
}
