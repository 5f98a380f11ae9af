import { compareCodeUnits } from '../../../base/compare.ts';
import { type Fields, isFields } from '../../../base/fields.ts';

/**
 * JSON text that does not depend on the order in which fields were set. Keys that are whole numbers
 * come first, in numeric order, as in every object.
 */
export function canonicalJson(value: unknown): string {
  return JSON.stringify(value, (_key, inner) => (isFields(inner) ? sorted(inner) : inner));
}

/** Whether the canonical texts are equal, without making them: a merge asks this of every record. */
export function isCanonicallyEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (Array.isArray(a) && Array.isArray(b)) {
    return a.length === b.length && a.every((item, i) => isCanonicallyEqual(item, b[i]));
  }
  return isFields(a) && isFields(b) && haveEqualFields(a, b);
}

function sorted(fields: Fields): Fields {
  return Object.fromEntries(Object.entries(fields).sort(([a], [b]) => compareCodeUnits(a, b)));
}

function haveEqualFields(a: Fields, b: Fields): boolean {
  let unmatched = 0;
  for (const key in a) {
    if (a[key] === undefined) continue;
    if (!Object.hasOwn(b, key) || !isCanonicallyEqual(a[key], b[key])) return false;
    unmatched += 1;
  }
  for (const key in b) if (b[key] !== undefined) unmatched -= 1;
  return unmatched === 0;
}
