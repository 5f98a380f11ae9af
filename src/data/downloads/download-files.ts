import type { Bytes } from '../../base/bytes.ts';
import { checkListedFile, type ListedFile } from '../../base/listed-file.ts';
import { reasonOf } from '../../base/message-of.ts';
import { sha256Hex } from '../../base/sha256.ts';
import { sleep } from '../../base/sleep.ts';

/** Before the second, third and fourth try. */
export const DOWNLOAD_RETRY_WAITS_MS = [1000, 3000, 9000] as const;
const DOWNLOAD_TRIES = DOWNLOAD_RETRY_WAITS_MS.length + 1;

export interface DownloadHooks<Entry extends ListedFile, Outcome> {
  /** `attempt` counts from 0. Later tries must bypass the cache, which may hold the bad copy. */
  fetchFile(entry: Entry, attempt: number): Promise<Bytes>;
  /** Stores a file that arrived whole. If it throws, the download ends with `STORAGE`. */
  save(entry: Entry, bytes: Bytes): Promise<Outcome>;
  /** The outcome of a file that no try brought whole. */
  failed(entry: Entry, error: string): Outcome;
  /** Read between files and after each wait: the file under way is finished first. */
  stopped(): boolean;
  onProgress(done: number, total: number, underWay: Entry | null): void;
  /** The device's own, unless given. */
  isOnline?(): boolean;
  sleep?(ms: number): Promise<void>;
}

type Interruption = 'STOPPED' | 'OFFLINE';

/** Files that were not tried to the end have no outcome. */
export type DownloadResult<Outcome> =
  | { readonly outcomes: Outcome[]; readonly end: 'DONE' | Interruption }
  | { readonly outcomes: Outcome[]; readonly end: 'STORAGE'; readonly storageError: string };

type Fetched = { bytes: Bytes } | { error: string } | { end: Interruption };

/** Fetches, checks and saves the files one after another. */
export async function downloadFiles<Entry extends ListedFile, Outcome>(
  entries: readonly Entry[],
  given: DownloadHooks<Entry, Outcome>,
): Promise<DownloadResult<Outcome>> {
  const hooks = { isOnline, sleep, ...given };
  const outcomes: Outcome[] = [];
  for (const entry of entries) {
    const end = interruptionOf(hooks);
    if (end) return { outcomes, end };
    hooks.onProgress(outcomes.length, entries.length, entry);
    const fetched = await fetchWhole(entry, hooks);
    if ('end' in fetched) return { outcomes, end: fetched.end };
    if ('error' in fetched) {
      outcomes.push(hooks.failed(entry, `${fetched.error} Tried ${DOWNLOAD_TRIES} times.`));
    } else {
      try {
        outcomes.push(await hooks.save(entry, fetched.bytes));
      } catch (error) {
        const storageError = `Could not save it on this device (${reasonOf(error)}).`;
        return { outcomes, end: 'STORAGE', storageError };
      }
    }
    hooks.onProgress(outcomes.length, entries.length, null);
  }
  return { outcomes, end: 'DONE' };
}

async function fetchWhole<Entry extends ListedFile>(
  entry: Entry,
  hooks: Required<DownloadHooks<Entry, unknown>>,
): Promise<Fetched> {
  let fetched = await tryOnce(entry, 0, hooks);
  for (const [retry, wait] of DOWNLOAD_RETRY_WAITS_MS.entries()) {
    if (!('error' in fetched)) break;
    await hooks.sleep(wait);
    const end = interruptionOf(hooks);
    fetched = end ? { end } : await tryOnce(entry, retry + 1, hooks);
  }
  return fetched;
}

async function tryOnce<Entry extends ListedFile>(
  entry: Entry,
  attempt: number,
  hooks: Required<DownloadHooks<Entry, unknown>>,
): Promise<Fetched> {
  try {
    const bytes = await hooks.fetchFile(entry, attempt);
    const error = checkListedFile(entry, bytes.length, await sha256Hex(bytes));
    return error === null ? { bytes } : { error };
  } catch (error) {
    if (!hooks.isOnline()) return { end: 'OFFLINE' };
    return { error: `Could not download it (${reasonOf(error)}).` };
  }
}

function interruptionOf(hooks: { stopped(): boolean; isOnline(): boolean }): Interruption | null {
  if (hooks.stopped()) return 'STOPPED';
  return hooks.isOnline() ? null : 'OFFLINE';
}

function isOnline(): boolean {
  return navigator.onLine;
}
