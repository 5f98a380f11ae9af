import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { cycleForWeek } from '../../course/calendar/club-cycles.ts';
import type { ClubConfig, WeekSpan } from '../../model/club-config.ts';
import type { Wave } from '../../model/club-constants.ts';
import type { KnownWave, Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { isRealAssessment } from '../placement/latest-results.ts';
import {
  currentWave,
  cycleNoOf,
  hasWaveWindows,
  REST_WEEKS,
  waveSpan,
} from './assessment-windows.ts';
import type { WaveResult } from './wave-state.ts';

/** A big assessment that ran to its end. */
export type WaveRecord = Assessment & { wave: WaveResult };

/** What the rounds ask of one, wherever it ran. */
type PastWave = Pick<KnownWave, 'week_number' | 'wave'>;

interface WaveStatusLists {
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
    lists[statusInRound(wave, span, history, recordsOfCycle(config, history, week))].push(child);
  }
  return lists;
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
  if (week <= waveSpan(config, 'BASELINE', week).to_week) return false;
  const history = withWaveElsewhere(child, waveRecordsOf(child.student_id, assessments));
  return isWithoutStart(config, week, history);
}

/** Who is due for a big assessment in a week, in learner-code order; between rounds whoever joined after the first. */
export function dueForBig(
  config: ClubConfig,
  week: number,
  children: readonly Student[],
  assessments: readonly Assessment[],
): Student[] {
  const wave = currentWave(config, week);
  if (wave) return waveStatusLists(wave, config, children, assessments, week).due;
  return inCodeOrder(children).filter(child =>
    needsEntryBaseline(config, week, child, assessments),
  );
}

/** Whether the child has its first big assessment of the week's cycle still to come. */
export function isWithoutStart(
  config: ClubConfig,
  week: number,
  history: readonly PastWave[],
): boolean {
  const span = waveSpan(config, 'BASELINE', week);
  const inCycle = recordsOfCycle(config, history, week);
  return inCycle.length === 0 && statusInRound('BASELINE', span, history, inCycle) === 'due';
}

export function recordsOfCycle(
  config: ClubConfig,
  history: readonly PastWave[],
  week: number,
): PastWave[] {
  const cycleNo = cycleNoOf(config, { week_number: week });
  return history.filter(record => cycleNoOf(config, record) === cycleNo);
}

function statusInRound(
  wave: Wave,
  { from_week, to_week }: WeekSpan,
  history: readonly PastWave[],
  inCycle: readonly PastWave[],
): 'done' | 'skipped' | 'due' {
  const isDone = inCycle.some(
    ({ wave: result, week_number: week }) =>
      result.wave === wave || (from_week <= week && week <= to_week),
  );
  if (isDone) return 'done';
  const before = history.findLast(({ week_number }) => week_number < from_week);
  return before && from_week - before.week_number < REST_WEEKS ? 'skipped' : 'due';
}

export function inCodeOrder(children: readonly Student[]): Student[] {
  return [...children].sort((a, b) => compareCodeUnits(a.learner_code, b.learner_code));
}
