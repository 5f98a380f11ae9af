import { expect, test } from 'vitest';
import { aPlacement } from '../testing/assessment/assessments.ts';
import { aPlacementRun } from '../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub, aSession } from '../testing/club/club.ts';
import { memoryStore } from '../testing/memory-store.ts';
import { rememberWaiting } from './waiting-again.ts';

test('what a bundle carried is marked, what changed since then goes on waiting', async () => {
  const { store, setNow } = await memoryStore({ now: '2026-01-17T08:00:00.000Z' });
  const [club, team] = await store.write([
    { table: 'cohorts', put: aClub() },
    { table: 'teams', put: aClass() },
  ]);
  setNow('2026-01-17T09:00:00.000Z');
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

  expect(await store.listUnexported()).toEqual([
    { table: 'teams', id: 'class-1' },
    { table: 'teams', id: 'class-2' },
    { table: 'tombstones', id: 'child-1' },
    { table: 'sessionTombstones', id: 'session-1' },
  ]);
  expect(await store.unexportedCount()).toBe(4);
  expect(await store.oldestUnexportedAt()).toBe('2026-01-17T08:00:00.000Z');
  const backup = { since: '2026-01-17T08:30:00.000Z' };
  expect(await store.unexportedCount(backup)).toBe(3);
  expect(await store.oldestUnexportedAt(backup)).toBe('2026-01-17T09:00:00.000Z');
  await store.markExported([
    { id: 'session-1', updated_at: session.deleted_at },
    { id: 'child-1', updated_at: child.deleted_at },
  ]);
  expect(await store.oldestUnexportedAt()).toBe('2026-01-17T10:00:00.000Z');
});

test('an assessment under way is not among what can be sent', async () => {
  const { store } = await memoryStore();
  await store.assessments.putMany([
    aPlacementRun('L1'),
    aPlacementRun('L1', { assessment_id: 'open', status: 'IN_PROGRESS' }),
  ]);
  const sent = { isOnlyHere: true, isFinished: true };
  expect(await store.listUnexported(sent)).toEqual([{ table: 'assessments', id: 'placement-1' }]);
  expect(await store.unexportedCount(sent)).toBe(1);
});

test('what another device was handed still waits for a bundle, until it changes again', async () => {
  const { store, setNow } = await memoryStore({ now: '2026-01-17T08:00:00.000Z' });
  const [child] = await store.students.putMany([aChild(), aChild({ student_id: 'child-2' })]);
  const session = await store.classSessions.put(aSession());
  const { deleted_at } = await store.deleteClassSession('session-1');
  const refs = [
    { id: 'child-1', updated_at: child!.updated_at },
    { id: session.class_session_id, updated_at: deleted_at },
  ];
  const onlyHere = { isOnlyHere: true };
  const counts = async () => [await store.unexportedCount(), await store.unexportedCount(onlyHere)];
  await store.markHandedOver(refs);
  expect(await counts()).toEqual([3, 1]);

  // What a device works out by itself changes nothing about who has the record.
  await store.write([{ table: 'students', put: child! }], { keepStamp: true, derived: true });
  expect(await counts()).toEqual([3, 1]);
  await store.markExported(refs);
  expect(await counts()).toEqual([1, 1]);

  setNow('2026-01-17T09:00:00.000Z');
  await store.students.put(child!);
  await store.markHandedOver(refs);
  expect(await counts()).toEqual([2, 2]);
  expect(await store.oldestUnexportedAt(onlyHere)).toBe('2026-01-17T08:00:00.000Z');
});

test('what is only in a saved file is exported, but still only on this device until the file is copied', async () => {
  const { store } = await memoryStore();
  const [child, known] = await store.students.putMany([
    aChild(),
    aChild({ student_id: 'child-2' }),
  ]);
  const refs = [child!, known!].map(({ student_id: id, updated_at }) => ({ id, updated_at }));
  const counts = async () => [
    await store.unexportedCount(),
    await store.unexportedCount({ isOnlyHere: true, withSaved: true }),
  ];
  await store.markHandedOver([refs[1]!]);
  await store.markSaved(refs);
  expect(await counts()).toEqual([0, 1]);
  // The results that a phone hands over afterwards are in two places, too.
  await store.write([{ table: 'students', put: child! }], { keepStamp: true, derived: true });
  expect(await counts()).toEqual([0, 1]);
  await store.markHandedOver(refs);
  expect(await counts()).toEqual([0, 0]);

  const team = await store.teams.put(aClass());
  const file = [{ id: team.team_id, updated_at: team.updated_at }];
  await store.markSaved(file);
  expect(await counts()).toEqual([0, 1]);
  await store.markExported(file);
  expect(await counts()).toEqual([0, 0]);
});

test('a file with the results of an assessment is no copy of it, wherever the file is', async () => {
  const { store } = await memoryStore();
  const { assessment_id: id, updated_at } = await store.assessments.put(aPlacement());
  const refs = [{ id, updated_at }];
  const counts = async () => [
    await store.unexportedCount(),
    await store.unexportedCount({ isOnlyHere: true }),
    await store.unexportedCount({ isOnlyHere: true, withSaved: true }),
    await store.unexportedCount({ isSaved: true, isFinished: true }),
  ];
  const waitAgain = await rememberWaiting(store);
  await store.markResultsSaved(refs);
  expect(await counts()).toEqual([1, 0, 1, 1]);
  await waitAgain();
  expect(await counts()).toEqual([1, 1, 1, 0]);
  // The whole record is in one file and its results in another, but both are on this device.
  await store.markSaved(refs);
  await store.markResultsSaved(refs);
  expect(await counts()).toEqual([0, 0, 1, 1]);
  // The results alone have been copied: now it is in two places.
  await store.markHandedOver(refs);
  expect(await counts()).toEqual([0, 0, 0, 0]);
});

test('what waited before a file that was never saved waits again as it did', async () => {
  const { store } = await memoryStore({ now: '2026-01-17T08:00:00.000Z' });
  const sent = await store.teams.put(aClass());
  const [handedOver, onlyHere] = await store.students.putMany([
    aChild(),
    aChild({ student_id: 'child-2' }),
  ]);
  await store.classSessions.put(aSession());
  const { deleted_at } = await store.deleteClassSession('session-1');
  const team = { id: sent.team_id, updated_at: sent.updated_at };
  const child = { id: 'child-1', updated_at: handedOver!.updated_at };
  await store.markExported([team]);
  await store.markHandedOver([child]);
  const counts = async () => [
    await store.listUnexported(),
    await store.listUnexported({ isOnlyHere: true }),
  ];
  const before = await counts();

  const waitAgain = await rememberWaiting(store);
  await store.markExported([
    child,
    { id: 'child-2', updated_at: onlyHere!.updated_at },
    { id: 'session-1', updated_at: deleted_at },
  ]);
  expect(await counts()).toEqual([[], []]);
  await waitAgain();
  expect(await counts()).toEqual(before);
});
