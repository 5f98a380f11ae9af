/** The list with `count` items from `start` on replaced by others. The list itself stays as it is. */
export function spliced<T>(
  list: readonly T[],
  start: number,
  count: number,
  ...items: readonly T[]
): T[] {
  return [...list.slice(0, start), ...items, ...list.slice(start + count)];
}
