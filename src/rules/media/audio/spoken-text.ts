import { versionHash } from '../../../base/precache-version.ts';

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
    : `s-${versionHash(normalised)}`;
  return `${PACKED_CLIPS}${key}.opus`;
}

/** The key of a clip in the index of the packs; null for a path outside them. */
export function packedClipKey(path: string): string | null {
  if (!path.startsWith(PACKED_CLIPS)) return null;
  return path.slice(PACKED_CLIPS.length).replace(/\.opus$/, '');
}
