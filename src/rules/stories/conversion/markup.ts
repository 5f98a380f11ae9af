import { decodeEntities } from '../finding/book-text.ts';

/*
 * Books in the wild are rarely well-formed XML, so tags are picked out of the text. No pattern reads
 * past the next "<": a file full of unclosed tags must not take minutes.
 */

const TAG_WITH_TEXTS = /<[a-z][^<>"']*(?:(?:"[^"<]*"|'[^'<]*')[^<>"']*){1,99}>/gi;

/**
 * A tag may hold a ">" in a quoted text, where every pattern here would end it. Use this once on a
 * whole file: such a sign becomes an entity.
 */
export function escapeTagEnds(markup: string): string {
  return markup.replace(TAG_WITH_TEXTS, tag => `${tag.slice(0, -1).replaceAll('>', '&gt;')}>`);
}

/** The opening tags of the elements whose name matches the pattern `name`. */
export function tagsNamed(markup: string, name: string): string[] {
  return markup.match(openingTag(name)) ?? [];
}

/** Each element with what stands between its tags; elements of one name do not nest. */
export function elementsNamed(markup: string, name: string): { tag: string; content: string }[] {
  const openings = [...markup.matchAll(openingTag(name))];
  const closing = new RegExp(`</(?:${name})\\s*>`, 'i');
  return openings.map(({ 0: tag, index }, place) => {
    const untilNext = markup.slice(index + tag.length, openings[place + 1]?.index);
    const end = tag.endsWith('/>') ? 0 : (closing.exec(untilNext)?.index ?? 0);
    return { tag, content: untilNext.slice(0, end) };
  });
}

export function attributeOf(tag: string, name: string): string | null {
  const match = new RegExp(`\\s${name}\\s*=\\s*(?:"([^"]*)"|'([^']*)')`, 'i').exec(tag);
  return match && decodeEntities(match[1] ?? match[2]!);
}

/** Every tag becomes a space. */
export function textOfMarkup(markup: string): string {
  return decodeEntities(markup.replace(/<[^<>]*>/g, ' '));
}

function openingTag(name: string): RegExp {
  return new RegExp(`<(?:${name})(?=[\\s/>])[^<>]*>`, 'gi');
}
