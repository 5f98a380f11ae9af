import { withField } from '../../../base/fields.ts';
import { hasRunOnItsDay } from '../../model/begun.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { type Cohort, weekOneMonday } from '../../model/club-config.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import { asPlannedInWeek } from './new-session.ts';

export interface ClubSoFar {
  readonly sessions: readonly ClassSession[];
  readonly students: readonly Student[];
}

/** Whether a club that has not met yet may begin with this session, although week 1 is another one. */
export function mayBeFirstDay(
  session: ClassSession,
  { sessions, students }: ClubSoFar,
  today: string,
): boolean {
  const { session_date, week_number, ended_at } = session;
  if (week_number === 1 || ended_at || hasRunOnItsDay(session)) return false;
  const isAnyPlaced = students.some(child => child.last_assessed_at);
  const isAfterAnother = sessions.some(
    other =>
      other.session_date < session_date && (other.session_date >= today || isCheckedIn(other)),
  );
  return !isAnyPlaced && !isAfterAnother;
}

/** The club with week 1 in the week of its first session, which gets the plan of a first day. */
export function withFirstDay<Club extends Pick<Cohort, 'start_date' | 'config'>>(
  club: Club,
  sessions: readonly ClassSession[],
  first: ClassSession,
): { club: Club; sessions: ClassSession[] } {
  const start_date = weekOneMonday(first.session_date);
  const counted = sessions.map(session => {
    if (session.ended_at) return session;
    // Days that fell out before it stay in the list.
    const week_number = Math.max(1, weekNumberOf(session.session_date, start_date));
    const planned =
      session.class_session_id === first.class_session_id
        ? withField(session, 'club_plan', undefined)
        : session;
    if (planned === session && week_number === session.week_number) return session;
    return asPlannedInWeek({ ...planned, week_number }, club.config);
  });
  return { club: { ...club, start_date }, sessions: counted };
}
