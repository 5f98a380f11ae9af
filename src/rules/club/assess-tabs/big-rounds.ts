import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import {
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
  type WaveStatusLists,
  waveRecordsOf,
  waveStatusLists,
  withWaveElsewhere,
} from '../../assessment/big/round-status.ts';
import { roundUnderWay } from '../../assessment/big/round-under-way.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { FORM_LABELS } from '../../assessment/placement/placement-cards.ts';
import { cycleWeeks } from '../../course/calendar/club-cycles.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { WAVES, type Wave } from '../../model/club-constants.ts';
import { mondayOfWeek } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import { type NextBigAssessment, nextBigToDo } from '../figures/next-big-assessment.ts';
import { wasAddedBy } from '../sessions/attendance.ts';
import type { PickInfo } from './child-pick.ts';

export interface RoundRecords {
  config: ClubConfig;
  start_date: string;
  week: number;
  students: readonly Student[];
  assessments: readonly Assessment[];
}

export interface RoundTally {
  wave: Wave;
  name: string;
  /** Its last club week. */
  to_week: number;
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
  /** The last round that has ended, unless nobody had to do it or only another device knows who did. */
  last: RoundTally | null;
}

const NAMES_SHOWN = 8;

export function roundName(wave: Wave): string {
  return `${WAVE_SHORT_LABELS[wave]} big assessment`;
}

/** Null for a club without rounds. */
export function bigRoundStatus(records: RoundRecords): BigRoundStatus | null {
  const { config, week, students, assessments } = records;
  const next = nextBigToDo(config, week, students, assessments);
  if (!next) return null;
  const open = roundUnderWay(config, week, students, assessments);
  const ended = WAVES.findLast(wave => {
    const { from_week, to_week } = waveSpan(config, wave, week);
    // One that nobody has to do any more is over before its last week.
    return to_week < week || (!open && from_week <= week);
  });
  return {
    next: { ...next, name: roundName(next.wave) },
    round: open && tallyOf(open),
    last: ended ? knownTally(lastRound(ended, records), assessments) : null,
  };
}

/** A phone hears only of each child's latest round: who did the one before it, it can't tell. */
function knownTally(lists: WaveStatusLists, assessments: readonly Assessment[]): RoundTally | null {
  const { to_week } = lists.span;
  const isUnknown = lists.due.some(child => {
    const own = waveRecordsOf(child.student_id, assessments);
    const elsewhere = withWaveElsewhere(child, own).slice(own.length);
    return elsewhere.some(({ week_number }) => week_number > to_week);
  });
  return isUnknown ? null : tallyOf(lists);
}

/** Where an End round spared most children the Start after it, the End was the last that they did. */
function lastRound(ended: Wave, records: RoundRecords): WaveStatusLists {
  const lists = listsOfEnded(ended, records);
  const { done, skipped, due } = lists;
  if (ended !== 'BASELINE' || skipped.length <= done.length + due.length) return lists;
  const week = cycleWeeks(records.config, records.week)!.from - 1;
  const end = listsOfEnded('ENDLINE', { ...records, week });
  if (end.done.length === 0) return lists;
  return { ...end, due: end.due.filter(child => !done.includes(child)) };
}

/** Nobody missed what was over before they joined. */
function listsOfEnded(
  wave: Wave,
  { config, start_date, week, students, assessments }: RoundRecords,
): WaveStatusLists {
  const lists = waveStatusLists(wave, config, students, assessments, week);
  const lastDay = dateOfDay(dayNumberOf(mondayOfWeek(lists.span.to_week + 1, start_date)) - 1);
  return { ...lists, due: lists.due.filter(child => wasAddedBy(child, lastDay)) };
}

function tallyOf({ wave, span, done, skipped, due }: WaveStatusLists): RoundTally | null {
  const of = done.length + due.length;
  if (of === 0) return null;
  return {
    wave,
    name: roundName(wave),
    to_week: span.to_week,
    done: done.length,
    of,
    spared: skipped.length,
    due,
  };
}

/** The children who are done in the round that is open; nobody between rounds. */
export function doneInRound({ config, week, students, assessments }: RoundRecords): Set<string> {
  const done = roundUnderWay(config, week, students, assessments)?.done ?? [];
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

/** The last round, for a child who was not assessed in it nor has been since. */
function missedRound(child: Student, records: RoundRecords): Wave | null {
  const last = bigRoundStatus(records)?.last;
  if (!last?.due.includes(child)) return null;
  const taken = withWaveElsewhere(child, waveRecordsOf(child.student_id, records.assessments));
  return taken.some(({ week_number }) => week_number > last.to_week) ? null : last.wave;
}

/** The first few names, and how many more there are. */
export function namesText(names: readonly string[]): string {
  const more = names.length - NAMES_SHOWN;
  const said = names.slice(0, NAMES_SHOWN).join(', ');
  return more > 0 ? `${said} and ${more} more` : said;
}
