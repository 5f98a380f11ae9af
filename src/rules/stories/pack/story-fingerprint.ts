import { utf8Bytes } from '../../../base/bytes.ts';
import { isFields } from '../../../base/fields.ts';
import { sha256Hex } from '../../../base/sha256.ts';
import type { StoryPictures } from './story-pictures.ts';

/** A pack's `content_sha256`. That of a built-in pack is taken without its pictures. */
export function storyFingerprint(pack: object, images: StoryPictures): Promise<string> {
  return sha256Hex(utf8Bytes(storyFingerprintText(pack, images)));
}

/** One for all copies of a converted book. A browser that can't write WebP names the pictures `.jpg`. */
export function storyTextFingerprint(pack: object): Promise<string> {
  const text = storyFingerprintText({ ...pack, text_sha256: undefined }, {});
  return sha256Hex(utf8Bytes(text.replace(/\.jpg"/g, '.webp"')));
}

/** Must never change: an approval from another device counts only while both get the same text. */
export function storyFingerprintText(pack: object, images: StoryPictures): string {
  return sortedJson({ images, pack: { ...pack, content_sha256: undefined } });
}

/** Written out by hand: "10" sorts before "9" here, and an object would put them the other way round. */
function sortedJson(value: unknown): string {
  if (Array.isArray(value)) return `[${Array.from(value, sortedJson).join(',')}]`;
  if (!isFields(value)) return JSON.stringify(value) ?? 'null';
  const members = Object.keys(value)
    .filter(key => value[key] !== undefined)
    .sort()
    .map(key => `${JSON.stringify(key)}:${sortedJson(value[key])}`);
  return `{${members.join(',')}}`;
}
