import { compareCodeUnits } from '../../../base/compare.ts';
import { isCanonicallyEqual } from './canonical-json.ts';

/** What two differing versions of one record become. */
export type MergeRule<T> = (local: T, incoming: T) => T;

export interface MergedTable<T> {
  /** Sorted by key. A record that did not change is the very same one as before. */
  readonly merged: T[];
  readonly added: number;
  readonly updated: number;
  readonly changed: T[];
}

export function mergeTable<T>(
  local: readonly T[],
  incoming: readonly T[],
  keyOf: (record: T) => string,
  rule: MergeRule<T>,
): MergedTable<T> {
  const records = new Map(local.map(record => [keyOf(record), record]));
  const changed = new Map<string, T>();
  let added = 0;
  let updated = 0;
  for (const record of incoming) {
    const key = keyOf(record);
    const held = records.get(key);
    if (isCanonicallyEqual(held, record)) continue;
    const result = held ? rule(held, record) : record;
    if (isCanonicallyEqual(held, result)) continue;
    if (held) updated += 1;
    else added += 1;
    records.set(key, result);
    changed.set(key, result);
  }
  const merged = [...records].sort(([a], [b]) => compareCodeUnits(a, b)).map(([, kept]) => kept);
  return { merged, added, updated, changed: [...changed.values()] };
}
