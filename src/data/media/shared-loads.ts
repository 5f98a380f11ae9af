/** Loads each key once, however many ask at a time. A load that gave null is tried again when asked. */
export function sharedLoads<T>(
  load: (key: string) => Promise<T | null>,
): (key: string) => Promise<T | null> {
  const loads = new Map<string, Promise<T | null>>();
  return async key => {
    const pending = loads.get(key) ?? load(key);
    loads.set(key, pending);
    const value = await pending;
    if (value === null && loads.get(key) === pending) loads.delete(key);
    return value;
  };
}
