/*
 * Checks how boxes copied from a big-assessment sheet become either a refusal text or the next
 * progress. Most tests start from one shared progress with the letter grid open and call
 * finishWaveSection with small changes to one valid set of boxes. Sharing is possible because the
 * progress functions build new objects by spreading. The last two tests follow the passage off its
 * usual route, by unlocking it after the grids and by entering it at the start.
 */
import { expect, test } from 'vitest';
import { bigRunContent, gateEvents, runBig } from '../../../testing/assessment/big-assessments.ts';
import { newWaveRunState, type WaveEvent } from '../big/wave-run.ts';
import {
  applyWavePaperEvent,
  canUnlockPassage,
  enterGateOffRoute,
  finishWaveSection,
  newWavePaperProgress,
  undoWaveStep,
  unlockPassage,
  type WavePaperProgress,
} from './wave-paper-progress.ts';
import type { TimedSectionInput } from './wave-section-events.ts';
import { waveSectionKey, waveSectionOf } from './wave-sections.ts';

const CONTENT = bigRunContent('WAVE_A');
const AT = '2026-01-17T09:00:00.000Z';
/**
 * Boxes that pass as they stand. The time equals the 60-second limit, so last_item may not be null
 * here unless a test also lowers the time or stops early.
 */
const GRID = { phase: 'LETTER', elapsed_sec: 60, last_item: 20, early_stop: false } as const;

/** The sheet of a child whom the placement at its start put at L1. */
const gridOpen: WavePaperProgress = {
  state: runBig(CONTENT, newWaveRunState('BASELINE', 'WAVE_A', AT), gateEvents('L1', CONTENT.form)),
  overrides: [],
  history: [],
};
/**
 * Toggles indexes 0 to 9, which has to cover the whole first row for an early stop to be accepted.
 */
const firstRow = Array.from({ length: 10 }, (_, index): WaveEvent => ({ type: 'TOGGLE', index }));
const sectionOf = ({ state }: WavePaperProgress) => waveSectionKey(waveSectionOf(state)!);

const finish = (progress: WavePaperProgress, boxes: Partial<TimedSectionInput>) =>
  finishWaveSection(CONTENT, progress, { ...GRID, ...boxes }, AT);

// Rows change one box of GRID at a time, so a single check answers. The time is checked first,
// then the early stop, then the last letter.
test.each<[string, Partial<TimedSectionInput>, string]>([
  ['no time', { elapsed_sec: null }, 'Enter the time from the paper: 1 to 60 seconds.'],
  [
    'a time that is too long',
    { elapsed_sec: 61 },
    'Enter the time from the paper: 1 to 60 seconds.',
  ],
  [
    'all the time used but no last letter',
    { last_item: null },
    'Time ran out: enter the last letter read (1 to 50).',
  ],
  ['a letter beyond the grid', { last_item: 51 }, 'The last letter read is 1 to 50.'],
  ['0 as its last letter', { last_item: 0 }, 'The last letter read is 1 to 50.'],
  [
    'an early stop and right letters in the first row',
    { early_stop: true },
    'The paper says “Stopped early”, but the first row is not all marked wrong. Check the marks.',
  ],
])('a grid with %s is not taken over', (_, boxes, message) => {
  expect(finish(gridOpen, boxes)).toBe(message);
});

test('a child who finished in time has read every letter; one who stopped early scores 0', () => {
  // 45 is below the limit, so a null last item is accepted and no LAST_ITEM event is sent.
  expect(finish(gridOpen, { elapsed_sec: 45, last_item: null })).toMatchObject({
    state: { letter: { last_item_index: 50, correct_count: 50 } },
  });
  // The marks must be in the progress before finishing, because the early stop is judged from them
  // and not from the boxes.
  const lost = firstRow.reduce(
    (progress, event) => applyWavePaperEvent(CONTENT, progress, event),
    gridOpen,
  );
  expect(finish(lost, { elapsed_sec: 12, last_item: null, early_stop: true })).toMatchObject({
    state: { letter: { early_stop: true, correct_count: 0, elapsed_sec: 12 } },
  });
});

test('a passage that the rules skip but the paper has follows the grids', () => {
  const nonwords = finish(gridOpen, {}) as WavePaperProgress;
  // GRID's time and last item are used again, so they must fit the nonword grid too. A refusal
  // would be a string, which the cast hides.
  const after = finish(nonwords, { phase: 'NONWORD' }) as WavePaperProgress;
  expect(sectionOf(after)).toBe('AFTER');
  const passage = unlockPassage(CONTENT, after)!;
  expect(sectionOf(passage)).toBe('PASSAGE');
  expect(canUnlockPassage(CONTENT, passage)).toBe(false);
  // Unlocking adds a step with null input, so undoing it gives back the earlier state and history.
  expect(undoWaveStep(passage)).toEqual({ progress: after, input: null });
});

test('the passage at the start takes right and wrong only, like the run on a device', () => {
  const start = newWavePaperProgress(CONTENT, 'BASELINE', 'WAVE_A', true, AT);
  const passage = enterGateOffRoute(start, 'STORY', AT)!;
  const mark = (action: object) =>
    applyWavePaperEvent(CONTENT, passage, {
      type: 'GATE',
      event: { type: 'ITEM', index: 0, action },
    } as WaveEvent);
  // An ITEM event passes the filter for live events, so it is the run that leaves its state
  // unchanged here. toBe then checks that the same progress object comes back.
  expect(mark({ kind: 'error', tag: 'E-ep' })).toBe(passage);
  expect(mark({ kind: 'tap' }).state.gate.work.marks).toHaveLength(1);
});
