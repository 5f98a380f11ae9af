/*
 * Joins the bundle rules to this app's compression, cipher and random bytes. A bundle leaves
 * either as an encrypted file, opened again with the same transfer code, or as compressed QR texts
 * that need no code.
 */
import { deflateCodec } from '../../base/deflate.ts';
import { deflateInSteps } from '../../base/deflate-in-steps.ts';
import { encodeQrBundle } from '../../base/qr-chunks.ts';
import { randomBytes } from '../../base/random-bytes.ts';
import { transferCipher } from '../../base/transfer-cipher.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { decodeBundle, encodeBundle } from '../../rules/sync/bundle/bundle-codec.ts';
import {
  bundleFileName,
  decryptBundle,
  encryptBundle,
  type OpenedBundle,
  type SealingFacilities,
} from '../../rules/sync/bundle/sealed-bundle.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';

/**
 * Sets no `iterations`, so files are sealed with the default of 600,000. Tests spread this object
 * to replace single parts.
 */
export const BUNDLE_FACILITIES: SealingFacilities = {
  codec: deflateCodec,
  cipher: transferCipher,
  deflateInSteps,
  randomBytes,
};

/** For `encodeQrBundle` and `finishQrBundle`. */
export const QR_BUNDLE_CODEC = { ...deflateCodec, encodeBundle, decodeBundle };

/** Sealing takes seconds on a phone: show that something happens. */
export async function encryptBundleFile(bundle: SyncBundle, transferCode: string): Promise<File> {
  const text = await encryptBundle(bundle, transferCode, BUNDLE_FACILITIES);
  return new File([text], bundleFileName(bundle), { type: 'application/octet-stream' });
}

/**
 * A wrong code or an unreadable file comes back as `ok: false` with an error name, so callers must
 * check `ok` before using the bundle.
 */
export function openBundleFile(text: string, transferCode: string): Promise<OpenedBundle> {
  return decryptBundle(text, transferCode, BUNDLE_FACILITIES);
}

/** The texts of the QR codes that carry the bundle, compressed but not encrypted. */
export async function bundleQrChunks(bundle: SyncBundle, club: Cohort): Promise<string[]> {
  // The club's own setting limits the length of each text, so a smaller value gives more codes.
  return encodeQrBundle(bundle, club.config.qr_chunk_chars, QR_BUNDLE_CODEC);
}
