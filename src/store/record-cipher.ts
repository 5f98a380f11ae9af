import type { Bytes } from '../base/bytes.ts';

/** A record as it lies in the database: AES-GCM over its JSON text. */
export interface Sealed {
  readonly iv: Bytes;
  readonly ct: Bytes;
}

const IV_BYTES = 12;
const encoder = new TextEncoder();
const decoder = new TextDecoder();

/** Where a text is stored goes into its encryption: a copy under another id does not open. */
export function associatedData(table: string, id: string): Bytes {
  return encoder.encode(`qv1:${table}:${id}`);
}

export async function encryptRecord(
  key: CryptoKey,
  table: string,
  id: string,
  record: unknown,
): Promise<Sealed> {
  const iv = crypto.getRandomValues(new Uint8Array(IV_BYTES));
  const ct = await crypto.subtle.encrypt(
    { name: 'AES-GCM', iv, additionalData: associatedData(table, id) },
    key,
    encoder.encode(JSON.stringify(record)),
  );
  return { iv, ct: new Uint8Array(ct) };
}

/** Fails when the key, the place or a byte is not the one that the record was encrypted with. */
export async function decryptRecord(
  key: CryptoKey,
  table: string,
  id: string,
  sealed: Sealed,
): Promise<unknown> {
  const text = await crypto.subtle.decrypt(
    { name: 'AES-GCM', iv: sealed.iv, additionalData: associatedData(table, id) },
    key,
    sealed.ct,
  );
  return JSON.parse(decoder.decode(text));
}
