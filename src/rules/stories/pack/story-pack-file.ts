import { type Fields, isFields } from '../../../base/fields.ts';
import { decodeDataUrl } from './data-url.ts';
import { isPictureName, type StoryPictures } from './story-pictures.ts';

/** Screens refuse a larger file before they read it. */
export const MAX_STORY_PACK_BYTES = 8 * 1024 * 1024;

/** A pack's fields, not yet checked, and its pictures as data addresses. */
export interface StoryPackFile {
  readonly fields: Fields;
  readonly images: StoryPictures;
}

export type ParsedPackFile =
  | ({ readonly ok: true } & StoryPackFile)
  | { readonly ok: false; readonly errors: readonly string[] };

/** A pack is four levels deep. Thousands would overflow the stack of whatever writes or stores it. */
const DEEPEST_NESTING = 100;
const PICTURE_HEADER = /^data:image\/(?:webp|png|jpeg);base64,[A-Za-z0-9+/]/;

export function isStoryPackFileName(name: string): boolean {
  return name.toLowerCase().endsWith('.storypack.json');
}

export function parseStoryPackFile(text: string): ParsedPackFile {
  let file: unknown;
  try {
    file = JSON.parse(text);
  } catch {
    return refused('This file is not a story pack (it is not JSON).');
  }
  if (!isFields(file) || isTooDeep(file, 0)) return refused('This file is not a story pack.');
  const { images = {}, content_sha256: _claimed, ...fields } = file;
  if (!isFields(images)) return refused('The pictures in this file are not valid.');
  const errors = Object.entries(images)
    .filter(([name, picture]) => !isPictureName(name) || !isPicture(picture))
    .map(([name]) => `The picture "${name}" is not a valid image.`);
  if (errors.length > 0) return { ok: false, errors };
  return { ok: true, fields, images: images as StoryPictures };
}

/** Decoded, because Base64 that was cut off looks right letter by letter. */
function isPicture(value: unknown): boolean {
  return typeof value === 'string' && PICTURE_HEADER.test(value) && decodeDataUrl(value) !== null;
}

function isTooDeep(value: unknown, depth: number): boolean {
  if (typeof value !== 'object' || value === null) return false;
  return depth > DEEPEST_NESTING || Object.values(value).some(inner => isTooDeep(inner, depth + 1));
}

function refused(sentence: string): ParsedPackFile {
  return { ok: false, errors: [sentence] };
}
