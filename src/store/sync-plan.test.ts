/*
 * Checks that `applySyncPlan` stores a merge completely or not at all. Each test puts a few
 * records into a fresh store, applies a plan and then reads the tables and tombstones back. The
 * plans differ in `planned_on`, the stamp that the merge saw: left out it is not checked, null
 * means that there was no record, and any other value must equal the stored `updated_at`. The
 * remaining tests cover children deleted on this device or by the merge.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub } from '../testing/club/club.ts';
import { memoryStore } from '../testing/memory-store.ts';
import type { SyncPlan } from './sync-plan.ts';

/**
 * Stamps of another device. Spread into a record they show whether the store keeps or replaces
 * them, and the date also serves for deletions.
 */
const PHONE = { updated_at: '2026-01-10T08:00:00.000Z', updated_by_device: 'phone' };
const NOTHING: SyncPlan = { keep: [], fresh: [], deletes: [], tombstones: [] };

test('a merge is stored as a whole: kept, fresh and deleted records and tombstones', async () => {
  // The fixed clock lets the new stamp of the fresh child be compared exactly below.
  const { store } = await memoryStore({ now: '2026-01-17T08:00:00.000Z' });
  await store.write([
    { table: 'cohorts', put: aClub() },
    { table: 'teams', put: aClass() },
  ]);
  // No entry gives `planned_on`, so no stored version is compared. One table gets a new record and
  // loses an old one in the same step.
  const answer = await store.applySyncPlan('club-1', {
    keep: [
      { table: 'cohorts', put: aClub({ ...PHONE, name: 'Sunday readers' }) },
      { table: 'teams', put: aClass({ ...PHONE, team_id: 'class-2' }) },
    ],
    fresh: [{ table: 'students', put: aChild(PHONE) }],
    deletes: [{ table: 'teams', id: 'class-1' }],
    tombstones: [{ student_id: 'gone', deleted_at: PHONE.updated_at }],
    session_tombstones: [{ class_session_id: 's', deleted_at: PHONE.updated_at }],
  });
  expect(answer).toBe('APPLIED');
  expect(await store.cohorts.get('club-1')).toMatchObject({ ...PHONE, name: 'Sunday readers' });
  expect((await store.teams.list()).map(team => team.team_id)).toEqual(['class-2']);
  // The child came with the phone's stamp from 10 January, but as a fresh record it gets this
  // device's time. It therefore waits for export, while the kept class-2 does not.
  expect((await store.students.get('child-1'))?.updated_at).toBe('2026-01-17T08:00:00.000Z');
  // The club had waited for a bundle before and goes on waiting.
  expect((await store.listUnexported()).map(({ id }) => id)).toEqual(['club-1', 'child-1']);
  expect(await store.sessionTombstones('club-1')).toHaveLength(1);
});

test('a tombstone is added once for each club', async () => {
  const { store } = await memoryStore();
  const plan = (deleted_at: string) => ({
    ...NOTHING,
    tombstones: [{ student_id: 'gone', deleted_at }],
  });
  await store.applySyncPlan('club-2', plan('2026-01-01T00:00:00.000Z'));
  // The entry of club-2 does not make the child known to club-1, so this one is added. The next
  // call finds it known and changes nothing, which is why the date of 2 January stays.
  await store.applySyncPlan('club-1', plan('2026-01-02T00:00:00.000Z'));
  await store.applySyncPlan('club-1', plan('2026-01-03T00:00:00.000Z'));
  expect(await store.tombstones('club-1')).toEqual([
    { student_id: 'gone', deleted_at: '2026-01-02T00:00:00.000Z' },
  ]);
  expect(await store.readTombstones()).toHaveLength(2);
});

// Stored are class-1 and no child. The first and third case name a stamp that class-1 does not
// have, the second expects no record where there is one, and the fourth expects a child where
// there is none.
test.each<[string, Partial<SyncPlan>]>([
  [
    'a changed record',
    { keep: [{ table: 'teams', put: aClass(PHONE), planned_on: PHONE.updated_at }] },
  ],
  ['a record that was not there', { fresh: [{ table: 'teams', put: aClass(), planned_on: null }] }],
  ['a record to delete', { deletes: [{ table: 'teams', id: 'class-1', planned_on: 'earlier' }] }],
  [
    'a deleted record',
    { keep: [{ table: 'students', put: aChild(PHONE), planned_on: 'earlier' }] },
  ],
])('a plan made on an older version of %s writes nothing', async (_name, part) => {
  const { store } = await memoryStore();
  const stored = await store.teams.put(aClass());
  const tombstones = [{ student_id: 'gone', deleted_at: PHONE.updated_at }];
  // The tombstone alone would be accepted; it is added to show that one outdated entry holds back
  // the whole plan.
  expect(await store.applySyncPlan('club-1', { ...NOTHING, ...part, tombstones })).toBe('CHANGED');
  expect(await store.teams.list()).toEqual([stored]);
  expect(await store.students.list()).toEqual([]);
  expect(await store.readTombstones()).toEqual([]);
});

test('a merge worked out before a child was deleted here brings nothing of it back', async () => {
  const { store } = await memoryStore();
  await store.students.put(aChild());
  await store.deleteStudent('child-1', { by_seat: null, by_roles: [] });
  const loan = { ...PHONE, loan_id: 'loan-1', cohort_id: 'club-1', student_id: 'child-1' };
  // No loan with this id is stored, so `planned_on: null` fits and the version check passes. The
  // plan is refused because the loan belongs to a child deleted here.
  const keep = [{ table: 'bookLoans', put: loan as never, planned_on: null } as const];
  expect(await store.applySyncPlan('club-1', { ...NOTHING, keep })).toBe('CHANGED');
  expect(await store.bookLoans.list()).toEqual([]);
});

test('a deletion that a merge brings also takes what was stored of the child meanwhile', async () => {
  const { store } = await memoryStore();
  const loan = (student_id: string) =>
    ({ loan_id: `of-${student_id}`, cohort_id: 'club-1', student_id }) as never;
  // The loan of `gone` is not mentioned in the plan. It is found by its club and child, and
  // deleted together with the storing of the tombstone.
  await store.bookLoans.putMany([loan('gone'), loan('child-1')]);
  const tombstones = [{ student_id: 'gone', deleted_at: PHONE.updated_at }];
  expect(await store.applySyncPlan('club-1', { ...NOTHING, tombstones })).toBe('APPLIED');
  expect((await store.bookLoans.list()).map(({ loan_id }) => loan_id)).toEqual(['of-child-1']);
});

test('a plan made on what is stored is applied', async () => {
  const { store } = await memoryStore();
  // The stamp is taken from what `put` returned, since the store sets it and the test cannot know
  // it beforehand.
  const { updated_at } = await store.teams.put(aClass());
  const answer = await store.applySyncPlan('club-1', {
    ...NOTHING,
    keep: [{ table: 'students', put: aChild(PHONE), planned_on: null }],
    deletes: [{ table: 'teams', id: 'class-1', planned_on: updated_at }],
  });
  expect(answer).toBe('APPLIED');
  expect(await store.teams.list()).toEqual([]);
  expect(await store.students.list()).toHaveLength(1);
});
