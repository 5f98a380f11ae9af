import { compareCodeUnits } from '../../../base/compare.ts';
import { dayNumberOf } from '../../../base/dates.ts';
import {
  absenceFollowUps,
  attendanceOfWeek,
  type MarkedWeek,
  presentIds,
} from '../../model/attendance-weeks.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import { childrenExpectedOn } from '../../model/childrens-days.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { type PhonicsTeam, phonicsTeamOf } from '../../model/club-constants.ts';
import { RECENT_DAYS } from '../../model/club-weeks.ts';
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

type MarkedDay = Pick<ClassSession, 'session_date' | 'attendance_records'>;

/** Until somebody is checked in, all who may still come. Of a child who is new on a phone only that phone knows. */
export function expectedChildren(
  session: MarkedDay,
  students: readonly Student[],
  sessions: readonly MarkedWeek[],
): readonly Student[] {
  const here = presentChildren(session, students);
  return here.length > 0 ? here : childrenToCome(session, students, sessions);
}

/**
 * The active children of that day who have not stopped coming and are not marked absent beforehand. Where most have stayed away, as
 * in weeks of heavy rain, the whole club may come back. So it may after holidays, for which some have left early.
 */
export function childrenToCome(
  session: MarkedDay,
  students: readonly Student[],
  sessions: readonly MarkedWeek[],
): readonly Student[] {
  const active = childrenExpectedOn(session, students, sessions).filter(child => child.active);
  const away = new Set(absenceFollowUps(active, sessions).map(({ student_id }) => student_id));
  const coming = active.filter(({ student_id }) => !away.has(student_id));
  const mayAllCome = coming.length < active.length / 2 || isAfterHolidays(session, sessions);
  const marks = attendanceOfWeek([session]);
  return (mayAllCome ? active : coming).filter(child => marks.get(child.student_id) !== 'A');
}

/** A day that was only planned may have fallen out. */
function isAfterHolidays(
  { session_date: date }: MarkedDay,
  sessions: readonly MarkedDay[],
): boolean {
  const before = sessions.filter(held => held.session_date < date && isCheckedIn(held));
  const isLongAgo = (held: MarkedDay) =>
    dayNumberOf(date) - dayNumberOf(held.session_date) > RECENT_DAYS;
  return before.length > 0 && before.every(isLongAgo);
}
