import type { Bytes } from '../base/bytes.ts';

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

/** Fails when the key, the place or a byte is not the one that the record was encrypted with. */
export async function decryptRecord(
  key: CryptoKey,
  place: Place,
  sealed: Sealed,
): Promise<unknown> {
  return JSON.parse(decoder.decode(await openText(key, place, sealed)));
}

/** The records of many rows, far faster than one by one. */
export async function decryptRows(
  key: CryptoKey,
  table: string,
  rows: readonly { readonly id: string; readonly enc: Sealed }[],
): Promise<unknown[]> {
  return parseTogether(
    await Promise.all(rows.map(({ id, enc }) => openText(key, { table, id }, enc))),
  );
}

/** Joins the texts into one JSON list: one decoding and one parsing for all of them. */
function parseTogether(texts: readonly ArrayBuffer[]): unknown[] {
  if (texts.length === 0) return [];
  const list = buffer(texts.reduce((size, text) => size + text.byteLength + 1, 1));
  let end = 0;
  for (const text of texts) {
    list[end] = end === 0 ? OPENING : COMMA;
    list.set(new Uint8Array(text), end + 1);
    end += text.byteLength + 1;
  }
  list[end] = CLOSING;
  return JSON.parse(decoder.decode(list.subarray(0, end + 1)));
}

function openText(key: CryptoKey, place: Place, sealed: Sealed): Promise<ArrayBuffer> {
  const size = sealed.length;
  const bytes = buffer(size);
  for (let i = 0; i < size; i += 1) bytes[i] = sealed.charCodeAt(i);
  // The platform copies what it is given before it returns, so the next record may take the buffer.
  const iv = bytes.subarray(0, IV_BYTES);
  return crypto.subtle.decrypt(cipher(iv, place), key, bytes.subarray(IV_BYTES, size));
}

let sharedBuffer = new Uint8Array(262_144);

/** Room for bytes that are done with before the next `await`: fresh memory for each costs more than the work. */
function buffer(size: number): Bytes {
  if (size > sharedBuffer.length) sharedBuffer = new Uint8Array(size * 2);
  return sharedBuffer;
}

function cipher(iv: Bytes, { table, id }: Place): AesGcmParams {
  return { name: 'AES-GCM', iv, additionalData: encoder.encode(`qv1:${table}:${id}`) };
}

function bytesToText(bytes: Uint8Array): string {
  const PART = 8192;
  let text = '';
  for (let start = 0; start < bytes.length; start += PART) {
    text += String.fromCharCode(...bytes.subarray(start, start + PART));
  }
  return text;
}
