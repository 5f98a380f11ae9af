/*
 * Builds the bank book and loan records that tests start from. Each builder lays the caller's
 * fields over fixed defaults, so a test names just what matters to it.
 */
import type { BankBook } from '../../rules/stories/bank/bank-book.ts';
import type { BookLoan } from '../../rules/stories/bank/book-loans.ts';

const CREATED = '2026-01-05T08:00:00.000Z';
/**
 * Spread before `fields`, so a test can still replace the club or the stamps.
 */
const OF_CLUB = {
  cohort_id: 'club-1',
  created_at: CREATED,
  updated_at: CREATED,
  updated_by_device: 'device-1',
};

export function aBankBook(fields: Partial<BankBook> = {}): BankBook {
  return {
    book_id: 'book-1',
    title: 'The Goat',
    level_color: 'RED',
    copies: 2,
    story_id: null,
    retired: false,
    ...OF_CLUB,
    ...fields,
  };
}

/** An open loan of `book-1` to `child-1`. */
export function aLoan(fields: Partial<BookLoan> = {}): BookLoan {
  return {
    loan_id: 'loan-1',
    book_id: 'book-1',
    student_id: 'child-1',
    borrowed_on: '2026-03-07',
    returned_on: null,
    voided: false,
    ...OF_CLUB,
    ...fields,
  };
}
