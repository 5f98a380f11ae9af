import { beforeLock } from './last-saves.ts';

const underWay = new Set<Promise<unknown>>();

/** Whoever locks the device right after a press must not lose what the press does. */
export async function finishBeforeLock<T>(work: Promise<T>): Promise<T> {
  const letLock = beforeLock(() => work);
  underWay.add(work);
  try {
    return await work;
  } finally {
    letLock();
    underWay.delete(work);
  }
}

/** Settles once all that is being stored now has ended; null when nothing is. */
export function savesUnderWay(): Promise<unknown> | null {
  return underWay.size > 0 ? Promise.allSettled(underWay) : null;
}
