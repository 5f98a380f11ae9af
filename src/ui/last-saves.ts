import { sleep } from '../base/sleep.ts';

/**
 * What pages may take to store what was typed or pressed before a lock closes the store or the page goes. To end
 * a session of 500 children takes an old laptop 5 s and more.
 */
const LONGEST_MS = 20_000;
/** How long a lock waits for the records to be read. A copy is sealed and written behind the lock screen. */
const LONGEST_COPY_MS = 2000;

const saves = new Set<() => unknown>();
const copies = new Set<() => unknown>();

/** Names what a page must still store when the window locks or reloads; gives the function that takes it back. */
export function beforeLock(save: () => unknown): () => void {
  saves.add(save);
  return () => saves.delete(save);
}

/** Names what copies the records before a lock, with all that was stored last; gives the function that takes it back. */
export function copyBeforeLock(copy: () => unknown): () => void {
  copies.add(copy);
  return () => copies.delete(copy);
}

export function hasLastSaves(): boolean {
  return saves.size > 0 || copies.size > 0;
}

/** Settles when every page has stored its text, or when one takes too long. */
export async function runLastSaves(): Promise<void> {
  const running = [...saves].map(async save => save());
  const tooLong = sleep(LONGEST_MS);
  await Promise.race([Promise.allSettled(running), tooLong]);
}

/** Settles when all copies have read the records, or when one takes too long. */
export async function runLastCopies(): Promise<void> {
  const running = [...copies].map(async copy => copy());
  await Promise.race([Promise.allSettled(running), sleep(LONGEST_COPY_MS)]);
}

/** Loads the application anew, after the page has stored what was typed. */
export async function reloadPage(): Promise<void> {
  await runLastSaves();
  location.reload();
}
