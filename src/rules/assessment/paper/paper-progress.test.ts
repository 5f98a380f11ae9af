/*
 * Checks that steps through a paper sheet can be taken back without loss. The cases start from one
 * agreed run at the paragraph, mark items or jump to another part, and compare whole progress
 * objects, so marks, overrides and history must all match.
 */
import { expect, test } from 'vitest';
import { builtInPlacement, wrongItems } from '../../../testing/assessment/placement-runs.ts';
import { offRouteParts } from './off-route.ts';
import {
  applyPaperEvent,
  enterOffRoute,
  finishPaperPart,
  newPaperProgress,
  type PaperProgress,
  undoPaperStep,
} from './paper-progress.ts';

const BUNDLE = builtInPlacement();
const AT = '2026-01-17T09:00:00.000Z';
const START = newPaperProgress(BUNDLE, 'FORM_A', true, AT);

const marked = (progress: PaperProgress, count: number) =>
  wrongItems(count).reduce((next, event) => applyPaperEvent(BUNDLE, next, event), progress);

test('going back gives the marks and the boxes as they were, and the part can end again', () => {
  const letters = marked(enterOffRoute(START, 'LETTER', AT)!, 2);
  const boxes = { part: 'LETTER', reminder_used: true, stopped_early: false } as const;
  const end = finishPaperPart(BUNDLE, letters, boxes, AT) as PaperProgress;
  expect(end.machine.subtasks.letter_sounds).toMatchObject({
    correct_count: 8,
    letter_name_prompt_used: true,
  });
  // The history holds two steps here, the jump to the letters and the finished part. Undoing takes
  // back only the second, so the jump and its override stay.
  expect(undoPaperStep(end)).toEqual({ progress: letters, input: boxes });
  expect(finishPaperPart(BUNDLE, undoPaperStep(end)!.progress, boxes, AT)).toEqual(end);
  expect(undoPaperStep(START)).toBeNull();
});

test('a part can be left out only while nothing is marked in it', () => {
  // The paragraph is missing because it is the open part, and NONWORD because there is no result
  // for the real words yet.
  expect(offRouteParts(START.machine)).toEqual(['STORY', 'REAL_WORD', 'LETTER']);
  expect(offRouteParts(marked(START, 1).machine)).toEqual([]);
  expect(enterOffRoute(marked(START, 1), 'REAL_WORD', AT)).toBeNull();
});

test('a paper without the paragraph keeps the jump, and going back forgets it', () => {
  const words = enterOffRoute(START, 'REAL_WORD', AT)!;
  // The jump replaces the last entry of the path, S1, instead of adding to it: the skipped
  // paragraph leaves its trace only in the override.
  expect(words.machine.path).toEqual(['S0', 'S3A']);
  expect(words.overrides).toEqual([{ expected: 'S1', entered: 'S3A' }]);
  expect(undoPaperStep(words)).toEqual({ progress: START, input: null });
});
