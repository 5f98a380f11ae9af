/*
 * Saves a demo device twice, erases it, and expects the second state back, readable again after
 * unlocking with the old PIN. The snapshot has its own database, which the erase leaves alone, so
 * the cleanup after the test has to clear it separately.
 */
import { afterEach, expect, test } from 'vitest';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { memoryStore, TEST_PIN } from '../../../testing/memory-store.ts';
import {
  forgetSampleSnapshot,
  restoreSampleSnapshot,
  saveSampleSnapshot,
  snapshotSavedAt,
} from './sample-snapshot.ts';

afterEach(forgetSampleSnapshot);

test('the last snapshot outlives an erase and comes back with its PINs, until it is forgotten', async () => {
  const { store, setNow } = await memoryStore();
  const { teacher_id } = store.currentTeacher()!;
  expect(await restoreSampleSnapshot(store)).toBe(false);
  await store.cohorts.put(aClub());
  await saveSampleSnapshot(store);
  await store.students.put(aChild({ display_name: 'Adaeze' }));
  // Moving the clock tells the second save from the first. Both are stored under the id 'current',
  // so the later one replaces the earlier.
  setNow('2026-02-01T08:00:00.000Z');
  await saveSampleSnapshot(store);
  await store.wipeDevice();

  expect(await restoreSampleSnapshot(store)).toBe(true);
  await store.unlock(teacher_id, TEST_PIN);
  expect(await store.students.list()).toMatchObject([{ display_name: 'Adaeze' }]);
  expect(await snapshotSavedAt()).toBe('2026-02-01T08:00:00.000Z');

  await forgetSampleSnapshot();
  expect(await snapshotSavedAt()).toBeNull();
  expect(await restoreSampleSnapshot(store)).toBe(false);
});
