/*
 * Checks through mergeNotices that a child who got a class here is named when an earlier placement
 * arrives from a phone. The phone's result is from 10:05 and the class from 10:30, so the class
 * was chosen without the result.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild } from '../../../testing/club/club.ts';
import { aBundle, aState, at } from '../../../testing/sync/states.ts';
import { mergeBundle } from './merge-bundle.ts';
import { mergeNotices } from './merge-notices.ts';

const read = aPlacement({
  device_id: 'phone',
  completed_at: at('10:05'),
  result: { assigned_level: 'L2' },
});
/**
 * The empty last_assessed_at means that no result was known here; the last row sets it to 09:50
 * and expects silence.
 */
const inClass = aChild({
  display_name: 'Ada',
  current_group: 'UGO_A1',
  group_assigned_at: at('10:30'),
  team_id: 'B1',
  last_assessed_at: null,
});

test.each([
  ['in the class of another level is named', {}, 1],
  ['in the class of its level is not', { current_group: 'UGO_A2' }, 0],
  [
    'whose class stood before the test is asked about elsewhere',
    { group_assigned_at: at('09:00') },
    0,
  ],
  ['with a result here is not', { last_assessed_at: at('09:50') }, 0],
] as const)('a new child whom a phone had placed, %s', (_, fields, count) => {
  const local = aState({ students: [{ ...inClass, ...fields }] });
  const bundle = aBundle({ assessments: [read] }, 'RESULTS_SUMMARY');
  const preview = { local, bundle, result: mergeBundle(local, bundle) };
  // Compares the whole list, so a count of 0 also rules out notices of other kinds.
  expect(mergeNotices(preview)).toEqual(
    Array(count).fill(expect.stringMatching(/^Ada was placed on another device before a class/)),
  );
});
