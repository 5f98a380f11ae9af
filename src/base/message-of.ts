const STORAGE_FULL = 'This device’s storage is full. Free some space, then try again.';
const DATA_TOO_NEW =
  'The data on this device comes from a newer version of the app. Try again. If that does not help, turn on the internet and update the app: “Update now” appears here. Nothing is lost.';

/**
 * What to say of a failure, after the screen's own words ("Could not save: …"). Never empty: screens
 * take an empty text for no failure, and the browser's storage and cipher errors carry no message.
 */
export function messageOf(error: unknown): string {
  if (!(error instanceof Error)) return String(error ?? '') || 'Unknown error';
  if (isStorageFull(error)) return STORAGE_FULL;
  if (isDataTooNew(error)) return DATA_TOO_NEW;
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

/** So the browser refuses to open a database that a newer version of the application has upgraded. */
export function isDataTooNew(error: unknown): boolean {
  return error instanceof Error && error.name === 'VersionError';
}
