/*
 * Decides whether a book can be lent or brought back, and builds the resulting loan record without
 * saving it or altering the lists and records passed in. Lending and returning can be refused, so
 * they answer with either the loan or an error code; undoing a return and voiding give back a loan
 * directly. The write context supplies the stamps, spread last so that they win over fields copied
 * from the old loan.
 */
import { isCalendarDate } from '../../../base/dates.ts';
import { bookAvailability } from './availability.ts';
import type { BankBook } from './bank-book.ts';
import { type BankWriteContext, stampsOf } from './bank-context.ts';
import { type BookLoan, isOpenLoan } from './book-loans.ts';

export interface LendRequest extends Pick<BookLoan, 'book_id' | 'student_id' | 'borrowed_on'> {
  readonly today: string;
}

/**
 * The codes stand in the order in which `lendError` tests for them; the first that applies is the
 * one reported.
 */
export type LendError =
  'UNKNOWN_BOOK' | 'BOOK_RETIRED' | 'BAD_DATE' | 'ALREADY_BORROWED' | 'NO_COPY_LEFT';

export type LoanResult<Code> =
  { readonly ok: true; readonly loan: BookLoan } | { readonly ok: false; readonly error: Code };

export function lendBook(
  books: readonly BankBook[],
  loans: readonly BookLoan[],
  request: LendRequest,
  context: BankWriteContext,
): LoanResult<LendError> {
  const error = lendError(books, loans, request);
  if (error) return { ok: false, error };
  const loan = {
    loan_id: context.id,
    cohort_id: context.cohort_id,
    book_id: request.book_id,
    student_id: request.student_id,
    borrowed_on: request.borrowed_on,
    returned_on: null,
    voided: false,
    created_at: context.now,
    ...stampsOf(context),
  };
  return { ok: true, loan };
}

function lendError(
  books: readonly BankBook[],
  loans: readonly BookLoan[],
  { book_id, student_id, borrowed_on, today }: LendRequest,
): LendError | null {
  const book = books.find(candidate => candidate.book_id === book_id);
  if (!book) return 'UNKNOWN_BOOK';
  if (book.retired) return 'BOOK_RETIRED';
  // Dates are compared as text, which gives calendar order only for a fixed-width form with the
  // year first. Lending on `today` itself is allowed.
  if (!isCalendarDate(borrowed_on) || borrowed_on > today) return 'BAD_DATE';
  const isWithChild = (loan: BookLoan) =>
    isOpenLoan(loan) && loan.book_id === book_id && loan.student_id === student_id;
  // Tested before the copies are counted, so a child who holds the last copy gets this error and
  // not `NO_COPY_LEFT`.
  if (loans.some(isWithChild)) return 'ALREADY_BORROWED';
  return bookAvailability(book, loans).available === 0 ? 'NO_COPY_LEFT' : null;
}

export function returnLoan(
  loan: BookLoan,
  day: string,
  today: string,
  context: BankWriteContext,
): LoanResult<'NOT_OUT' | 'BAD_DATE'> {
  if (!isOpenLoan(loan)) return { ok: false, error: 'NOT_OUT' };
  // Both ends count: a book may come back on the day it was borrowed, and today at the latest.
  const isPossible = isCalendarDate(day) && day >= loan.borrowed_on && day <= today;
  if (!isPossible) return { ok: false, error: 'BAD_DATE' };
  return { ok: true, loan: { ...loan, returned_on: day, ...stampsOf(context) } };
}

/** The loan holds its copy again, even one that was lent on meanwhile: `bankChecks` then says so. */
export function undoReturn(loan: BookLoan, context: BankWriteContext): BookLoan {
  // With nothing to undo, the same object comes back with its old stamps.
  if (loan.voided || loan.returned_on === null) return loan;
  return { ...loan, returned_on: null, ...stampsOf(context) };
}

export function voidLoan(loan: BookLoan, context: BankWriteContext): BookLoan {
  return loan.voided ? loan : { ...loan, voided: true, ...stampsOf(context) };
}
