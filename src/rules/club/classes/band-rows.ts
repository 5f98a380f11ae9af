import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import { PHONICS_TEAMS, type PhonicsTeam } from '../../model/club-constants.ts';
import { BAND_SHAPES, type BandShape, bandOfGroup, groupNameOf } from '../../model/levels.ts';
import { tellsLevelOrScore } from '../../model/projector-words.ts';
import {
  byTeamName,
  isLiveTeam,
  type Team,
  type TeamLogo,
  teamsByTrack,
} from '../../model/team.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';

const CLASS_TILES_MAX = 4;

/**
 * A track's classes as the big screen may show them: names and logos, no ids and no children. A class
 * whose name tells its level has an empty one here, and is known by its logo.
 */
export interface BandRow {
  band: Track;
  shape: BandShape;
  classes: { name: string; logo: TeamLogo }[];
}

export const EMPTY_BAND_ROWS: readonly BandRow[] = classesByBand([]);

/** The older phonics teams of the lesson screen and the tracks of each. */
export const IGBO_BAND_TRACKS: Readonly<Record<PhonicsTeam, readonly Track[]>> = {
  UGO: ['B1', 'B2'],
  ODUM: ['INT'],
  ENYI: ['ADV'],
};

export function classesByBand(teams: readonly Team[]): BandRow[] {
  const shown = teams
    .filter(team => isLiveTeam(team) && team.name.trim())
    .sort((a, b) => byTeamName.compare(a.name, b.name) || a.team_id.localeCompare(b.team_id, 'en'));
  return TRACKS.map(band => ({
    band,
    shape: BAND_SHAPES[band],
    classes: shown
      .filter(team => team.level === band)
      .map(({ name, logo }) => ({
        name: tellsLevelOrScore(name) ? '' : name.trim(),
        logo: { icon: logo.icon, color: logo.color },
      })),
  }));
}

export function bandEntryClassNames(row: BandRow): string | null {
  const names = row.classes.map(({ name }) => name);
  return names.filter(Boolean).join(' · ') || null;
}

/**
 * A tile for each class on the big screen, or for each track when there are too many classes. Children of the other given
 * levels are in no class yet: a shape alone stands for them.
 */
export function questionCardChips(
  teams: readonly Team[],
  levels: readonly Track[] = [],
): BandRow[] {
  const rows = classesByBand(teams).filter(
    ({ band, classes }) => classes.length > 0 || levels.includes(band),
  );
  const tiles = rows.flatMap(row =>
    row.classes.length > 0 ? row.classes.map(only => ({ ...row, classes: [only] })) : row,
  );
  return tiles.length > CLASS_TILES_MAX ? rows : tiles;
}

export function classNamesForBands(
  rows: readonly BandRow[],
  bands: readonly Track[],
): string | null {
  const names = rows.filter(row => bands.includes(row.band)).map(bandEntryClassNames);
  return names.filter(Boolean).join(' · ') || null;
}

/** The classes of a phonics team, each with the track whose shape it goes by. */
export function classesOfTeam(rows: readonly BandRow[], team: PhonicsTeam) {
  return rows
    .filter(({ band }) => IGBO_BAND_TRACKS[team].includes(band))
    .flatMap(({ band, classes }) => classes.map(one => ({ band, ...one })));
}

/** Groups that stand side by side get equal room for their classes' names. */
export function mostClassesInTeam(rows: readonly BandRow[]): number {
  return Math.max(...PHONICS_TEAMS.map(team => classesOfTeam(rows, team).length));
}

export function bandClassNames(rows: readonly BandRow[], team: PhonicsTeam): string | null {
  return classNamesForBands(rows, IGBO_BAND_TRACKS[team]);
}

export function classNamesForGroup(rows: readonly BandRow[]): (group: string) => string | null {
  return group => {
    if (group === 'MIXED_BC') return classNamesForBands(rows, ['INT', 'ADV']);
    const band = bandOfGroup(group);
    return band && classNamesForBands(rows, [band]);
  };
}

export function groupFullName(group: string | null | undefined): string | null {
  return groupNameOf(group ?? null)?.full ?? null;
}

/** One class of a session plan, or a bare track that has no class yet. */
export type ClassKey = Pick<PlanClass, 'key' | 'level'>;

export function classKeys(teams: readonly Team[], withMentors = false): ClassKey[] {
  return planClasses(teams, withMentors).map(({ key, level }) => ({ key, level }));
}

export function planClasses(teams: readonly Team[], withMentors = false): PlanClass[] {
  const byTrack = teamsByTrack(teams);
  const classes = TRACKS.flatMap((level): PlanClass[] => {
    const ofTrack = byTrack[level].map(team => ({
      key: team.team_id,
      level,
      name: team.name,
    }));
    return ofTrack.length > 0 ? ofTrack : [{ key: level, level }];
  });
  return withMentors ? [...classes, { key: 'MENTOR', level: 'MENTOR' }] : classes;
}
