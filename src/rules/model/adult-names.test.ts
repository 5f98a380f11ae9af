/*
 * Compares pairs of adults' names in both orders, since the answer must not depend on which of the
 * two comes first.
 */
import { expect, test } from 'vitest';
import { mayBeOneAdult } from './adult-names.ts';

test.each([
  ['Chidi', 'Chịdị Ọkẹkẹ', true],
  ['Mrs. Okeke', 'Chidi Okeke', true],
  ['Okeke C.', 'Chidi Okeke', true],
  ['Chidi Eze', 'Chidi Okeke', false],
  ['Mrs. Eze', 'Mrs. Okeke', false],
  ['Aunty', 'Aunty Bisi', false],
])('“%s” and “%s” may be one adult: %s', (a, b, isOne) => {
  expect([mayBeOneAdult(a, b), mayBeOneAdult(b, a)]).toEqual([isOne, isOne]);
});
