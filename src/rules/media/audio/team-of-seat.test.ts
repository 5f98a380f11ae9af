/*
 * Checks the way from an adult's seat to her group's phonics team, and the null results.
 */
import { expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { teamOfSeat } from './team-of-seat.ts';

test('an adult has the team of the group she leads, and none without a seat or a session', () => {
  const { teacher_roles } = aSession();
  // Only this seat's group is replaced, so the expected team follows from `MIXED_BC`.
  const T3 = { ...teacher_roles.T3, core_group: 'MIXED_BC' } as const;
  const session = aSession({ teacher_roles: { ...teacher_roles, T3 } });
  expect(teamOfSeat(session, 'T3')).toBe('ODUM');
  expect(teamOfSeat(session, null)).toBeNull();
  expect(teamOfSeat(null, 'T3')).toBeNull();
});
