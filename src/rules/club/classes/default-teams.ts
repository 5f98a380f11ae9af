import { localDateOf } from '../../../base/dates.ts';
import type { Student } from '../../model/student.ts';
import { isLiveTeam, sortLiveTeams, type Team, type TeamLogo } from '../../model/team.ts';
import { TRACKS, type Track, trackOfGroupCode } from '../../model/tracks.ts';
import { isTeamNameTaken } from './team-edits.ts';
import { assignToTeam, unassignTeam } from './team-members.ts';

const AUTO_TIME = '2000-01-01T00:00:00.000Z';

/** Older than any edit, and the same on every device, so that two devices make equal records. */
export const AUTO_TEAM_STAMP = { updated_at: AUTO_TIME, updated_by_device: 'auto-teams' } as const;

export const DEFAULT_TEAM_NAMES: Readonly<Record<Track, string>> = {
  B1: 'Sunrise',
  B2: 'Comets',
  INT: 'Drummers',
  ADV: 'Bookworms',
};

export const DEFAULT_TEAM_LOGOS: Readonly<Record<Track, Readonly<TeamLogo>>> = {
  B1: { icon: 'sun', color: 'GREEN' },
  B2: { icon: 'star', color: 'BLUE' },
  INT: { icon: 'drum', color: 'AMBER' },
  ADV: { icon: 'book', color: 'PURPLE' },
};

export function defaultTeamId(clubId: string, track: Track): string {
  return `team-${track.toLowerCase()}-${clubId}`;
}

export function defaultTeam(
  clubId: string,
  track: Track,
  teams: readonly Team[],
  fallbackId: string,
): Team {
  const id = defaultTeamId(clubId, track);
  return {
    team_id: teams.some(team => team.team_id === id) ? fallbackId : id,
    cohort_id: clubId,
    name: freeName(DEFAULT_TEAM_NAMES[track], teams),
    level: track,
    logo: { ...DEFAULT_TEAM_LOGOS[track] },
    created_at: AUTO_TIME,
    ...AUTO_TEAM_STAMP,
  };
}

function freeName(name: string, teams: readonly Team[]): string {
  let free = name;
  for (let number = 2; isTeamNameTaken(free, teams); number++) free = `${name} ${number}`;
  return free;
}

/**
 * Keeps classes and groups in step. A club without any class gets one for each track that its
 * active children are on; after that a child's group decides which class it belongs to.
 */
export function migrateTeams(
  clubId: string,
  teams: readonly Team[],
  children: readonly Student[],
): { teams: Team[]; students: Student[] } {
  const made = teams.length === 0 ? firstTeams(clubId, children) : [];
  const all = [...teams, ...made];
  const byId = new Map(all.map(team => [team.team_id, team]));
  const live = sortLiveTeams(all);

  const students = children.flatMap(child => {
    const placed = placeInFirstTeam(child, made);
    const team = placed.team_id ? byId.get(placed.team_id) : undefined;
    const settled = team ? followGroup(placed, team, live) : placed;
    return settled === child ? [] : [settled];
  });
  return { teams: made, students };
}

/**
 * On the club's first day each phone makes the first classes from the children it has placed itself. Where
 * the results come together, all children of that day join these classes, or the devices would disagree.
 * What an adult has arranged stays: a child taken out of a class, a deleted class, own classes of a level.
 */
export function joinFirstTeams(
  clubId: string,
  teams: readonly Team[],
  children: readonly Student[],
): { teams: Team[]; students: Student[] } {
  const live = sortLiveTeams(teams);
  const firstIds = new Set(TRACKS.map(track => defaultTeamId(clubId, track)));
  if (!live.some(({ team_id }) => firstIds.has(team_id))) return { teams: [], students: [] };
  const dayOf = ({ group_assigned_at: at }: Student) => at && localDateOf(at);
  const [firstDay] = children.flatMap(child => dayOf(child) || []).sort();
  const late = children.filter(child => child.team_id === undefined && dayOf(child) === firstDay);

  const known = new Set(teams.map(({ team_id }) => team_id));
  const taken = new Set(live.map(({ level }) => level));
  const made = firstTeams(clubId, late, teams).filter(
    ({ team_id, level }) => !known.has(team_id) && !taken.has(level),
  );
  const first = [...live.filter(({ team_id }) => firstIds.has(team_id)), ...made];
  const students = late.flatMap(child => {
    const placed = placeInFirstTeam(child, first);
    return placed === child ? [] : [placed];
  });
  return { teams: made, students };
}

function firstTeams(
  clubId: string,
  children: readonly Student[],
  teams: readonly Team[] = [],
): Team[] {
  const tracks = new Set(
    children.filter(child => child.active).map(child => trackOfGroupCode(child.current_group)),
  );
  return TRACKS.filter(track => tracks.has(track)).map(track =>
    defaultTeam(clubId, track, teams, defaultTeamId(clubId, track)),
  );
}

function placeInFirstTeam(child: Student, made: readonly Team[]): Student {
  if (child.team_id) return child;
  const track = trackOfGroupCode(child.current_group);
  const team = made.find(({ level }) => level === track);
  return team ? assignToTeam(child, team, child.group_assigned_at ?? AUTO_TIME) : child;
}

function followGroup(child: Student, team: Team, live: readonly Team[]): Student {
  if (!isLiveTeam(team)) return unassignTeam(child);
  const track = trackOfGroupCode(child.current_group);
  if (track === null || track === team.level) {
    return assignToTeam(child, team, child.group_assigned_at ?? AUTO_TIME);
  }
  const ofTrack = live.find(({ level }) => level === track);
  return ofTrack ? { ...child, team_id: ofTrack.team_id } : unassignTeam(child);
}
