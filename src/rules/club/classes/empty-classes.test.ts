/*
 * Checks what adults read about levels without children, and when the round at the big screen has
 * nobody to work there. Both answers rest on `levelsWithoutChildren`, fed by small clubs that
 * differ in which levels have a child.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { aBlock, withTypes } from '../../../testing/course/plans.ts';
import type { TypesConfig } from '../../course/plan/block-types/block-types.ts';
import type { Track } from '../../model/tracks.ts';
import { isNobodyAtScreen, noChildrenYet } from './empty-classes.ts';
import { type ClubChildren, levelsWithoutChildren } from './taught-levels.ts';

const round1 = aBlock('station_split', { content: { left_group: 'B1' } });
const round2 = aBlock('station_split', {
  instance_id: 'station_split-2',
  content: { left_group: 'B2' },
});
const story = aBlock('storytelling');

/** A club that has children of these levels only. */
function clubWith(levels: readonly Track[]): ClubChildren {
  // The level serves as id of both class and child. The children have no group, so only their
  // class tells their level.
  const teams = levels.map(level => aClass({ team_id: level, level }));
  const students = levels.map(level =>
    aChild({ student_id: level, team_id: level, current_group: null }),
  );
  // Neither of these two may fill a level: one is inactive, the other has no group or class.
  const hasLeft = aChild({ student_id: 'left', current_group: 'UGO_A1', active: false });
  const unplaced = aChild({ student_id: 'unplaced' });
  return { students: [...students, hasLeft, unplaced], teams };
}

test('the adults read which levels nobody is in, and nothing before children are placed', () => {
  const told = (levels: readonly Track[]) => noChildrenYet(levelsWithoutChildren(clubWith(levels)));
  expect(told(['B1', 'B2'])).toBe(
    'No children in Intermediate and Advanced yet: help another group.',
  );
  expect(told(['B1', 'B2', 'INT', 'ADV'])).toBeNull();
  // With nobody placed, no level is reported as empty, so the result is null just as when all four
  // are filled.
  expect(told([])).toBeNull();
});

test('one class made by hand before the first tests says nothing of the other levels', () => {
  const { students, teams } = clubWith(['B2']);
  const others = ['a', 'b', 'c'].map(student_id => aChild({ student_id }));
  expect(levelsWithoutChildren({ students, teams })).toEqual(['B1', 'INT', 'ADV']);
  // One placed child beside one unplaced still gives the empty levels; beside four unplaced ones
  // the list is empty.
  expect(levelsWithoutChildren({ students: [...students, ...others], teams })).toEqual([]);
});

test('the big screen rests only in the round of a class without children', () => {
  const rests = (levels: readonly Track[], block = round1, config: TypesConfig = null) =>
    isNobodyAtScreen(config, block, clubWith(levels));
  // B1 is at the screen and only B2 has a child. Each case below changes one thing that keeps the
  // screen on: the group at the screen, a round for one class, a split for every class, another
  // block type, or a club with nobody placed.
  expect(rests(['B2'])).toBe(true);
  expect(rests(['B2'], round2)).toBe(false);
  expect(rests(['B2'], { ...round1, only: 'B2' })).toBe(false);
  expect(rests(['B2'], round1, withTypes({ station_split: { scope: 'EVERY' } }))).toBe(false);
  expect(rests(['B2'], story)).toBe(false);
  expect(rests([])).toBe(false);
});
