import { type Bytes, utf8Bytes, utf8Text } from '../../../base/bytes.ts';
import { isFields } from '../../../base/fields.ts';
import { stripCardImages } from '../../course/plan/block-types/custom-cards.ts';
import { LONG_KEYS, MAP_VALUED_FIELDS, shortKey } from './long-keys.ts';
import { type SyncBundle, validateBundle } from './sync-bundle.ts';

// Maps, not objects: `constructor` and `__proto__` arrive as keys too.
const SHORT_KEYS = new Map(LONG_KEYS.map((name, i) => [name, shortKey(i)]));
const NAMES = new Map(LONG_KEYS.map((name, i) => [shortKey(i), name]));

const RECORDS_IN_A_PART = 5;

/** Throws when a field's name is a short key of another: it would come back under that name. */
export function encodeBundle(bundle: SyncBundle): Bytes {
  return utf8Bytes(compactJson(bundle));
}

/** The same bytes, a few records at a time: a year's worth at once holds a page up. */
export function* encodeBundleInParts(bundle: SyncBundle): Generator<Bytes> {
  const fields = Object.entries(bundle).filter(([, value]) => value !== undefined);
  for (const [index, [name, value]] of fields.entries()) {
    yield utf8Bytes(`${index === 0 ? '{' : ','}${JSON.stringify(shorten(name))}:`);
    if (Array.isArray(value)) yield* listInParts(value);
    else yield utf8Bytes(compactJson(value));
  }
  yield utf8Bytes('}');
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

function* listInParts(list: readonly unknown[]): Generator<Bytes> {
  yield utf8Bytes('[');
  for (let start = 0; start < list.length; start += RECORDS_IN_A_PART) {
    const records = compactJson(list.slice(start, start + RECORDS_IN_A_PART)).slice(1, -1);
    yield utf8Bytes(start === 0 ? records : `,${records}`);
  }
  yield utf8Bytes(']');
}

function compactJson(value: unknown): string {
  return JSON.stringify(compactKeys(stripCardImages(value), shorten));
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
