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
import { waveStatusLists } from '../../assessment/big/round-status.ts';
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
  of: number;
  /** In learner-code order. */
  due: Student[];
}

export interface BigRoundStatus {
  next: NextBigAssessment & { name: string };
  /** The round that is open. */
  round: RoundTally | null;
  /** The last round of this cycle that has ended. */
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
    round: next.open ? tallyOf(next.wave, records) : null,
    last: ended ? tallyOf(ended, records) : null,
  };
}

function tallyOf(wave: Wave, { config, week, students, assessments }: RoundRecords): RoundTally {
  const { done, skipped, due } = waveStatusLists(wave, config, students, assessments, week);
  const of = done.length + skipped.length + due.length;
  return { wave, name: roundName(wave), done: done.length, of, due };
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
  return { ...nextWaveFromHistory(child, assessments), sequence: [], sequence_is_new: false };
}

export function bigPick(child: Student, records: RoundRecords): PickInfo {
  const next = nextBigFor(child, records);
  if (!next) {
    const text = 'Done for now. The next big assessment is in the next round.';
    return { text, form: '', button: '' };
  }
  const form = next.form_id ? FORM_LABELS[next.form_id] : 'form chosen on the next screen';
  const unplanned = hasWaveWindows(records.config) ? '' : ' · not planned, you can still start one';
  return {
    text: `${WAVE_SHORT_LABELS[next.wave]} round · ${form}${unplanned}`,
    form: next.form_id ?? '',
    button: 'Start big assessment',
  };
}

/** The first few names, and how many more there are. */
export function namesText(names: readonly string[]): string {
  const more = names.length - NAMES_SHOWN;
  const said = names.slice(0, NAMES_SHOWN).join(', ');
  return more > 0 ? `${said} and ${more} more` : said;
}
