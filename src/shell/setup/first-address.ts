import { DEMO_PIN } from '../build-settings.ts';
import { isNativeShell } from '../device.ts';
import { preference } from '../preference.ts';

/** Kept at "localhost" once its setup has led on: the club is at the other address. */
export const hasMoved = preference('qv-moved', text => text === '1');

let isStaying = false;

/** For a window in which a club was erased: other data is still being erased then, or a backup restored. */
export function stayAtAddress(): void {
  isStaying = true;
}

/**
 * Chromium may delete what is stored at "localhost" when the disk is nearly full, and promises nothing there however
 * much the application is used. A new club therefore begins at 127.0.0.1, where the same server answers; one that is
 * at "localhost" already stays. A demo has nothing to lose.
 */
export function isUnsafeAddress(): boolean {
  if (location.hostname !== 'localhost' || DEMO_PIN !== '') return false;
  return !isStaying && !isNativeShell() && !import.meta.env.DEV;
}
