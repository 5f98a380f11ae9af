import { askBeforeClosing } from './ask-before-closing.ts';
import { beforeLock } from './last-saves.ts';

const underWay = new Set<Promise<unknown>>();

/** Whoever locks the device or closes the window right after a press must not lose what the press does. */
export async function finishBeforeLock<T>(work: Promise<T>): Promise<T> {
  const letLock = beforeLock(() => work);
  const letClose = askBeforeClosing();
  underWay.add(work);
  try {
    return await work;
  } finally {
    letLock();
    letClose();
    underWay.delete(work);
  }
}

/** Settles once all that is being stored now has ended; null when nothing is. */
export function savesUnderWay(): Promise<unknown> | null {
  return underWay.size > 0 ? Promise.allSettled(underWay) : null;
}
