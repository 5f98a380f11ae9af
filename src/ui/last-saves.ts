import { sleep } from '../base/sleep.ts';

/**
 * What pages may take to store what was typed or pressed before a lock closes the store or the page goes. To end
 * a session of 500 children takes an old laptop 5 s and more.
 */
const LONGEST_MS = 20_000;

const saves = new Set<() => unknown>();

/** Names what a page must still store when the window locks or reloads; gives the function that takes it back. */
export function beforeLock(save: () => unknown): () => void {
  saves.add(save);
  return () => saves.delete(save);
}

export function hasLastSaves(): boolean {
  return saves.size > 0;
}

/** Settles when every page has stored its text, or when one takes too long. */
export async function runLastSaves(): Promise<void> {
  const running = [...saves].map(async save => save());
  const tooLong = sleep(LONGEST_MS);
  await Promise.race([Promise.allSettled(running), tooLong]);
}

/** Loads the application anew, after the page has stored what was typed. */
export async function reloadPage(): Promise<void> {
  await runLastSaves();
  location.reload();
}
