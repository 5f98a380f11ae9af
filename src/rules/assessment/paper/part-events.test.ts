/*
 * Checks what happens when a paper part is finished: boxes that contradict the marks give a
 * message, and consistent ones lead to the next part. Every case marks the open part through
 * applyPaperEvent first and then hands over the boxes, the order in which finishPaperPart needs
 * them. Parts other than the paragraph are reached by a jump from the same kind of start.
 */
import { expect, test } from 'vitest';
import { builtInPlacement, wrongItems } from '../../../testing/assessment/placement-runs.ts';
import type { LineRange } from '../marks/marks.ts';
import type { AssessmentFormId } from '../placement/placement-bundle.ts';
import type { PlacementEvent } from '../placement/placement-run.ts';
import {
  applyPaperEvent,
  enterOffRoute,
  finishPaperPart,
  newPaperProgress,
  type PaperProgress,
} from './paper-progress.ts';
import type { PaperPartInput } from './part-events.ts';

type ParagraphInput = Extract<PaperPartInput, { part: 'PARAGRAPH' }>;

const BUNDLE = builtInPlacement();
const AT = '2026-01-17T09:00:00.000Z';
const START = newPaperProgress(BUNDLE, 'FORM_A', true, AT);

const PARAGRAPH: ParagraphInput = {
  part: 'PARAGRAPH',
  fluent: true,
  halting: false,
  stopped_early: false,
};
/**
 * Bracket 0 is a real place, the first word; only null means that none was tapped.
 */
const STORY = { part: 'STORY', elapsed_seconds: 45, bracket: 0, fluent: true } as const;
const WORDS = { part: 'REAL_WORD', stopped_early: true } as const;
/**
 * A tap switches an item between wrong and right, so a second tap on the same index takes the
 * error back.
 */
const tap = (index: number): PlacementEvent => ({ type: 'ITEM', index, action: { kind: 'tap' } });
const firstSentence = wrongItems(6);

// Each row fails for one reason. With all six words of the first sentence wrong, tapping index 2
// again leaves five, which is no longer enough for an early stop.
test.each<[string, PaperPartInput['part'], PlacementEvent[], PaperPartInput, string]>([
  ['another part', 'PARAGRAPH', [], STORY, 'This is not the part being entered.'],
  [
    'no T',
    'STORY',
    [],
    { ...STORY, elapsed_seconds: 0 },
    'Enter T from the paper: 1 to 60 seconds.',
  ],
  [
    'half seconds',
    'STORY',
    [],
    { ...STORY, elapsed_seconds: 59.5 },
    'Enter T from the paper: 1 to 60 seconds.',
  ],
  ['no ]', 'STORY', [], { ...STORY, bracket: null }, 'Tap the last word read to place ].'],
  [
    'an early stop after a word that the child put right',
    'PARAGRAPH',
    [...firstSentence, tap(2)],
    { ...PARAGRAPH, stopped_early: true },
    'The paper says “Stopped early”, but the first sentence is not all marked wrong. Check the marks.',
  ],
  [
    'an early stop with four of five words wrong',
    'REAL_WORD',
    wrongItems(4),
    WORDS,
    'The paper says “Stopped early”, but the first 5 words are not all marked wrong. Check the marks.',
  ],
])('a sheet with %s is not taken over', (_, part, events, input, message) => {
  const open = part === 'PARAGRAPH' ? START : enterOffRoute(START, part as 'STORY', AT)!;
  const marked = events.reduce((progress, event) => applyPaperEvent(BUNDLE, progress, event), open);
  // A refusal is the message itself instead of a progress, so there is no half-finished state to
  // clean up.
  expect(finishPaperPart(BUNDLE, marked, input, AT)).toBe(message);
});

// The boxes overwrite those of a fluent reading. Three scattered errors still lead to the story,
// S2A, while a halting reading goes to the words, S3A, even without a single error.
test.each<[string, PlacementEvent[], Partial<ParagraphInput>, string]>([
  ['three errors, fluent', [tap(0), tap(9), tap(12)], {}, 'S2A'],
  ['halting', [], { fluent: false, halting: true }, 'S3A'],
  ['stopped early', firstSentence, { fluent: false, stopped_early: true }, 'S3A'],
])('after a paragraph with %s the rules lead on', (_, events, boxes, next) => {
  const marked = events.reduce(
    (progress, event) => applyPaperEvent(BUNDLE, progress, event),
    START,
  );
  const finished = finishPaperPart(BUNDLE, marked, { ...PARAGRAPH, ...boxes }, AT);
  expect(finished).toMatchObject({ machine: { state: next } });
});

const LETTERS = { part: 'LETTER', reminder_used: false, stopped_early: true } as const;

// Each sheet is typed twice: its first line as L, and the same items marked one by one.
test.each<[string, AssessmentFormId, PaperPartInput, LineRange, string]>([
  ['paragraph', 'FORM_A', { ...PARAGRAPH, stopped_early: true }, { start: 0, end: 5 }, 'S3A'],
  ['paragraph', 'FORM_B', { ...PARAGRAPH, stopped_early: true }, { start: 0, end: 5 }, 'S3A'],
  ['words', 'FORM_A', WORDS, { start: 0, end: 4 }, 'S4'],
  ['letters', 'FORM_B', LETTERS, { start: 0, end: 4 }, 'S5'],
])(
  '%s of %s stopped early: L for the line gives the result of its items',
  (_, form, input, line, next) => {
    const start = newPaperProgress(BUNDLE, form, true, AT);
    const open =
      input.part === 'PARAGRAPH' ? start : enterOffRoute(start, input.part as 'LETTER', AT)!;
    // The cast hides that finishing may return a message. Reading the state at the end would fail
    // on one, even if both sheets were refused alike.
    const finish = (...events: PlacementEvent[]) =>
      finishPaperPart(
        BUNDLE,
        events.reduce((progress, event) => applyPaperEvent(BUNDLE, progress, event), open),
        input,
        AT,
      ) as PaperProgress;
    // The second word was tapped twice (put right) before the whole line was skipped.
    const asLine = finish(tap(1), tap(1), { type: 'SKIP_LINE', line });
    // The end of a line is included in it, so a line from 0 to 4 stands for five items.
    const oneByOne = finish(...wrongItems(line.end + 1));
    // Only the machines are compared, because the history keeps each part as it stood before
    // finishing, where an L and single marks may differ.
    expect(asLine.machine).toEqual(oneByOne.machine);
    expect(asLine.machine.state).toBe(next);
  },
);
