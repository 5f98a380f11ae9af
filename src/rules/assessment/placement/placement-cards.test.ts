/*
 * Checks the cards, watch words and question unlocks against the built-in forms. The expected
 * numbers follow the printed lines, so a changed text or line break in a form needs changes here
 * too.
 */
import { expect, test } from 'vitest';
import { builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import {
  cardHint,
  cardLines,
  formCards,
  formLabel,
  questionUnlockRows,
} from './placement-cards.ts';

const { forms } = builtInPlacement();
const formA = forms[0]!;

test('a form has five cards, laid out as the child reads them', () => {
  const cards = formCards(formA);
  // Each inner list is a card, each number the words on one line.
  expect(cards.map(card => card.lines.map(line => line.length))).toEqual([
    [6, 10, 7, 9],
    [6, 12, 14, 7, 9, 9, 6],
    [5],
    [5],
    [5, 5],
  ]);
  expect(cards.map(card => card.practice)).toEqual([
    undefined,
    undefined,
    undefined,
    'mab',
    undefined,
  ]);
  expect(cards[4]!.lines[0]).toEqual(['S', 'a', 'T', 'p', 'N']);
});

test('the record sheet shows which words to watch', () => {
  const [first, , third] = cardLines(formA, 'PARAGRAPH');
  expect(first!.cells.every(cell => cell.watch === undefined)).toBe(true);
  expect(third!.number).toBe(3);
  // Indices run through the whole paragraph: lines of 6 and 10 words come before, so the third
  // covers 16 to 22.
  expect(third!.cells.filter(cell => cell.watch)).toEqual([
    { index: 16, token: 'The', watch: 'A-th' },
    { index: 22, token: 'move.', watch: 'A-vf' },
  ]);
});

test('each question unlocks at the end of a line of the story', () => {
  const rows = forms.flatMap(questionUnlockRows);
  // Two questions may share an unlock word, as FA_Q2 and FA_Q3 do.
  expect(rows.map(row => `${row.question.q_id} ${row.unlock_token} ${row.unlock_line}`)).toEqual([
    'FA_Q1 goat. 1',
    'FA_Q2 farm. 3',
    'FA_Q3 farm. 3',
    'FA_Q4 leaves. 6',
    'FA_Q5 together. 7',
    'FB_Q1 book. 1',
    'FB_Q2 house. 2',
    'FB_Q3 road. 3',
    'FB_Q4 past. 4',
    'FB_Q5 her. 5',
  ]);
});

test('forms have their names, other ids none', () => {
  expect(formLabel('WAVE_B')).toBe('Big form 2');
  // Objects inherit `toString`, so a plain lookup would find a function here.
  expect(formLabel('toString')).toBeUndefined();
  expect(cardHint('FORM_B', 'LETTER')).toBe('Card: Form B · Letter sounds');
});
