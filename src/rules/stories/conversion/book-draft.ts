import { licenceFromText, ND_REFUSAL } from '../finding/book-licence.ts';
import { firstSecureAddress } from '../finding/book-source.ts';
import { wordCount } from '../finding/book-text.ts';
import { type Creator, type Credits, chooseCredits, findCredits } from '../finding/credits.ts';
import { choosePublisher } from '../finding/publishers.ts';
import { hasWords, pageText, type ReadPage } from '../finding/read-page.ts';
import { type BookLevel, readingLevelOf } from '../finding/reading-level.ts';
import type { Licence } from '../pack/licences.ts';

/** What could be read from a book file; an adult adds what is missing. */
export interface BookDraft extends DraftCredits, BookLevel {
  readonly kind: 'EPUB' | 'PDF';
  readonly file: string;
  readonly title: string;
  /** Pictures are named by their source: an archive path, or "page-<n>" of a PDF. */
  readonly cover: string;
  readonly pages: readonly DraftPage[];
  /** For the adult: what was lost or guessed. */
  readonly notes: readonly string[];
}

export interface DraftPage {
  readonly image: string | null;
  readonly text: string;
}

export interface DraftCredits extends Credits {
  readonly copyright: string | null;
  readonly publisher: string | null;
  readonly license: Licence | null;
  readonly sourceUrl: string | null;
}

export interface ConvertedBook {
  readonly draft: BookDraft;
  readonly fileSha256: string;
  /** Data addresses of the shrunk pictures, by their source. */
  readonly images: ReadonlyMap<string, string>;
}

export interface Refusal {
  readonly ok: false;
  readonly errors: readonly string[];
}
export type DraftResult = { readonly ok: true; readonly draft: BookDraft } | Refusal;

export const TOO_LONG = 'This file is too long for a picture book.';
const MAX_TEXT_CHARS = 200_000;

const NO_CREDITS: Credits = { authors: [], illustrators: [], translators: [], createdBy: false };

export function refusal(sentence: string): Refusal {
  return { ok: false, errors: [sentence] };
}

/** Sorting the pages of a novel and checking its words would hold the page up for minutes. */
export function isTooLong(pages: readonly ReadPage[]): boolean {
  return pages.reduce((sum, page) => sum + pageText(page).length, 0) > MAX_TEXT_CHARS;
}

/** Names are looked for outside the story only; licence and address anywhere in the book. */
export function draftCredits(
  creditText: string,
  fullText: string,
  metadata: { readonly creators: readonly Creator[]; readonly publisher: string | null },
): { readonly ok: true; readonly credits: DraftCredits } | Refusal {
  const licence = licenceFromText(fullText);
  if (!licence.ok) return refusal(ND_REFUSAL);
  const found = findCredits(creditText);
  const credits = {
    ...(chooseCredits(metadata, found) ?? NO_CREDITS),
    copyright: found.copyright,
    publisher: choosePublisher(found, metadata.publisher),
    license: licence.license,
    sourceUrl: firstSecureAddress(fullText),
  };
  return { ok: true, credits };
}

export function draftLevel(creditText: string, pages: readonly DraftPage[]): BookLevel {
  const words = pages.reduce((sum, { text }) => sum + wordCount(text), 0);
  return readingLevelOf(creditText, words / pages.length);
}

/** The words of page `number` of the file, without a page counter such as "4/15" at its foot. */
export function storyText(page: ReadPage, number: number): string {
  const isCounter = new RegExp(`^${number} ?/ ?\\d+$`).test(page.lines.at(-1) ?? '');
  const story = isCounter ? { ...page, lines: page.lines.slice(0, -1) } : page;
  return hasWords(story) ? pageText(story) : '';
}

export function pageTextNotes(pages: readonly DraftPage[]): string[] {
  const withText = pages.filter(({ text }) => text !== '').length;
  if (withText === 0) {
    return [
      'No words were found on the pages: they may be part of the pictures. The story is added without text.',
    ];
  }
  return withText < pages.length / 2
    ? [`Only ${withText} of ${pages.length} pages have words that could be read from the file.`]
    : [];
}
