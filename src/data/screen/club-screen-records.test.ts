/*
 * Checks that damaged class notes and teams don't keep loadClubRecords from giving the sessions,
 * using a stored club with one row of each.
 */
import { expect, test } from 'vitest';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aChild, aClass, aSession } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { deviceWith } from '../../testing/sync/stored-club.ts';
import { loadClubRecords } from './club-screen-records.ts';

test('the class goes on without the notes and classes that can’t be read', async () => {
  const store = await deviceWith({
    students: [aChild()],
    class_sessions: [aSession()],
    teams: [aClass()],
    live_observations: [aNote()],
  });
  await damageRow(store, 'teams');
  await damageRow(store, 'liveObservations');
  const { sessions, teams, observations } = await loadClubRecords('club-1', store);
  // The one session is still there, and each damaged table gives an empty list instead of making
  // the load fail.
  expect([sessions.length, teams, observations]).toEqual([1, [], []]);
});
