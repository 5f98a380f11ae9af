/*
 * Describes the classes of the club and names, sorts and groups them. Deleted classes stay in the
 * lists handed in, so the name check, the sorting and the grouping leave them out by the same
 * test. Grouping builds on the sorted list and keeps its order within each track.
 */
import { compareCodeUnits } from '../../base/compare.ts';
import { normalizeName } from './club-config.ts';
import { levelNameOf } from './levels.ts';
import { forEachTrack, TRACK_NAMES, TRACKS, type Track } from './tracks.ts';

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

/** A class of the club (table `teams`); a deleted one stays and travels to the other devices. */
export interface Team {
  team_id: string;
  cohort_id: string;
  name: string;
  level: Track;
  logo: TeamLogo;
  created_at: string;
  updated_at: string;
  updated_by_device: string;
  /**
   * Missing while the class is live. The test compares with undefined, so even null would count as
   * deleted.
   */
  deleted_at?: string;
}

export const TRACK_FULL_NAMES = TRACK_NAMES;

export function isLiveTeam(team: Pick<Team, 'deleted_at'>): boolean {
  return team.deleted_at === undefined;
}

/**
 * The class being renamed must not be in the list, or its own unchanged name counts as taken.
 */
export function isTeamNameTaken(name: string, teams: readonly Team[]): boolean {
  const key = nameKey(name);
  return teams.some(team => isLiveTeam(team) && nameKey(team.name) === key);
}

function nameKey(name: string): string {
  return normalizeName(name).toLocaleLowerCase('en');
}

/** English order that ignores case and accents. */
export const byTeamName = new Intl.Collator('en', { sensitivity: 'base' });

/**
 * Names that differ only in case or accents compare as equal, so the id settles their order. The
 * filter makes a new array, which keeps the caller's list as it was.
 */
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

/**
 * A track without live classes gets an empty list.
 */
export function teamsByTrack(teams: readonly Team[]): Record<Track, Team[]> {
  const live = sortLiveTeams(teams);
  const ofTrack = (track: Track) => live.filter(team => team.level === track);
  return forEachTrack(ofTrack);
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
