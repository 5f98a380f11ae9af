import { cleanText, normalWords, wordCount } from './book-text.ts';
import { isNameParticle } from './credit-names.ts';
import { pageText, type ReadPage } from './read-page.ts';

const CREDIT_LABEL =
  /\b(?:authors?|illustrators?|illustrations?|translators?|translations?|published by)\s*[:\-–]/i;
const BYLINE = /\b(?:written|ill?ustrated|translated) by/i;
/** This publisher prints nothing but its address under the title. */
const PUBLISHER_SITE = /roomtoread\.org/i;

export function isTitlePage(page: ReadPage, title: string): boolean {
  const text = pageText(page);
  const words = wordCount(text);
  return (
    CREDIT_LABEL.test(text) ||
    (words < 40 && BYLINE.test(text)) ||
    (words < 30 && PUBLISHER_SITE.test(text)) ||
    repeatsTitle(page, title)
  );
}

/** The title, and after it a short line or two, or nothing but names. */
function repeatsTitle(page: ReadPage, title: string): boolean {
  const wanted = comparable(title);
  const [firstLine, ...further] = page.lines;
  if (wanted === '' || firstLine === undefined) return false;
  const isShort = further.length <= 2 && further.every(line => wordCount(line) <= 6);
  if (isShort && comparable(firstLine) === wanted) return true;
  if (!`${comparable(pageText(page))} `.startsWith(`${wanted} `)) return false;
  const rest = cleanText(pageText(page)).split(' ').slice(title.trim().split(/\s+/).length);
  return rest.length <= 10 && rest.every(isPartOfName);
}

/** Covers and package titles often differ by a plural. */
function comparable(text: string): string {
  return normalWords(text)
    .map(word => word.replace(/s$/, ''))
    .join(' ');
}

function isPartOfName(word: string): boolean {
  return !/[.!?]/.test(word) && (/^[\p{Lu}\d'’(&-]/u.test(word) || isNameParticle(word));
}
