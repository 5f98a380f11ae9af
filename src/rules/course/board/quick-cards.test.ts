/*
 * Checks how many quick cards a lesson gets and which lines they make for the two classes.
 */
import { expect, test } from 'vitest';
import { PHONEMES } from '../words/phonemes.ts';
import { quickCardLine, quickCardLists, quickCardsOf } from './quick-cards.ts';

test('the first and the last lesson have no quick cards, review lessons have twelve', () => {
  // L02 stays below the usual eight because only the three sounds of L01 have been seen by then.
  const counts = (['L01', 'L02', 'L06', 'L07', 'L08', 'L12'] as const).map(
    lesson => quickCardsOf('B1', lesson).length,
  );
  expect(counts).toEqual([0, 3, 8, 12, 12, 0]);
  expect(quickCardsOf('B1', 'L02')).toEqual(['s', 'a', 't']);
});

test('each class runs through the cards of its own lesson', () => {
  // B1 is put on L01, whose list is empty, so its offline line is left out.
  const lists = quickCardLists('B2', 'L02', PHONEMES, { B1: 'L01' });
  expect(lists.map(quickCardLine)).toEqual(['On the screen (F2): ai, j, oa']);
  expect(quickCardLists('B1', 'L02', PHONEMES).map(quickCardLine)).toEqual([
    'On the screen (F1): s, a, t',
    'Offline corner, paper cards (F2): ai, j, oa',
  ]);
});
