import { preference } from '../shell/preference.ts';

/** Settings that all windows of this device share, as JSON in local storage. */
export function deviceSettings<T extends object>(key: string, parse: (text: string | null) => T) {
  const stored = preference(key, text => text);
  /** What storage refused. It holds in this window until something else gets stored. */
  let unsaved: { settings: T; over: string | null } | null = null;

  function read(): T {
    const text = stored.read();
    if (unsaved?.over !== text) unsaved = null;
    return unsaved?.settings ?? parse(text);
  }

  function save(change: Partial<T>): { settings: T; saved: boolean } {
    const settings = parse(JSON.stringify({ ...read(), ...change }));
    const text = JSON.stringify(settings);
    stored.write(text);
    const kept = stored.read();
    unsaved = kept === text ? null : { settings, over: kept };
    return { settings, saved: kept === text };
  }

  /** Hears what other windows save; gives the function that stops it. */
  function onSavedElsewhere(listener: (settings: T) => void): () => void {
    const hear = (event: StorageEvent) => {
      // No key: the whole storage was cleared.
      if (event.key === key || event.key === null) listener(read());
    };
    addEventListener('storage', hear);
    return () => removeEventListener('storage', hear);
  }

  return { read, save, onSavedElsewhere };
}
