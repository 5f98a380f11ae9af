/*
 * Derives from the loans how many copies of a book are out, and finds books and loans that
 * conflict. No count is stored, so the numbers follow from whatever loans are passed in.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import type { BankBook } from './bank-book.ts';
import { type BookLoan, isOpenLoan } from './book-loans.ts';

export interface BookAvailability {
  readonly copies: number;
  readonly out: number;
  readonly available: number;
  readonly over_lent: boolean;
}

/** What two devices that lent on the same day can leave behind when they are merged. */
export interface BankChecks {
  readonly over_lent_book_ids: string[];
  /** Every open loan of a book to a child but the first. */
  readonly duplicate_loan_ids: string[];
}

export function bookAvailability(
  { book_id, copies }: BankBook,
  loans: readonly BookLoan[],
): BookAvailability {
  const out = loans.filter(loan => loan.book_id === book_id && isOpenLoan(loan)).length;
  // With 2 copies and 3 open loans, `available` is 0 and not -1; only `over_lent` tells of the
  // excess.
  return { copies, out, available: Math.max(0, copies - out), over_lent: out > copies };
}

export function bankChecks(books: readonly BankBook[], loans: readonly BookLoan[]): BankChecks {
  // The id settles equal times, so the same loans give the same duplicates in whatever order they
  // arrive.
  const open = loans
    .filter(isOpenLoan)
    .sort(
      (a, b) =>
        compareCodeUnits(a.created_at, b.created_at) || compareCodeUnits(a.loan_id, b.loan_id),
    );
  const seen = new Set<string>();
  const duplicates: string[] = [];
  for (const { loan_id, student_id, book_id } of open) {
    // The pair is written as JSON so that two different pairs of ids cannot run together into one
    // key.
    const pair = JSON.stringify([student_id, book_id]);
    if (seen.has(pair)) duplicates.push(loan_id);
    seen.add(pair);
  }
  const overLent = books.filter(book => bookAvailability(book, open).over_lent);
  return {
    over_lent_book_ids: overLent.map(book => book.book_id).sort(compareCodeUnits),
    duplicate_loan_ids: duplicates.sort(compareCodeUnits),
  };
}
