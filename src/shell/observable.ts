import { signal } from '@preact/signals';

/** Shared state that is read and written like a plain object; components follow the fields they read. */
export function observable<T extends object>(initial: T): T {
  const state = {} as T;
  for (const [name, value] of Object.entries(initial)) {
    const field = signal<unknown>(value);
    Object.defineProperty(state, name, {
      enumerable: true,
      get: () => field.value,
      set: (next: unknown) => {
        field.value = next;
      },
    });
  }
  return state;
}
