import { type LineRange, lineRanges } from '../marks/marks.ts';
import { ratePerMinute, type TimedWork } from './timed-results.ts';
import type { WaveForm } from './wave-bundle.ts';

/** The parts of a big assessment that run against the clock. */
export type TimedPartKind = 'LETTER' | 'NONWORD' | 'ORF';

export interface TimedPart {
  items: readonly string[];
  time_limit_sec: number;
  /** The part may stop early when the first so many items are all wrong. */
  first_row: number;
}

export interface LiveTimedStats {
  errors: number;
  /** How many items the child reached. */
  last: number | null;
  rate: number | null;
}

export function timedPartOf(form: WaveForm, part: TimedPartKind): TimedPart {
  if (part === 'ORF') {
    const { tokens, time_limit_sec, first_line_words } = form.orf;
    return { items: tokens, time_limit_sec, first_row: first_line_words };
  }
  const { items, time_limit_sec, row_length } = gridOf(form, part);
  return { items, time_limit_sec, first_row: row_length };
}

/** The lines as the child's card prints them. */
export function timedPartRows(form: WaveForm, part: TimedPartKind): LineRange[] {
  if (part === 'ORF') return lineRanges(form.orf.line_breaks);
  const { items, row_length } = gridOf(form, part);
  const rows: LineRange[] = [];
  for (let start = 0; start < items.length; start += row_length) {
    rows.push({ start, end: Math.min(start + row_length, items.length) - 1 });
  }
  return rows;
}

export function timedPartView(
  form: WaveForm,
  part: TimedPartKind,
): TimedPart & { rows: LineRange[] } {
  return { ...timedPartOf(form, part), rows: timedPartRows(form, part) };
}

function gridOf(form: WaveForm, part: 'LETTER' | 'NONWORD') {
  return part === 'LETTER' ? form.letter_grid : form.nonword_grid;
}

/** The figures beside an open part; they fill in as the adult stops the timer and marks the end. */
export function liveTimedStats({ incorrect, last_index, elapsed_sec }: TimedWork): LiveTimedStats {
  if (last_index === null) return { errors: incorrect.length, last: null, rate: null };
  const errors = incorrect.filter(index => index <= last_index).length;
  const last = last_index + 1;
  const rate = elapsed_sec === null ? null : ratePerMinute(last - errors, elapsed_sec);
  return { errors, last, rate };
}
