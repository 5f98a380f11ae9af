/*
 * Reads an EPUB's package file by searching its text for tags: title, publisher, people, cover and
 * the pages in reading order. The manifest links the parts, since the spine and the older way of
 * marking a cover name items by id and need it to find the file. The references found stay as
 * written; `resolveBookPath` turns them into archive paths.
 */
import { cleanText } from '../finding/book-text.ts';
import { type Creator, creatorRole } from '../finding/credits.ts';
import { attributeOf, elementsNamed, tagsNamed, textOfMarkup } from './markup.ts';

/** What an EPUB says of itself. References are relative to the package file. */
export interface EpubPackage {
  readonly title: string;
  readonly publisher: string;
  readonly creators: readonly Creator[];
  readonly cover: string | null;
  /** The pages in reading order. */
  readonly spine: readonly string[];
}

interface ManifestItem {
  readonly href: string;
  readonly mediaType: string;
  readonly properties: string;
}

/** Where `META-INF/container.xml` says that the package file lies. */
export function rootfilePath(container: string): string | null {
  return attributeOf(tagsNamed(container, 'rootfile')[0] ?? '', 'full-path');
}

export function readEpubPackage(text: string): EpubPackage {
  const first = (name: string) => cleanContent(elementsNamed(text, name)[0]?.content ?? '');
  const manifest = manifestOf(text);
  const spine = tagsNamed(text, 'itemref').flatMap(tag => {
    const item = manifest.get(attributeOf(tag, 'idref'));
    // Either the media type or the file name may show that an item is a page; pictures listed in
    // the spine drop out.
    const isPage = item && /html/i.test(`${item.mediaType} ${item.href}`);
    return isPage && attributeOf(tag, 'linear') !== 'no' ? [item.href] : [];
  });
  return {
    title: first('dc:title'),
    publisher: first('dc:publisher'),
    creators: creatorsOf(text),
    cover: coverOf(text, manifest),
    spine,
  };
}

/** The archive path that a reference in a file of this folder means. */
export function resolveBookPath(folder: string, reference: string): string {
  // From folder "book/pages", "../100%.png?v=1" loses its query, cannot be decoded and stays as it
  // is, and ".." removes "pages": "book/100%.png". Cutting comes before decoding, so an encoded
  // "%23" remains part of a name. A ".." too many does nothing, as popping an empty list has no
  // effect.
  const path: string[] = [];
  for (const segment of `${folder}/${urlDecoded(reference.split(/[#?]/)[0]!)}`.split('/')) {
    if (segment === '..') path.pop();
    else if (segment !== '.' && segment !== '') path.push(segment);
  }
  return path.join('/');
}

function urlDecoded(reference: string): string {
  try {
    return decodeURIComponent(reference);
  } catch {
    // A name such as "100%.jpg" that was never encoded.
    return reference;
  }
}

function cleanContent(markup: string): string {
  return cleanText(textOfMarkup(markup));
}

function manifestOf(text: string): Map<string | null, ManifestItem> {
  // Null is allowed as a key type so that a missing attribute can be looked up directly; it finds
  // nothing, because items without an id are not stored. Of items with the same id the last one
  // counts.
  const items = new Map<string | null, ManifestItem>();
  for (const tag of tagsNamed(text, 'item')) {
    const [id, href] = [attributeOf(tag, 'id'), attributeOf(tag, 'href')];
    const mediaType = attributeOf(tag, 'media-type') ?? '';
    const properties = attributeOf(tag, 'properties') ?? '';
    if (id && href) items.set(id, { href, mediaType, properties });
  }
  return items;
}

function creatorsOf(text: string): Creator[] {
  // Collected before the people are read, because a `meta` may stand after the person it refines.
  // "#b" is stored as "b" to match the id.
  const refinedRoles = new Map<string | null, string>();
  for (const { tag, content } of elementsNamed(text, 'meta')) {
    const id = attributeOf(tag, 'refines')?.replace(/^#/, '');
    if (id && attributeOf(tag, 'property') === 'role') refinedRoles.set(id, content);
  }
  return elementsNamed(text, 'dc:creator|dc:contributor')
    .map(({ tag, content }) => {
      // A role on the tag itself goes before a refined one; without either, the element's name
      // decides.
      const stated = attributeOf(tag, 'opf:role') ?? refinedRoles.get(attributeOf(tag, 'id'));
      const usual = /^<dc:creator/i.test(tag) ? 'author' : 'other';
      return { name: cleanContent(content), role: creatorRole(stated || usual) };
    })
    .filter(({ name }) => name !== '');
}

function coverOf(text: string, manifest: ReadonlyMap<string | null, ManifestItem>): string | null {
  // An item marked as the cover wins. Otherwise a `meta` named "cover" gives the id of an item,
  // which counts only if it is an image, since the id may belong to a page.
  const marked = [...manifest.values()].find(item => item.properties.includes('cover-image'));
  if (marked) return marked.href;
  const meta = tagsNamed(text, 'meta').find(tag => attributeOf(tag, 'name') === 'cover');
  const named = manifest.get(attributeOf(meta ?? '', 'content'));
  return named?.mediaType.startsWith('image/') ? named.href : null;
}
