import { hexText, utf8Bytes } from '../../../base/bytes.ts';
import { sha256Hex } from '../../../base/sha256.ts';
import { normaliseTransferCode } from '../bundle/sealed-bundle.ts';

// Devices find each other's uploads by these two texts: changing one splits every club in two.
const FOLDER_SALT = 'lumbrel-cloud-sync/club-folder/v1';
const TAG_PREFIX = 'lumbrel-cloud-sync/device-tags/v1:';

const ITERATIONS = 600_000;
export const BUNDLE_ID_RANDOM_BYTES = 16;

const hashes = new Map<string, Promise<string>>();

/** The club's folder on the server. Slow on purpose: the server must not work the code out of it. */
export async function deriveCohortHash(transferCode: string): Promise<string> {
  const code = normaliseTransferCode(transferCode);
  if (code === '') throw new RangeError('deriveCohortHash: empty transfer code');
  const hash = hashes.get(code) ?? derive(code);
  hashes.set(code, hash);
  try {
    return await hash;
  } catch (error) {
    hashes.delete(code);
    throw error;
  }
}

async function derive(code: string): Promise<string> {
  const { subtle } = crypto;
  const key = await subtle.importKey('raw', utf8Bytes(code), 'PBKDF2', false, ['deriveBits']);
  const salt = utf8Bytes(FOLDER_SALT);
  const method = { name: 'PBKDF2', hash: 'SHA-256', salt, iterations: ITERATIONS };
  return hexText(new Uint8Array(await subtle.deriveBits(method, key, 256)));
}

/** Marks a device's uploads without telling its id; it differs from club to club. */
export async function deviceTag(cohortHash: string, deviceId: string): Promise<string> {
  return (await sha256Hex(utf8Bytes(`${TAG_PREFIX}${cohortHash}:${deviceId}`))).slice(0, 32);
}

export function newBundleId(createdAt: string, random: Uint8Array): string {
  if (random.length < BUNDLE_ID_RANDOM_BYTES) {
    throw new RangeError(`newBundleId: need 16 random bytes, got ${random.length}`);
  }
  const time = createdAt.replace(/\D/g, '').slice(0, 14);
  return `${time}-${hexText(random.subarray(0, BUNDLE_ID_RANDOM_BYTES))}`;
}
