import { listText } from '../../../base/figure-text.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import {
  cycleEndWeek,
  cycleForWeek,
  cycleWeeks,
  SESSIONS_PER_CYCLE,
} from '../../course/calendar/club-cycles.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig, WaveWindows, WeekSpan } from '../../model/club-config.ts';
import { WAVES, type Wave } from '../../model/club-constants.ts';
import { formatSessionDate } from '../../model/session-label.ts';
import { WAVE_LABELS, WAVE_NAMES } from './wave-texts.ts';

export const DEFAULT_WAVE_WINDOWS: Readonly<WaveWindows> = {
  BASELINE: { from_week: 1, to_week: 2 },
  MIDLINE: { from_week: 12, to_week: 13 },
  ENDLINE: { from_week: 24, to_week: 25 },
};

/** Nobody is assessed again within this many weeks. */
export const REST_WEEKS = 4;

export const WAVE_SHORT_LABELS: Readonly<Record<Wave, string>> = {
  BASELINE: 'Start',
  MIDLINE: 'Middle',
  ENDLINE: 'End',
};

export const PLAN_STATUS_LABELS = {
  NOT_PLANNED: 'Not planned',
  PLANNED: 'Planned',
  ENDED: '✓ Ended',
} as const;

/** A club has rounds only while its settings name their windows. */
export function hasWaveWindows(config: ClubConfig): boolean {
  return config.wave_windows !== undefined;
}

export function waveWindowsOf(config: ClubConfig): WaveWindows {
  const { BASELINE, MIDLINE, ENDLINE } = thatCanCome(config.wave_windows ?? DEFAULT_WAVE_WINDOWS);
  return { BASELINE: { ...BASELINE }, MIDLINE: { ...MIDLINE }, ENDLINE: { ...ENDLINE } };
}

/** Settings once took an End round after the cycle, for which no child would ever be asked. */
function thatCanCome(windows: WaveWindows): Readonly<WaveWindows> {
  if (windows.ENDLINE.from_week <= SESSIONS_PER_CYCLE) return windows;
  const { ENDLINE } = DEFAULT_WAVE_WINDOWS;
  // Whoever set the others as late took them for weeks of the club.
  const isMiddleInTime = windows.MIDLINE.to_week < ENDLINE.from_week;
  return isMiddleInTime ? { ...windows, ENDLINE } : DEFAULT_WAVE_WINDOWS;
}

/** In which of every 24 weeks a club begins each round. */
export type RoundWeeks = Readonly<Record<Wave, number>>;

/** Without a club, as on a locked device, the usual ones. */
export function roundWeeksOf(config?: ClubConfig): RoundWeeks {
  const { BASELINE, MIDLINE, ENDLINE } = config ? waveWindowsOf(config) : DEFAULT_WAVE_WINDOWS;
  return {
    BASELINE: BASELINE.from_week,
    MIDLINE: MIDLINE.from_week,
    ENDLINE: ENDLINE.from_week,
  };
}

/** `1, 12 and 24` */
export function roundWeeksText(config: ClubConfig): string {
  return listText(Object.values(roundWeeksOf(config)).map(String));
}

/** The round that is open in a club week. */
export function currentWave(config: ClubConfig, week: number): Wave | null {
  const position = cycleForWeek(config, week);
  if (!hasWaveWindows(config) || !position) return null;
  const windows = waveWindowsOf(config);
  const { session } = position;
  const isOpen = (wave: Wave) =>
    windows[wave].from_week <= session && session <= windows[wave].to_week;
  return WAVES.find(isOpen) ?? null;
}

/** The club weeks of a round in the cycle that holds the week. */
export function waveSpan(config: ClubConfig, wave: Wave, week: number): WeekSpan {
  const cycleNo = cycleNoOf(config, { week_number: week });
  const lastWeek = cycleEndWeek(config, cycleNo);
  const weekBefore = lastWeek - SESSIONS_PER_CYCLE;
  const { from_week, to_week } = waveWindowsOf(config)[wave];
  return { from_week: weekBefore + from_week, to_week: Math.min(weekBefore + to_week, lastWeek) };
}

/** The round that is open or comes next, in club weeks; null while the club has no rounds. */
export function nextRound(config: ClubConfig, week: number): (WeekSpan & { wave: Wave }) | null {
  if (!hasWaveWindows(config)) return null;
  const cycle = cycleWeeks(config, week);
  const weeks = cycle ? [week, cycle.to + 1] : [week];
  const rounds = weeks.flatMap(of => WAVES.map(wave => ({ wave, ...waveSpan(config, wave, of) })));
  return rounds.find(({ to_week }) => to_week >= week) ?? null;
}

/** Number of the cycle that holds a record; whatever comes before the course counts as the first. */
export function cycleNoOf(config: ClubConfig, record: { readonly week_number: number }): number {
  return cycleForWeek(config, record.week_number)?.cycle.cycle_no ?? 1;
}

export function assessmentsByCycle<Row extends { readonly week_number: number }>(
  config: ClubConfig,
  assessments: readonly Row[],
): Map<number, Row[]> {
  return groupedBy(assessments, assessment => cycleNoOf(config, assessment));
}

/** The cycles to choose from, up to that of the week. */
export function cycleChoices(
  config: ClubConfig,
  week: number,
): { choices: number[]; current: number } {
  const current = cycleNoOf(config, { week_number: week });
  return { choices: Array.from({ length: current }, (_, i) => i + 1), current };
}

/** `Weeks 25–48` */
export function cycleWeeksLabel(config: ClubConfig, cycleNo: number): string {
  const last = cycleEndWeek(config, cycleNo);
  return `Weeks ${last - SESSIONS_PER_CYCLE + 1}–${last}`;
}

/** Whether a club week is one of the usual weeks for a round of its first cycle. */
export function isUsualWeek(wave: Wave, week: number): boolean {
  const { from_week, to_week } = DEFAULT_WAVE_WINDOWS[wave];
  return from_week <= week && week <= to_week;
}

/** The club week by which a round goes: the one in which it was held, or the first of the usual ones. */
export function namedWeek(wave: Wave, week: number): number {
  return isUsualWeek(wave, week) ? DEFAULT_WAVE_WINDOWS[wave].from_week : week;
}

/** `Midline (week 15)` */
export function waveLabel(wave: Wave, week: number): string {
  return isUsualWeek(wave, week) ? WAVE_LABELS[wave] : `${WAVE_NAMES[wave]} (week ${week})`;
}

export function heldWaveLabel(record: {
  readonly week_number: number;
  readonly wave: { readonly wave: Wave };
}): string {
  return waveLabel(record.wave.wave, heldInWeek(record));
}

/** Records made before the club's first week count as week 1. */
export function heldInWeek({ week_number }: { readonly week_number: number }): number {
  return Math.max(week_number, 1);
}

/** `Sun 5 Jan` */
export function cycleDateLabel(date: string): string {
  return formatSessionDate(date).replace(/ \d+$/, '');
}

/** On an assessment day the usual text for a session makes way for the day's own. */
export function assessmentDayText(
  text: string,
  session: Pick<ClassSession, 'assessment_day'>,
): string {
  if (session.assessment_day !== true) return text;
  return 'Assessment day: assess the children on the queue. The class teacher decides what the others do.';
}
