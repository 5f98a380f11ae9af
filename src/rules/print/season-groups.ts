import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import { type ClubRecords, childrenInSessions } from '../club/classes/children-in-session.ts';
import { classesOfSession } from '../club/classes/classes-of-session.ts';
import { teamOfStudent, withGroupsOfToday } from '../club/classes/team-members.ts';
import { groupSince } from '../club/move-up/promotions.ts';
import { clubDays } from '../club/sessions/club-days.ts';
import { SESSIONS_PER_SEASON } from '../course/calendar/club-cycles.ts';
import type { ClassSession } from '../model/class-session.ts';
import type { Student } from '../model/student.ts';
import { GROUP_CODE_OF_TRACK, type Track, trackOfGroupCode } from '../model/tracks.ts';
import { countsAsHeld, endOf } from '../model/used-session.ts';
import { sessionsInOrder } from '../records/session-order.ts';

/**
 * The children as what they learned this season names their level: the one in which they were on most of its days.
 * Who has just moved up hasn't had the lessons of the new level, and who has just joined has had none. `startDate` is
 * the club's, on a device that may lack some of the days.
 */
export function withGroupsOfSeason(
  club: ClubRecords,
  today: string,
  startDate?: string,
): Student[] {
  const childrenIn = childrenInSessions(club);
  const held = sessionsInOrder(clubDays(club.sessions)).filter(
    session => session.session_date <= today && countsAsHeld(session),
  );
  const levelsOn = (session: ClassSession) => {
    const classes = classesOfSession(club.teams, session);
    const then = childrenIn(session);
    if (!then.some(child => teamOfStudent(child, classes))) return [];
    return [then.map(child => teamOfStudent(child, classes)?.level ?? levelAt(child, session))];
  };
  const season = startDate ? weeksUpTo(held.at(-1), startDate) : held.slice(-SESSIONS_PER_SEASON);
  const days = season.flatMap(levelsOn);
  const children = withGroupsOfToday(club.students, club.teams);
  if (days.length === 0) return children;
  return children.map((child, i) => {
    const level = mostFrequent(days.map(levels => levels[i]!));
    return { ...child, current_group: level && GROUP_CODE_OF_TRACK[level] };
  });
}

/** The season of a club that met every week: since when each child has its level, every device knows. */
function weeksUpTo(last: ClassSession | undefined, startDate: string): ClassSession[] {
  if (!last) return [];
  const firstDay = dayNumberOf(last.session_date) - 7 * (SESSIONS_PER_SEASON - 1);
  return Array.from({ length: SESSIONS_PER_SEASON }, (_, week) => dateOfDay(firstDay + 7 * week))
    .filter(date => date >= startDate)
    .map(date => ({ ...last, class_session_id: date, session_date: date }));
}

/** Of a child who waits for a class, as the only one of its level may for weeks. */
function levelAt(child: Student, session: ClassSession): Track | null {
  return groupSince(child) <= endOf(session) ? trackOfGroupCode(child.current_group) : null;
}

/** Of two as frequent ones the first: the lessons of the second may have only begun. */
function mostFrequent(levels: readonly (Track | null)[]): Track | null {
  const countOf = (level: Track | null) => levels.filter(other => other === level).length;
  return levels.reduce((most, level) => (countOf(level) > countOf(most) ? level : most));
}
