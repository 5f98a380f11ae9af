import { compareCodeUnits } from '../../base/compare.ts';
import type { ClassSession } from './class-session.ts';
import { levelNameOf } from './levels.ts';
import { TRACK_NAMES, TRACKS, type Track } from './tracks.ts';
import { endOf } from './used-session.ts';

export const TEAM_LOGO_ICONS = [
  'sun',
  'star',
  'moon',
  'cloud',
  'palm',
  'leaf',
  'flower',
  'book',
  'drum',
  'bird',
  'fish',
  'turtle',
  'butterfly',
  'boat',
  'kite',
  'pot',
] as const;
export type TeamLogoIcon = (typeof TEAM_LOGO_ICONS)[number];

export const TEAM_LOGO_COLORS = ['GREEN', 'BLUE', 'AMBER', 'PURPLE', 'TEAL', 'RED'] as const;
export type TeamLogoColor = (typeof TEAM_LOGO_COLORS)[number];

export interface TeamLogo {
  icon: TeamLogoIcon;
  color: TeamLogoColor;
}

export interface EarlierLevel {
  level: Track;
  until: string;
  /** The last club day that was over by then, also where "End session" was forgotten. */
  last_day?: string;
}

/** A class of the club (table `teams`); a deleted one stays and travels to the other devices. */
export interface Team {
  team_id: string;
  cohort_id: string;
  name: string;
  level: Track;
  /** The levels it had before, the oldest first. Missing in a class that never changed its level. */
  earlier_levels?: readonly EarlierLevel[];
  logo: TeamLogo;
  created_at: string;
  updated_at: string;
  updated_by_device: string;
  deleted_at?: string;
}

export const TRACK_FULL_NAMES = TRACK_NAMES;

export function isLiveTeam(team: Pick<Team, 'deleted_at'>): boolean {
  return team.deleted_at === undefined;
}

/** English order that ignores case and accents. */
export const byTeamName = new Intl.Collator('en', { sensitivity: 'base' });

type HeldOn = Pick<ClassSession, 'session_date'> & Partial<Pick<ClassSession, 'ended_at'>>;

/**
 * The class with the level that it had in a session: what was taught on a day stays as it was. Null, for a
 * session that doesn't exist yet, leaves it as it is.
 */
export function teamInSession(team: Team, session: HeldOn | null): Team {
  const { earlier_levels = [] } = team;
  if (!session || !isOver(session, earlier_levels)) return team;
  const end = endOf(session);
  const former = earlier_levels.find(({ until }) => end < until);
  return former ? { ...team, level: former.level } : team;
}

export function teamsInSession(teams: readonly Team[], session: HeldOn | null): Team[] {
  return teams.map(team => teamInSession(team, session));
}

/**
 * The time alone doesn't tell: a level changed under a clock that was a year ahead must not hold back the lessons of
 * that year. What one device knew to be over counts for a change on another one, too.
 */
function isOver({ session_date, ended_at }: HeldOn, earlier: readonly EarlierLevel[]): boolean {
  return ended_at !== undefined || earlier.some(({ last_day = '' }) => session_date <= last_day);
}

export function sortLiveTeams(teams: readonly Team[]): Team[] {
  return teams
    .filter(isLiveTeam)
    .sort(
      (a, b) =>
        TRACKS.indexOf(a.level) - TRACKS.indexOf(b.level) ||
        byTeamName.compare(a.name, b.name) ||
        compareCodeUnits(a.team_id, b.team_id),
    );
}

export function teamsByTrack(teams: readonly Team[]): Record<Track, Team[]> {
  const live = sortLiveTeams(teams);
  const ofTrack = (track: Track) => live.filter(team => team.level === track);
  return { B1: ofTrack('B1'), B2: ofTrack('B2'), INT: ofTrack('INT'), ADV: ofTrack('ADV') };
}

export function teamLabel(team: Pick<Team, 'name' | 'level'>): {
  name: string;
  level: string;
  label: string;
  title: string;
} {
  const { short, full } = levelNameOf(team.level);
  return {
    name: team.name,
    level: short,
    label: `${team.name} · ${short}`,
    title: `${team.name} · ${full}`,
  };
}
