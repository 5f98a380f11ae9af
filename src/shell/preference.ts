export interface Preference<T> {
  read(): T;
  /** Null takes the entry away. */
  write(text: string | null): void;
}

/**
 * A small choice kept in this device's local storage. `parse` gets null when nothing is stored, and
 * again when it throws on what is stored. Storage that is full or switched off only forgets the choice.
 */
export function preference<T>(key: string, parse: (text: string | null) => T): Preference<T> {
  return {
    read() {
      try {
        return parse(localStorage.getItem(key));
      } catch {
        return parse(null);
      }
    },
    write(text) {
      try {
        if (text === null) localStorage.removeItem(key);
        else localStorage.setItem(key, text);
      } catch {
        // The choice holds until the page is closed.
      }
    },
  };
}
