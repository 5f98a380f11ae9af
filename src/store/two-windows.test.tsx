/*
 * Tests two stores on one database, as two windows of the application would have them. Most tests
 * start from a pair that shares one data key, then write, erase or restore through one window and
 * look at the effect in the other. One test starts from an empty database instead, to let two
 * setups race.
 */
import { expect, test, vi } from 'vitest';
import { aChild, aClub, aSession } from '../testing/club/club.ts';
import { memoryStore, secondWindow, TEST_PIN } from '../testing/memory-store.ts';
import { aStoryPack } from '../testing/stories/stories.ts';
import { changeRecord } from './change-record.ts';
import { LockedError, NotInitializedError } from './errors.ts';
import type { Store } from './store.ts';

/** Two windows of the application on one device, both unlocked. */
async function twoWindows(): Promise<[Store, Store]> {
  const { store, name } = await memoryStore();
  const other = secondWindow(name);
  // The second window receives the key itself and no PIN; `requireDek` would throw if the first
  // store were locked.
  await other.adoptUnlock(store.requireDek(), store.currentTeacher()!.teacher_id);
  return [store, other];
}

const setUpAgain = (store: Store) =>
  store.initDevice({
    pin: TEST_PIN,
    deviceName: 'Laptop',
    firstTeacher: { display_name: 'Obi', seat: null, roles: ['ADMIN'] },
  });

test('two windows that write at the same time both keep their records', async () => {
  const [laptop, projector] = await twoWindows();
  // The ranges 0 to 29 and 30 to 59 do not overlap, so a lost write shows as a count below 60.
  const save = (store: Store, from: number) =>
    Promise.all(
      Array.from({ length: 30 }, (_, i) =>
        store.students.put(aChild({ student_id: `child-${from + i}` })),
      ),
    );
  await Promise.all([save(laptop, 0), save(projector, 30)]);
  expect(await laptop.students.list()).toHaveLength(60);
  expect(await laptop.unexportedCount()).toBe(60);
});

test('changes that two windows make to one session at the same time all last', async () => {
  const [laptop, projector] = await twoWindows();
  await laptop.classSessions.put(aSession());
  // Appends to the queue as it was read. Were two such changes to read the same version, the later
  // write would drop the other's id.
  const add = (store: Store, student_id: string) =>
    changeRecord(store, 'classSessions', 'session-1', session => ({
      ...session,
      scheduled_assessment_queue: [...session.scheduled_assessment_queue, student_id],
    }));
  const ids = Array.from({ length: 20 }, (_, i) => `child-${i}`);
  // Odd indexes go to one window and even ones to the other, ten changes each.
  const answers = await Promise.all(ids.map((id, i) => add(i % 2 ? laptop : projector, id)));
  const stored = await laptop.classSessions.get('session-1');
  // Compared as sets, since the order in which the changes get their turn is not fixed.
  expect(new Set(stored!.scheduled_assessment_queue)).toEqual(new Set(ids));
  // Twenty different stamps: no change reuses the stamp of another, even if both fall in the same
  // millisecond.
  expect(new Set(answers.map(session => session!.updated_at)).size).toBe(20);

  await laptop.deleteClassSession('session-1');
  expect(await add(projector, 'too late')).toBeNull();
  expect(await laptop.classSessions.list()).toEqual([]);
});

test('two windows cannot both set the device up', async () => {
  const { name } = await memoryStore();
  // A name of its own, because the database that `memoryStore` made is already set up.
  const windows = [secondWindow(`${name}-new`), secondWindow(`${name}-new`)] as const;
  const outcomes = await Promise.allSettled(windows.map(setUpAgain));
  // Sorted because either window may win the race.
  expect(outcomes.map(outcome => outcome.status).sort()).toEqual(['fulfilled', 'rejected']);
  expect(await windows[0].listTeachersForLogin()).toHaveLength(1);
});

test('erasing the device locks the other window, which writes nothing under its old key', async () => {
  const [laptop, projector] = await twoWindows();
  await laptop.cohorts.put(aClub());
  const startAfresh = vi.fn();
  projector.onReplaced(startAfresh);
  // Saves under way in the other window: done before the erasing, or refused.
  const saves = Array.from({ length: 40 }, (_, i) =>
    projector.students.put(aChild({ student_id: `child-${i}` })),
  );
  // Handlers are attached before the erasing is awaited; otherwise a save refused meanwhile would
  // count as an unhandled rejection.
  const saved = Promise.allSettled(saves);
  await laptop.wipeDevice();

  expect(await laptop.isInitialized()).toBe(false);
  await saved;
  expect(startAfresh).toHaveBeenCalledOnce();
  expect(projector.isUnlocked()).toBe(false);
  await expect(projector.students.put(aChild())).rejects.toThrow(LockedError);
  // The cached device id must be forgotten along with the key, or the old id would still be
  // answered here.
  await expect(projector.deviceId()).rejects.toThrow(NotInitializedError);

  const { teacher_id } = await setUpAgain(laptop);
  expect(await laptop.students.list()).toEqual([]);
  await projector.unlock(teacher_id, TEST_PIN);
  expect(await projector.deviceId()).toBe(await laptop.deviceId());
});

test('a restored device opens with the PINs of its dump, in every window', async () => {
  const [laptop, projector] = await twoWindows();
  // Taken now, because the second setup signs in a different teacher, while the dump contains this
  // one.
  const { teacher_id } = laptop.currentTeacher()!;
  await laptop.putStoryPack({ story_id: 's', pack: aStoryPack(), imported_at: '', bytes: 2 }, [
    { story_id: 's', name: 'a.png', blob: new Blob(['picture']) },
  ]);
  const club = await laptop.cohorts.put(aClub());
  const dump = await laptop.dumpAllTables();
  await laptop.wipeDevice();
  await setUpAgain(laptop);
  const found: boolean[] = [];
  projector.onReplaced(async () => found.push(await projector.isInitialized()));
  // Connects this window to the newly set up database before the restore replaces it. The window
  // holds no key by now, so opening the connection calls no listener.
  await projector.isInitialized();

  await laptop.restoreAllTables(dump);
  expect(laptop.isUnlocked()).toBe(false);
  // The id comes from the dump, so this opens the restored profile and not the one from the second
  // setup.
  await projector.unlock(teacher_id, TEST_PIN);
  expect(await projector.cohorts.list()).toEqual([club]);
  expect(await (await projector.getStoryImage('s', 'a.png'))?.text()).toBe('picture');
  // It never took the half-made database for a new device.
  expect(found).toEqual([true]);
});
