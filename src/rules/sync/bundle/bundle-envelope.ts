import { type Bytes, base64Decode, base64Encode, utf8Bytes } from '../../../base/bytes.ts';
import { type Fields, isFields, parseFields } from '../../../base/fields.ts';
import { type BundleHeader, hasBundleHeader } from './sync-bundle.ts';

export const BUNDLE_FORMAT = 'quorvel-bundle';
export const SALT_BYTES = 16;
export const IV_BYTES = 12;

const KDF_NAME = 'PBKDF2-SHA256';
const CIPHER_NAME = 'AES-256-GCM';
const MIN_ITERATIONS = 100_000;
const ORIGIN = /^\{"format":"quorvel-bundle",[^{}]*"cohort_id":"([^"]+)","from_device":"([^"]+)"/;
/** A file must not be able to keep a device busy for ever. */
const MAX_ITERATIONS = 10_000_000;

/** What a bundle file holds: a clear header, and the sealed bundle with all it takes but the code. */
export interface BundleEnvelope {
  readonly header: BundleHeader;
  readonly iterations: number;
  readonly salt: Bytes;
  readonly iv: Bytes;
  readonly ct: Bytes;
}

export interface EnvelopeFailure {
  readonly ok: false;
  readonly error: 'NOT_QVB' | 'UNSUPPORTED';
}

export function bundleEnvelopeText({ header, iterations, salt, iv, ct }: BundleEnvelope): string {
  return JSON.stringify({
    format: BUNDLE_FORMAT,
    v: 1,
    ...headerOf(header),
    kdf: { name: KDF_NAME, iterations, salt: base64Encode(salt) },
    cipher: { name: CIPHER_NAME, iv: base64Encode(iv) },
    ct: base64Encode(ct),
  });
}

export function parseBundleEnvelope(
  text: string,
): ({ readonly ok: true } & BundleEnvelope) | EnvelopeFailure {
  const file = parseFields(text);
  if (file.format !== BUNDLE_FORMAT) return { ok: false, error: 'NOT_QVB' };
  const [kdf, cipher] = [fieldsOf(file.kdf), fieldsOf(file.cipher)];
  const { iterations } = kdf;
  const isKnown = file.v === 1 && kdf.name === KDF_NAME && cipher.name === CIPHER_NAME;
  if (!isKnown || !hasBundleHeader(file) || !isIterationCount(iterations)) {
    return { ok: false, error: 'UNSUPPORTED' };
  }
  const [salt, iv, ct] = [kdf.salt, cipher.iv, file.ct].map(bytesOf);
  if (salt?.length !== SALT_BYTES || iv?.length !== IV_BYTES || !ct) {
    return { ok: false, error: 'UNSUPPORTED' };
  }
  return { ok: true, header: headerOf(file), iterations, salt, iv, ct };
}

/** Needs no code, so that a file of another club can be refused before one is asked for. */
export function readBundleHeader(
  text: string,
): { readonly ok: true; readonly header: BundleHeader } | EnvelopeFailure {
  const envelope = parseBundleEnvelope(text);
  return envelope.ok ? { ok: true, header: envelope.header } : envelope;
}

export interface BundleOrigin {
  readonly club: string;
  readonly device: string;
}

/** Whose bundle a file begins with, without reading all of it. Null where it doesn't say. */
export function bundleOrigin(start: string): BundleOrigin | null {
  const [, club, device] = ORIGIN.exec(start) ?? [];
  return club && device ? { club, device } : null;
}

/** Ties the clear header to the encryption: a file with a changed header does not open. */
export function bundleAdditionalData(header: BundleHeader): Bytes {
  const { kind, cohort_id, from_device, created_at } = header;
  return utf8Bytes(JSON.stringify([BUNDLE_FORMAT, 1, kind, cohort_id, from_device, created_at]));
}

export function headerOf({ kind, cohort_id, from_device, created_at }: BundleHeader): BundleHeader {
  return { kind, cohort_id, from_device, created_at };
}

function fieldsOf(value: unknown): Fields {
  return isFields(value) ? value : {};
}

function bytesOf(value: unknown): Bytes | null {
  return typeof value === 'string' ? base64Decode(value) : null;
}

function isIterationCount(value: unknown): value is number {
  if (typeof value !== 'number') return false;
  return Number.isInteger(value) && value >= MIN_ITERATIONS && value <= MAX_ITERATIONS;
}
