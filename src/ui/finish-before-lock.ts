import { beforeLock } from './last-saves.ts';

/** Whoever locks the device right after a press must not lose what the press does. */
export async function finishBeforeLock<T>(work: Promise<T>): Promise<T> {
  const letLock = beforeLock(() => work);
  try {
    return await work;
  } finally {
    letLock();
  }
}
