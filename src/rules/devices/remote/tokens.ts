import { hexText } from '../../../base/bytes.ts';

/** Tokens name phones, pairing offers and the demo's room. */
export function isToken(value: unknown): value is string {
  return typeof value === 'string' && /^[0-9a-f]{8,32}$/.test(value);
}

export function newToken(bytes: Uint8Array): string {
  if (bytes.length < 4 || bytes.length > 16) {
    throw new Error(`newToken: need 4–16 random bytes, got ${bytes.length}`);
  }
  return hexText(bytes);
}
