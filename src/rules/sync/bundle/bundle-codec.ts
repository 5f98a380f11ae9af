import { type Bytes, utf8Bytes, utf8Text } from '../../../base/bytes.ts';
import { isFields } from '../../../base/fields.ts';
import { stripCardImages } from '../../course/plan/block-types/custom-cards.ts';
import { LONG_KEYS, MAP_VALUED_FIELDS, shortKey } from './long-keys.ts';
import { type SyncBundle, validateBundle } from './sync-bundle.ts';

// Maps, not objects: `constructor` and `__proto__` arrive as keys too.
const SHORT_KEYS = new Map(LONG_KEYS.map((name, i) => [name, shortKey(i)]));
const NAMES = new Map(LONG_KEYS.map((name, i) => [shortKey(i), name]));

/** Throws when a field's name is a short key of another: it would come back under that name. */
export function encodeBundle(bundle: SyncBundle): Bytes {
  return utf8Bytes(JSON.stringify(compactKeys(stripCardImages(bundle), shorten)));
}

/** Null for any bytes that are no bundle of this version. */
export function decodeBundle(bytes: Uint8Array): SyncBundle | null {
  try {
    const text = utf8Text(bytes);
    const value = compactKeys(JSON.parse(text), key => NAMES.get(key) ?? key);
    // Searching the text is far cheaper than a second walk through a year of records.
    return validateBundle(text.includes('card_image') ? stripCardImages(value) : value);
  } catch {
    return null;
  }
}

function shorten(name: string): string {
  const short = SHORT_KEYS.get(name);
  if (short !== undefined) return short;
  if (!NAMES.has(name)) return name;
  throw new Error(`bundle: field "${name}" collides with a short key; add it to LONG_KEYS`);
}

/** A copy with every field renamed, but not the keys of maps. */
function compactKeys(value: unknown, rename: (key: string) => string, isMap = false): unknown {
  if (Array.isArray(value)) return value.map(item => compactKeys(item, rename));
  if (!isFields(value)) return value;
  const copy: Record<string, unknown> = {};
  for (const key of Object.keys(value)) {
    const renamed = isMap ? key : rename(key);
    let inner = value[key];
    if (typeof inner === 'object') {
      const holdsMap = !isMap && (MAP_VALUED_FIELDS.has(key) || MAP_VALUED_FIELDS.has(renamed));
      inner = compactKeys(inner, rename, holdsMap);
    }
    if (renamed !== '__proto__') copy[renamed] = inner;
    // An assignment would set the copy's prototype.
    else Object.defineProperty(copy, renamed, { value: inner, enumerable: true });
  }
  return copy;
}
