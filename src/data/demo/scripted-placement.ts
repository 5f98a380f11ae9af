/*
 * Builds finished placement runs for made-up children by feeding events to `placementReducer`, so
 * the outcome comes from the same rules as a real run. The expected level picks how many items are
 * marked wrong and which branch follows the paragraph: the story with its questions, or single
 * words and then nonwords or letters. A `ScriptedRun` carries the current state and a minute
 * counter through the helper functions, each of which sends its events in the order the reducer
 * accepts. An event that is refused throws, so a script that no longer fits the rules fails at
 * once.
 */
import { placementBundle } from '../../content/assessment/placement.ts';
import {
  type MarkAction,
  subtaskLines,
  subtaskTokens,
} from '../../rules/assessment/marks/marks.ts';
import {
  activeQuestions,
  formOf,
  newRunState,
  type PlacementEvent,
  placementReducer,
  subtaskOfState,
} from '../../rules/assessment/placement/placement-run.ts';
import type { PlacementRunState } from '../../rules/assessment/placement/placement-state.ts';
import type { PlacementFormId, PlacementLevel } from '../../rules/model/club-constants.ts';

/** How a child is to read. */
export interface ExpectedLevel {
  /**
   * Picks both the number of paragraph errors and the branch that is played after the paragraph.
   */
  readonly level: PlacementLevel;
  /** Only for L2. */
  readonly nonwordErrors?: number;
  /** Only for L4: all answers right, only the first, or all right and in Igbo. */
  readonly comp?: 'GOOD' | 'LOW' | 'IGBO';
}

/**
 * Distance between the starts of two neighbouring slots: slot 2 starts at minute 12, which is
 * 09:12.
 */
export const SLOT_MINUTES = 6;

/**
 * Wanted errors in the paragraph for each level. `mark` may set fewer when too few items follow
 * the first line.
 */
const PARAGRAPH_ERRORS = { L0: 12, L1: 9, L2: 6, L3: 2, L4: 1 } as const;
const TAP: MarkAction = { kind: 'tap' };

/**
 * Narrows the load result to a usable bundle. It throws when a run is constructed, not when the
 * module is imported.
 */
export function checkedPlacementBundle() {
  if (!placementBundle.ok) throw new Error('assessment bundle failed to load');
  return placementBundle.bundle;
}

/** Plays a placement through the run machine, tap by tap, as an adult would. */
export function scriptedPlacementRun(
  formId: PlacementFormId,
  expected: ExpectedLevel,
  date: string,
  slot: number,
): { machine: PlacementRunState; end: string } {
  // The constructor takes the first minute for the start of the run, so assent in slot 2 falls at
  // 09:13.
  const run = new ScriptedRun(formId, date, SLOT_MINUTES * slot);
  run.send({ type: 'ASSENT', granted: true, at: run.nextTime() });
  run.mark(PARAGRAPH_ERRORS[expected.level]);
  if (expected.level === 'L3' || expected.level === 'L4') readStory(run, expected);
  else readWords(run, expected);
  // `end` takes one more minute, so it lies after the last event that carries a time.
  return { machine: run.state, end: run.nextTime() };
}

function readStory(run: ScriptedRun, { level, comp }: ExpectedLevel): void {
  // Sent directly because `mark` leaves item 0 out. It has to come before PARAGRAPH_DONE, while
  // the paragraph is still the open part.
  run.send({ type: 'ITEM', index: 0, action: { kind: 'accent', tag: 'A-th' } });
  run.send({ type: 'PARAGRAPH_DONE', fluent: true, halting: false, at: run.nextTime() });
  run.send({ type: 'STORY_START', at: run.nextTime() });
  if (level === 'L4') {
    run.mark(2);
    run.send({ type: 'STORY_STOP', elapsed_seconds: 52 });
    run.send({ type: 'STORY_DONE', fluent: true, at: run.nextTime() });
    answerQuestions(run, comp);
  } else {
    run.mark(6, { kind: 'error', tag: 'E-cd' });
    run.send({ type: 'STORY_STOP', elapsed_seconds: 60 });
    // Counted from the end, so the place follows the length of the form's story: with 60 tokens
    // the index is 46, with 13 tokens after it.
    run.send({ type: 'STORY_BRACKET', index: subtaskTokens(run.form, 'STORY').length - 14 });
    run.send({ type: 'STORY_DONE', fluent: false, at: run.nextTime() });
  }
  // All events have been sent by now, so these two minutes only move the `end` that the caller
  // gets.
  run.minute += 2;
}

/**
 * With three questions, LOW gives right, wrong, wrong. A missing style counts as GOOD. The last
 * answer is in MIX and the others in EN, unless the style is IGBO, which makes every answer IG.
 */
function answerQuestions(run: ScriptedRun, style: ExpectedLevel['comp']): void {
  const questions = activeQuestions(run.bundle, run.state);
  for (const [index, { q_id }] of questions.entries()) {
    const isLast = index === questions.length - 1;
    run.send({
      type: 'COMPREHENSION_ANSWER',
      q_id,
      is_correct: style !== 'LOW' || index === 0,
      response_lang: style === 'IGBO' ? 'IG' : isLast ? 'MIX' : 'EN',
    });
  }
  run.send({ type: 'COMPREHENSION_DONE', at: run.nextTime() });
}

/**
 * L2 goes on to nonwords, L1 and L0 to letters. The reducer chooses the next part by its own
 * rules, so a changed error count here can lead to a part that refuses the events that follow.
 */
function readWords(run: ScriptedRun, { level, nonwordErrors = 1 }: ExpectedLevel): void {
  run.send({ type: 'PARAGRAPH_DONE', fluent: false, halting: true, at: run.nextTime() });
  if (level === 'L1') run.mark(3, { kind: 'error', tag: 'E-bd' });
  else run.mark(level === 'L2' ? 1 : 4);
  run.send({ type: 'REAL_WORDS_DONE', at: run.nextTime() });
  if (level === 'L2') {
    run.mark(nonwordErrors);
    run.send({ type: 'NONWORDS_DONE', at: run.nextTime() });
    return;
  }
  if (level === 'L1') run.mark(3);
  else run.mark(8, { kind: 'error', tag: 'E-nm' });
  run.send({ type: 'LETTERS_DONE', at: run.nextTime() });
}

class ScriptedRun {
  readonly bundle = checkedPlacementBundle();
  readonly #date: string;
  minute: number;
  state: PlacementRunState;

  /**
   * `state` is set last because `nextTime` reads the date and the minute.
   */
  constructor(formId: PlacementFormId, date: string, minute: number) {
    this.#date = date;
    this.minute = minute;
    this.state = newRunState(formId, this.nextTime());
  }

  get form() {
    return formOf(this.bundle, this.state.form_id);
  }

  nextTime(): string {
    // The minute goes up after it is read, so each timed event is one minute after the one before.
    // ITEM events carry no time and leave the clock alone.
    return demoClock(this.#date, this.minute++);
  }

  send(event: PlacementEvent): void {
    const next = placementReducer(this.bundle, this.state, event);
    // The reducer answers a refused event with a string that says why, and the state then stays as
    // it was.
    if (typeof next === 'string') {
      throw new Error(`rejected ${event.type} in ${this.state.state}: ${next}`);
    }
    this.state = next;
  }

  /** Marks items of the open part. The first line of a text stays right: errors there stop the part. */
  mark(wanted: number, action = TAP): void {
    const subtask = subtaskOfState(this.state.state);
    if (!subtask) throw new Error(`rejected ITEM in ${this.state.state}: nothing is being read`);
    const lines = subtaskLines(this.form, subtask);
    const isText = subtask === 'PARAGRAPH' || subtask === 'STORY';
    // A text of a single line starts from 0 like a word list, as there would be nothing left to
    // mark after its only line.
    const after = isText && lines.length > 1 ? lines[0]!.end : 0;
    for (const index of spreadItems(subtaskTokens(this.form, subtask).length, after, wanted)) {
      this.send({ type: 'ITEM', index, action });
    }
  }
}

/** Up to `wanted` indexes, evenly spread over the items that follow the index `after`. */
export function spreadItems(count: number, after: number, wanted: number): number[] {
  // For 20 items, `after` 9 and 2 wanted, start and room are both 10, and the offsets 2.5 and 7.5
  // round down to give 12 and 17. When `after` is the last index, room is 0 and the list is empty.
  const start = after + 1;
  const room = count - start;
  const indexes = Array.from(
    { length: Math.min(wanted, room) },
    (_, i) => start + Math.floor(((i + 0.5) * room) / wanted),
  );
  // If more are wanted than there is room for, steps are shorter than one item and indexes repeat:
  // room 2 with 4 wanted gives the same index twice. Without the set that item would be marked
  // twice.
  return [...new Set(indexes)];
}

/** So many minutes after nine on a club day. */
export function demoClock(date: string, minutes: number): string {
  // The clock is UTC and runs over the hour: 75 minutes give 10:15. A malformed date makes
  // `toISOString` throw a RangeError.
  return new Date(Date.parse(`${date}T09:00:00.000Z`) + minutes * 60_000).toISOString();
}
