/*
 * Checks that a lesson moves forward only where it lacks one of the group's sounds, and that null
 * stays null.
 */
import { expect, test } from 'vitest';
import { lessonsWithSounds } from './sounds-had.ts';

test('words are chosen by the lesson that brings a group’s sounds, where that is still to come', () => {
  const lessons = { B1: 'L01', B2: 'L02', INT: null } as const;
  expect(lessonsWithSounds(lessons, ['i', 'e'])).toMatchObject({ ...lessons, B1: 'L03' });
  expect(lessonsWithSounds(lessons, ['s', 'sh'])).toMatchObject({ ...lessons, B2: 'L06' });
});
