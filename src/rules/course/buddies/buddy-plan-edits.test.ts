/*
 * Checks the edits that can be made to a buddy plan by hand and the warnings about the result. The
 * cases start from one shared plan of two groups and chain a second edit where its effect depends
 * on the first. Where an edit has nothing to change, the very same plan object must come back.
 */
import { expect, test } from 'vitest';
import type { BuddyPlan } from '../../model/class-session.ts';
import type { Track } from '../../model/tracks.ts';
import {
  buddyPlanWarnings,
  moveBuddyChild,
  removeFromPlan,
  setGroupBook,
  swapBuddy,
} from './buddy-plan-edits.ts';
import { buddyPairHistory } from './pair-history.ts';

const tracks = new Map<string, Track>([
  ['ada', 'ADV'],
  ['obi', 'B1'],
  ['uche', 'B2'],
  ['eze', 'INT'],
  ['ify', 'B2'],
]);

const plan: BuddyPlan = {
  groups: [
    { buddy_id: 'ada', reader_ids: ['obi', 'uche'], book: 'B1' },
    { buddy_id: 'eze', reader_ids: ['ify'], book: 'B2' },
  ],
  with_a3: [],
  edited: false,
  saved_at: '2026-01-17T09:00:00.000Z',
};

const linesOf = ({ groups, with_a3 }: BuddyPlan) => [
  ...groups.map(({ buddy_id, reader_ids, book }) => [buddy_id, ...reader_ids, book].join(' ')),
  `A3 ${with_a3.join(' ')}`,
];

test('a reader goes to A3 and comes back as the last of the group', () => {
  const away = moveBuddyChild(plan, 'obi', { kind: 'A3' }, tracks);
  // Obi is the only B1 child of the group, so its book rises to B2 without obi and falls back to
  // B1 on the return.
  expect(linesOf(away)).toEqual(['ada uche B2', 'eze ify B2', 'A3 obi']);
  const back = moveBuddyChild(away, 'obi', { kind: 'GROUP', buddy_id: 'ada' }, tracks);
  expect(linesOf(back)).toEqual(['ada uche obi B1', 'eze ify B2', 'A3 ']);
});

test('when a buddy gets a group of its own, the first reader leads the others', () => {
  const moved = moveBuddyChild(plan, 'ada', { kind: 'NEW' }, tracks);
  // Ada leads a group without readers for now; that group disappears once ada joins eze below.
  expect(linesOf(moved)).toEqual(['obi uche B1', 'eze ify B2', 'ada B2', 'A3 ']);
  const joined = moveBuddyChild(moved, 'ada', { kind: 'GROUP', buddy_id: 'eze' }, tracks);
  expect(linesOf(joined)).toEqual(['obi uche B1', 'eze ify ada B2', 'A3 ']);
});

test('a child keeps its place when the group to join is its own or gone', () => {
  expect(moveBuddyChild(plan, 'ada', { kind: 'GROUP', buddy_id: 'ada' }, tracks)).toBe(plan);
  // Ify is a reader, so no group has it as its buddy_id and there is nothing to join.
  expect(moveBuddyChild(plan, 'obi', { kind: 'GROUP', buddy_id: 'ify' }, tracks)).toBe(plan);
});

test('a group without children is dropped', () => {
  // The first removal leaves eze as a buddy without readers, which is still a group; only the
  // second one empties it.
  const one = removeFromPlan(plan, 'ify', tracks);
  expect(linesOf(removeFromPlan(one, 'eze', tracks))).toEqual(['ada obi uche B1', 'A3 ']);
});

test('a reader takes over from its buddy, who reads first', () => {
  const swapped = swapBuddy(plan, 'uche');
  expect(linesOf(swapped)[0]).toBe('uche ada obi B1');
  expect(swapped.saved_at).toBe(plan.saved_at);
  expect(swapBuddy(plan, 'ada')).toBe(plan);
});

test('an adult chooses another book for one group', () => {
  expect(linesOf(setGroupBook(plan, 'eze', 'B1'))).toEqual([
    'ada obi uche B1',
    'eze ify B1',
    'A3 ',
  ]);
  expect(setGroupBook(plan, 'eze', 'B2')).toBe(plan);
});

test('the adults are warned of a third week together and of buddies without readers', () => {
  const alone = removeFromPlan(plan, 'ify', tracks);
  const sessions = [3, 4].map(week_number => ({ week_number, buddy_plan: plan }));
  // Week 5 would be the third in a row after weeks 3 and 4. Two readers of one group count as a
  // pair too, while eze and ify are no longer together.
  expect(buddyPlanWarnings(alone, 5, buddyPairHistory(sessions, 5))).toEqual({
    repeats: [
      ['ada', 'obi'],
      ['ada', 'uche'],
      ['obi', 'uche'],
    ],
    alone: ['eze'],
  });
  // A week without a plan between 4 and 6 breaks the run, so the same groups bring no warning.
  expect(buddyPlanWarnings(plan, 6, buddyPairHistory(sessions, 6)).repeats).toEqual([]);
});
