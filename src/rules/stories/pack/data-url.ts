import { type Bytes, base64Decode } from '../../../base/bytes.ts';

/** The media type and bytes of a Base64 data address; null for any other text. */
export function decodeDataUrl(text: string): { type: string; bytes: Bytes } | null {
  const header = /^data:([^;,]+);base64,/.exec(text);
  if (!header) return null;
  const letters = text.slice(header[0].length).replace(/={1,2}$/, '');
  if (letters.includes('=')) return null;
  const bytes = base64Decode(letters.padEnd(Math.ceil(letters.length / 4) * 4, '='));
  return bytes && { type: header[1]!, bytes };
}
