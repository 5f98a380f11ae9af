/*
 * Merges two devices' lists in which one child stands twice, and checks when adults are told that
 * no active copy is left. The cases differ in who marked which copy, and in what the receiving
 * device still had as active before the merge.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import { aBundle, aState, by } from '../../../testing/sync/states.ts';
import type { Student } from '../../model/student.ts';
import { leftTwice } from './left-twice.ts';
import { mergeBundle } from './merge-bundle.ts';

const onLaptop = aChild({
  student_id: 'from-laptop',
  display_name: 'Somto M.',
  ...by('laptop', '09:00'),
});
const onPhone = aChild({
  student_id: 'from-phone',
  display_name: 'Somto Mbah',
  learner_code: 'ZLM-002',
  ...by('phone', '09:00'),
});
/**
 * 10:00 is later than the 09:00 of both children, so this copy wins the merge, and its device
 * counts as the one that marked the child.
 */
const alumni = (child: Student, device: string): Student => ({
  ...child,
  active: false,
  ...by(device, '10:00'),
});

function noticesAfter(here: readonly Student[], there: readonly Student[]): string[] {
  const [local, bundle] = [aState({ students: here }), aBundle({ students: there })];
  return leftTwice({ local, bundle, result: mergeBundle(local, bundle) });
}

test('a child who was on the list twice, and of whom each device kept another one, is named on both', () => {
  const laptop = [onLaptop, alumni(onPhone, 'laptop')];
  const phone = [alumni(onLaptop, 'phone'), onPhone];
  const neither = [expect.stringMatching(/^Somto M\. and Somto Mbah were paused/)];
  expect(noticesAfter(laptop, phone)).toEqual(neither);
  expect(noticesAfter(phone, laptop)).toEqual(neither);
  // A third device that still has both as active learns of the two marks at once.
  const third = [onLaptop, onPhone];
  const gone = [alumni(onLaptop, 'phone'), alumni(onPhone, 'laptop')];
  expect(noticesAfter(third, gone)).toEqual(neither);
  // Here both had left before the merge, so there is nobody whom this device had kept.
  for (const known of [gone, third]) expect(noticesAfter(gone, known)).toEqual([]);
});

test('nobody asks after a child who stays under one of the two, or after two who have left one after the other', () => {
  expect(noticesAfter([onLaptop, onPhone], [onLaptop, alumni(onPhone, 'laptop')])).toEqual([]);
  // One device marked both, so its adult knew of the two.
  const both = [alumni(onLaptop, 'laptop'), alumni(onPhone, 'laptop')];
  expect(noticesAfter([onLaptop, onPhone], both)).toEqual([]);
  // This copy is inactive on both sides already, so it isn't among those who leave in this merge.
  const first = alumni(onPhone, 'phone');
  expect(noticesAfter([onLaptop, first], [alumni(onLaptop, 'laptop'), first])).toEqual([]);
});
