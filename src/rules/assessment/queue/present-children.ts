import { compareCodeUnits } from '../../../base/compare.ts';
import { attendanceOfWeek, hasStoppedComing, presentIds } from '../../model/attendance-weeks.ts';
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

type Marks = Pick<ClassSession, 'attendance_records'>;

/** Until somebody is checked in, all who may still come. */
export function expectedChildren(session: Marks, students: readonly Student[]): readonly Student[] {
  return presentIds(session).size > 0
    ? presentChildren(session, students)
    : childrenToCome(students, session);
}

/**
 * The active children who have not stopped coming and are not marked absent beforehand. Where most have stayed away, as
 * in weeks of heavy rain, the whole club may come back.
 */
export function childrenToCome(
  students: readonly Student[],
  session: Marks | null,
): readonly Student[] {
  const active = students.filter(child => child.active);
  const coming = active.filter(child => !hasStoppedComing(child));
  const mayCome = coming.length < active.length / 2 ? active : coming;
  const marks = attendanceOfWeek(session ? [session] : []);
  return mayCome.filter(child => marks.get(child.student_id) !== 'A');
}
