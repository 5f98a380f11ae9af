import { base64Encode } from '../../../base/bytes.ts';

const TOKEN_BYTES = 32;

/** Names this laptop's space on the backup server, and is all that opens it. */
export function newCloudToken(randomBytes: (count: number) => Uint8Array): string {
  const text = base64Encode(randomBytes(TOKEN_BYTES));
  return text.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
}

export function cleanCloudToken(text: string): string {
  return text.replace(/\s/g, '');
}

export function isCloudToken(text: string): boolean {
  return /^[A-Za-z0-9_-]{43}$/.test(text);
}
