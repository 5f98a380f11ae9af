import { localDateOf } from '../../../base/dates.ts';
import { withField } from '../../../base/fields.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import {
  isLiveTeam,
  isTeamNameTaken,
  sortLiveTeams,
  type Team,
  type TeamLogo,
} from '../../model/team.ts';
import { TRACKS, type Track, trackOfGroupCode } from '../../model/tracks.ts';
import { assignToTeam } from './team-members.ts';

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

/**
 * For a class of a level whose first one was deleted or has another level now. Two devices that each make one before
 * they exchange make the same.
 */
export function furtherTeamId(clubId: string, track: Track, teams: readonly Team[]): string {
  const known = new Set(teams.map(({ team_id }) => team_id));
  let number = 2;
  while (known.has(`${defaultTeamId(clubId, track)}-${number}`)) number += 1;
  return `${defaultTeamId(clubId, track)}-${number}`;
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

/** What to write: classes that are new, and children who change class or group. */
export interface TeamChanges {
  teams: Team[];
  students: Student[];
}

/**
 * Keeps classes and groups in step. A child who was never in a class, or whose group is of another level by now, joins
 * the first class of its level. A level that never had a class gets its default one. Whom an adult took out of a class
 * stays out.
 */
export function migrateTeams(
  clubId: string,
  teams: readonly Team[],
  children: readonly Student[],
): TeamChanges {
  const byId = new Map(teams.map(team => [team.team_id, team]));
  const isJoining = (child: Student) => {
    const team = byId.get(child.team_id ?? '');
    if (!team) return child.team_id === undefined;
    const track = trackOfGroupCode(child.current_group);
    return !isLiveTeam(team) || (track !== null && track !== team.level);
  };
  const tracks = new Set(
    children
      .filter(child => child.active && isJoining(child))
      .map(child => trackOfGroupCode(child.current_group)),
  );
  const made = TRACKS.filter(track => tracks.has(track) && !hasHadClass(clubId, track, teams)).map(
    track => defaultTeam(clubId, track, teams, defaultTeamId(clubId, track)),
  );
  const live = sortLiveTeams([...teams, ...made]);

  const students = children.flatMap(child => {
    const track = trackOfGroupCode(child.current_group);
    const team = isJoining(child)
      ? live.find(({ level }) => level === track)
      : byId.get(child.team_id ?? '');
    const settled = team
      ? assignToTeam(child, team, child.group_assigned_at ?? AUTO_TIME)
      : withoutLostClass(child, byId);
    return settled === child ? [] : [settled];
  });
  return { teams: made, students };
}

function hasHadClass(clubId: string, track: Track, teams: readonly Team[]): boolean {
  return teams.some(
    ({ team_id, level }) => level === track || team_id === defaultTeamId(clubId, track),
  );
}

/** It joins the next class of its level. A class that this device hasn't heard of may still come. */
function withoutLostClass(child: Student, teams: ReadonlyMap<string, Team>): Student {
  return teams.has(child.team_id ?? '') ? withField(child, 'team_id', undefined) : child;
}

interface ClubOfDay {
  readonly cohort: Pick<Cohort, 'cohort_id'>;
  readonly teams: readonly Team[];
  readonly students: readonly Student[];
  readonly class_sessions: readonly ClassSession[];
}

/**
 * The same for a club at work. On its first day there are no classes until everybody who is checked in has a level, or
 * the session has ended: till then the board keeps the children to take next side by side.
 */
export function checkClasses(
  { cohort, teams, students, class_sessions }: ClubOfDay,
  now: string,
): TeamChanges {
  const today = localDateOf(now);
  const present = class_sessions
    .filter(({ session_date, ended_at }) => session_date === today && !ended_at)
    .flatMap(session => [...presentIds(session)]);
  const placed = new Set(students.flatMap(child => (child.current_group ? child.student_id : [])));
  const isWaiting = present.some(id => !placed.has(id));
  if (teams.length === 0 && isWaiting) return { teams: [], students: [] };
  return migrateTeams(cohort.cohort_id, teams, students);
}

interface ClassesAndChildren {
  readonly teams: readonly Team[];
  readonly students: readonly Student[];
}

/** For what is printed before a session: whoever moves up is in the new class by then, and the first classes are there. */
export function classesOnDay<Club extends ClassesAndChildren>(
  club: Club,
  { cohort_id }: Pick<ClassSession, 'session_date' | 'cohort_id'>,
): Club {
  const { teams: made, students } = migrateTeams(cohort_id, club.teams, club.students);
  const changed = new Map(students.map(child => [child.student_id, child]));
  return {
    ...club,
    teams: [...club.teams, ...made],
    students: club.students.map(child => changed.get(child.student_id) ?? child),
  };
}

/** The same for a page that may also be about a session of today or before. */
export function classesOnItsDay<Club extends ClassesAndChildren>(
  club: Club,
  session: Pick<ClassSession, 'session_date' | 'cohort_id'> | null | undefined,
  today: string,
): Club {
  return session && session.session_date > today ? classesOnDay(club, session) : club;
}
