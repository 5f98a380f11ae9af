/*
 * Checks where the time for added tests comes from: the picture book, spare room in the plan, or a
 * later end.
 */
import { expect, test } from 'vitest';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { planTiming } from '../../course/plan/plan-timing.ts';
import { addTests } from './add-tests.ts';

const standard = planFromPreset('club_standard_120', null, '10:00');
const roomy = { ...standard, target_total_min: 140 };

// The plan fills 10:00 to 12:00. Tests of 12 minutes leave the book 18 of its 30; tests of 21
// would leave 9, which the book does not accept, so the end moves to 12:21. With a target of 140
// minutes, 132 fit and the note is empty.
test.each([
  [
    'the picture book gives their time',
    standard,
    12,
    false,
    18,
    '12:00',
    /12 minutes from “Picture/,
  ],
  ['a book that would be too short stays', standard, 21, false, 30, '12:21', /ends at 12:21/],
  ['a book that may have been read stays', standard, 12, true, 30, '12:12', /ends at 12:12/],
  ['a plan with room for them stays', roomy, 12, false, 30, '12:12', /^$/],
])('tests are added: %s', (_, plan, minutes, hasBegun, book, end, says) => {
  const { plan: changed, note } = addTests(plan, minutes, undefined, hasBegun);
  expect(changed.blocks.at(-1)).toMatchObject({
    block_type: 'one_to_one_tests',
    duration_min: minutes,
  });
  expect(changed.blocks[3]).toMatchObject({ block_type: 'storytelling', duration_min: book });
  expect(planTiming(changed).end_clock).toBe(end);
  expect(note).toMatch(says);
});
