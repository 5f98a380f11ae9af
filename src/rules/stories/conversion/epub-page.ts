/*
 * Turns the markup of one page into clean lines of text and a list of its pictures, using patterns
 * instead of a parser.
 */
import { cleanText, repairMojibake } from '../finding/book-text.ts';
import type { ReadPage } from '../finding/read-page.ts';
import { attributeOf, tagsNamed, textOfMarkup } from './markup.ts';

const BODY = /<body(?=[\s>])[^<>]*>([\s\S]*?)(?:<\/body\s*>|$)/i;
const COMMENT = /<!--[\s\S]*?(?:-->|$)/g;
/**
 * Goes before comments: an unclosed "<!--" inside a script would otherwise take the rest of the
 * page with it.
 */
const CODE = /<(script|style)(?=[\s>])[^<>]*(?<!\/)>[\s\S]*?(?:<\/\1\s*>|$)/gi;
const LINE_BREAK =
  /<\/?(?:br|p|div|h[1-6]|li|ul|ol|section|blockquote|tr|table)(?=[\s/>])[^<>]*>/gi;
/** Other tags become a space, which would part "<b>tiger</b>!" from its mark. */
const TAG_BEFORE_MARK = /<[^<>]*>(?=(?:<[^<>]*>){0,5}[.,!?;:])/g;

export function readEpubPage(text: string): ReadPage {
  const body = (BODY.exec(text)?.[1] ?? text).replace(CODE, '').replace(COMMENT, '');
  const images = tagsNamed(body, 'img').flatMap(tag => {
    const src = attributeOf(tag, 'src');
    return src ? [{ src, alt: cleanText(attributeOf(tag, 'alt') ?? '') }] : [];
  });
  // White space is flattened first, so that just the block tags make new lines. They must be
  // replaced before `TAG_BEFORE_MARK` runs, or a paragraph that starts with a mark would join the
  // one before.
  const broken = repairMojibake(body)
    .replace(/\s+/g, ' ')
    .replace(LINE_BREAK, '\n')
    .replace(TAG_BEFORE_MARK, '');
  const lines = textOfMarkup(broken).split('\n').map(cleanText);
  return { lines: lines.filter(line => line !== ''), images };
}
