import { twoDigits } from '../../../base/figure-text.ts';
import { isThemePackId, THEME_PACK_IDS, type ThemePackId } from '../../model/club-constants.ts';
import { PACK_CODES } from '../../model/lesson-codes.ts';
import { type CalendarConfig, isWholeFrom1, seasonStartWeek } from './lesson-slots.ts';

/*
 * The club meets once a week. 24 sessions make a cycle, taught in two halves of twelve from two
 * theme packs, so that over the halves the packs run A, B, C, A, B, C without end.
 */

export const SESSIONS_PER_CYCLE = 24;
export const SESSIONS_PER_SEASON = 12;
const LAST_CYCLE_START_WEEK = 200;

export interface ThemePack {
  readonly id: ThemePackId;
  readonly name: string;
}

export const THEME_PACKS: readonly ThemePack[] = [
  { id: 'SEASON_A', name: 'Season A · Market & Home' },
  { id: 'SEASON_B', name: 'Season B · River & Rain' },
  { id: 'SEASON_C', name: 'Season C · Festival & Harvest' },
];

export const RELAY_NEXT = {
  SEASON_A: 'SEASON_B',
  SEASON_B: 'SEASON_C',
  SEASON_C: 'SEASON_A',
} as const satisfies Record<ThemePackId, ThemePackId>;

export interface ClubCycle {
  readonly cycle_no: number;
  /** Club week of the cycle's first session. */
  readonly start_week: number;
  readonly theme_pack: ThemePackId;
  /** Pack of the second half; absent means the next one in the relay. */
  readonly part2_pack?: ThemePackId;
  readonly started_on?: string;
}

export interface CyclePosition {
  readonly cycle: ClubCycle;
  /** 1 to 24. */
  readonly session: number;
}

export interface WeekRange {
  readonly from: number;
  /** Null for a range without an end. */
  readonly to: number | null;
}

export function themePackOf(id: ThemePackId): ThemePack {
  return THEME_PACKS[THEME_PACK_IDS.indexOf(id)]!;
}

/** `Season A` */
export function seasonShortName(id: ThemePackId): string {
  return themePackOf(id).name.split(' · ')[0]!;
}

/** `SA` */
export function seasonAbbr(id: ThemePackId): string {
  return PACK_CODES[id];
}

/** The cycle and session of a club week; null before the course starts. */
export function cycleForWeek(config: CalendarConfig, week: number): CyclePosition | null {
  const sessionNo = sessionNoForWeek(config, week);
  if (sessionNo === null) return null;
  const cycle = cycleOf(config, Math.ceil(sessionNo / SESSIONS_PER_CYCLE));
  return { cycle, session: week - cycle.start_week + 1 };
}

/** Every cycle from the first to that of the week; only the first without a week in the course. */
export function cyclesOf(config: CalendarConfig, week?: number | null): ClubCycle[] {
  const weeksIn = (week ?? Number.NaN) - seasonStartWeek(config);
  const count =
    Number.isFinite(weeksIn) && weeksIn >= 0 ? Math.floor(weeksIn / SESSIONS_PER_CYCLE) + 1 : 1;
  return Array.from({ length: count }, (_, i) => cycleOf(config, i + 1));
}

export function cycleEndWeek(config: CalendarConfig, cycleNo: number): number {
  return seasonStartWeek(config) + cycleNo * SESSIONS_PER_CYCLE - 1;
}

/** First and last club week of the cycle that holds the week. */
export function cycleWeeks(
  config: CalendarConfig,
  week: number,
): { readonly from: number; readonly to: number } | null {
  const position = cycleForWeek(config, week);
  if (!position) return null;
  const { cycle_no, start_week } = position.cycle;
  return { from: start_week, to: cycleEndWeek(config, cycle_no) };
}

/** The weeks whose records count in a week's cycle: what is older than the course belongs to the first. */
export function countedWeeks(config: CalendarConfig, week: number): WeekRange | null {
  const weeks = cycleWeeks(config, week);
  const isFirst = weeks?.from === seasonStartWeek(config);
  return weeks && isFirst ? { ...weeks, from: Number.NEGATIVE_INFINITY } : weeks;
}

/** Without a range every week counts. */
export function inWeekRange(week: number, range: WeekRange | null): boolean {
  return range === null || (range.from <= week && (range.to === null || week <= range.to));
}

/** The session's number counted over the whole course. */
export function sessionNoForWeek(config: CalendarConfig, week: number): number | null {
  const start = seasonStartWeek(config);
  return Number.isInteger(week) && week >= start ? week - start + 1 : null;
}

/** `S01` */
export function sessionCode(session: number): string {
  return `S${twoDigits(session)}`;
}

export function cyclePartOf(position: Pick<CyclePosition, 'session'>): 1 | 2 {
  return position.session <= SESSIONS_PER_SEASON ? 1 : 2;
}

/** Packs of the two halves: an unwritten second half repeats the first. */
export function partPacksOf(
  cycle: Pick<ClubCycle, 'theme_pack' | 'part2_pack'>,
  written: readonly ThemePackId[],
): [ThemePackId, ThemePackId] {
  const part2 = cycle.part2_pack ?? RELAY_NEXT[cycle.theme_pack];
  return [cycle.theme_pack, written.includes(part2) ? part2 : cycle.theme_pack];
}

/** The same with Season A for whatever is still unwritten. */
export function cyclePartsInUse(
  cycle: Pick<ClubCycle, 'theme_pack' | 'part2_pack'>,
  written: readonly ThemePackId[],
): [ThemePackId, ThemePackId] {
  const inUse = (pack: ThemePackId) => (written.includes(pack) ? pack : 'SEASON_A');
  const [part1, part2] = partPacksOf(cycle, written);
  return [inUse(part1), inUse(part2)];
}

/** The pack from which the whole club is taught in a week. */
export function clubSkinForWeek(
  config: CalendarConfig,
  week: number,
  written: readonly ThemePackId[],
): ThemePackId {
  const position = cycleForWeek(config, week);
  if (!position) return 'SEASON_A';
  const [part1, part2] = cyclePartsInUse(position.cycle, written);
  return cyclePartOf(position) === 1 ? part1 : part2;
}

export function isClubCycle(value: unknown): value is ClubCycle {
  if (typeof value !== 'object' || value === null) return false;
  const cycle = value as Partial<Record<keyof ClubCycle, unknown>>;
  return (
    isWholeFrom1(cycle.cycle_no) &&
    isWholeFrom1(cycle.start_week) &&
    isThemePackId(cycle.theme_pack) &&
    (cycle.part2_pack === undefined || isThemePackId(cycle.part2_pack)) &&
    (cycle.started_on === undefined ||
      (typeof cycle.started_on === 'string' && /^\d{4}-\d{2}-\d{2}$/.test(cycle.started_on)))
  );
}

/** What is wrong with a club's list of cycles, or null. */
export function clubCyclesProblem(list: unknown): string | null {
  const isSound =
    Array.isArray(list) &&
    list.every(
      (cycle, i) =>
        isClubCycle(cycle) &&
        cycle.cycle_no === i + 1 &&
        cycle.start_week <= LAST_CYCLE_START_WEEK &&
        (i === 0 || cycle.start_week > list[i - 1].start_week),
    );
  return isSound
    ? null
    : 'Cycles are numbered 1, 2, 3… and each one starts in a later week (1–200).';
}

function cycleOf(config: CalendarConfig, cycleNo: number): ClubCycle {
  const firstHalf = 2 * (cycleNo - 1);
  return {
    cycle_no: cycleNo,
    start_week: seasonStartWeek(config) + (cycleNo - 1) * SESSIONS_PER_CYCLE,
    theme_pack: packOfHalf(firstHalf),
    part2_pack: packOfHalf(firstHalf + 1),
  };
}

function packOfHalf(half: number): ThemePackId {
  return THEME_PACK_IDS[half % THEME_PACK_IDS.length]!;
}
