/*
 * Decides which loans are open and lists them for a given day. Status and days out are not stored
 * but computed from the loan's own days and the `today` passed in, so the same loan can be OUT in
 * one overview and OVERDUE in a later one. Voided loans are dropped before anything is counted.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { dayNumberOf } from '../../../base/dates.ts';

/**
 * Reached, not exceeded: 13 days is still OUT, 14 is OVERDUE.
 */
export const OVERDUE_AFTER_DAYS = 14;

/** One paper book lent to one child (table `bookLoans`). */
export interface BookLoan {
  loan_id: string;
  cohort_id: string;
  book_id: string;
  student_id: string;
  /**
   * Sorted as plain text, so the year must come first, then month and day, as in '2026-03-07'.
   */
  borrowed_on: string;
  /** Null while the book is out. */
  returned_on: string | null;
  /** Entered by mistake: counts nowhere. */
  voided: boolean;
  created_at: string;
  updated_at: string;
  updated_by_device: string;
}

export interface LoanEntry {
  loan: BookLoan;
  status: 'OUT' | 'OVERDUE' | 'RETURNED';
  /**
   * Grows with `today` while the book is out and stands still once it is returned.
   */
  days_out: number;
}

export interface LoanOverview {
  out: LoanEntry[];
  returned: LoanEntry[];
  overdue_count: number;
}

/** Only an open loan holds a copy. */
export function isOpenLoan({ voided, returned_on }: BookLoan): boolean {
  return !voided && returned_on === null;
}

/** The loans out, overdue ones first, and the returned ones, latest return first. */
export function loanOverview(loans: readonly BookLoan[], today: string): LoanOverview {
  const entries = loans.filter(loan => !loan.voided).map(loan => loanEntry(loan, today));
  const out = entries
    .filter(({ status }) => status !== 'RETURNED')
    .sort(
      (a, b) =>
        Number(b.status === 'OVERDUE') - Number(a.status === 'OVERDUE') ||
        compareCodeUnits(a.loan.borrowed_on, b.loan.borrowed_on) ||
        compareCodeUnits(a.loan.loan_id, b.loan.loan_id),
    );
  // These loans all have a return day; the `??` is there for the type. The loan id comes last, so
  // that equal days still give one fixed order.
  const returned = entries
    .filter(({ status }) => status === 'RETURNED')
    .sort(
      (a, b) =>
        compareCodeUnits(b.loan.returned_on ?? '', a.loan.returned_on ?? '') ||
        compareCodeUnits(b.loan.borrowed_on, a.loan.borrowed_on) ||
        compareCodeUnits(a.loan.loan_id, b.loan.loan_id),
    );
  const overdue_count = out.filter(({ status }) => status === 'OVERDUE').length;
  return { out, returned, overdue_count };
}

function loanEntry(loan: BookLoan, today: string): LoanEntry {
  const lastDay = dayNumberOf(loan.returned_on ?? today);
  // A borrowing day later than `today` gives 0 days, not a negative number.
  const days_out = Math.max(0, lastDay - dayNumberOf(loan.borrowed_on));
  if (loan.returned_on !== null) return { loan, status: 'RETURNED', days_out };
  return { loan, status: days_out >= OVERDUE_AFTER_DAYS ? 'OVERDUE' : 'OUT', days_out };
}
