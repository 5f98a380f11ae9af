/*
 * Checks when a children's list counts as outdated beside the sessions that a device holds. One
 * list is built from the same three sessions that it is then compared with, and has to pass as
 * current, though it is made two weeks after the last of them.
 */
import { expect, test } from 'vitest';
import { aSession, marks } from '../../../testing/club/club.ts';
import { aState, SENT } from '../../../testing/sync/states.ts';
import { buildRosterBundle } from '../bundle/build-bundles.ts';
import { isOutdatedList } from './derived-children.ts';

test('a new list is no old one to a phone that knows a Saturday which fell out weeks ago', () => {
  const class_sessions = ['2026-01-10', '2026-01-17', '2026-01-24'].map((day, i) =>
    aSession({
      class_session_id: day,
      session_date: day,
      updated_by_device: SENT.from_device,
      ...(i === 0 && { attendance_records: marks({ ada: 'P' }) }),
    }),
  );
  const created_at = '2026-02-07T09:00:00.000Z';
  const list = buildRosterBundle(aState({ class_sessions }), { ...SENT, created_at });
  expect(isOutdatedList(list, class_sessions)).toBe(false);
  // Only 10 January is left, so this list lacks 17 and 24 January, which the device holds.
  const older = { ...list, class_sessions: class_sessions.slice(0, 1) };
  expect(isOutdatedList(older, class_sessions)).toBe(true);
});
