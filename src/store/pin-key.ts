/*
 * Makes the key that encrypts the data and locks it with a PIN. A PIN is stretched by PBKDF2 into
 * an AES key whose one use is to wrap and unwrap the data key, so the PIN itself is not part of
 * what is stored. calibrateKdf measures the device to choose the iterations; the same number must
 * be given to wrapDataKey and later to unwrapDataKey, along with the same associated text.
 */
import type { Bytes } from '../base/bytes.ts';
import { clamp } from '../base/clamp.ts';

/** How this device turns PINs into keys: fixed at setup, the same for every adult. */
export interface KdfSettings {
  readonly algorithm: 'PBKDF2-SHA256';
  readonly iterations: number;
}

/** The data key, locked with one adult's PIN. */
export interface WrappedKey {
  readonly salt: Bytes;
  readonly iv: Bytes;
  readonly ct: Bytes;
}

export const MIN_ITERATIONS = 100_000;
const MAX_ITERATIONS = 2_000_000;
const TARGET_MS = 300;
const WARM_UP_ITERATIONS = 10_000;
const PROBE_PIN = '000000';
const SALT_BYTES = 16;
const IV_BYTES = 12;
/**
 * Describes the data key and the key derived from a PIN alike.
 */
const DATA_KEY: AesKeyAlgorithm = { name: 'AES-GCM', length: 256 };

const encoder = new TextEncoder();

export function newDataKey(): Promise<CryptoKey> {
  // Extractable, because wrapKey has to export the raw key.
  return crypto.subtle.generateKey(DATA_KEY, true, ['encrypt', 'decrypt']);
}

/** Iterations that cost about 300 ms here: slow for a guesser, bearable for an adult. */
export async function calibrateKdf(): Promise<number> {
  // The result is dropped: a first run may include start-up costs that would distort the
  // measurement.
  await probe(WARM_UP_ITERATIONS);
  return iterationsFor(await probe(MIN_ITERATIONS));
}

/** From the time that the least number of iterations took. */
export function iterationsFor(probeMs: number): number {
  // A trial of 150 ms gives 100,000 × 300 / 150 = 200,000 iterations. A clock too coarse to see
  // any time pass reports 0, which counts as a very fast device.
  const estimate = probeMs > 0 ? (MIN_ITERATIONS * TARGET_MS) / probeMs : MAX_ITERATIONS;
  const rounded = Math.round(estimate / 10_000) * 10_000;
  return clamp(rounded, MIN_ITERATIONS, MAX_ITERATIONS);
}

async function probe(iterations: number): Promise<number> {
  // Imported before the clock starts, so that the derivation alone is timed.
  const material = await pinMaterial(PROBE_PIN, ['deriveBits']);
  const start = performance.now();
  // 256 bits are what derivePinKey needs for its AES key, so the trial costs the same per
  // iteration.
  await crypto.subtle.deriveBits(pbkdf2(randomSalt(), iterations), material, 256);
  return performance.now() - start;
}

export async function derivePinKey(
  pin: string,
  salt: Bytes,
  iterations: number,
): Promise<CryptoKey> {
  const material = await pinMaterial(pin, ['deriveKey']);
  const usages: KeyUsage[] = ['wrapKey', 'unwrapKey'];
  // Not extractable, and unable to encrypt records directly.
  return crypto.subtle.deriveKey(pbkdf2(salt, iterations), material, DATA_KEY, false, usages);
}

export async function wrapDataKey(
  dataKey: CryptoKey,
  pin: string,
  iterations: number,
  associated: string,
): Promise<WrappedKey> {
  // A new salt and IV each time: wrapping twice with one PIN gives two unrelated results, and no
  // IV is reused with the same key.
  const salt = randomSalt();
  const iv = crypto.getRandomValues(new Uint8Array(IV_BYTES));
  const pinKey = await derivePinKey(pin, salt, iterations);
  // The associated text is authenticated but not stored in the result, so the caller must be able
  // to build it again.
  const ct = await crypto.subtle.wrapKey('raw', dataKey, pinKey, aesGcm(iv, associated));
  return { salt, iv, ct: new Uint8Array(ct) };
}

/** The data key, or null when the PIN does not open it. */
export async function unwrapDataKey(
  wrapped: WrappedKey,
  pin: string,
  iterations: number,
  associated: string,
): Promise<CryptoKey | null> {
  try {
    const pinKey = await derivePinKey(pin, wrapped.salt, iterations);
    const cipher = aesGcm(wrapped.iv, associated);
    const usages: KeyUsage[] = ['encrypt', 'decrypt'];
    // The `await` matters: without it a rejection would pass by the catch below. The key comes
    // back extractable, so that it can be wrapped again for another PIN.
    return await crypto.subtle.unwrapKey('raw', wrapped.ct, pinKey, cipher, DATA_KEY, true, usages);
  } catch {
    // A wrong PIN, altered bytes and a different associated text all end here and cannot be told
    // apart.
    return null;
  }
}

function pinMaterial(pin: string, usages: KeyUsage[]): Promise<CryptoKey> {
  return crypto.subtle.importKey('raw', encoder.encode(pin), 'PBKDF2', false, usages);
}

function pbkdf2(salt: Bytes, iterations: number): Pbkdf2Params {
  return { name: 'PBKDF2', hash: 'SHA-256', salt, iterations };
}

function aesGcm(iv: Bytes, associated: string): AesGcmParams {
  return { name: 'AES-GCM', iv, additionalData: encoder.encode(associated) };
}

function randomSalt(): Bytes {
  return crypto.getRandomValues(new Uint8Array(SALT_BYTES));
}
