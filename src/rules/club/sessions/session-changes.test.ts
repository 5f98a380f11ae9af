import { expect, test } from 'vitest';
import { aSession, marks } from '../../../testing/club/club.ts';
import { stampDetails } from './session-changes.ts';

const session = aSession({ details_at: '2026-01-17T09:00:00.000Z', session_name: 'Old' });
const NOW = '2026-01-17T10:00:00.000Z';

test('check-in and finished blocks leave the stamp of the other details alone', () => {
  const ticked = {
    ...session,
    attendance_records: marks({ ada: 'P' }),
    blocks_done: { story: { at: NOW, by: null } },
  };
  expect(stampDetails(session, ticked, NOW)).toBe(ticked);
});

test('a changed, added or removed detail moves the stamp', () => {
  const { session_name: _, ...unnamed } = session;
  for (const changed of [
    { ...session, ended_at: NOW },
    { ...session, session_name: 'New' },
    unnamed,
  ]) {
    expect(stampDetails(session, changed, NOW).details_at).toBe(NOW);
  }
});
