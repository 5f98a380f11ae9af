import { type ClubRecords, childrenInSessions } from '../../club/classes/children-in-session.ts';
import { teamsThen } from '../../club/classes/classes-of-session.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';

/**
 * The club as a session had it, for what is written down of it later: who has moved up since learned that day's lesson
 * with its former class.
 */
export function classesThen(
  club: Omit<ClubRecords, 'assessments'>,
  session: ClassSession,
): { students: Student[]; teams: Team[] } {
  const students = childrenInSessions({ ...club, assessments: [] })(session);
  return { students: [...students], teams: teamsThen(club.teams, session) };
}
