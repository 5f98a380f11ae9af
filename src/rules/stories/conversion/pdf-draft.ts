import { cleanText } from '../finding/book-text.ts';
import { pageText, type ReadPage } from '../finding/read-page.ts';
import { splitStoryPages } from '../finding/story-pages.ts';
import {
  type BookDraft,
  type DraftResult,
  draftCredits,
  draftLevel,
  isTooLong,
  pageTextNotes,
  refusal,
  storyText,
  TOO_LONG,
} from './book-draft.ts';
import { cleanTitle, isMadeUpTitle, titleFromFileName } from './book-titles.ts';
import { withoutPageMarks } from './page-marks.ts';

/** The text layer of a PDF, and its document information; both may be empty. */
export interface PdfText {
  readonly title: string;
  readonly author: string;
  /** The lines of each page. */
  readonly pages: readonly (readonly string[])[];
}

export function pdfPageLines(items: readonly { str: string; hasEOL: boolean }[]): string[] {
  const lines = [''];
  for (const { str, hasEOL } of items) {
    lines[lines.length - 1] += str;
    if (hasEOL) lines.push('');
  }
  return lines.map(line => line.replace(/\s+/g, ' ').trim()).filter(line => line !== '');
}

/** Each page is its own picture. */
const pdfPictureOf = (pageNumber: number): string => `page-${pageNumber}`;
export const pdfPageOf = (picture: string): number => Number(picture.slice('page-'.length));

const COVER_TELLS =
  'Page 1 is the cover: its words are left out. If the story begins there, put a page with the title before it.';

/** Where the paper's edge broke a sentence. The short lines of picture books, and verses, are meant as they stand. */
const WRAPS = /(?<=[^\n]{25})\n(?=\p{Ll})/gu;

/** A text from a word processor often begins on page 1, under its title. */
function tellsStory(cover: ReadPage, title: string): boolean {
  const hasSentence = /\p{Ll}{2}[.!?]/u.test(pageText(cover));
  return hasSentence && splitStoryPages([cover], title).kept.length > 0;
}

export function pdfDraft(file: string, pdf: PdfText): DraftResult {
  const texts = pdf.pages.map(lines => lines.map(cleanText).filter(line => line !== ''));
  const all = withoutPageMarks(texts).map((lines, index) => ({
    number: index + 1,
    lines,
    images: [{ src: pdfPictureOf(index + 1), alt: '' }],
  }));
  const [coverPage, ...inner] = all;
  if (!coverPage) return refusal('This PDF file has no pages.');
  if (isTooLong(all)) return refusal(TOO_LONG);
  const stated = isMadeUpTitle(pdf.title) ? '' : pdf.title.trim();
  const title = cleanTitle(stated || coverPage.lines[0] || titleFromFileName(file));
  const { kept, matter } = splitStoryPages(inner, title);

  const creditText = [coverPage, ...matter.map(index => inner[index]!)].map(pageText).join('\n');
  const author = cleanText(pdf.author);
  const creators = author === '' ? [] : [{ name: author, role: 'author' } as const];
  const found = draftCredits(creditText, all.map(pageText).join('\n'), {
    creators,
    publisher: null,
  });
  if (!found.ok) return found;

  // A scanned book has no words to tell the story by.
  const story = kept.length > 0 ? kept.map(index => inner[index]!) : all;
  const pages = story.map(page => ({
    image: pdfPictureOf(page.number),
    text: storyText(page, page.number).replace(WRAPS, ' '),
  }));
  const draft: BookDraft = {
    kind: 'PDF',
    file,
    title,
    ...found.credits,
    ...draftLevel(creditText, pages),
    cover: pdfPictureOf(1),
    pages,
    notes: [
      ...pageTextNotes(pages),
      ...(kept.length > 0 && tellsStory(coverPage, title) ? [COVER_TELLS] : []),
    ],
  };
  return { ok: true, draft };
}
