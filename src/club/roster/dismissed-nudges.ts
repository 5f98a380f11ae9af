const STORAGE_KEY = 'qv-nudges-dismissed';
const KEPT = 500;

/** The suggestions that adults have closed on this device, by `nudgeKey`, the latest last. */
export function readDismissedNudges(): ReadonlySet<string> {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '[]');
    const keys = Array.isArray(stored) ? stored : [];
    return new Set(keys.filter(key => typeof key === 'string'));
  } catch {
    return new Set();
  }
}

/** Storage that is full or switched off only means that the suggestion shows again next time. */
export function storeDismissedNudges(keys: ReadonlySet<string>): void {
  try {
    localStorage.setItem(STORAGE_KEY, JSON.stringify([...keys].slice(-KEPT)));
  } catch {
    // Nothing to tell anybody.
  }
}
