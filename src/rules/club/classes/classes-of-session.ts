import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { isLiveTeam, type Team, teamsInSession } from '../../model/team.ts';
import { endOf } from '../../model/used-session.ts';

/** The classes that a session had: one may have been deleted since, and another made. */
export function classesOfSession(teams: readonly Team[], session: ClassSession): Team[] {
  return teamsThen(teams, session).filter(team => isLiveTeam(team) && wasThere(team, session));
}

/** As `teamsInSession`, with the classes that were deleted since. */
export function teamsThen(teams: readonly Team[], session: ClassSession): Team[] {
  return teamsInSession(teams, session).map(team => {
    const { deleted_at, ...live } = team;
    return deleted_at && isOver(session, deleted_at) ? live : team;
  });
}

/** What the plan taught was there, whatever the clock said when it was made. */
function wasThere({ team_id, created_at }: Team, session: ClassSession): boolean {
  if (!isOver(session, created_at)) return true;
  return Object.keys(session.club_plan?.lessons ?? {}).some(key => key.endsWith(`@${team_id}`));
}

/** A session to come is not, even when a clock was a year ahead. */
function isOver(session: ClassSession, at: string): boolean {
  const isHeld = session.ended_at !== undefined || isCheckedIn(session);
  return isHeld && endOf(session) < at;
}
