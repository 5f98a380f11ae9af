/*
 * Pins how the children of week 1 are shared out in lists, how a child moves between lists, and
 * who is found to have gone without an assessment. The sharing is tested on bare numbers first,
 * then with children through baselineSlots and baselineWavesOf. Of the shared children, e is
 * inactive, and a is done wherever assessedA is passed in.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import {
  baselineCandidates,
  baselineListOf,
  baselineSlots,
  baselineWavesOf,
  largestRemainderSplit,
  moveToBaselineList,
} from './baseline-waves.ts';

const WEIGHTS = [10, 10, 8, 7];

// The weights add up to 35. For 20 children the whole shares are 5, 5, 4 and 4 with remainders 25,
// 25, 20 and 0, so the two left over go to the first two lists. For 36 the largest remainder, 10,
// occurs twice, and the stable sort favours the earlier list.
test.each([
  { children: 0, lists: [0, 0, 0, 0] },
  { children: 7, lists: [2, 2, 2, 1] },
  { children: 20, lists: [6, 6, 4, 4] },
  { children: 36, lists: [11, 10, 8, 7] },
])('$children children are shared out as $lists', ({ children, lists }) => {
  expect(largestRemainderSplit(children, WEIGHTS)).toEqual(lists);
});

const children = ['a', 'b', 'c', 'd', 'e'].map(id =>
  aChild({ student_id: id, learner_code: id, active: id !== 'e' }),
);
const assessedA = aPlacement({ student_id: 'a', week_number: 1 });

test('the lists of week 1 hold the children still to assess, in learner-code order', () => {
  const students = [...children].reverse();
  const slots = baselineSlots({ students, assessments: [assessedA], week: 1 });
  // Three children share 35 parts, so each whole share is 0; the remainders 30, 30, 24 and 21 give
  // one child to each of the first three lists.
  expect(baselineWavesOf(slots)).toEqual([
    { wave: 1, seat: 'T1', student_ids: ['b'] },
    { wave: 1, seat: 'T2', student_ids: ['c'] },
    { wave: 2, seat: 'T2', student_ids: ['d'] },
    { wave: 2, seat: 'T3', student_ids: [] },
  ]);
});

test('a child moved to another list stands at its end and on no other', () => {
  const lists = baselineWavesOf([
    { wave: 1, seat: 'T1', student_ids: ['a', 'b'] },
    { wave: 1, seat: 'T2', student_ids: ['c', 'a'] },
  ]);
  // Joins the ids of each list, so 'cab' stands for c, a, b in that order.
  const idsAfter = (id: string, list: number) =>
    moveToBaselineList(lists, id, list).map(({ student_ids }) => student_ids.join(''));
  expect(idsAfter('b', 1)).toEqual(['a', 'cab']);
  expect(idsAfter('a', 1)).toEqual(['b', 'ca']);
  expect(idsAfter('a', 0)).toEqual(['ab', 'ca']);
  expect(idsAfter('new', 0)).toEqual(['abnew', 'ca']);
  expect(baselineListOf(lists, 'new')).toBe(-1);
  expect(() => moveToBaselineList(lists, 'a', 2)).toThrow('no list 2');
});

test('children who came in week 1 without being assessed are found again', () => {
  // Of those present in week 1, a is assessed and e is inactive, which leaves b; c was absent and
  // d came only in week 2.
  const sessions = [
    aSession({ week_number: 1, attendance_records: marks({ a: 'P', b: 'P', c: 'A', e: 'P' }) }),
    aSession({ week_number: 2, attendance_records: marks({ d: 'P' }) }),
  ];
  const found = baselineCandidates(children, sessions, [assessedA]);
  expect(found.map(child => child.student_id)).toEqual(['b']);
});

test('weights without a positive sum are refused', () => {
  expect(() => largestRemainderSplit(3, [0, 0])).toThrow(RangeError);
  // The sum is 1 and thus positive, so it is the negative weight that is refused.
  expect(() => largestRemainderSplit(3, [2, -1])).toThrow(RangeError);
});
