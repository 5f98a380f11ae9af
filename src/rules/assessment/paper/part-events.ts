import {
  isLineSkipped,
  type LineRange,
  type PlacementSubtask,
  subtaskLines,
} from '../marks/marks.ts';
import type { PlacementBundle } from '../placement/placement-bundle.ts';
import {
  checkRunEvent,
  earlyStopDue,
  formOf,
  type PlacementEvent,
  placementReducer,
  subtaskOfState,
} from '../placement/placement-run.ts';
import type { PlacementRunState } from '../placement/placement-state.ts';
import { type PaperPartKey, paperPartOf } from './sheet-parts.ts';

/** The boxes of one part, as copied from the sheet. Its marks are in the run already. */
export type PaperPartInput =
  | { part: 'PARAGRAPH'; fluent: boolean; halting: boolean; stopped_early: boolean }
  | {
      part: 'STORY';
      /** 0 while the box is empty. */
      elapsed_seconds: number;
      /** Index of the last word read. */
      bracket: number | null;
      fluent: boolean;
    }
  | { part: 'QUESTIONS' }
  | { part: 'REAL_WORD'; stopped_early: boolean }
  | { part: 'NONWORD' }
  | { part: 'LETTER'; reminder_used: boolean; stopped_early: boolean };

type InputOf<Part extends PaperPartKey> = Extract<PaperPartInput, { part: Part }>;

export const NOT_THIS_PART = 'This is not the part being entered.';
export const ANSWERS_MISSING = 'Enter right or wrong and the language for every question.';

const FIRST_ITEMS: Partial<Record<PlacementSubtask, string>> = {
  PARAGRAPH: 'the first sentence is',
  REAL_WORD: 'the first 5 words are',
  LETTER: 'the first 5 letters are',
};

/** What the boxes stand for in the run, or what has to be mended first. */
export function paperPartEvents(
  bundle: PlacementBundle,
  machine: PlacementRunState,
  input: PaperPartInput,
  at: string,
): PlacementEvent[] | string {
  if (input.part !== paperPartOf(machine)) return NOT_THIS_PART;
  if (input.part === 'QUESTIONS') {
    const done: PlacementEvent = { type: 'COMPREHENSION_DONE', at };
    return checkRunEvent(bundle, machine, done) === null ? [done] : ANSWERS_MISSING;
  }
  if (input.part === 'STORY') return storyEvents(bundle, machine, input, at);
  if (input.part === 'NONWORD') return [{ type: 'NONWORDS_DONE', at }];
  if (input.stopped_early && !isStopMarked(bundle, machine)) {
    return `The paper says “Stopped early”, but ${FIRST_ITEMS[input.part]} not all marked wrong. Check the marks.`;
  }
  const reminder = input.part === 'LETTER' ? reminderEvents(machine, input) : [];
  if (!input.stopped_early) return [...reminder, doneEvent(input, at)];
  return [...skippedOneByOne(bundle, machine), ...reminder, { type: 'STEP_DOWN', at }];
}

/** Whether the marks bear out the sheet's “Stopped early”. */
export function isStopMarked(bundle: PlacementBundle, machine: PlacementRunState): boolean {
  const run = replayEvents(bundle, machine, skippedOneByOne(bundle, machine));
  return typeof run !== 'string' && earlyStopDue(bundle, run);
}

/**
 * Marks every item of the skipped lines wrong by itself. The run takes a skipped line for one that
 * the child jumped over, which is no reason to stop; on a sheet that says “Stopped early”, L is
 * short for a line that the child could not read.
 */
function skippedOneByOne(bundle: PlacementBundle, machine: PlacementRunState): PlacementEvent[] {
  const subtask = subtaskOfState(machine.state);
  if (!subtask) return [];
  return subtaskLines(formOf(bundle, machine.form_id), subtask)
    .filter(line => isLineSkipped(machine.work.marks, line))
    .flatMap(line => [{ type: 'UNSKIP_LINE', line }, ...wrongItemsOf(line)]);
}

function wrongItemsOf({ start, end }: LineRange): PlacementEvent[] {
  return Array.from({ length: end - start + 1 }, (_, place) => start + place).flatMap(index => [
    { type: 'ITEM', index, action: { kind: 'clear' } },
    { type: 'ITEM', index, action: { kind: 'tap' } },
  ]);
}

/** The machine after all events, or the first refusal: then nothing of them holds. */
export function replayEvents(
  bundle: PlacementBundle,
  machine: PlacementRunState,
  events: readonly PlacementEvent[],
): PlacementRunState | string {
  let run = machine;
  for (const event of events) {
    const next = placementReducer(bundle, run, event);
    if (typeof next === 'string') return next;
    run = next;
  }
  return run;
}

function storyEvents(
  bundle: PlacementBundle,
  { form_id }: PlacementRunState,
  { elapsed_seconds, bracket, fluent }: InputOf<'STORY'>,
  at: string,
): PlacementEvent[] | string {
  const limit = formOf(bundle, form_id).story_orf.time_limit_sec;
  if (!isWholeSecond(elapsed_seconds, limit)) {
    return `Enter T from the paper: 1 to ${limit} seconds.`;
  }
  if (bracket === null) return 'Tap the last word read to place ].';
  return [
    { type: 'STORY_STOP', elapsed_seconds },
    { type: 'STORY_BRACKET', index: bracket },
    { type: 'STORY_DONE', fluent, at },
  ];
}

export function isWholeSecond(value: number | null, limit: number): value is number {
  return value !== null && Number.isInteger(value) && value >= 1 && value <= limit;
}

/** The sheet's one tick stands for one reminder, also when the part is finished a second time. */
function reminderEvents(
  { work }: PlacementRunState,
  { reminder_used }: InputOf<'LETTER'>,
): PlacementEvent[] {
  return reminder_used && work.letter_name_prompts === 0 ? [{ type: 'LETTER_NAME' }] : [];
}

function doneEvent(
  input: InputOf<'PARAGRAPH' | 'REAL_WORD' | 'LETTER'>,
  at: string,
): PlacementEvent {
  switch (input.part) {
    case 'PARAGRAPH':
      return { type: 'PARAGRAPH_DONE', fluent: input.fluent, halting: input.halting, at };
    case 'REAL_WORD':
      return { type: 'REAL_WORDS_DONE', at };
    case 'LETTER':
      return { type: 'LETTERS_DONE', at };
  }
}
