/*
 * Warns where loans and stock contradict each other: more copies out than the bank has, or one
 * loan written down twice. bankChecks reports ids, which are turned back into books and loans for
 * display, and the card is left out when both lists are empty. An extra loan can be voided with a
 * button, whereas an over-lent book only gets an instruction, because the books have to be counted
 * first.
 */
import { countText } from '../../base/figure-text.ts';
import { bankChecks, bookAvailability } from '../../rules/stories/bank/availability.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { BankCard } from './BankCard.tsx';
import styles from './BookBank.module.css';
import type { Bank } from './use-bank.ts';

export function BankChecksCard({ bank }: { bank: Bank }) {
  const { openLoans } = bank;
  const checks = bankChecks(bank.data.books, openLoans);
  // The assertion relies on each reported id belonging to a book that was passed to bankChecks
  // above.
  const overLent = checks.over_lent_book_ids.map(id => bank.bookOf(id)!);
  const duplicates = checks.duplicate_loan_ids.map(
    id => openLoans.find(loan => loan.loan_id === id)!,
  );
  if (overLent.length + duplicates.length === 0) return null;
  return (
    <BankCard
      title="Please check"
      isBusy={bank.isBusy}
      class={styles.checks}
      data-testid="book-checks"
    >
      <p>This can happen when two devices lent books on the same day and were then merged.</p>
      <ul class={styles.list}>
        {overLent.map(book => (
          <li key={book.book_id} class={styles.entry}>
            <p>
              {book.title}: {bookAvailability(book, openLoans).out} out, but the bank has{' '}
              {countText(book.copies, 'copy', 'copies')}. Count the books, then fix the number of
              copies or the loans.
            </p>
          </li>
        ))}
        {duplicates.map(loan => (
          <li key={loan.loan_id} class={styles.entry}>
            <p>
              {bank.nameOf(loan.student_id)} has {bank.titleOf(loan.book_id)} written down twice.{' '}
            </p>
            <Button disabled={bank.isBusy} onClick={() => bank.voidLoan(loan)}>
              Remove the extra entry
            </Button>
          </li>
        ))}
      </ul>
    </BankCard>
  );
}
