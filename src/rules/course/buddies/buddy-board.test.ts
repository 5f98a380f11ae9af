/*
 * Checks the marks, labels and grid of the buddy board with small plans and sizes.
 */
import { expect, test } from 'vitest';
import { buddyGridLayout, buddyGroupShapes, groupLabels, labelBuddyGroups } from './buddy-board.ts';

test('the board shows a mentor as the Book Circle and every other child as its class', () => {
  const plan = {
    groups: [{ buddy_id: 'ada', reader_ids: ['obi', 'new'], book: 'B1' as const }],
    with_a3: [],
  };
  const tracks = new Map([['ada', 'ADV'] as const, ['obi', 'B2'] as const]);
  // The reader new has no track and falls back to B1; the mentor mark of ada wins over its ADV
  // track.
  expect(buddyGroupShapes(plan, tracks, new Set(['ada']))).toEqual([
    { buddy: 'CIRCLE', readers: ['B2', 'B1'] },
  ]);
});

test('tables and pairs are numbered apart, and tables come first', () => {
  expect(groupLabels([2, 3, 1, 4])).toEqual(['P1', 'T1', 'P2', 'T2']);
  // These counts leave out the buddy, so the groups have 2, 3, 1 and 4 children.
  const groups = [1, 2, 0, 3].map(readers => ({ readers: Array(readers).fill('B1') }));
  expect(labelBuddyGroups(groups).map(({ label }) => label)).toEqual(['T1', 'T2', 'P1', 'P2']);
});

// Above 15 groups the scale is 5 divided by the rows, capped at 0.9: 4 rows would give 1.25.
test.each([
  [0, 1, 1, 1],
  [5, 1, 5, 1],
  [6, 2, 3, 1],
  [15, 3, 5, 1],
  [16, 4, 4, 0.9],
  [24, 4, 6, 5 / 6],
])('%d groups stand in %d columns and %d rows', (groups, cols, rows, scale) => {
  expect(buddyGridLayout(groups)).toEqual({ cols, rows, scale });
});
