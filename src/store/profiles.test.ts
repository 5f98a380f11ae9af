/*
 * Tests the profiles of the adults on one device, mostly through a store from memoryStore that is
 * already unlocked for Ada. Several tests add Obi as a second adult, or open a second window on
 * the same database, which starts out locked. They cover PINs and the wrapped data key, changing
 * and deleting profiles, the rules for valid input, and the choice of iterations.
 */
import { expect, test } from 'vitest';
import { aClub } from '../testing/club/club.ts';
import { memoryStore, secondWindow, TEST_PIN } from '../testing/memory-store.ts';
import { LockedError, WrongPinError } from './errors.ts';
import { iterationsFor } from './pin-key.ts';
import type { TeacherProfile } from './profiles.ts';

/**
 * The blanks around the name are deliberate: stored profiles are expected to have it trimmed.
 */
const OBI: TeacherProfile = { display_name: ' Obi ', seat: 'T2', roles: ['TEACHER'] };

test('every adult opens the same records with a PIN of their own', async () => {
  const { store, name } = await memoryStore();
  await store.cohorts.put(aClub());
  const obi = await store.addTeacher(OBI, '222222');
  expect(obi).toMatchObject({ display_name: 'Obi', seat: 'T2', roles: ['TEACHER'] });

  const other = secondWindow(name);
  // The login list works while the store is locked; the full profiles on the next lines do not.
  const entries = await other.listTeachersForLogin();
  expect(entries.map(entry => entry.display_name)).toEqual(['Ada', 'Obi']);
  await expect(other.listTeachers()).rejects.toThrow(LockedError);
  // Another adult's valid PIN and one of five digits are refused with the same error.
  await expect(other.unlock(obi.teacher_id, TEST_PIN)).rejects.toThrow(WrongPinError);
  await expect(other.unlock(obi.teacher_id, '22222')).rejects.toThrow(WrongPinError);
  expect(other.isUnlocked()).toBe(false);
  // The unlocked profile equals the one addTeacher returned, so both ways of building it agree.
  expect(await other.unlock(obi.teacher_id, '222222')).toEqual(obi);
  expect((await other.cohorts.get('club-1'))?.name).toBe('Saturday readers');
});

// 37 ms gives about 810,811, rounded to the nearest 10,000. 1000 ms gives 30,000 and is raised to
// the minimum; 10 ms gives 3,000,000 and is cut to the maximum. A trial of 0 ms must not divide by
// zero.
test.each([
  [150, 200_000],
  [37, 810_000],
  [1000, 100_000],
  [10, 2_000_000],
  [0, 2_000_000],
])('a device that took %i ms for the trial gets %i iterations', (probeMs, iterations) => {
  expect(iterationsFor(probeMs)).toBe(iterations);
});

test('a new PIN takes the place of the old one, for this adult only', async () => {
  const { store } = await memoryStore();
  const ada = store.currentTeacher()!;
  const obi = await store.addTeacher(OBI, '222222');
  await store.changePin(ada.teacher_id, '333333');
  expect(await store.verifyPin(ada.teacher_id, TEST_PIN)).toBe(false);
  expect(await store.verifyPin(ada.teacher_id, '333333')).toBe(true);
  expect(await store.verifyPin(obi.teacher_id, '222222')).toBe(true);
  // The signed-in profile must carry the newly wrapped key too, not the one from before the
  // change.
  expect(store.currentTeacher()).toEqual((await store.listTeachers())[0]);
});

test("one adult's locked key does not open in another's profile", async () => {
  const { store } = await memoryStore();
  const obi = await store.addTeacher(OBI, '222222');
  await store.change(['teachers'], async tx => {
    const row = await tx.objectStore('teachers').get(obi.teacher_id);
    // Ada's wrapped key goes into Obi's row. Her PIN derives the right key, but the teacher id is
    // part of the authenticated text, so unwrapping still fails.
    const wrapped = store.currentTeacher()!.pin_wrapped_dek;
    await tx.objectStore('teachers').put({ ...row!, wrapped });
  });
  expect(await store.verifyPin(obi.teacher_id, TEST_PIN)).toBe(false);
});

test('a second window takes the key over only if it belongs to this device', async () => {
  const { store, name } = await memoryStore();
  // A separate store with a data key of its own, though its adult is set up in the same way.
  const { store: stranger } = await memoryStore();
  const ada = store.currentTeacher()!;
  const other = secondWindow(name);
  await expect(other.adoptUnlock(stranger.requireDek(), ada.teacher_id)).rejects.toThrow();
  // A refused key must leave the window locked.
  expect(other.isUnlocked()).toBe(false);
  expect(await other.adoptUnlock(store.requireDek(), ada.teacher_id)).toEqual(ada);
});

test('a changed profile keeps its PIN and its first day', async () => {
  const { store, setNow } = await memoryStore();
  const ada = store.currentTeacher()!;
  // The clock is moved so that a new `updated_at` can be told from the kept `created_at`.
  setNow('2026-02-01T08:00:00.000Z');
  const changed = await store.updateTeacher(ada.teacher_id, { ...OBI, seat: null });
  // Spreading `ada` also demands the same wrapped key, so the PIN needs no new wrapping.
  expect(changed).toEqual({
    ...ada,
    display_name: 'Obi',
    seat: null,
    roles: ['TEACHER'],
    updated_at: '2026-02-01T08:00:00.000Z',
  });
  expect(store.currentTeacher()).toEqual(changed);
  expect(await store.verifyPin(ada.teacher_id, TEST_PIN)).toBe(true);
});

test('the last profile stays; whoever deletes their own is signed out', async () => {
  const { store } = await memoryStore();
  const ada = store.currentTeacher()!.teacher_id;
  await expect(store.deleteTeacher(ada)).rejects.toThrow(
    'Cannot delete the last teacher on this device.',
  );
  // An unknown id is passed over without an error, even while a single profile is left.
  await store.deleteTeacher('nobody');
  await store.addTeacher(OBI, '222222');
  await store.deleteTeacher(ada);
  expect(store.isUnlocked()).toBe(false);
  await expect(store.unlock(ada, TEST_PIN)).rejects.toThrow(`No teacher ${ada} on this device.`);
});

// Each case spoils one field of an otherwise valid profile, so the message can come from no other
// rule.
test.each<[Partial<TeacherProfile>, string]>([
  [{ display_name: ' ' }, 'Teacher name is required.'],
  [{ seat: 'T4' as never }, 'Unknown seat T4.'],
  [{ roles: [] }, 'A teacher needs at least one role.'],
  [{ roles: ['TEACHER', 'TEACHER'] }, 'Teacher roles must be distinct known roles.'],
  [{ roles: ['OWNER' as never] }, 'Teacher roles must be distinct known roles.'],
])('a profile with %o is refused', async (fields, message) => {
  const { store } = await memoryStore();
  await expect(store.addTeacher({ ...OBI, ...fields }, '222222')).rejects.toThrow(message);
  await expect(store.addTeacher(OBI, '12345a')).rejects.toThrow('PIN must be exactly 6 digits.');
  // Ada alone remains: a refused profile leaves no row behind.
  expect(await store.listTeachersForLogin()).toHaveLength(1);
});

test('the device keeps its id whatever is saved about it', async () => {
  const { store } = await memoryStore();
  const id = await store.deviceId();
  // `device_id` is ignored while the other field in the same call is saved.
  await store.updateDevice({ device_id: 'other', home_daily_cap_min: 15 });
  expect(await store.getDevice()).toEqual({
    device_id: id,
    name: 'Test laptop',
    last_form_used: null,
    home_daily_cap_min: 15,
  });
});
