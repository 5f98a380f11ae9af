/*
 * Starts the real application and puts beside it, on the global object, what a script needs to
 * fill the device and to know when the page is ready. `fillDevice` comes first and once; the other
 * functions then change the records it left. They write to the same store as the application, so a
 * page that is already open has to be told to read again, which is left to the caller.
 */
import '../../src/main.tsx';
import './books-in-page.ts';
import { localDate } from '../../src/base/dates.ts';
import { updateSession } from '../../src/data/club/update-session.ts';
import { startRun } from '../../src/rules/course/run/session-clock.ts';
import { session } from '../../src/shell/session/session.ts';
import { getStore } from '../../src/store/store.ts';
import { RECORD_TABLES, type TableName } from '../../src/store/tables.ts';
import { type ClubSize, fillClub } from '../../src/testing/club/full-club.ts';
import { addChildOfTwoYears } from '../../src/testing/club/two-years.ts';
import { aSongPack, pickedFolder } from '../../src/testing/media/song-packs.ts';
import { TEST_PIN } from '../../src/testing/memory-store.ts';
import { signInAs } from '../../src/testing/sign-in.ts';

export type Amount = 'no-club' | 'empty' | 'little' | 'year';

/**
 * 'empty' has no entry, and that is how `fillDevice` knows to stop after signing in.
 */
const SIZES: Partial<Record<Amount, Omit<ClubSize, 'today'>>> = {
  little: { children: 9, classes: 2, sessions: 2, placements: 1 },
  year: { children: 500, classes: 12, sessions: 50, placements: 4 },
};

/** The real application, signed in, with this much in it. */
async function fillDevice(amount: Amount): Promise<void> {
  if (amount === 'no-club') {
    // Setting up wants a device without a profile, so whatever is there goes first.
    await session.wipe();
    await session.initDevice({
      deviceName: 'Club laptop',
      firstTeacher: { display_name: 'Ngozi', seat: 'T1', roles: ['LEAD_TEACHER', 'ADMIN'] },
      pin: TEST_PIN,
    });
    session.finishSetup();
    return;
  }
  await signInAs('LEAD_TEACHER', 'ADMIN');
  const size = SIZES[amount];
  if (!size) return;
  const store = getStore();
  // The visit to the teachers' settings deletes Obi by name.
  await store.addTeacher({ display_name: 'Obi', seat: 'T2', roles: ['TEACHER'] }, TEST_PIN);
  await fillClub(store, { ...size, today: localDate() });
  // Only after `fillClub`, which makes this child; the flag is added to the stored record and the
  // rest of it kept.
  const watched = await store.students.get('child-002');
  await store.students.put({ ...watched!, active_flags: ['FLAG_PROMOTION_WATCH'] });
}

const addLongTimeChild = () => addChildOfTwoYears(getStore(), localDate());

/** As the big screen does when it opens. */
const startRunOf = (sessionId: string, template: string) =>
  updateSession(sessionId, stored => ({
    ...stored,
    timeline_run: startRun(template, getStore().nowIso(), null, { eventDriven: true }),
  }));

async function pickSongPack(picker: HTMLInputElement): Promise<void> {
  // A file input takes only a `FileList`, and a `DataTransfer` is the way to make one by script.
  const chosen = new DataTransfer();
  for (const file of pickedFolder(await aSongPack(['s', 'a', 't']))) chosen.items.add(file);
  picker.files = chosen.files;
  picker.dispatchEvent(new Event('change', { bubbles: true }));
}

/** On a device that was switched off. */
async function unlockAgain(): Promise<void> {
  const [lead] = await getStore().listTeachersForLogin();
  await session.unlock(lead!.teacher_id, TEST_PIN);
}

const storedRecords = () =>
  Promise.all((Object.keys(RECORD_TABLES) as TableName[]).map(name => getStore()[name].list()));

/** The projector's pages say it in a line of their own. */
const isLoading = () =>
  document.querySelector('[class*=loading]') !== null ||
  [...document.querySelectorAll('[role=status]')].some(line => line.textContent === 'Loading…');

// `settled` asks `isLoading` in each frame, and a run begins once `fillDevice` is there.
Object.assign(globalThis, { isLoading, pickSongPack, addLongTimeChild, startRunOf, fillDevice });
Object.assign(globalThis, { unlockAgain, storedRecords });
