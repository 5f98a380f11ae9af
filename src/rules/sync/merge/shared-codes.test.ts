/*
 * Runs a whole merge to check that two devices which gave one code to different children end with
 * the same codes, whichever of them takes in the other's bundle.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import { aBundle, aState, at } from '../../../testing/sync/states.ts';
import { mergeBundle } from './merge-bundle.ts';
import { settleMerge } from './settle-merge.ts';

test('of two new children with one code the one added later gets the next free one', () => {
  const child = (student_id: string, time: string) =>
    aChild({ student_id, learner_code: 'ZLM-029', created_at: at(time) });
  const next = aChild({ student_id: 'next', learner_code: 'ZLM-030', created_at: at('07:00') });
  const [laptop, phone] = [
    aState({ students: [next, child('sade', '08:00')] }),
    aState({ students: [child('tari', '09:00')] }),
  ];
  // Each device is the local one once. ZLM-029 stays with sade, added at 08:00; tari, added at
  // 09:00, gets ZLM-031, because ZLM-030 already belongs to next.
  for (const [local, other] of [
    [laptop, phone],
    [phone, laptop],
  ] as const) {
    const bundle = aBundle(other, 'ROSTER');
    const result = mergeBundle(local, bundle);
    if (!result.ok) throw new Error(result.error);
    expect(result.report.conflicts).toEqual([]);
    const { state } = settleMerge(local, bundle, result, new Map(), at('11:00'));
    expect(
      state.students.map(({ student_id, learner_code }) => [student_id, learner_code]),
    ).toEqual([
      ['next', 'ZLM-030'],
      ['sade', 'ZLM-029'],
      ['tari', 'ZLM-031'],
    ]);
  }
});
