import type { Bytes } from './bytes.ts';

/** Bytes from the platform's secure generator, at most 65,536 at once. */
export function randomBytes(count: number): Bytes {
  return crypto.getRandomValues(new Uint8Array(count));
}
