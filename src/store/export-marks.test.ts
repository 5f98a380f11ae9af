/*
 * Checks which changes still wait for export and when the oldest of them was made. A mark takes
 * effect if it brings the stamp that the record has now, so a record changed after it was read for
 * a bundle goes on waiting. Deletions are listed through their tombstones and marked by their
 * deleted_at.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub, aSession } from '../testing/club/club.ts';
import { memoryStore } from '../testing/memory-store.ts';

test('what a bundle carried is marked, what changed since then goes on waiting', async () => {
  const { store, setNow } = await memoryStore({ now: '2026-01-17T08:00:00.000Z' });
  const [club, team] = await store.write([
    { table: 'cohorts', put: aClub() },
    { table: 'teams', put: aClass() },
  ]);
  setNow('2026-01-17T09:00:00.000Z');
  // This put stamps the team 09:00, while the mark below still brings 08:00 and so misses it. The
  // club's stamp fits, and it drops out.
  await store.teams.put(team);
  await store.markExported([
    { id: club.cohort_id, updated_at: club.updated_at },
    { id: team.team_id, updated_at: team.updated_at },
  ]);
  expect(await store.listUnexported()).toEqual([{ table: 'teams', id: 'class-1' }]);
  expect(await store.oldestUnexportedAt()).toBe('2026-01-17T09:00:00.000Z');
});

test('deletions wait for a bundle like records do, and the oldest change is known', async () => {
  const { store, setNow } = await memoryStore({ now: '2026-01-17T08:00:00.000Z' });
  expect(await store.oldestUnexportedAt()).toBeNull();
  await store.students.put(aChild());
  await store.classSessions.put(aSession());
  const session = await store.deleteClassSession('session-1');
  setNow('2026-01-17T09:00:00.000Z');
  const child = await store.deleteStudent('child-1', { by_seat: null, by_roles: [] });
  setNow('2026-01-17T10:00:00.000Z');
  await store.teams.putMany([aClass(), aClass({ team_id: 'class-2' })]);

  // The child and the session are no longer listed as records; their tombstones take their place.
  expect(await store.listUnexported()).toEqual([
    { table: 'teams', id: 'class-1' },
    { table: 'teams', id: 'class-2' },
    { table: 'tombstones', id: 'child-1' },
    { table: 'sessionTombstones', id: 'session-1' },
  ]);
  expect(await store.unexportedCount()).toBe(4);
  expect(await store.oldestUnexportedAt()).toBe('2026-01-17T08:00:00.000Z');
  await store.markExported([
    { id: 'session-1', updated_at: session.deleted_at },
    { id: 'child-1', updated_at: child.deleted_at },
  ]);
  // With the deletions of 08:00 and 09:00 marked, the teams of 10:00 are the oldest left.
  expect(await store.oldestUnexportedAt()).toBe('2026-01-17T10:00:00.000Z');
});

test('what waited in an earlier version still waits to be sent', async () => {
  const { store } = await memoryStore();
  const stored = await store.students.putMany(
    [-1, -0.5, 0.5, 1].map(mark => aChild({ student_id: `marked ${mark}` })),
  );
  // Sets the marks straight in the rows, taking the number from the id: "marked -0.5" gets -0.5.
  await store.change(['students'], async tx => {
    for (const { student_id } of stored) {
      const row = await tx.objectStore('students').get(student_id);
      const exported = Number(student_id.split(' ')[1]) as 0;
      await tx.objectStore('students').put({ ...row!, exported });
    }
  });
  // Marks below zero wait and those above don't. The order is that of the ids as text, where -0.5
  // comes before -1.
  const waiting = ['marked -0.5', 'marked -1'].map(id => ({ table: 'students', id }));
  expect(await store.listUnexported()).toEqual(waiting);
  expect(await store.unexportedCount()).toBe(2);
  // Storing the records again as derived, with their stamps kept, must not change what waits.
  await store.students.putMany(stored, { keepStamp: true, derived: true });
  expect(await store.listUnexported()).toEqual(waiting);
  await store.markExported(stored.map(({ student_id: id, updated_at }) => ({ id, updated_at })));
  expect(await store.unexportedCount()).toBe(0);
});
