/** Bytes that the platform's files, keys and messages take as they are. */
export type Bytes = Uint8Array<ArrayBuffer>;

const encoder = new TextEncoder();
const strictDecoder = new TextDecoder('utf-8', { fatal: true, ignoreBOM: true });

/** Throws on half a character: the platform's encoder would swap it silently. */
export function utf8Bytes(text: string): Bytes {
  if (/\p{Surrogate}/u.test(text)) throw new RangeError('text holds an unpaired surrogate');
  return encoder.encode(text);
}

/** Throws on bytes that are no well-formed UTF-8; a byte-order mark stays in the text. */
export function utf8Text(bytes: Uint8Array): string {
  return strictDecoder.decode(bytes);
}

export function base64Encode(bytes: Uint8Array): string {
  // In slices: a function takes only so many arguments.
  const sliceSize = 0x8000;
  let binary = '';
  for (let i = 0; i < bytes.length; i += sliceSize) {
    binary += String.fromCharCode(...bytes.subarray(i, i + sliceSize));
  }
  return btoa(binary);
}

/** Standard Base64 with its padding, nothing else. */
export function base64Decode(text: string): Bytes | null {
  if (text.length % 4 !== 0) return null;
  // The platform's own reader lets white space through. One search, because a pattern over the
  // whole text runs out of stack on long ones.
  if (/[^A-Za-z0-9+/]/.test(text.replace(/={1,2}$/, ''))) return null;
  const binary = atob(text);
  const bytes = new Uint8Array(binary.length);
  for (let i = 0; i < binary.length; i++) bytes[i] = binary.charCodeAt(i);
  return bytes;
}

export function hexText(bytes: Uint8Array): string {
  return Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('');
}
