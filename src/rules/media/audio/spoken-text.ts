/** Clips under this folder are no files: they are cut out of the speech packs that lie there. */
export const PACKED_CLIPS = 'audio/tts/';

/** The one spelling of a text under which its clip is kept. */
export function normaliseSpokenText(text: string): string {
  return text
    .normalize('NFC')
    .replace(/[‘’]/g, "'")
    .replace(/[“”]/g, '"')
    .replace(/\s+/g, ' ')
    .trim()
    .toLowerCase();
}

export function isSingleWord(normalised: string): boolean {
  return /^\p{L}[\p{L}'-]*$/u.test(normalised);
}

/** The path under which the speech packs hold a normalised text, if they hold it. */
export function packedClipPath(normalised: string): string {
  const key = isSingleWord(normalised)
    ? `w-${encodeURIComponent(normalised)}`
    : `s-${cyrb53(normalised).toString(16).padStart(14, '0')}`;
  return `${PACKED_CLIPS}${key}.opus`;
}

/** The key of a clip in the index of the packs; null for a path outside them. */
export function packedClipKey(path: string): string | null {
  if (!path.startsWith(PACKED_CLIPS)) return null;
  return path.slice(PACKED_CLIPS.length).replace(/\.opus$/, '');
}

/** A 53-bit hash over UTF-16 code units. The keys of the shipped packs depend on every bit of it. */
function cyrb53(text: string): number {
  let h1 = 0xdeadbeef;
  let h2 = 0x41c6ce57;
  for (let i = 0; i < text.length; i++) {
    const unit = text.charCodeAt(i);
    h1 = Math.imul(h1 ^ unit, 2654435761);
    h2 = Math.imul(h2 ^ unit, 1597334677);
  }
  h1 = Math.imul(h1 ^ (h1 >>> 16), 2246822507) ^ Math.imul(h2 ^ (h2 >>> 13), 3266489909);
  h2 = Math.imul(h2 ^ (h2 >>> 16), 2246822507) ^ Math.imul(h1 ^ (h1 >>> 13), 3266489909);
  return (h2 & 0x1fffff) * 2 ** 32 + (h1 >>> 0);
}
