/*
 * Seals a club snapshot into the text of an encrypted file and opens such a text again. Sealing
 * encodes, deflates and encrypts, then writes the envelope; opening takes the same steps backwards
 * and names the step that failed. The header stays readable outside the encrypted part, so it is
 * bound in twice: as additional data of the cipher and by comparison with the header inside. Both
 * directions normalise the transfer code the same way, or a code typed differently would not open
 * the file.
 */
import type { Bytes } from '../../../base/bytes.ts';
import type { DeflateCodec } from '../../../base/deflate.ts';
import { sameJson } from '../../../base/same-json.ts';
import type { TransferCipher } from '../../../base/transfer-cipher.ts';
import { decodeBundle, encodeBundleInParts } from './bundle-codec.ts';
import {
  bundleAdditionalData,
  bundleEnvelopeText,
  type EnvelopeFailure,
  headerOf,
  IV_BYTES,
  parseBundleEnvelope,
  SALT_BYTES,
} from './bundle-envelope.ts';
import type { BundleHeader, SyncBundle } from './sync-bundle.ts';

/** What a file of ours takes to open; another may ask for more. */
export const ITERATIONS = 600_000;

export type BundleFileError = EnvelopeFailure['error'] | 'WRONG_SECRET' | 'CORRUPT';

export type OpenedBundle =
  | { readonly ok: true; readonly bundle: SyncBundle }
  | { readonly ok: false; readonly error: BundleFileError };

export interface OpeningFacilities {
  readonly codec: DeflateCodec;
  readonly cipher: TransferCipher;
}

export interface SealingFacilities extends OpeningFacilities {
  readonly deflateInSteps: (parts: Iterable<Bytes>) => Promise<Bytes>;
  readonly randomBytes: (count: number) => Bytes;
  /**
   * Left out, it is `ITERATIONS`. The count goes into the envelope and opening reads it from
   * there, so files sealed with different counts can still be opened.
   */
  readonly iterations?: number;
}

/** The text of a bundle file. It takes seconds on a phone. */
export async function encryptBundle(
  bundle: SyncBundle,
  transferCode: string,
  { deflateInSteps, cipher, randomBytes, iterations = ITERATIONS }: SealingFacilities,
): Promise<string> {
  // Salt and IV are drawn anew for each file. The same object goes to the cipher and into the
  // envelope, because opening needs exactly these values.
  const seal = { iterations, salt: randomBytes(SALT_BYTES), iv: randomBytes(IV_BYTES) };
  const ct = await cipher.encrypt({
    ...seal,
    secret: normaliseTransferCode(transferCode),
    aad: bundleAdditionalData(bundle),
    data: await deflateInSteps(encodeBundleInParts(bundle)),
  });
  return bundleEnvelopeText({ header: bundle, ...seal, ct });
}

export async function decryptBundle(
  text: string,
  transferCode: string,
  { codec, cipher }: OpeningFacilities,
): Promise<OpenedBundle> {
  const envelope = parseBundleEnvelope(text);
  if (!envelope.ok) return envelope;
  const { header, iterations, salt, iv, ct } = envelope;
  const secret = normaliseTransferCode(transferCode);
  // A rejection by the cipher ends as `WRONG_SECRET`, whatever caused it.
  const compressed = await cipher
    .decrypt({ secret, salt, iterations, iv, aad: bundleAdditionalData(header), data: ct })
    .catch(() => null);
  if (!compressed) return { ok: false, error: 'WRONG_SECRET' };
  // Data that doesn't inflate and data that doesn't decode both end as `null`, and so as
  // `CORRUPT`.
  const bundle = await codec.inflateRaw(compressed).then(decodeBundle, () => null);
  if (!bundle || !sameJson(headerOf(bundle), header)) return { ok: false, error: 'CORRUPT' };
  return { ok: true, bundle };
}

/** Spaces, hyphens, small letters and the look-alikes O, I and L make no difference. */
export function normaliseTransferCode(text: string): string {
  // Capitals come before the look-alikes, so that small o, i and l are caught as well: `ab-o1 l`
  // becomes `ABO1L` and then `AB011`.
  return text.replace(/[\s-]/g, '').toUpperCase().replaceAll('O', '0').replace(/[IL]/g, '1');
}

/** `qv-FULL-20260307-1405.qvb`, in UTC. */
export function bundleFileName({ kind, created_at }: BundleHeader): string {
  // `2026-03-07T14:05:09.000Z` turns into `20260307-140509.000Z`, and its first 13 characters end
  // with the minutes.
  const stamp = created_at.replace(/[-:]/g, '').replace('T', '-').slice(0, 13);
  return `qv-${kind}-${stamp}.qvb`;
}
