import type { Bytes } from '../base/bytes.ts';
import { DamagedRecordError } from './errors.ts';

/**
 * A record as it lies in the database: the IV, then its JSON text encrypted with AES-GCM, one
 * character a byte. Browsers read texts out of their database about twice as fast as byte arrays.
 */
export type Sealed = string;

/** Where a record is stored goes into its encryption: a copy under another id does not open. */
interface Place {
  readonly table: string;
  readonly id: string;
}

const IV_BYTES = 12;
/** The browser gives a longer text memory of its own, and takes many times as long to decode it. */
const BYTES_PARSED_TOGETHER = 48_000;
const [OPENING, COMMA, CLOSING] = [0x5b, 0x2c, 0x5d] as const;
const encoder = new TextEncoder();
const decoder = new TextDecoder();

export async function encryptRecord(
  key: CryptoKey,
  place: Place,
  record: unknown,
): Promise<Sealed> {
  const iv = crypto.getRandomValues(new Uint8Array(IV_BYTES));
  const text = encoder.encode(JSON.stringify(record));
  const ct = await crypto.subtle.encrypt(cipher(iv, place), key, text);
  return bytesToText(iv) + bytesToText(new Uint8Array(ct));
}

/** `DamagedRecordError` when the key, the place or a byte is not what the record was encrypted with. */
export async function decryptRecord(
  key: CryptoKey,
  place: Place,
  sealed: Sealed,
): Promise<unknown> {
  return frozen(
    JSON.parse(decoder.decode(await openText(key, place, sealed).catch(failAsDamaged))),
  );
}

/** The records of many rows, far faster than one by one. One damaged row fails them all. */
export async function decryptRows(
  key: CryptoKey,
  table: string,
  rows: readonly { readonly id: string; readonly enc: Sealed }[],
): Promise<unknown[]> {
  const opening = rows.map(({ id, enc }) => openText(key, { table, id }, enc));
  const texts = await Promise.all(opening).catch(failAsDamaged);
  return inLots(texts).flatMap(parseTogether);
}

function inLots(texts: readonly ArrayBuffer[]): ArrayBuffer[][] {
  const lots: ArrayBuffer[][] = [];
  let room = 0;
  for (const text of texts) {
    if (text.byteLength > room) {
      lots.push([]);
      room = BYTES_PARSED_TOGETHER;
    }
    lots.at(-1)!.push(text);
    room -= text.byteLength;
  }
  return lots;
}

function failAsDamaged(cause: unknown): never {
  throw new DamagedRecordError(cause);
}

/** Joins the texts into one JSON list: one decoding and one parsing for all of them. */
function parseTogether(texts: readonly ArrayBuffer[]): unknown[] {
  const list = sharedBytes(texts.reduce((size, text) => size + text.byteLength + 1, 1));
  let end = 0;
  for (const text of texts) {
    list[end] = end === 0 ? OPENING : COMMA;
    list.set(new Uint8Array(text), end + 1);
    end += text.byteLength + 1;
  }
  list[end] = CLOSING;
  const json = decoder.decode(list.subarray(0, end + 1));
  // Nothing readable may lie here once the store is locked.
  list.fill(0, 0, end + 1);
  return frozen(JSON.parse(json));
}

/** While developing, a record that is changed in place fails at once, and not screens later. */
function frozen<T>(value: T): T {
  if (!import.meta.env.DEV || typeof value !== 'object' || value === null) return value;
  Object.values(value).forEach(frozen);
  return Object.freeze(value);
}

function openText(key: CryptoKey, place: Place, sealed: Sealed): Promise<ArrayBuffer> {
  const size = sealed.length - IV_BYTES;
  const ct = sharedBytes(size);
  for (let i = 0; i < IV_BYTES; i += 1) sharedIv[i] = sealed.charCodeAt(i);
  for (let i = 0; i < size; i += 1) ct[i] = sealed.charCodeAt(IV_BYTES + i);
  // The platform copies what it is given before it returns: the next record may use the same bytes.
  return crypto.subtle.decrypt(cipher(sharedIv, place), key, ct.subarray(0, size));
}

// Fresh memory for every record would cost more than the work on it.
const sharedIv = new Uint8Array(IV_BYTES);
const sharedPlace = new Uint8Array(512);
let shared = new Uint8Array(65_536);

/** Room for at least that many bytes, to be done with before the next `await`. */
function sharedBytes(size: number): Bytes {
  if (size > shared.length) shared = new Uint8Array(size * 2);
  return shared;
}

function cipher(iv: Bytes, place: Place): AesGcmParams {
  return { name: 'AES-GCM', iv, additionalData: placeBytes(place) };
}

function placeBytes({ table, id }: Place): Bytes {
  const text = `qv1:${table}:${id}`;
  // A character takes up to three bytes, and none may be left out.
  if (text.length * 3 > sharedPlace.length) return encoder.encode(text);
  return sharedPlace.subarray(0, encoder.encodeInto(text, sharedPlace).written);
}

function bytesToText(bytes: Uint8Array): string {
  // Few enough for the arguments of one call; spreading them would take twice the time.
  const PART = 8192;
  let text = '';
  for (let start = 0; start < bytes.length; start += PART) {
    text += String.fromCharCode.apply(null, bytes.subarray(start, start + PART) as never);
  }
  return text;
}
