import { batch, signal } from '@preact/signals';
import { isTouchDevice } from '../../base/touch-device.ts';
import { autoLockMsOf, type Cohort } from '../../rules/model/club-config.ts';
import { WrongPinError } from '../../store/errors.ts';
import type { Teacher } from '../../store/profiles.ts';
import { getStore } from '../../store/store.ts';
import type { FirstSetup } from '../../store/unlocking.ts';
import { beforeLock, hasLastSaves, runLastSaves } from '../../ui/last-saves.ts';
import { followClubChanges } from '../windows/club-changes.ts';
import { IdleLock } from './idle-lock.ts';
import { pinWaitMs, resetPinThrottle, throttled, type UnlockResult } from './pin-throttle.ts';
import { type Permission, rolesGrant } from './roles.ts';
import { shareScreenActivity } from './screen-activity.ts';
import {
  answerUnlockRequests,
  BIG_SCREEN_WINDOW,
  isScreenHash,
  isUnlockOffer,
  rememberScreenWindow,
  requestUnlockFromOpener,
} from './unlock-handoff.ts';

export type SessionStatus = 'loading' | 'setup' | 'locked' | 'unlocked';

/** Bridges the change from one big-screen page to the next. */
const HOLD_RELEASE_MS = 5000;

const status = signal<SessionStatus>('loading');
const teacher = signal<Teacher | null>(null);
const cohort = signal<Cohort | null>(null);
/** Whether the club began on this device, or a backup brought it back here. */
const isClubsHome = signal(true);

/**
 * Who is signed in on this window, and for which club. A component that reads `status`, `teacher`
 * or `cohort` is drawn again when they change.
 */
export const session = {
  get status(): SessionStatus {
    return status.value;
  },
  get teacher(): Teacher | null {
    return teacher.value;
  },
  get cohort(): Cohort | null {
    return cohort.value;
  },
  /** Whether this is a phone beside the club's laptop, which has only part of the records. A laptop never is. */
  get followsLaptop(): boolean {
    return isTouchDevice() && cohort.value !== null && !isClubsHome.value;
  },
  start,
  can,
  initDevice,
  finishSetup,
  unlock,
  verifyPin,
  pinWaitMs,
  lock,
  beforeLock,
  leaveScreen,
  refreshCohort,
  syncTeacher,
  wipe,
  holdIdleLock,
  countActivityIn,
  rememberScreenWindow,
};

let started = false;

/** Decides what this window opens with. */
async function start(): Promise<void> {
  if (!started) {
    started = true;
    answerUnlockRequests(currentUnlock, window);
    followClubChanges(refreshWhileUnlocked);
    shareScreenActivity(
      () => status.peek() === 'unlocked',
      () => idle.noteActivity(),
    );
    window.addEventListener('focus', catchUp);
    window.addEventListener('focus', followOwnProfile);
    window.addEventListener('hashchange', followAddress);
    window.addEventListener('message', event => isUnlockOffer(event) && catchUp());
    getStore().onReplaced(startOver);
  }
  if (await opensOnSetup()) return;
  // The opener may take long to answer, and the device may be erased in that time.
  if (isScreenHash(location.hash) && ((await takeOverUnlock()) || (await opensOnSetup()))) return;
  // An adult may have typed the PIN meanwhile.
  if (!getStore().isUnlocked()) status.value = 'locked';
}

async function opensOnSetup(): Promise<boolean> {
  try {
    if (await getStore().isInitialized()) return false;
    status.value = 'setup';
    return true;
  } catch (error) {
    console.error('Could not open the data on this device', error);
    return false;
  }
}

/**
 * Somebody comes back to a window that shows the setup or, on the projector, the lock screen, or opens the
 * big screen again: another window may have set the device up or been unlocked since.
 */
function catchUp(): void {
  const isStillNew = status.peek() === 'setup' && !teacher.peek();
  const isLockedScreen = status.peek() === 'locked' && isScreenHash(location.hash);
  if (isStillNew || isLockedScreen) void start();
}

/** Another window erased this device or filled it with other data. */
function startOver(): void {
  idle.stop();
  closeSession();
  void start();
}

function can(permission: Permission): boolean {
  return teacher.value !== null && rolesGrant(teacher.value.roles, permission);
}

// Signing in

/** Sets the device up and signs its first adult in; the status stays `setup` until `finishSetup`. */
async function initDevice(setup: FirstSetup): Promise<void> {
  teacher.value = await getStore().initDevice(setup);
  idle.start();
}

function finishSetup(): void {
  status.value = teacher.value ? 'unlocked' : 'locked';
}

async function unlock(teacherId: string, pin: string): Promise<UnlockResult> {
  const result = await checkPin(teacherId, async () => {
    try {
      await getStore().unlock(teacherId, pin);
      return true;
    } catch (error) {
      if (error instanceof WrongPinError) return false;
      throw error;
    }
  });
  if (result.ok) {
    isLent = false;
    await signIn();
  }
  return result;
}

/** Asks a PIN again, as a rule the signed-in adult's, before a step that must not happen by accident. */
async function verifyPin(
  pin: string,
  teacherId = teacher.peek()?.teacher_id,
): Promise<UnlockResult> {
  if (!teacherId) return { ok: false, reason: 'wrong', attemptsLeft: 0, waitMs: 0 };
  return checkPin(teacherId, () => getStore().verifyPin(teacherId, pin));
}

function checkPin(teacherId: string, check: () => Promise<boolean>): Promise<UnlockResult> {
  return throttled(check, () => logLockOut(teacherId));
}

async function logLockOut(teacherId: string): Promise<void> {
  try {
    const profiles = await getStore().listTeachersForLogin();
    const seat = profiles.find(profile => profile.teacher_id === teacherId)?.seat ?? null;
    const entry = { action: 'PIN_LOCKOUT', target_id: teacherId, details: {} } as const;
    await getStore().audit({ seat, roles: [], ...entry });
  } catch (error) {
    console.error('Could not write to the activity log', error);
  }
}

/** The store is open: read the club, then show it. A club that cannot be read closes the store. */
async function signIn(): Promise<void> {
  try {
    const club = await readCurrentClub();
    const isHome = await isHomeOf(club);
    batch(() => {
      teacher.value = getStore().currentTeacher();
      cohort.value = club;
      isClubsHome.value = isHome;
      status.value = 'unlocked';
    });
    idle.start();
  } catch (error) {
    getStore().lock();
    throw error;
  }
}

function currentUnlock() {
  const dek = getStore().currentDek();
  const signedIn = getStore().currentTeacher();
  return dek && signedIn ? { dek, teacher: signedIn } : null;
}

async function takeOverUnlock(): Promise<boolean> {
  const grant = await requestUnlockFromOpener(window);
  if (!grant) return false;
  try {
    await getStore().adoptUnlock(grant.dek, grant.teacher.teacher_id);
    isLent = true;
    await signIn();
    return true;
  } catch (error) {
    console.error('Could not take over the unlock from the teacher window', error);
    getStore().lock();
    return false;
  }
}

// Signing out

let locking: Promise<void> | null = null;

/**
 * Signs out. What pages have not stored yet is stored first, behind a blank window; without any, the lock is
 * immediate.
 */
function lock(): Promise<void> {
  idle.stop();
  if (!hasLastSaves() || !getStore().isUnlocked()) {
    closeSession();
    return Promise.resolve();
  }
  const root = document.documentElement;
  locking ??= runLastSaves().then(() => {
    locking = null;
    // What ran until now may have erased the device.
    if (getStore().isUnlocked()) closeSession();
    root.toggleAttribute('data-locking', false);
  });
  root.toggleAttribute('data-locking', true);
  return locking;
}

function closeSession(): void {
  getStore().lock();
  batch(() => {
    teacher.value = null;
    cohort.value = null;
    if (status.value !== 'loading') status.value = 'locked';
  });
}

// The projector's window

/** Whether the laptop's window has unlocked this one. */
let isLent = false;

/** Without the laptop's window, whoever has typed the PIN on the projector is signed in there. */
const isProjector = () => window.name === BIG_SCREEN_WINDOW && (window.opener || isLent);

let isOnScreen = isScreenHash(location.hash);

/**
 * Leads from the projector to a teacher's page. The projector stays open while the laptop is locked, and its keyboard
 * may be a child's by then: names are shown only to who is signed in on the laptop, or has the PIN.
 */
async function leaveScreen(hash: string): Promise<void> {
  if (isProjector()) {
    await lock();
    // Opens again for the adult who is signed in on the laptop now.
    await start();
  }
  isOnScreen = false;
  location.hash = hash;
}

/** The browser's "Back" and "Forward" lead to the same pages, and nobody was asked before: they need the PIN. */
function followAddress(): void {
  const wasOnScreen = isOnScreen;
  isOnScreen = isScreenHash(location.hash);
  if (!wasOnScreen) catchUp();
  else if (!isOnScreen && isProjector() && status.peek() === 'unlocked') void lock();
}

/** Follows a changed profile; deleting one's own closes the store, and then this window as well. */
function syncTeacher(): void {
  if (getStore().isUnlocked()) teacher.value = getStore().currentTeacher();
  else void lock();
}

/** In another window an admin may have deleted the signed-in adult or taken a role from her. */
async function followOwnProfile(): Promise<void> {
  if (status.peek() !== 'unlocked' || !getStore().isUnlocked()) return;
  try {
    if (await getStore().rereadOwnProfile()) {
      teacher.value = getStore().currentTeacher() ?? teacher.peek();
    } else if (!isScreenHash(location.hash) || !(await takeOverUnlock())) {
      // The class need not see a lock screen because another adult has taken over the laptop.
      await lock();
    }
  } catch (error) {
    console.error('Could not read the profile again', error);
  }
}

/** Erases everything on this device and starts over with its setup. */
async function wipe(
  eraser: Pick<Teacher, 'seat' | 'roles'> | null = teacher.peek(),
): Promise<void> {
  idle.stop();
  try {
    await getStore().wipeDevice();
  } catch (error) {
    closeSession();
    throw error;
  }
  try {
    await getStore().audit({
      seat: eraser?.seat ?? null,
      roles: [...(eraser?.roles ?? [])],
      action: 'DEVICE_WIPE',
      target_id: null,
      details: {},
    });
  } catch (error) {
    console.error('Could not write to the activity log', error);
  }
  resetPinThrottle();
  batch(() => {
    teacher.value = null;
    cohort.value = null;
    status.value = 'setup';
  });
  location.hash = '#/';
}

// The current club

let clubReads = 0;
let newestClubRead = 0;

/** Reads the current club again. An unchanged record stays the same object, so nothing redraws. */
async function refreshCohort(): Promise<void> {
  const read = ++clubReads;
  const club = await readCurrentClub();
  const isHome = await isHomeOf(club);
  // A lock or a later read may have overtaken this one.
  if (!getStore().isUnlocked() || read < newestClubRead) return;
  newestClubRead = read;
  batch(() => {
    if (JSON.stringify(club) !== JSON.stringify(cohort.peek())) cohort.value = club;
    isClubsHome.value = isHome;
  });
  idle.reschedule();
}

async function readCurrentClub(): Promise<Cohort | null> {
  const clubs = await getStore().cohorts.list();
  return clubs.reduce<Cohort | null>(
    (newest, club) => (newest && newest.created_at >= club.created_at ? newest : club),
    null,
  );
}

async function isHomeOf(club: Cohort | null): Promise<boolean> {
  if (!club) return true;
  const { device_id, restored_club } = await getStore().getDevice();
  // In clubs of older versions only the last change tells.
  const begunOn = club.created_by_device ?? club.updated_by_device;
  return begunOn === device_id || restored_club === club.cohort_id;
}

async function refreshWhileUnlocked(): Promise<void> {
  if (status.peek() !== 'unlocked') return;
  try {
    await refreshCohort();
  } catch (error) {
    console.error('Could not read the club again', error);
  }
}

// The idle lock

let idleFloorMs = 0;
let idleHolds = 0;

const idle = new IdleLock(
  () => void lock(),
  () => Math.max(idleFloorMs, autoLockMsOf(cohort.peek()?.config ?? null)),
);

/** An adult who works in this frame is not idle. */
function countActivityIn(frame: HTMLIFrameElement): void {
  if (frame.contentWindow) idle.watchFrame(frame.contentWindow);
}

/** Keeps the window open for at least `ms` without a touch, until the given function is called. */
function holdIdleLock(ms: number): () => void {
  idleHolds += 1;
  idleFloorMs = ms;
  idle.reschedule();
  let released = false;
  return () => {
    if (released) return;
    released = true;
    setTimeout(() => {
      idleHolds -= 1;
      if (idleHolds > 0) return;
      idleFloorMs = 0;
      idle.reschedule();
    }, HOLD_RELEASE_MS);
  };
}
