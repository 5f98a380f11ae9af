import type { L1Flag } from '../../model/club-constants.ts';
import { type TimedPartKind, timedPartOf } from '../big/timed-parts.ts';
import { checkWaveEvent, type WaveEvent, waveCanEarlyStop, waveReducer } from '../big/wave-run.ts';
import type { WaveRunContent, WaveRunState } from '../big/wave-state.ts';
import {
  ANSWERS_MISSING,
  isWholeSecond,
  NOT_THIS_PART,
  type PaperPartInput,
  paperPartEvents,
} from './part-events.ts';
import { waveSectionOf } from './wave-sections.ts';

/** The boxes of one section, as copied from the sheet. Its marks are in the run already. */
export type WaveSectionInput =
  | { phase: 'GATE'; input: PaperPartInput }
  | { phase: 'COMPREHENSION' }
  | TimedSectionInput
  | { phase: 'WRAP_UP'; flags: readonly L1Flag[]; note: string };

export interface TimedSectionInput {
  phase: TimedPartKind;
  elapsed_sec: number | null;
  /** Counted from 1, as on the paper. */
  last_item: number | null;
  early_stop: boolean;
}

/** What the boxes stand for in the run, or what has to be mended first. */
export function waveSectionEvents(
  content: WaveRunContent,
  state: WaveRunState,
  section: WaveSectionInput,
  at: string,
): WaveEvent[] | string {
  if (section.phase !== waveSectionOf(state)?.phase) return NOT_THIS_PART;
  switch (section.phase) {
    case 'GATE': {
      const events = paperPartEvents(content.gate, state.gate, section.input, at);
      if (typeof events === 'string') return events;
      return events.map(event => ({ type: 'GATE', event }));
    }
    case 'COMPREHENSION': {
      const done: WaveEvent = { type: 'COMPREHENSION_DONE', at };
      return checkWaveEvent(content, state, done) === null ? [done] : ANSWERS_MISSING;
    }
    case 'WRAP_UP':
      return [
        { type: 'SET_L1_FLAGS', flags: section.flags },
        { type: 'SET_NOTE', note: section.note },
        { type: 'FINISH' },
      ];
    default:
      return timedSectionEvents(content, state, section);
  }
}

/** The state after all events, or the first refusal: then nothing of them holds. */
export function replayWaveEvents(
  content: WaveRunContent,
  state: WaveRunState,
  events: readonly WaveEvent[],
): WaveRunState | string {
  let run = state;
  for (const event of events) {
    const next = waveReducer(content, run, event);
    if (typeof next === 'string') return next;
    run = next;
  }
  return run;
}

function rowWord(phase: WaveRunState['phase']): 'line' | 'row' {
  return phase === 'ORF' ? 'line' : 'row';
}

/** What is read in a timed section, in the words of its sheet. */
export function timedItemWord(part: TimedPartKind): 'letter' | 'word' {
  return part === 'LETTER' ? 'letter' : 'word';
}

function timedSectionEvents(
  content: WaveRunContent,
  state: WaveRunState,
  { phase, elapsed_sec, last_item, early_stop }: TimedSectionInput,
): WaveEvent[] | string {
  const { time_limit_sec: limit, items } = timedPartOf(content.form, phase);
  const item = timedItemWord(phase);
  if (!isWholeSecond(elapsed_sec, limit)) {
    return `Enter the time from the paper: 1 to ${limit} seconds.`;
  }
  if (early_stop) {
    if (waveCanEarlyStop(content, state)) return [{ type: 'EARLY_STOP', elapsed_sec }];
    return `The paper says “Stopped early”, but the first ${rowWord(phase)} is not all marked wrong. Check the marks.`;
  }
  if (last_item === null && elapsed_sec === limit) {
    return `Time ran out: enter the last ${item} read (1 to ${items.length}).`;
  }
  if (last_item !== null && !isPosition(last_item, items.length)) {
    return `The last ${item} read is 1 to ${items.length}.`;
  }
  // Without a last item the child finished in time: the machine counts every item as read.
  return [
    { type: 'TIMER_STOP', elapsed_sec },
    ...(last_item === null ? [] : [{ type: 'LAST_ITEM' as const, index: last_item - 1 }]),
    { type: 'TIMED_DONE' },
  ];
}

function isPosition(value: number, count: number): boolean {
  return Number.isInteger(value) && value >= 1 && value <= count;
}
