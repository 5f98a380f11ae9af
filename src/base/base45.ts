/*
 * Turns bytes into Base45 text and back. Two bytes become three letters, lowest value first, and a
 * last single byte becomes two. Decoding gives null for whatever encoding could not have produced.
 */
import type { Bytes } from './bytes.ts';

/** The letters of RFC 9285 by value; a QR code packs them in its dense alphanumeric mode. */
const BASE45_LETTERS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ $%*+-./:';

export function base45Encode(bytes: Uint8Array): string {
  let text = '';
  for (let i = 0; i < bytes.length; i += 2) {
    const isPair = i + 1 < bytes.length;
    // `AB` is 65 * 256 + 66 = 16706, which is 11 + 45 * 11 + 2025 * 8, hence `BB8`.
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
    // Three letters reach 91124, so without this check too large a value would lose its high bits.
    if (value > (isPair ? 0xffff : 0xff)) return null;
    if (isPair) bytes[to++] = value >> 8;
    bytes[to++] = value & 0xff;
  }
  return bytes;
}
