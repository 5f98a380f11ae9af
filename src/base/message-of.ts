const STORAGE_FULL = 'This device’s storage is full. Free some space, then try again.';

/**
 * What to say of a failure, after the screen's own words ("Could not save: …"). Never empty: screens
 * take an empty text for no failure, and the browser's storage and cipher errors carry no message.
 */
export function messageOf(error: unknown): string {
  if (!(error instanceof Error)) return String(error ?? '') || 'Unknown error';
  if (isStorageFull(error)) return STORAGE_FULL;
  return error.message || error.name || 'Unknown error';
}

/** The same for the brackets inside a sentence, which ends only after them. */
export function reasonOf(error: unknown): string {
  return messageOf(error).replace(/\.$/, '');
}

/** Where the disk itself is full, and not only the browser's share of it, just the message tells. */
export function isStorageFull(error: unknown): boolean {
  if (!(error instanceof Error)) return false;
  return error.name === 'QuotaExceededError' || error.message.includes('FILE_ERROR_NO_SPACE');
}
