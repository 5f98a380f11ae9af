/*
 * Checks the layout of the board with worked numbers: its grid, the run of the light, the class
 * shown in each cell, the width of words and the removal of repeated words.
 */
import { expect, test } from 'vitest';
import { cardForCell, gridShape, spinPath, withoutRepeats, wordWidth } from './board-layout.ts';
import { bingoBoard } from './club-game-cards.ts';

test.each([
  [0, 1, 1],
  [3, 3, 1],
  [4, 2, 2],
  [5, 3, 2],
  [6, 3, 2],
  [7, 4, 2],
  [8, 4, 2],
  [9, 3, 3],
  [10, 3, 4],
])('%d cells stand in %d columns and %d rows', (cells, cols, rows) => {
  expect(gridShape(cells)).toEqual({ cols, rows });
});

test('the spinning light slows down and stops on the chosen cell', () => {
  // Ten steps would end on cell 0, so four more are added; step 13 falls on 13 % 9 = 4.
  const path = spinPath(4, []);
  expect(path.map(({ cell }) => cell)).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 0, 1, 2, 3, 4]);
  expect(path.map(({ at_ms }) => at_ms)).toEqual([
    0, 6, 24, 53, 95, 148, 213, 290, 379, 479, 592, 716, 852, 1000,
  ]);
  // Six cells are free, and 13 steps end at index 12 % 6 = 0. The time stays one second whatever
  // the number of steps.
  const shorter = spinPath(0, [1, 2, 3]);
  expect(shorter).toHaveLength(13);
  expect(shorter.at(-1)).toEqual({ cell: 0, at_ms: 1000 });
});

test('the light does not run when there is nothing to choose from', () => {
  expect(spinPath(4, [4])).toEqual([{ cell: 4, at_ms: 0 }]);
  expect(spinPath(8, [0, 1, 2, 3, 4, 5, 6, 7])).toEqual([{ cell: 8, at_ms: 0 }]);
});

test('neighbouring cells show words of different classes', () => {
  const row = (['B1', 'B2', 'INT', 'ADV'] as const).map(tier => ({
    tier,
    text: tier,
    alien: false,
  }));
  // Column, row and offset are added up: cell 5 gives 2 + 1 + 1 = 4, which wraps round to B1.
  // Cells 1 and 3 both show INT, but they touch only at a corner.
  const tiers = [0, 1, 2, 3, 4, 5].map(cell => cardForCell(row, cell, 3, 1).tier);
  expect(tiers).toEqual(['B2', 'INT', 'ADV', 'INT', 'ADV', 'B1']);
});

test.each([
  ['cat', 1.6, false],
  ['I', 1, false],
  ['big cat', 1.6, true],
  ['WOW', 2.52, false],
  ['', 1, false],
])('"%s" is %d em wide', (text, width_em, phrase) => {
  expect(wordWidth(text)).toEqual({ width_em, phrase });
});

test('a bingo board shows no word twice, and every class keeps its words', () => {
  const tiers = {
    B1: ['sat', 'tap', 'tip', 'pin', 'nap'],
    B2: ['bee', 'feet', 'corn', 'tie'],
    INT_ADV: ['green', 'brick', 'tree', 'truck', 'drum', 'grain'],
  };
  // The seed is also the offset, so each of the four shifts comes up ten times. A class shows in
  // at most three cells, and INT and ADV together in at most five, so the lists are long enough
  // for nine different words.
  for (let seed = 0; seed < 40; seed++) {
    const { cells } = bingoBoard({ tiers }, seed);
    const shown = withoutRepeats(cells, 3, seed);
    const faces = shown.map((row, cell) => cardForCell(row, cell, 3, seed).text);
    expect(new Set(faces).size, `seed ${seed}: ${faces}`).toBe(9);
    // Sorted by class, the words may change cells, but none may get lost or move to another class.
    const wordsOf = (rows: typeof cells) =>
      rows[0]!.map((_, band) => rows.map(row => `${row[band]!.tier} ${row[band]!.text}`).sort());
    expect(wordsOf(shown)).toEqual(wordsOf(cells));
  }
});
