/*
 * Checks the schedule grid, the gaps where a block can be inserted, and changes of minutes, all on
 * one small plan. The plan mixes a block for a single class, a split block with two halves and a
 * part that only INT has, so each test meets these cases together.
 */
import { expect, test } from 'vitest';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { addClassBlock } from '../course/plan/classes/class-part-edits.ts';
import { classTimelines } from '../course/plan/classes/class-timelines.ts';
import { everySlot } from '../course/plan/lessons/lessons-by-slot.ts';
import {
  changeRowMinutes,
  classBlockRows,
  classOnlyInsertIndex,
  rowGaps,
  scheduleGridRows,
} from './schedule-builder.ts';

const blocks = [aBlock('break', { only: 'ADV' }), aBlock('station_split'), aBlock('storytelling')];
/**
 * Row keys name the block, its index and the part: 'station_split-1-2' is the second half of block
 * 1. INT's own part follows it.
 */
const plan = addClassBlock(aPlan(blocks), 'INT', 'station_split-1-2', 'HANDWRITING');
const timelines = classTimelines(plan, everySlot(null));
const int = timelines.get('INT')!;

test('the grid has a line for every block, in plan order, with both halves in one cell', () => {
  const grid = scheduleGridRows(timelines, ['INT', 'B1', 'ADV']);
  const cells = grid.map(line => [...line.cells.values()].map(rows => rows.length));
  expect(grid.map(line => [line.block_index, line.minutes])).toEqual([
    [0, 10],
    [1, 28],
    [2, 30],
  ]);
  // Columns follow the tracks as passed: INT, B1, ADV. The break is for ADV alone, and B1 has the
  // split as one row.
  expect(cells).toEqual([
    [0, 0, 1],
    [2, 1, 2],
    [1, 1, 1],
  ]);
  expect(classBlockRows(timelines).map(({ track, row }) => [track, row.key])).toEqual([
    ['INT', 'class-1'],
  ]);
});

test('no block for every class goes between two halves or before a class-only part', () => {
  // A null `every_at` marks a gap where no block for all classes may go. The first gap is at 1,
  // not 0, because INT has no row for the break.
  expect(rowGaps(int, 3)).toEqual({
    gaps: [
      { after: '', every_at: 1 },
      { after: 'station_split-1-1', every_at: null },
      { after: 'station_split-1-2', every_at: null },
      { after: 'class-1', every_at: 2 },
    ],
    end: { after: 'storytelling-1', every_at: 3 },
  });
  expect(rowGaps([], 3)).toEqual({ gaps: [], end: { after: '', every_at: 3 } });
});

// An empty or unknown key goes to the start.
test.each([
  ['', 0],
  ['gone', 0],
  ['class-1', 2],
  ['storytelling-1', 3],
])('a block for one class after "%s" goes to place %i', (after, place) => {
  expect(classOnlyInsertIndex(int, after)).toBe(place);
});

test('a minute more for half a group split is one for the whole block', () => {
  expect(changeRowMinutes(plan, int[0]!, 1).blocks[1]!.duration_min).toBe(29);
  // Row 2 is INT's own part, so the change lands in `class_blocks`.
  expect(changeRowMinutes(plan, int[2]!, -1).class_blocks![0]!.minutes).toBe(9);
});
