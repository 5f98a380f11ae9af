/*
 * Checks what was typed about a book and builds the record from it. Adding, adding from a story
 * and editing share one set of checks, and each gives either a finished record or the full list of
 * errors. Titles are stored tidied and compared without regard to case. Storing the result is left
 * to the caller.
 */
import { isWholeNumber } from '../../../base/fields.ts';
import type { StoryPack } from '../pack/story-pack.ts';
import { bookAvailability } from './availability.ts';
import { type BankBook, colourOfLevel } from './bank-book.ts';
import { type BankWriteContext, stampsOf } from './bank-context.ts';
import type { BookLoan } from './book-loans.ts';

export const MAX_TITLE_LENGTH = 80;
export const MAX_COPIES = 99;

/** What an adult types about a book. */
export type BookEntry = Pick<BankBook, 'title' | 'level_color' | 'copies'>;

export type BookError =
  'TITLE_REQUIRED' | 'TITLE_TOO_LONG' | 'COPIES_RANGE' | 'DUPLICATE_TITLE' | 'COPIES_BELOW_OUT';

export type BookResult =
  | { readonly ok: true; readonly book: BankBook }
  | { readonly ok: false; readonly errors: readonly BookError[] };

export function createBankBook(
  entry: BookEntry,
  books: readonly BankBook[],
  context: BankWriteContext,
  storyId: string | null = null,
): BookResult {
  const errors = errorsOf(entry, books);
  if (errors.length > 0) return { ok: false, errors };
  const book = {
    book_id: context.id,
    cohort_id: context.cohort_id,
    ...tidied(entry),
    story_id: storyId,
    retired: false,
    created_at: context.now,
    ...stampsOf(context),
  };
  return { ok: true, book };
}

export function editBankBook(
  book: BankBook,
  entry: BookEntry,
  books: readonly BankBook[],
  loans: readonly BookLoan[],
  context: BankWriteContext,
): BookResult {
  // Two devices may have added the same title: each of the two books can still be changed.
  const isSameTitle = titleKey(entry.title) === titleKey(book.title);
  // With the title unchanged there is nothing to compare with, so no duplicate is found. With a
  // new title, all books but this one are searched.
  const others = isSameTitle ? [] : books.filter(({ book_id }) => book_id !== book.book_id);
  const errors = errorsOf(entry, others);
  const { out } = bookAvailability(book, loans);
  // Copies that are not a whole number get only the range error; 0 copies with 2 out gets both.
  if (Number.isInteger(entry.copies) && entry.copies < out) errors.push('COPIES_BELOW_OUT');
  if (errors.length > 0) return { ok: false, errors };
  // The old record comes first, so its id, story, retired mark and creation time survive; the
  // typed fields and the stamps replace theirs.
  return { ok: true, book: { ...book, ...tidied(entry), ...stampsOf(context) } };
}

export function setBookRetired(
  book: BankBook,
  retired: boolean,
  context: BankWriteContext,
): BankBook {
  return { ...book, retired, ...stampsOf(context) };
}

/**
 * A story gets no exemption from the checks: if a book in use already has its title, the result is
 * DUPLICATE_TITLE.
 */
export function bookFromStory(
  { story_id, title, reading_level }: Pick<StoryPack, 'story_id' | 'title' | 'reading_level'>,
  copies: number,
  books: readonly BankBook[],
  context: BankWriteContext,
): BookResult {
  const entry = { title, level_color: colourOfLevel(reading_level), copies };
  return createBankBook(entry, books, context, story_id);
}

function errorsOf({ title, copies }: BookEntry, others: readonly BankBook[]): BookError[] {
  const errors: BookError[] = [];
  const key = titleKey(title);
  if (key === '') errors.push('TITLE_REQUIRED');
  if (title.trim().length > MAX_TITLE_LENGTH) errors.push('TITLE_TOO_LONG');
  if (!isWholeNumber(copies, 1, MAX_COPIES)) errors.push('COPIES_RANGE');
  // A retired book does not hold its title. An empty title is reported as missing and not searched
  // for as well.
  const isTaken = key !== '' && others.some(book => !book.retired && titleKey(book.title) === key);
  if (isTaken) errors.push('DUPLICATE_TITLE');
  return errors;
}

function tidied({ title, level_color, copies }: BookEntry): BookEntry {
  return { title: tidyTitle(title), level_color, copies };
}

function tidyTitle(title: string): string {
  // NFC gives an accented letter one form, whether it was typed as one character or as a letter
  // with a mark; runs of white space become one space.
  return title.normalize('NFC').trim().replace(/\s+/g, ' ');
}

function titleKey(title: string): string {
  // For comparing only: ' the   GOAT' and 'The Goat' both become 'the goat'.
  return tidyTitle(title).toLowerCase();
}
