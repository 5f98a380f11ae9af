/** Bytes that the platform's files, keys and messages take as they are. */
export type Bytes = Uint8Array<ArrayBuffer>;

/** The letters of RFC 9285 by value; a QR code packs them in its dense alphanumeric mode. */
const BASE45_LETTERS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ $%*+-./:';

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

export function base45Encode(bytes: Uint8Array): string {
  let text = '';
  for (let i = 0; i < bytes.length; i += 2) {
    const isPair = i + 1 < bytes.length;
    const value = isPair ? bytes[i]! * 256 + bytes[i + 1]! : bytes[i]!;
    text += BASE45_LETTERS[value % 45]! + BASE45_LETTERS[Math.floor(value / 45) % 45]!;
    if (isPair) text += BASE45_LETTERS[Math.floor(value / 2025)]!;
  }
  return text;
}

export function base45Decode(text: string): Bytes | null {
  if (text.length % 3 === 1) return null;
  const bytes = new Uint8Array(Math.floor((text.length * 2) / 3));
  for (let from = 0, to = 0; from < text.length; from += 3) {
    const values = [...text.slice(from, from + 3)].map(letter => BASE45_LETTERS.indexOf(letter));
    if (values.includes(-1)) return null;
    const [low = 0, middle = 0, high = 0] = values;
    const value = low + 45 * middle + 2025 * high;
    const isPair = values.length === 3;
    if (value > (isPair ? 0xffff : 0xff)) return null;
    if (isPair) bytes[to++] = value >> 8;
    bytes[to++] = value & 0xff;
  }
  return bytes;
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
