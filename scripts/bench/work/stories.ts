/*
 * Offers the heavier work on stories and the book bank as named functions to be timed. The shelf,
 * the files, the books and the loans are built once while the module loads, so only the rules
 * themselves are measured.
 */
import { zipEntries } from '../../../src/base/zip-entries.ts';
import { BUNDLED_STORIES } from '../../../src/content/stories/bundled-stories.ts';
import { bankChecks } from '../../../src/rules/stories/bank/availability.ts';
import { loanOverview } from '../../../src/rules/stories/bank/book-loans.ts';
import { epubDraft } from '../../../src/rules/stories/conversion/epub-draft.ts';
import { storyFingerprint } from '../../../src/rules/stories/pack/story-fingerprint.ts';
import { parseStoryPackFile } from '../../../src/rules/stories/pack/story-pack-file.ts';
import { readableAfterOf } from '../../../src/rules/stories/readable-search.ts';
import { DEFAULT_STORY_FILTER, filterStories } from '../../../src/rules/stories/story-filter.ts';
import { aBankBook, aLoan } from '../../../src/testing/stories/book-bank.ts';
import { anEpub, CREDIT_LINES, GOAT_PAGES } from '../../../src/testing/stories/book-files.ts';
import { aStoryFile } from '../../../src/testing/stories/stories.ts';

const shelf = Array.from({ length: 1000 }, (_, index) => {
  const { pack } = BUNDLED_STORIES[index % BUNDLED_STORIES.length]!;
  return { ...pack, title: `${pack.title} ${index}` };
});
/**
 * Eight million characters of base64 stand for six million bytes of picture; the 8 MB are the
 * length of the text.
 */
const largestFile = aStoryFile({
  images: { 'cover.png': `data:image/png;base64,${'A'.repeat(8_000_000)}` },
});

/**
 * The style rule has 16 characters, so 10,000 of them make 160,000 a page, and 30 pages make about
 * 4.8 million. The credits follow as a page of their own.
 */
const pictureBook = anEpub({
  pages: [
    ...Array(30).fill(`<style>${'p { margin: 0 } '.repeat(10_000)}</style>${GOAT_PAGES[1]}`),
    CREDIT_LINES.join('<br/>'),
  ],
});
const paperBooks = Array.from({ length: 200 }, (_, index) =>
  aBankBook({ book_id: `book-${index}` }),
);
/**
 * Each of the 200 books gets 50 loans, and its id must match those of the paper books above. The
 * first 400 loans are still open, two to a book: loans 0 and 200 both hold book-0, for child-0 and
 * child-200. As 200 and 499 share no factor, no child borrows the same book twice here.
 */
const loans = Array.from({ length: 10_000 }, (_, index) =>
  aLoan({
    loan_id: `loan-${index}`,
    book_id: `book-${index % 200}`,
    student_id: `child-${index % 499}`,
    returned_on: index < 400 ? null : '2026-03-14',
  }),
);

export const WORK = {
  'an EPUB of 30 pages and 5 MB of markup is unpacked and read': () =>
    epubDraft('book.epub', zipEntries(pictureBook, Infinity)!),
  'the book bank sorts and checks 10,000 loans': () => [
    loanOverview(loans, '2026-03-21'),
    bankChecks(paperBooks, loans),
  ],
  'the lessons that ten stories fit (one slice of idle time)': () =>
    shelf.slice(0, 10).map(readableAfterOf),
  'a typed letter filters 1,000 stories': () =>
    filterStories(shelf, {}, { ...DEFAULT_STORY_FILTER, query: 'o' }),
  'a file of 8 MB is read and fingerprinted': () => {
    const file = parseStoryPackFile(largestFile);
    return file.ok && storyFingerprint(file.fields, file.images);
  },
};
