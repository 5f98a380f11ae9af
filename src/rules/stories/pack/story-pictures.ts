import { isFields } from '../../../base/fields.ts';

/** Addresses or data addresses by picture name. */
export type StoryPictures = Readonly<Record<string, string>>;

const PICTURE_NAME = /^[A-Za-z0-9][A-Za-z0-9._-]{0,63}\.(?:webp|png|jpe?g)$/;

export function isPictureName(value: unknown): value is string {
  return typeof value === 'string' && PICTURE_NAME.test(value);
}

/** The pictures that a pack refers to; it need not have been checked. */
export function pictureNamesOf(pack: unknown): Set<string> {
  if (!isFields(pack)) return new Set();
  const pages: unknown[] = Array.isArray(pack['pages']) ? pack['pages'] : [];
  const ofPages = pages.map(page => (isFields(page) ? page['image'] : null));
  return new Set([pack['cover_image'], ...ofPages].filter(isPictureName));
}
