import { localDateOf } from '../../../base/dates.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { hasFallenOut } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { isLiveTeam, sortLiveTeams, type Team, type TeamLogo } from '../../model/team.ts';
import { TRACKS, type Track, trackOfGroupCode } from '../../model/tracks.ts';
import { mondayToMove } from '../move-up/promotions.ts';
import { isTeamNameTaken } from './team-edits.ts';
import { assignToTeam, teamOfStudent, unassignTeam } from './team-members.ts';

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
 * Keeps classes and groups in step. A club without any class gets one for each track that its
 * active children are on; after that a child's group decides which class it belongs to.
 */
export function migrateTeams(
  clubId: string,
  teams: readonly Team[],
  children: readonly Student[],
): TeamChanges {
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
 * The same for a club at work. An approved move up names the new group at once, but is dated from midnight
 * of the Monday after: until then the child stays in its class, and so on every list. Other changes of group
 * count from the moment they are made.
 */
export function migrateTeamsAt(
  now: string,
  clubId: string,
  teams: readonly Team[],
  children: readonly Student[],
): TeamChanges {
  const today = localDateOf(now)!;
  const isWaiting = (child: Student) =>
    mondayToMove(child, today) !== null && teamOfStudent(child, teams) !== null;
  return migrateTeams(
    clubId,
    teams,
    children.filter(child => !isWaiting(child)),
  );
}

interface ClassesAndChildren {
  readonly teams: readonly Team[];
  readonly students: readonly Student[];
}

/**
 * For what is printed before a session: whoever moves up on the Monday in between is in the new class by then, and the
 * club's first classes are there.
 */
export function classesOnDay<Club extends ClassesAndChildren>(
  club: Club,
  { session_date, cohort_id }: Pick<ClassSession, 'session_date' | 'cohort_id'>,
): Club {
  const noon = `${session_date}T12:00`;
  const { teams: made, students } = migrateTeamsAt(noon, cohort_id, club.teams, club.students);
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

/**
 * On the club's first day each phone makes the first classes from the children it has placed itself. Where
 * the results come together, all children of that day join these classes, or the devices would disagree. Some children
 * may have been placed days before it, and have brought the classes: whoever follows up to that day joins them, too.
 * What an adult has arranged stays: a child taken out of a class, a deleted class, own classes of a level.
 */
export function joinFirstTeams(
  clubId: string,
  teams: readonly Team[],
  children: readonly Student[],
  assessments: readonly Assessment[],
  sessions: readonly FirstSession[],
): TeamChanges {
  const live = sortLiveTeams(teams);
  const firstIds = new Set(TRACKS.map(track => defaultTeamId(clubId, track)));
  const waiting = children.filter(child => child.team_id === undefined && child.group_assigned_at);
  if (waiting.length === 0 || !live.some(({ team_id }) => firstIds.has(team_id))) {
    return { teams: [], students: [] };
  }
  const dayOf = readingDays(assessments);
  const firstDay = [firstResultDay(children, assessments, dayOf), firstClubDay(sessions)]
    .sort()
    .at(-1)!;
  const late = waiting.filter(child => {
    const day = dayOf(child.group_assigned_at!);
    return day !== null && day <= firstDay;
  });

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

type DayOf = (time: string) => string | null;
type FirstSession = Pick<ClassSession, 'mode' | 'session_date' | 'attendance_records'>;

/** A child gets its level when its paper sheet is typed in, which may be days after it has read. */
function readingDays(assessments: readonly Assessment[]): DayOf {
  const sheets = assessments.filter(({ source }) => source === 'PAPER');
  const typedIn = new Map(sheets.map(sheet => [sheet.completed_at, sheet.assessed_on]));
  return time => typedIn.get(time) ?? localDateOf(time);
}

/** A child's own date moves on with its level, so the results count too. */
function firstResultDay(
  children: readonly Student[],
  assessments: readonly Assessment[],
  dayOf: DayOf,
): string {
  const results = assessments.filter(record => isRealAssessment(record) && record.computed_result);
  const times = [
    ...children.map(child => child.group_assigned_at),
    ...results.map(({ completed_at, entered_at }) => completed_at ?? entered_at),
  ];
  return times.flatMap(time => (time && dayOf(time)) || []).sort()[0] ?? '';
}

/** A phone may lack it, and then goes by the results. */
function firstClubDay(sessions: readonly FirstSession[]): string {
  const first = sessions.filter(day => day.mode === 'WEEK1_BASELINE' && !hasFallenOut(day));
  return first.map(({ session_date }) => session_date).sort()[0] ?? '';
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
  // Past sessions know by it in which class one who has left was.
  if (!isLiveTeam(team)) return child.active ? unassignTeam(child) : child;
  const track = trackOfGroupCode(child.current_group);
  if (track === null || track === team.level) {
    return assignToTeam(child, team, child.group_assigned_at ?? AUTO_TIME);
  }
  const ofTrack = live.find(({ level }) => level === track);
  return ofTrack ? { ...child, team_id: ofTrack.team_id } : unassignTeam(child);
}
