import { type ClubRecords, childrenInSessions } from '../club/classes/children-in-session.ts';
import { classesOfSession } from '../club/classes/classes-of-session.ts';
import { teamOfStudent, withGroupsOfToday } from '../club/classes/team-members.ts';
import { clubDays } from '../club/sessions/club-days.ts';
import type { Student } from '../model/student.ts';
import { GROUP_CODE_OF_TRACK, type Track } from '../model/tracks.ts';
import { countsAsHeld } from '../model/used-session.ts';
import { sessionsInOrder } from '../records/session-order.ts';

/** A season has twelve lessons, one for each club day. */
const SEASON_DAYS = 12;

/**
 * The children as what they learned this season names their level: the one in which they were on most of its days.
 * Who has just moved up hasn't had the lessons of the new level, and who has just joined has had none.
 */
export function withGroupsOfSeason(club: ClubRecords, today: string): Student[] {
  const childrenIn = childrenInSessions(club);
  const held = clubDays(club.sessions).filter(
    session => session.session_date <= today && countsAsHeld(session),
  );
  const days = sessionsInOrder(held)
    .slice(-SEASON_DAYS)
    .map(session => {
      const teams = classesOfSession(club.teams, session);
      return childrenIn(session).map(child => teamOfStudent(child, teams)?.level ?? null);
    })
    .filter(levels => levels.some(Boolean));
  const children = withGroupsOfToday(club.students, club.teams);
  if (days.length === 0) return children;
  return children.map((child, i) => {
    const level = mostFrequent(days.map(levels => levels[i]!));
    return { ...child, current_group: level && GROUP_CODE_OF_TRACK[level] };
  });
}

/** Of two as frequent ones the first: the lessons of the second may have only begun. */
function mostFrequent(levels: readonly (Track | null)[]): Track | null {
  const countOf = (level: Track | null) => levels.filter(other => other === level).length;
  return levels.reduce((most, level) => (countOf(level) > countOf(most) ? level : most));
}
