/*
 * Replays a placement run and compares the story figures at three moments: before the stop, after
 * the stop with no bracket, and with a bracket set. Each case starts again from an open placement,
 * so no state passes between them.
 */
import { expect, test } from 'vitest';
import {
  anOpenPlacement,
  builtInPlacement,
  runPlacement,
  wrongItems,
} from '../../../testing/assessment/placement-runs.ts';
import { formOf, type PlacementEvent } from '../placement/placement-run.ts';
import { liveStoryStats } from './live-stats.ts';

test('the speed and the questions show once the last word read is marked', () => {
  const bundle = builtInPlacement();
  const at = '2026-01-17T09:00:00.000Z';
  const statsAfter = (...events: PlacementEvent[]) => {
    const run = runPlacement(bundle, anOpenPlacement().machine_state!, [
      { type: 'ASSENT', granted: true, at },
      { type: 'PARAGRAPH_DONE', fluent: true, halting: false, at },
      ...wrongItems(4),
      ...events,
    ]);
    return liveStoryStats(formOf(bundle, 'FORM_A'), run.work);
  };
  const stop: PlacementEvent = { type: 'STORY_STOP', elapsed_seconds: 60 };
  const waiting = { errors: 4, cwpm: null, words: null, questions: null };
  expect(statsAfter()).toEqual(waiting);
  expect(statsAfter(stop)).toEqual(waiting);
  // Indexes count from 0, so a bracket at 2 means three words read. All three are wrong, which
  // gives a speed of 0, and the fourth error lies past the bracket.
  expect(statsAfter(stop, { type: 'STORY_BRACKET', index: 2 })).toEqual({
    errors: 3,
    cwpm: 0,
    words: 3,
    questions: 0,
  });
  // 32 words less 4 errors in 60 seconds gives 28.
  expect(statsAfter(stop, { type: 'STORY_BRACKET', index: 31 })).toEqual({
    errors: 4,
    cwpm: 28,
    words: 32,
    questions: 3,
  });
});
