/*
 * Drives the real session object against a test store through sign-in, lock, idle time, wipe and
 * the projector's window. Other windows are played by separately loaded modules, a second store on
 * the same database, or an iframe set as this window's opener. The session is shared by the whole
 * file, so each test starts from a device set up for Ada. Many session changes follow from window
 * events such as `focus` and `hashchange`, which nobody can await; those results are polled.
 */
import { effect } from '@preact/signals';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { type Cohort, defaultClubConfig } from '../../rules/model/club-config.ts';
import { DATABASE_NAME } from '../../store/database.ts';
import type { Teacher } from '../../store/profiles.ts';
import { getStore } from '../../store/store.ts';
import { asksBeforeClosing } from '../../testing/closing-window.ts';
import { aClass, aClub } from '../../testing/club/club.ts';
import { secondWindow, TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { otherWindow } from '../../testing/other-window.ts';
import { setUpDevice } from '../../testing/sign-in.ts';
import { useAction } from '../../ui/use-action.ts';
import { onClassesStored } from '../windows/club-changes.ts';
import { session } from './session.ts';
import { BIG_SCREEN_WINDOW } from './unlock-handoff.ts';

beforeEach(() => setUpDevice('Ada', 'TEACHER', 'ADMIN'));
// The idle test leaves its fake clock running and the damaged-club test its mocked `list`; both
// end here, so that the next setup meets real ones.
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const saveClub = (fields: Partial<Cohort> = {}) => getStore().cohorts.put(aClub(fields));

test('a new device opens on the setup, a known one on the lock screen and with its PIN', async () => {
  expect(session.status).toBe('unlocked');
  const { teacher_id } = session.teacher!;
  await session.lock();
  await session.start();
  expect(session.status).toBe('locked');
  // Five wrong PINs bring the wait, so the first one leaves four.
  expect(await session.unlock(teacher_id, '000000')).toMatchObject({ attemptsLeft: 4 });
  expect(session.status).toBe('locked');
  expect(await session.unlock(teacher_id, TEST_PIN)).toEqual({ ok: true });
  expect(session.status).toBe('unlocked');
  expect(session.can('attendance.take')).toBe(true);

  await session.wipe();
  expect(session.status).toBe('setup');
  expect(session.can('attendance.take')).toBe(false);
});

test('the newest club is the current one, and stays the same object while nothing changed', async () => {
  // The newer club is stored first, so the order of saving cannot be what makes it current:
  // `created_at` decides.
  await saveClub({ cohort_id: 'new', name: 'New', created_at: '2026-09-01T10:00:00.000Z' });
  await saveClub({ cohort_id: 'old', name: 'Old' });
  await session.refreshCohort();
  const before = session.cohort;
  expect(before?.name).toBe('New');
  await session.refreshCohort();
  // `toBe` compares identity. The second read yields an equal record, and `refreshCohort` keeps
  // the old object when both give the same JSON, so components are not drawn again.
  expect(session.cohort).toBe(before);
});

test('a club record or a class that another window stores reaches this one while it stays in view', async () => {
  await saveClub();
  await session.refreshCohort();
  const { load } = await otherWindow();
  const there = await load<typeof import('./session.ts')>('shell/session/session.ts');
  const store = (await load<typeof import('../../store/store.ts')>('store/store.ts')).getStore();
  await there.session.start();
  // Opens the other window's store with this window's key, so no PIN is typed there. Its write
  // then reaches this window through the listener that `start` registered, which reads the club
  // again.
  await store.adoptUnlock(getStore().requireDek(), session.teacher!.teacher_id);
  await store.cohorts.put(aClub({ name: 'Renamed there' }));
  await expect.poll(() => session.cohort?.name).toBe('Renamed there');
  const hear = vi.fn();
  onTestFinished(onClassesStored(hear));
  await store.teams.put(aClass());
  await expect.poll(() => hear.mock.calls.length).toBe(1);
});

test('a club that cannot be read after the right PIN leaves the device locked', async () => {
  const { teacher_id } = session.teacher!;
  await session.lock();
  // The PIN check succeeds and opens the store before this read fails. `signIn` then has to close
  // the store again and pass the error on; the status was never set to `unlocked`, as that comes
  // after the read.
  vi.spyOn(getStore().cohorts, 'list').mockRejectedValue(new Error('damaged'));
  await expect(session.unlock(teacher_id, TEST_PIN)).rejects.toThrow('damaged');
  expect(session.status).toBe('locked');
  expect(getStore().isUnlocked()).toBe(false);
});

test('a page stores its typed text before the lock closes the store', async () => {
  await saveClub();
  await session.refreshCohort();
  const { teacher_id } = session.teacher!;
  const forget = session.beforeLock(() => saveClub({ name: 'Typed last' }));
  await session.lock();
  forget();
  expect([session.status, session.teacher, session.cohort]).toEqual(['locked', null, null]);
  await session.unlock(teacher_id, TEST_PIN);
  // Locking set `cohort` to null, so this name can only come from the store, read again at
  // sign-in. It proves that the save ran while the store was still open.
  expect(session.cohort?.name).toBe('Typed last');
});

test('what a button has started is stored before the lock, and nobody reads on meanwhile', async () => {
  const { teacher_id } = session.teacher!;
  async function save(): Promise<void> {
    // Reading first puts an await before the write, so the write is still to come when `lock` is
    // called. A lock that closed the store at once would cut it off.
    await getStore().cohorts.list();
    await saveClub({ name: 'Pressed last' });
  }
  function SaveButton() {
    const { run } = useAction();
    return (
      <button type="button" onClick={() => run('save', save)}>
        Save
      </button>
    );
  }
  const button = mount(<SaveButton />).querySelector('button')!;
  expect(asksBeforeClosing()).toBe(false);
  button.click();
  // Not awaited yet: `lock` blanks the window before it returns its promise, and the next two
  // checks look at the time in between, while the save is still running.
  const locking = session.lock();
  expect(getComputedStyle(button).visibility).toBe('hidden');
  expect(asksBeforeClosing()).toBe(true);
  await locking;
  expect(asksBeforeClosing()).toBe(false);
  expect(getComputedStyle(button).visibility).toBe('visible');
  await session.unlock(teacher_id, TEST_PIN);
  expect(session.cohort?.name).toBe('Pressed last');
});

test('a club read that ends after the lock does not bring the club back', async () => {
  await saveClub();
  // Starts the read without waiting for it. It may fail on the closed store, hence the empty
  // catch, or finish late; then `refreshCohort` sees the locked store and drops its result.
  const reading = session.refreshCohort().catch(() => {});
  await session.lock();
  await reading;
  expect(session.cohort).toBeNull();
});

test('the club sets after how many minutes the window locks; a big-screen page holds it open', async () => {
  await saveClub({ config: { ...defaultClubConfig(), auto_lock_min: 25 } });
  // The idle time is taken from the club held by the session, so the 25 minutes count from this
  // read on.
  await session.refreshCohort();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  const minutes = (count: number) => vi.advanceTimersByTime(count * 60_000);
  // The longer of the two times applies: 150 minutes held against the club's 25, so the window is
  // still open after 149.
  const release = session.holdIdleLock(150 * 60_000);
  minutes(149);
  expect(session.status).toBe('unlocked');
  window.dispatchEvent(new PointerEvent('pointerdown'));
  release();
  // A second call must change nothing. Counted twice, it would take the number of holds below
  // zero, and the next hold would be miscounted.
  release();
  // The hold ends five seconds after its release, but the 25 minutes run from the touch at minute
  // 149: still open at 173, locked at 174.
  minutes(24);
  expect(session.status).toBe('unlocked');
  minutes(1);
  expect(session.status).toBe('locked');
});

test('deleting the own profile shows the lock screen', async () => {
  const ada = session.teacher!;
  const obi = { display_name: 'Obi', seat: null, roles: ['ADMIN' as const] };
  await getStore().addTeacher(obi, TEST_PIN);
  await getStore().deleteTeacher(ada.teacher_id);
  // Deleting the own profile has closed the store. `syncTeacher` finds it closed and locks at
  // once, with no last saves to wait for, so the status can be checked without waiting.
  session.syncTeacher();
  expect(session.status).toBe('locked');
});

test('a window that is come back to follows what another one did to its adult', async () => {
  const { teacher_id } = session.teacher!;
  const obi = { display_name: 'Obi', seat: 'T2', roles: ['ADMIN'] } as const;
  const admin = await getStore().addTeacher(obi, TEST_PIN);
  const other = secondWindow(DATABASE_NAME);
  await other.unlock(admin.teacher_id, TEST_PIN);

  await other.updateTeacher(teacher_id, { display_name: 'Ada', seat: 'T1', roles: ['TEACHER'] });
  dispatchEvent(new Event('focus'));
  // `teachers.manage` comes with the admin role alone. Ada keeps her teacher role, so the window
  // takes over the new profile and stays open.
  await expect.poll(() => session.can('teachers.manage')).toBe(false);
  expect(session.status).toBe('unlocked');

  await other.deleteTeacher(teacher_id);
  dispatchEvent(new Event('focus'));
  await expect.poll(() => session.status).toBe('locked');
  expect(getStore().isUnlocked()).toBe(false);
});

test('the activity log names who was locked out, and the sixth PIN is not looked at', async () => {
  const { teacher_id } = session.teacher!;
  for (let i = 0; i < 5; i++) await session.verifyPin('000000');
  // Even the right PIN gets `wait` here, since the five failures before it have used up the
  // attempts.
  expect(await session.verifyPin(TEST_PIN)).toMatchObject({ ok: false, reason: 'wait' });
  const lockOuts = (await getStore().auditLog()).filter(entry => entry.action === 'PIN_LOCKOUT');
  expect(lockOuts).toMatchObject([{ target_id: teacher_id, seat: 'T1', roles: [] }]);
});

/** Shows the big screen in this window, whose opener is signed in as that adult. */
function projectFrom(teacher: Teacher | null): () => void {
  // Taken now, so the opener can still hand out this key after the window under test has locked
  // and lost its own.
  const grant = { dek: getStore().currentDek(), teacher };
  const frame = document.createElement('iframe');
  document.body.append(frame);
  const opener = frame.contentWindow as Window & typeof globalThis;
  // Sent by the other window itself, so that the message names it as its source.
  const answer = opener.Function('target', 'message', 'target.postMessage(message, "*")');
  opener.addEventListener('message', () => answer(window, { type: 'qv-unlock-grant', ...grant }));
  window.opener = opener;
  window.name = BIG_SCREEN_WINDOW;
  location.hash = '#/screen/club';
  return () => {
    window.opener = null;
    window.name = '';
    location.hash = '#/';
    frame.remove();
  };
}

test('a projector window that has locked itself opens again when the unlocked window calls it', async () => {
  const end = projectFrom(session.teacher);
  await session.lock();
  window.dispatchEvent(new FocusEvent('focus'));
  await expect.poll(() => session.status).toBe('unlocked');
  expect(session.teacher?.display_name).toBe('Ada');
  end();
});

test('"Back" leads from the projector to a teacher\'s page only with the TEST_PIN, its own way out without', async () => {
  const moved = () => new Promise(done => addEventListener('hashchange', done, { once: true }));
  const end = projectFrom(session.teacher);
  await moved();
  // Locks, then borrows the opener's unlock again while the address is still a screen page. Only
  // then does the address change, which is why the adult arrives unlocked.
  await session.leaveScreen('#/sessions');
  await moved();
  expect(session.status).toBe('unlocked');
  history.back();
  await moved();
  expect(session.status).toBe('unlocked');
  // The browser's own step from a screen page to a teacher's page does not pass through
  // `leaveScreen`, so the `hashchange` listener locks the window.
  history.forward();
  await moved();
  expect([location.hash, session.status]).toEqual(['#/sessions', 'locked']);
  history.back();
  await expect.poll(() => session.status).toBe('unlocked');
  // The laptop's window is closed.
  window.opener = null;
  // This window's unlock was lent, so it still counts as the projector without an opener. It
  // locks, finds nobody to ask, and stays locked.
  await session.leaveScreen('#/sessions');
  expect(session.status).toBe('locked');
  end();
});

test('the projector shows no lock screen when its adult is deleted and another one has taken over', async () => {
  const { teacher_id } = session.teacher!;
  const obi = { display_name: 'Obi', seat: 'T2', roles: ['ADMIN'] } as const;
  const end = projectFrom(await getStore().addTeacher(obi, TEST_PIN));
  const other = secondWindow(DATABASE_NAME);
  await other.unlock(teacher_id, TEST_PIN);
  const seen = new Set<string>();
  // The effect runs at once and again on each change, so even a brief `locked` would end up in the
  // set. Polling alone could miss it.
  const stop = effect(() => void seen.add(session.status));
  await other.deleteTeacher(teacher_id);
  window.dispatchEvent(new FocusEvent('focus'));
  await expect.poll(() => session.teacher?.display_name).toBe('Obi');
  expect([...seen]).toEqual(['unlocked']);
  stop();
  end();
});

test('a window that still shows the setup asks for the PIN once another one has set the device up', async () => {
  await session.wipe();
  await secondWindow(DATABASE_NAME).initDevice({
    deviceName: 'Club laptop',
    firstTeacher: { display_name: 'Obi', seat: null, roles: ['ADMIN'] },
    pin: TEST_PIN,
  });
  window.dispatchEvent(new FocusEvent('focus'));
  // `focus` starts the session again because the setup is showing and nobody is signed in. A
  // window in the middle of its own setup already has a teacher and is left alone.
  await expect.poll(() => session.status).toBe('locked');
});

test('a projector window that is erased while it waits for its opener stays on the setup', async () => {
  await session.lock();
  const opener = { origin: window.origin, location, postMessage: vi.fn() };
  vi.stubGlobal('opener', opener);
  location.hash = '#/screen/groups';
  const starting = session.start();
  await expect.poll(() => opener.postMessage).toHaveBeenCalled();
  vi.unstubAllGlobals();
  await session.wipe();
  // The unanswered request ends without a grant, and `start` asks once more whether the device is
  // set up. Without that second question it would replace `setup` with `locked`.
  await starting;
  expect(session.status).toBe('setup');
});
