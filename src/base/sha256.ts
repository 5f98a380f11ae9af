import { type Bytes, hexText } from './bytes.ts';

/** The fingerprint of bytes: 64 lower-case hexadecimal digits. */
export async function sha256Hex(bytes: Bytes): Promise<string> {
  return hexText(new Uint8Array(await crypto.subtle.digest('SHA-256', bytes)));
}
