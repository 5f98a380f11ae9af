import { groupedBy } from '../../../base/grouped-by.ts';
import {
  cycleEndWeek,
  cycleForWeek,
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

interface HeldInWeek {
  readonly week_number: number;
  readonly wave?: { readonly wave: Wave };
}

/** Number of the cycle that a record belongs to; whatever comes before the course counts as the first. */
export function cycleNoOf(config: ClubConfig, record: HeldInWeek): number {
  const cycleNo = cycleForWeek(config, record.week_number)?.cycle.cycle_no ?? 1;
  return isMadeUpEnd(config, record) ? cycleNo - 1 : cycleNo;
}

/**
 * Whether a late End round ends the cycle before the one whose first weeks it was held in. An End of these weeks' own
 * cycle would come after a Start, a Middle and the rest between them.
 */
function isMadeUpEnd(config: ClubConfig, { week_number, wave }: HeldInWeek): boolean {
  if (wave?.wave !== 'ENDLINE') return false;
  const position = cycleForWeek(config, week_number);
  if (!position || position.cycle.cycle_no === 1 || position.session > 2 * REST_WEEKS) return false;
  // A club with short terms may hold its own End round as early.
  return position.session < waveWindowsOf(config).ENDLINE.from_week;
}

export function assessmentsByCycle<Row extends HeldInWeek>(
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

/** `Baseline (week 25)`: after the first cycle, a round's name has the week in which it was held. */
export function heldWaveLabel(
  config: ClubConfig,
  record: HeldInWeek & { readonly wave: { readonly wave: Wave } },
): string {
  const { wave } = record.wave;
  if (cycleNoOf(config, record) === 1) return WAVE_LABELS[wave];
  return `${WAVE_NAMES[wave]} (week ${record.week_number})`;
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
