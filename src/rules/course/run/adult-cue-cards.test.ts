/*
 * Checks where the line on each adult's cue card comes from, and in what order the sources are
 * tried. The first tests call adultCueCards directly with hand-made labels and blocks; the last
 * goes through blockCueCards, which works out the labels and the view from a plan.
 */
import { describe, expect, test } from 'vitest';
import { aLesson } from '../../../testing/course/lessons.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { everySlot } from '../plan/lessons/lessons-by-slot.ts';
import { adultCueCards, blockCueCards } from './adult-cue-cards.ts';

const lesson = aLesson();

describe('cue cards', () => {
  test('take the plan’s note first, then the lesson’s short cue, then its first sentence', () => {
    // A1 has a cue too, but the plan's note wins. A3's cue is a single space, which trims to
    // nothing, so the long text is used.
    const screens = lesson.screens.map(screen => ({
      ...screen,
      teacher_cues: { A1: 'Cue', A2: 'Show each card.', A3: ' ' },
    }));
    const block = aBlock('silent_signal', { staff_notes: { T1: 'Sing first' } });
    const { cards } = adultCueCards({ screens }, 'P1', {
      staff_mode: '3_ADULTS',
      labels: null,
      block,
    });
    expect(cards.map(({ text, source }) => [source, text])).toEqual([
      ['PLAN', 'Sing first'],
      ['CUE', 'Show each card.'],
      ['LONG', 'Put one bag of bottle caps on each mat.'],
    ]);
  });

  test('with two adults tell A2 what to take over', () => {
    const cuesOf = (view: 'P3' | 'P5') =>
      adultCueCards(lesson, view, {
        staff_mode: '2_ADULTS',
        labels: null,
        block: aBlock('station_split', { staff_notes: { T3: 'Own note' } }),
      }).cards.map(({ adult, also }) => [adult, also]);
    // P3 is a split station, so the pairs cue is used in spite of the T3 note; P5 is not, so there
    // A2 gets the note itself.
    expect(cuesOf('P3')).toEqual([
      ['A1', null],
      ['A2', 'INT and ADV work in pairs; a red cap means go and help.'],
    ]);
    expect(cuesOf('P5')[1]).toEqual(['A2', 'Own note']);
  });

  test('without a lesson screen are the labels of the session’s part', () => {
    // The blank T2 label trims to nothing and A2 gets no card.
    const labels = { T1: 'Questions', T2: ' ', T3: 'x' };
    const { cards } = adultCueCards(lesson, 'QA', { staff_mode: '3_ADULTS', labels });
    expect(cards.map(({ adult, text }) => [adult, text])).toEqual([
      ['A1', 'Questions'],
      ['A3', 'x'],
    ]);
    expect(adultCueCards(lesson, 'QA', { staff_mode: '3_ADULTS', labels: null }).cards).toEqual([]);
  });
});

test('a block’s cue cards need no numbers of the day', () => {
  const plan = aPlan([aBlock('one_to_one_tests'), aBlock('storytelling')]);
  const tests = blockCueCards(everySlot(lesson), plan, 'one_to_one_tests-1');
  expect(tests?.cards[0]?.text).toBe('Baseline tests one by one');
  expect(blockCueCards(everySlot(lesson), plan, 'storytelling-1')?.view).toBe('P2');
  // Without lessons there is no screen to read, so the same block falls back to its label.
  expect(blockCueCards(null, plan, 'storytelling-1')?.cards[0]?.source).toBe('LABEL');
  expect(blockCueCards(null, plan, 'gone')).toBeNull();
});
