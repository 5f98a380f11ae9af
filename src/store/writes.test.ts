/*
 * Tests what a write does to a record's stamps and to the list of records waiting for export, and
 * which records it refuses. The cases differ mainly in `keepStamp` and `derived`, given for a
 * whole write or for a single operation. Where an expected stamp depends on the clock, the store
 * gets a fixed time.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub, aSession } from '../testing/club/club.ts';
import { memoryStore } from '../testing/memory-store.ts';
import { ConsentRequiredError, StoreValidationError } from './errors.ts';

const NOW = '2026-01-17T08:00:00.000Z';
const LONG_AGO = '2000-01-01T00:00:00.000Z';
/**
 * Differs from what the store under test would stamp, so a result shows whether stamps were kept
 * or replaced.
 */
const OTHER_DEVICE = { updated_at: LONG_AGO, updated_by_device: 'other' };

async function waitingIds(store: Awaited<ReturnType<typeof memoryStore>>['store']) {
  return (await store.listUnexported()).map(({ id }) => id);
}

test('a stored record carries the time and the device of the change', async () => {
  const { store } = await memoryStore({ now: NOW });
  const stored = await store.cohorts.put(aClub(OTHER_DEVICE));
  expect(stored).toMatchObject({ updated_at: NOW, updated_by_device: await store.deviceId() });
  expect(await waitingIds(store)).toEqual(['club-1']);
});

// The second case has a reference of two spaces: blank text counts as no reference.
test.each([{ guardian_consent_verified: false }, { guardian_consent_ref: '  ' }])(
  'a child without consent is not stored, nor anything saved with it: %o',
  async missing => {
    const { store } = await memoryStore();
    // The valid child comes first, so the empty list at the end proves that it was not stored
    // ahead of the refusal.
    const children = [aChild(), aChild({ student_id: 'child-2', ...missing })];
    await expect(store.students.putMany(children)).rejects.toThrow(ConsentRequiredError);
    // The options of a merge do not get round the consent check.
    const merged = store.students.putMany(children, { keepStamp: true, derived: true });
    await expect(merged).rejects.toThrow(ConsentRequiredError);
    expect(await store.students.list()).toEqual([]);
  },
);

test('a record without an id, or a merged one without stamps, is refused', async () => {
  const { store } = await memoryStore();
  await expect(store.teams.put(aClass({ team_id: '' }))).rejects.toThrow(
    'teams: team_id is required.',
  );
  // Here the field is absent, while the case above has it empty; both are refused in the same way.
  const { student_id, ...child } = aChild();
  await expect(store.students.put(child as never)).rejects.toThrow(
    'students: student_id is required.',
  );
  const { updated_at, ...team } = aClass();
  await expect(store.teams.put(team, { keepStamp: true })).rejects.toThrow(
    new StoreValidationError('teams class-1: keepStamp needs updated_at and updated_by_device.'),
  );
});

test('a merged record keeps its stamps and need not be exported again', async () => {
  const { store } = await memoryStore();
  await store.teams.put(aClass());
  // The first put left this record waiting; the merged version takes its place and ends the wait,
  // although its stamp is far older.
  const stored = await store.teams.put(aClass(OTHER_DEVICE), { keepStamp: true });
  expect(stored).toMatchObject(OTHER_DEVICE);
  expect(await waitingIds(store)).toEqual([]);
});

test('a derived record waits for its bundle only if it waited before', async () => {
  const { store } = await memoryStore();
  await store.teams.put(aClass());
  // Only `class-1` was stored and waiting beforehand. `class-2` arrives new, so it has nothing to
  // go on waiting for.
  await store.teams.putMany(
    [aClass(OTHER_DEVICE), aClass({ ...OTHER_DEVICE, team_id: 'class-2' })],
    {
      keepStamp: true,
      derived: true,
    },
  );
  expect(await waitingIds(store)).toEqual(['class-1']);
});

test('one write can stamp the session and keep the stamps of the children it changes', async () => {
  const { store } = await memoryStore({ now: NOW });
  // The options stand on the child alone, so the session is stamped as usual. The results come
  // back in the order of the operations.
  const [session, child, gone] = await store.write([
    { table: 'classSessions', put: aSession(OTHER_DEVICE) },
    { table: 'students', put: aChild(OTHER_DEVICE), keepStamp: true, derived: true },
    { table: 'teams', delete: 'class-1' },
  ]);
  expect(session.updated_at).toBe(NOW);
  expect(child.updated_at).toBe(LONG_AGO);
  expect(gone).toBeNull();
  expect(await waitingIds(store)).toEqual(['session-1']);
});

test('a correction wins over a version from a clock that runs a year ahead', async () => {
  const { store } = await memoryStore({ now: NOW });
  // Put in with `keepStamp`, since an ordinary put would replace this future stamp.
  const ahead = { updated_at: '2027-01-17T08:00:00.000Z', updated_by_device: 'phone' };
  await store.cohorts.put(aClub(ahead), { keepStamp: true });
  const read = await store.cohorts.get('club-1');
  // The clock stands a year behind the stored stamp, so the new one is the stored stamp plus one
  // millisecond: .000 becomes .001.
  expect((await store.cohorts.put(read!)).updated_at).toBe('2027-01-17T08:00:00.001Z');
  // The screen read its copy before the last change arrived.
  expect((await store.cohorts.put(aClub())).updated_at).toBe('2027-01-17T08:00:00.002Z');
});
