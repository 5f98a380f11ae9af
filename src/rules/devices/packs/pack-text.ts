import { base64Decode, base64Encode, utf8Text } from '../../../base/bytes.ts';
import { packErrorText } from '../../sync/bundle/bundle-error-texts.ts';

/** A text that was fetched, joined or decoded, or the sentence that says why not. */
export type TextResult =
  { readonly ok: true; readonly text: string } | { readonly ok: false; readonly reason: string };

export function encodePackText(fileBytes: Uint8Array): string {
  return base64Encode(fileBytes);
}

/** The bundle file inside a pack. Line breaks, the URL-safe letters and missing padding are taken too. */
export function decodePackText(packText: string): TextResult {
  const letters = packText.replace(/\s/g, '').replace(/-/g, '+').replace(/_/g, '/');
  const bytes = base64Decode(letters.padEnd(Math.ceil(letters.length / 4) * 4, '='));
  if (!bytes?.length) return { ok: false, reason: 'The pack is damaged (not base64).' };
  try {
    return { ok: true, text: utf8Text(bytes) };
  } catch {
    return { ok: false, reason: packErrorText('NOT_QVB') };
  }
}
