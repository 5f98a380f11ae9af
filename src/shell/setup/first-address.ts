import { DEMO_PIN } from '../build-settings.ts';
import { isNativeShell } from '../device.ts';
import { preference } from '../preference.ts';
import { reloadIfItCanOpen } from '../updates/retry-scripts.ts';

/** Kept at "localhost" once its setup has led on: the club is at the other address. */
export const hasMoved = preference('qv-moved', text => text === '1');

/** Kept at the other address then: whoever misses a club need not look at "localhost". */
export const isOnlyAddress = preference('qv-only-address', text => text === '1');

/** In an address: tells the next one that "localhost" has no club, and whether the browser has deleted it. */
export const LOST = 'lost';

let isStaying = false;

/** For a window in which a club was erased: other data is still being erased then, or a backup restored. */
export function stayAtAddress(): void {
  isStaying = true;
}

/**
 * Once all is erased: what is set up or restored next is safe, too. A damaged club is restored where it was: its
 * adults' voice recordings are still there.
 */
export function leaveErasedAddress(): void {
  isStaying = false;
  if (isUnsafeAddress()) void reloadIfItCanOpen();
}

/**
 * Chromium may delete what is stored at "localhost" when the disk is nearly full, and promises nothing there however
 * much the application is used. A new club therefore begins at 127.0.0.1, where the same server answers; one that is
 * at "localhost" already stays. A demo has nothing to lose.
 */
export function isUnsafeAddress(): boolean {
  if (location.hostname !== 'localhost' || DEMO_PIN !== '') return false;
  // All is erased once another window has moved on.
  return (!isStaying || hasMoved.read()) && !isNativeShell() && !import.meta.env.DEV;
}
