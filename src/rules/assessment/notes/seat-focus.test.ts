/*
 * Checks which children an adult sees first in a block, from the plan's segments through the focus
 * of a seat to the split of the list. The first test covers how blocks are numbered and found
 * again; the others use hand-made blocks with just the two fields that the focus depends on.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import { presetPacing } from '../../course/run/pacing.ts';
import { seatFocus, seatFocusText, splitBySeatFocus } from './seat-focus.ts';
import { blockAtSegment, blockKey, findBlock, sessionBlocks } from './session-blocks.ts';

const CHILDREN = [
  aChild({ student_id: 'small', age_years: 6, current_group: 'UGO_A1' }),
  aChild({ student_id: 'f2', current_group: 'UGO_A2' }),
  aChild({ student_id: 'mixed', current_group: 'MIXED_BC' }),
  aChild({ student_id: 'new', current_group: null }),
];
/**
 * 'gone' is not among the children and must be passed over. 'new' stands before 'small', the
 * reverse of CHILDREN, so the result shows which order wins.
 */
const HALVES = { A1: ['new', 'gone', 'small'], A2: [] };
const idsOf = (children: readonly { student_id: string }[]) => children.map(c => c.student_id);

test('the group splits of a plan are numbered and keep the clock’s segment', () => {
  const pacing = presetPacing('club_standard_120');
  const blocks = sessionBlocks(pacing);
  const splits = blocks.filter(block => block.block_type === 'station_split');
  expect(splits.map(block => block.label)).toEqual(['Station R1 · F1', 'Station R2 · F2']);
  const [first, second] = [splits[0]!, splits[1]!];
  // `segment` counts all segments of the pacing, not just those with a block, so it must lead back
  // to the same segment there.
  expect(pacing.segments[second.segment]!.club_block).toBe('station_split');
  expect(blockAtSegment(blocks, second.segment)).toBe(second);
  expect(findBlock(blocks, first, blockKey(second))).toBe(second);
  // A kept choice can outlive its block; then the fallback is returned instead of null.
  expect(findBlock(blocks, first, 'a block that left the plan')).toBe(first);
});

test('in a group split each adult sees the own groups, with two adults A2 takes the rest', () => {
  // With B2 at the big screen T1 has Fundamental 2 and T2 the other fundamental group, the reverse
  // of a split with B1.
  const split = { block_type: 'station_split', left_group: 'B2' } as const;
  const text = (seat: 'T1' | 'T2' | 'T3', mode: '3_ADULTS' | '2_ADULTS') =>
    seatFocusText(seatFocus(split, seat, mode));
  expect(text('T1', '3_ADULTS')).toBe('Your group: Fundamental 2');
  expect(text('T2', '3_ADULTS')).toBe('Your group: Fundamental 1');
  expect(text('T3', '3_ADULTS')).toBe('Your group: Intermediate, Advanced');
  expect(text('T2', '2_ADULTS')).toBe('Your group: Fundamental 1, Intermediate, Advanced');
});

test('an adult’s own children stand on top: by track, by age or by check-in list', () => {
  // The child in MIXED_BC counts as one of the older tracks, while the child without a group is
  // not pinned.
  const older = splitBySeatFocus(CHILDREN, { kind: 'TRACKS', tracks: ['INT', 'ADV'] }, HALVES);
  expect(idsOf(older.pinned)).toEqual(['mixed']);
  const buddies = { block_type: 'buddy_reading', left_group: null } as const;
  const little = splitBySeatFocus(CHILDREN, seatFocus(buddies, 'T3', '3_ADULTS'), HALVES);
  expect(idsOf(little.pinned)).toEqual(['small']);
  const checkIn = splitBySeatFocus(CHILDREN, seatFocus(buddies, 'T1', '3_ADULTS'), HALVES);
  // The pinned children keep the order of the check-in list; the others keep that of CHILDREN.
  expect(idsOf(checkIn.pinned)).toEqual(['new', 'small']);
  expect(idsOf(checkIn.others)).toEqual(['f2', 'mixed']);
});
