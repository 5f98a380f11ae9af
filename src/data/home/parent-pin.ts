/*
 * Turns the parent PIN into a salted PBKDF2 hash and checks an offered PIN against it. Both ways
 * go through derive, so they agree on everything but the salt and the iterations, which are stored
 * beside the hash.
 */
import { type Bytes, utf8Bytes } from '../../base/bytes.ts';
import { randomBytes } from '../../base/random-bytes.ts';

export interface ParentPinHash {
  algorithm: 'PBKDF2-SHA256';
  iterations: number;
  salt: Bytes;
  hash: Bytes;
}

/**
 * The pattern in isParentPin spells out the same 4, so the two must change together.
 */
export const PARENT_PIN_LENGTH = 4;

const ITERATIONS = 100_000;
const SALT_BYTES = 16;
const HASH_BITS = 256;

export function isParentPin(value: unknown): value is string {
  return typeof value === 'string' && /^\d{4}$/.test(value);
}

export async function hashParentPin(pin: string): Promise<ParentPinHash> {
  const salt = randomBytes(SALT_BYTES);
  const hash = await derive(pin, salt, ITERATIONS);
  return { algorithm: 'PBKDF2-SHA256', iterations: ITERATIONS, salt, hash };
}

export async function verifyParentPin(stored: ParentPinHash, pin: string): Promise<boolean> {
  // Uses the stored iterations, not the constant, so hashes made earlier still match after
  // ITERATIONS changes.
  const offered = await derive(pin, stored.salt, stored.iterations);
  if (offered.length !== stored.hash.length) return false;
  // Every byte is looked at, so the time taken says nothing about where they differ.
  return offered.reduce((differences, byte, i) => differences | (byte ^ stored.hash[i]!), 0) === 0;
}

async function derive(pin: string, salt: Bytes, iterations: number): Promise<Bytes> {
  const key = await crypto.subtle.importKey('raw', utf8Bytes(pin), 'PBKDF2', false, ['deriveBits']);
  const method = { name: 'PBKDF2', hash: 'SHA-256', salt, iterations };
  return new Uint8Array(await crypto.subtle.deriveBits(method, key, HASH_BITS));
}
