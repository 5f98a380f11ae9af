/*
 * Checks that a session's id depends only on the club, the date and the ids already deleted, and
 * that ids sort by date.
 */
import { expect, test } from 'vitest';
import { sessionIdOf } from './session-id.ts';

test('a day’s session has one id, for ever and on every device', () => {
  // The literal pins the whole calculation: another seed or byte order would give devices
  // different ids for one day.
  expect(sessionIdOf('club-1', '2026-01-17', [])).toBe('019bc940-6800-7620-b939-8da6b5d81b2a');
});

test('the ids of a club sort like their dates, also where a session was deleted and made again', () => {
  const deleted = sessionIdOf('club-1', '2026-01-17', []);
  const again = sessionIdOf('club-1', '2026-01-17', [deleted]);
  const days = ['2025-12-31', '2026-01-16', '2026-01-18', '2026-11-01'].map(date =>
    sessionIdOf('club-1', date, [deleted]),
  );
  // The second id for 17 January has the same date in it, so it still sorts between the 16th and
  // the 18th.
  const inOrder = [days[0], days[1], again, days[2], days[3]];
  expect([...inOrder].sort()).toEqual(inOrder);
  expect(new Set([...inOrder, deleted]).size).toBe(6);
  expect(sessionIdOf('club-2', '2026-01-17', [])).not.toBe(deleted);
});
