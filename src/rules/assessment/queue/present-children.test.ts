/*
 * Checks whom a session expects: the active children without those marked absent, until a child
 * from the list is marked present, and from then on those who came.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { expectedChildren } from './present-children.ts';

const child = (student_id: string, consecutive_absences = 0) =>
  aChild({ student_id, learner_code: student_id, consecutive_absences });

/**
 * Three absences in a row don't keep b from being expected, while the inactive child is in none of
 * the results.
 */
const students = [child('a'), child('b', 3), { ...child('paused'), active: false }];

test.each([
  ['before the check-in every active child', {}, ['a', 'b']],
  ['but for one who sent word', { a: 'A' }, ['b']],
  ['once somebody is checked in, those who came', { a: 'P' }, ['a']],
  // Only the phone that has added the child knows it.
  ['for whom a new child on another phone says nothing', { newcomer: 'P' }, ['a', 'b']],
] as const)('expected are: %s', (_, marked, ids) => {
  const expected = expectedChildren(sessionOfWeek(9, marked), students);
  expect(expected.map(({ student_id }) => student_id)).toEqual(ids);
});
