import { loadLoginEntries } from '../../data/this-device.ts';
import type { LoginEntry } from '../../store/profiles.ts';

let ahead: LoginEntry[] = [];

/** For the boot. The lock screen reads the list itself as well, and says what fails. */
export async function readLoginListAhead(): Promise<void> {
  ahead = await loadLoginEntries();
}

/** What has arrived, for one lock screen only: by the next one adults may have come or gone. */
export function takeLoginListAhead(): LoginEntry[] {
  const list = ahead;
  ahead = [];
  return list;
}
