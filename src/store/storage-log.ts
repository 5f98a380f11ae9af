import { deleteDB, openDB } from 'idb';
import { sleep } from '../base/sleep.ts';
import { withNamedLock } from './named-lock.ts';

/*
 * Chromium writes all databases of the application into one log. A power cut or a full disk can leave half an
 * entry or zeros at its end, and Chromium writes on behind them. When it opens the log the next time, what came
 * behind is lost, or it takes the log for damaged and deletes every database.
 */

const NAME = 'qv-new-log';
/** No write waits longer, whatever the browser or another window does. */
const PATIENCE_MS = 5000;

let isSound = true;
let isCut = false;
let renewal: Promise<void> | null = null;

/** From now on, nothing is written before a new log has begun. */
export function doubtLog(): void {
  isSound = false;
}

/** The browser has closed a database, as it does after a write that the disk refused. */
export function noteCut(): void {
  isSound = false;
  isCut = true;
}

/** To open a database again already adds to the log. */
export async function mayOpen(): Promise<void> {
  if (isCut) await requireRoom();
}

/** Every write waits for it. Fails while the disk is full. */
export function soundLog(): Promise<void> {
  if (isSound || !isChromium()) return Promise.resolve();
  renewal ??= renewInTime().finally(() => {
    renewal = null;
  });
  return renewal;
}

async function renewInTime(): Promise<void> {
  await Promise.race([withNamedLock(NAME, renewLog), sleep(PATIENCE_MS)]);
  isSound = true;
  isCut = false;
}

async function renewLog(): Promise<void> {
  await requireRoom();
  await beginNewLog();
}

/** When a database is deleted, Chromium stores what the log holds and begins a new one. */
async function beginNewLog(): Promise<void> {
  (await openDB(NAME)).close();
  await deleteDB(NAME);
}

/** Fails while the disk is full, of which no browser tells how much is free. */
export async function requireRoom(): Promise<void> {
  if (!isChromium()) return;
  const answer = await Promise.race([
    withNamedLock(`${NAME}:room`, askDisk).catch(() => undefined),
    sleep(PATIENCE_MS),
  ]);
  // Where not even an empty file can be made, a full disk is only likely.
  if (answer === 'none' || (answer === 'no file' && isCut)) {
    throw new DOMException('', 'QuotaExceededError');
  }
}

async function askDisk(): Promise<unknown> {
  // Without a line this script may be missing, which is no reason to load the page anew.
  const ignore = (event: Event) => event.stopImmediatePropagation();
  globalThis.addEventListener?.('vite:preloadError', ignore, true);
  const { askForRoom } = await import('./disk-room.ts').finally(() =>
    globalThis.removeEventListener?.('vite:preloadError', ignore, true),
  );
  return askForRoom();
}

/** No other browser has such a log, nor this property. */
function isChromium(): boolean {
  return 'userAgentData' in (globalThis.navigator ?? {});
}
