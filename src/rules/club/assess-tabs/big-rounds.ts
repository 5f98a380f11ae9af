import {
  currentWave,
  hasWaveWindows,
  WAVE_SHORT_LABELS,
  waveSpan,
} from '../../assessment/big/assessment-windows.ts';
import {
  type NextWave,
  nextWaveFor,
  nextWaveFromHistory,
} from '../../assessment/big/form-rotation.ts';
import {
  waveRecordsOf,
  waveStatusLists,
  withWaveElsewhere,
} from '../../assessment/big/round-status.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { FORM_LABELS } from '../../assessment/placement/placement-cards.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { WAVES, type Wave } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { type NextBigAssessment, nextBigAssessment } from '../figures/next-big-assessment.ts';
import type { PickInfo } from './child-pick.ts';

export interface RoundRecords {
  config: ClubConfig;
  week: number;
  students: readonly Student[];
  assessments: readonly Assessment[];
}

export interface RoundTally {
  wave: Wave;
  name: string;
  done: number;
  /** Who had to do it. */
  of: number;
  /** Assessed just before the round, so not asked again. */
  spared: number;
  /** In learner-code order. */
  due: Student[];
}

export interface BigRoundStatus {
  next: NextBigAssessment & { name: string };
  /** The round that is open; null where nobody has to do it. */
  round: RoundTally | null;
  /** The last round of this cycle that has ended, unless nobody had to do it. */
  last: RoundTally | null;
}

const NAMES_SHOWN = 8;

export function roundName(wave: Wave): string {
  return `${WAVE_SHORT_LABELS[wave]} big assessment`;
}

/** Null for a club without rounds. */
export function bigRoundStatus(records: RoundRecords): BigRoundStatus | null {
  const { config, week } = records;
  const next = nextBigAssessment(config, week);
  if (!next) return null;
  const ended = WAVES.findLast(wave => waveSpan(config, wave, week).to_week < week);
  return {
    next: { ...next, name: roundName(next.wave) },
    round: next.open ? summaryOf(next.wave, records) : null,
    last: ended ? summaryOf(ended, records) : null,
  };
}

function summaryOf(
  wave: Wave,
  { config, week, students, assessments }: RoundRecords,
): RoundTally | null {
  const { done, skipped, due } = waveStatusLists(wave, config, students, assessments, week);
  const of = done.length + due.length;
  const spared = skipped.length;
  return of > 0 ? { wave, name: roundName(wave), done: done.length, of, spared, due } : null;
}

/** The children who are done in the round that is open; nobody between rounds. */
export function doneInRound({ config, week, students, assessments }: RoundRecords): Set<string> {
  const wave = currentWave(config, week);
  const done = wave ? waveStatusLists(wave, config, students, assessments, week).done : [];
  return new Set(done.map(child => child.student_id));
}

/** Null when the child has none before the next round. Without rounds, one can always be started. */
export function nextBigFor(child: Student, records: RoundRecords): NextWave | null {
  const { config, week, students, assessments } = records;
  if (hasWaveWindows(config)) return nextWaveFor(child, students, config, week, assessments);
  const own = assessments.filter(record => record.student_id === child.student_id);
  return { ...nextWaveFromHistory(own, child, records), sequence: [], sequence_is_new: false };
}

export function bigPick(child: Student, records: RoundRecords): PickInfo {
  const next = nextBigFor(child, records);
  if (!next) {
    const missed = missedRound(child, records);
    const now = missed ? `Missed the ${WAVE_SHORT_LABELS[missed]} round.` : 'Done for now.';
    return { text: `${now} The next big assessment is in the next round.`, form: '', button: '' };
  }
  const form = next.form_id ? FORM_LABELS[next.form_id] : 'form chosen on the next screen';
  const unplanned = hasWaveWindows(records.config) ? '' : ' · not planned, you can still start one';
  return {
    text: `${WAVE_SHORT_LABELS[next.wave]} round · ${form}${unplanned}`,
    form: next.form_id ?? '',
    button: 'Start big assessment',
  };
}

/** The last round, for a child who was not assessed in it nor since: one who joined later has been. */
function missedRound(child: Student, records: RoundRecords): Wave | null {
  const last = bigRoundStatus(records)?.last;
  if (!last?.due.includes(child)) return null;
  const { to_week } = waveSpan(records.config, last.wave, records.week);
  const taken = withWaveElsewhere(child, waveRecordsOf(child.student_id, records.assessments));
  return taken.some(({ week_number }) => week_number > to_week) ? null : last.wave;
}

/** The first few names, and how many more there are. */
export function namesText(names: readonly string[]): string {
  const more = names.length - NAMES_SHOWN;
  const said = names.slice(0, NAMES_SHOWN).join(', ');
  return more > 0 ? `${said} and ${more} more` : said;
}
