/*
 * Checks the cards built from form `WAVE_A` of the built-in bundle: how many lines they have, how
 * items are numbered and which card goes with which step. The last test covers the rows and
 * running figures of a timed part. Expected counts and tokens come from the bundle's texts, so a
 * change to those texts can fail these tests too.
 */
import { expect, test } from 'vitest';
import { builtInBigForms } from '../../../testing/assessment/big-assessments.ts';
import { liveTimedStats, timedPartView } from './timed-parts.ts';
import { waveFormOf } from './wave-bundle.ts';
import {
  waveCardHint,
  waveCardKindFor,
  waveCardLines,
  waveCards,
  waveQuestionUnlocks,
} from './wave-cards.ts';

const form = waveFormOf(builtInBigForms(), 'WAVE_A');

test('a form has seven cards, and only the made-up words have a practice word', () => {
  const cards = waveCards(form).map(({ kind, lines, practice }) => [kind, lines.length, practice]);
  expect(cards).toEqual([
    ['PARAGRAPH', 4, undefined],
    ['PASSAGE', 7, undefined],
    ['WORDS', 1, undefined],
    ['NONWORDS', 1, 'dop'],
    ['LETTERS', 2, undefined],
    ['LETTER_GRID', 5, undefined],
    ['NONWORD_GRID', 6, undefined],
  ]);
});

test('the letter-sound card numbers its items through all lines', () => {
  const lines = waveCardLines(form, 'LETTER_GRID');
  expect(lines.map(line => line.number)).toEqual([1, 2, 3, 4, 5]);
  // Indexes run on from line to line, 0 to 49, while line numbers start at 1. The third line
  // starts at 20, so its last five cells are 25 to 29.
  expect(lines.flatMap(line => line.cells.map(cell => cell.index))).toEqual([...Array(50).keys()]);
  expect(lines[2]?.cells.slice(5).map(cell => cell.token)).toEqual(['sh', 'ch', 'th', 'ng', 'qu']);
});

test('the passage card marks the watch words and tells where each question unlocks', () => {
  const [first] = waveCardLines(form, 'PASSAGE');
  expect(first?.cells).toHaveLength(9);
  expect(first?.cells[4]).toEqual({ index: 4, token: 'plant', watch: 'E-cd' });
  expect(first?.cells[5]).toEqual({ index: 5, token: 'corn' });
  const unlocks = waveQuestionUnlocks(form).map(row => [row.unlock_token, row.unlock_line]);
  // Two questions unlock at the token `it.`, so only the line tells them apart.
  expect(unlocks).toEqual([
    ['farm.', 1],
    ['it.', 2],
    ['sticks.', 3],
    ['it.', 4],
    ['hat!', 7],
  ]);
});

test('the adult is told which card to hold up, and none for the questions', () => {
  expect(waveCardKindFor('GATE', 'S3B')).toBe('NONWORDS');
  expect(waveCardKindFor('GATE', 'S2B')).toBeNull();
  expect(waveCardKindFor('COMPREHENSION', 'S5')).toBeNull();
  expect(waveCardKindFor('ORF', 'S5')).toBe('PASSAGE');
  expect(waveCardHint('WAVE_B', 'LETTER_GRID')).toBe('Card: Big form 2 · Letter-sound grid');
});

test('a timed part shows its rows and, bit by bit, its figures', () => {
  const { rows, first_row } = timedPartView(form, 'NONWORD');
  expect([rows.length, rows.at(-1), first_row]).toEqual([6, { start: 25, end: 29 }, 5]);
  const work = { started_at: null, elapsed_sec: null, last_index: null, incorrect: [2, 25] };
  expect(liveTimedStats(work)).toEqual({ errors: 2, last: null, rate: null });
  expect(liveTimedStats({ ...work, last_index: 19 })).toEqual({ errors: 1, last: 20, rate: null });
  // Of the 20 items read, only index 2 counts as wrong, since 25 lies beyond index 19: 19 right in
  // 30 seconds make 38 a minute.
  expect(liveTimedStats({ ...work, last_index: 19, elapsed_sec: 30 }).rate).toBe(38);
});
