import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { countedWeeks, cycleForWeek } from '../../course/calendar/club-cycles.ts';
import type { ClubConfig, WeekSpan } from '../../model/club-config.ts';
import type { Wave } from '../../model/club-constants.ts';
import type { KnownWave, Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { isRealAssessment } from '../placement/latest-results.ts';
import {
  currentWave,
  cycleNoOf,
  hasWaveWindows,
  isInPlaceOfStart,
  REST_WEEKS,
  waveSpan,
} from './assessment-windows.ts';
import type { WaveResult } from './wave-state.ts';

/** A big assessment that ran to its end. */
export type WaveRecord = Assessment & { wave: WaveResult };

/** What the rounds ask of one, wherever it ran. */
type PastWave = Pick<KnownWave, 'week_number' | 'wave'>;

export interface WaveStatusLists {
  wave: Wave;
  /** In club weeks. */
  span: WeekSpan;
  done: Student[];
  /** Assessed just before the round. */
  skipped: Student[];
  due: Student[];
}

/** The finished big assessments of every child, in the order in which they were taken. */
export function waveHistories(assessments: readonly Assessment[]): Map<string, WaveRecord[]> {
  const histories = groupedBy(assessments.filter(isFinishedWave), record => record.student_id);
  for (const history of histories.values()) {
    history.sort(
      (a, b) => a.week_number - b.week_number || compareCodeUnits(a.started_at, b.started_at),
    );
  }
  return histories;
}

export function waveRecordsOf(studentId: string, assessments: readonly Assessment[]): WaveRecord[] {
  const own = assessments.filter(({ student_id }) => student_id === studentId);
  return waveHistories(own).get(studentId) ?? [];
}

/** The child's history with its latest big assessment, where another device holds that. */
export function withWaveElsewhere(
  { latest_wave: latest }: Student,
  history: readonly WaveRecord[],
): readonly PastWave[] {
  const last = history.at(-1);
  const isElsewhere = latest && !(last && last.week_number >= latest.week_number);
  return isElsewhere ? [...history, latest] : history;
}

export function isFinishedWave(record: Assessment): record is WaveRecord {
  return isRealAssessment(record) && record.wave !== undefined;
}

/**
 * A club that switches the rounds on in mid-term has held none: then nobody missed it. Where everybody was in time for
 * the End round just before, that stood in for it.
 */
export function hasHeldStartRound(
  config: ClubConfig,
  week: number,
  children: readonly Student[],
  assessments: readonly Assessment[],
): boolean {
  const { from_week, to_week } = waveSpan(config, 'BASELINE', week);
  const cycleNo = cycleNoOf(config, { week_number: week });
  const latest = children.flatMap(child => child.latest_wave ?? []);
  const isInTime = (past: PastWave) =>
    from_week - past.week_number < REST_WEEKS &&
    (past.week_number <= to_week || cycleNoOf(config, past) < cycleNo);
  // After a later round the children tell of that one.
  const isLater = ({ wave }: KnownWave) => wave.wave !== 'BASELINE';
  return (
    assessments.some(record => isFinishedWave(record) && isInTime(record)) ||
    latest.some(isInTime) ||
    recordsOfCycle(config, latest.filter(isLater), week).length > 0
  );
}

function isInSpan(
  { week_number }: Pick<Assessment, 'week_number'>,
  { from_week, to_week }: WeekSpan,
): boolean {
  return from_week <= week_number && week_number <= to_week;
}

/** Where every active child stands in the round of the week's cycle, in learner-code order. */
export function waveStatusLists(
  wave: Wave,
  config: ClubConfig,
  children: readonly Student[],
  assessments: readonly Assessment[],
  week = 1,
): WaveStatusLists {
  const span = waveSpan(config, wave, week);
  const histories = waveHistories(assessments);
  const lists: WaveStatusLists = { wave, span, done: [], skipped: [], due: [] };
  for (const child of inCodeOrder(children.filter(({ active }) => active))) {
    const history = withWaveElsewhere(child, histories.get(child.student_id) ?? []);
    lists[statusInRound(wave, config, history, week)].push(child);
  }
  return lists;
}

/** For how many children the week's round is still open; none between rounds. */
export function countDueInRound(
  config: ClubConfig,
  week: number,
  children: readonly Student[],
  assessments: readonly Assessment[],
): number {
  const wave = currentWave(config, week);
  return wave ? waveStatusLists(wave, config, children, assessments, week).due.length : 0;
}

/** Assessments from before this week say nothing about the round of a week. */
export function firstWeekForRound(config: ClubConfig, week: number): number {
  return (countedWeeks(config, week)?.from ?? week) - REST_WEEKS;
}

/** True for a child who joined after the start round and has no big assessment in this cycle. */
export function needsEntryBaseline(
  config: ClubConfig,
  week: number,
  child: Student,
  assessments: readonly Assessment[],
): boolean {
  const isBetweenRounds = cycleForWeek(config, week) !== null && currentWave(config, week) === null;
  if (!hasWaveWindows(config) || !child.active || !isBetweenRounds) return false;
  const span = waveSpan(config, 'BASELINE', week);
  const history = withWaveElsewhere(child, waveRecordsOf(child.student_id, assessments));
  const inCycle = recordsOfCycle(config, history, week);
  if (week <= span.to_week || inCycle.length > 0) return false;
  return !isSparedStart(config, week, history);
}

/** Whether a big assessment held at about that time stood in for the start round of the week's cycle. */
export function isSparedStart(
  config: ClubConfig,
  week: number,
  history: readonly PastWave[],
): boolean {
  return statusInRound('BASELINE', config, history, week) !== 'due';
}

/**
 * Whether a child has the End round of the cycle before still to come: one Saturday is too short for a large club. Begun
 * anew instead, it would have no result to be compared with those before. Whoever began just before that round wasn't
 * due in it.
 */
export function hasEndToMakeUp(
  config: ClubConfig,
  week: number,
  history: readonly PastWave[],
): boolean {
  const position = cycleForWeek(config, week);
  if (!position || position.cycle.cycle_no === 1 || position.session > REST_WEEKS) return false;
  const weekBefore = position.cycle.start_week - 1;
  // A club with short terms has held its End round months ago.
  if (week - waveSpan(config, 'ENDLINE', weekBefore).to_week > 2 * REST_WEEKS) return false;
  const hasBegun = recordsOfCycle(config, history, weekBefore).length > 0;
  return hasBegun && statusInRound('ENDLINE', config, history, weekBefore) === 'due';
}

export function recordsOfCycle(
  config: ClubConfig,
  history: readonly PastWave[],
  week: number,
): PastWave[] {
  const cycleNo = cycleNoOf(config, { week_number: week });
  return history.filter(record => cycleNoOf(config, record) === cycleNo);
}

/** In a round of the week's cycle. */
function statusInRound(
  wave: Wave,
  config: ClubConfig,
  history: readonly PastWave[],
  week: number,
): 'done' | 'skipped' | 'due' {
  const span = waveSpan(config, wave, week);
  const inCycle = recordsOfCycle(config, history, week);
  if (inCycle.some(past => past.wave.wave === wave || isInSpan(past, span))) return 'done';
  // An End round made up in these weeks belongs to the cycle before.
  if (history.some(past => isInSpan(past, span))) return 'skipped';
  const { from_week } = span;
  const before = history.findLast(({ week_number }) => week_number < from_week);
  if (before && from_week - before.week_number < REST_WEEKS) return 'skipped';
  const cycleNo = cycleNoOf(config, { week_number: week });
  const isSpared = history.some(past => isInPlaceOfStart(config, past, cycleNo));
  return wave === 'BASELINE' && isSpared ? 'skipped' : 'due';
}

export function inCodeOrder(children: readonly Student[]): Student[] {
  return [...children].sort((a, b) => compareCodeUnits(a.learner_code, b.learner_code));
}
