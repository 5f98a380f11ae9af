/*
 * Draws the two loan lists of the book bank, one for books still out and one for books that came
 * back. The caller hands over finished loan entries, and each row turns the ids in its loan into a
 * child's name and a book title through `bank`. The row buttons pass that same loan back to an
 * action of `bank`, and they are disabled while `bank.isBusy`. Headings count the whole list,
 * while the rows drawn are cut to a number from `useGrowingCount`, so a heading can be ahead of
 * its rows.
 */
import { useSignal } from '@preact/signals';
import { formatDate } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import {
  type LoanEntry,
  type LoanOverview,
  OVERDUE_AFTER_DAYS,
} from '../../rules/stories/bank/book-loans.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { useGrowingCount } from '../../ui/use-growing-count.ts';
import { BankCard } from './BankCard.tsx';
import styles from './BookBank.module.css';
import { ColourChip } from './ColourChip.tsx';
import type { Bank } from './use-bank.ts';

/**
 * With 10 returned loans there is no toggle; the eleventh brings it up. The list is cut from the
 * front, so the caller's order decides which loans count as the latest.
 */
const LATEST_RETURNS = 10;

export function LoansOut({
  bank,
  overview: { out, overdue_count },
}: {
  bank: Bank;
  overview: LoanOverview;
}) {
  // Only the slice of rows below uses this; the title and the empty check go by `out.length`, so
  // they do not depend on how much is drawn.
  const drawn = useGrowingCount(out.length, '');
  const title = (
    <>
      Out now ({out.length})
      {overdue_count > 0 && <span class={styles.warning}> · {overdue_count} overdue</span>}
    </>
  );
  return (
    <BankCard title={title} isBusy={bank.isBusy}>
      {out.length === 0 ? (
        <p class="muted" data-testid="out-empty">
          Every book is back in the bank.
        </p>
      ) : (
        <>
          <p class="muted">
            Overdue: out for {OVERDUE_AFTER_DAYS} days or more. Ask kindly; never in front of the
            class.
          </p>
          <ul class={styles.list} aria-label="Books out now">
            {out.slice(0, drawn).map(entry => (
              <LoanOut key={entry.loan.loan_id} bank={bank} entry={entry} />
            ))}
          </ul>
        </>
      )}
    </BankCard>
  );
}

function LoanOut({ bank, entry: { loan, status, days_out } }: { bank: Bank; entry: LoanEntry }) {
  // Both lookups give a fallback sentence for an unknown id, so a loan whose child or book is not
  // on this device still gets a row and working buttons.
  const [name, title] = [bank.nameOf(loan.student_id), bank.titleOf(loan.book_id)];
  // Undefined when the book is not found or has no level colour; the chip is then left out.
  const colour = bank.bookOf(loan.book_id)?.level_color;
  const isOverdue = status === 'OVERDUE';
  return (
    <li class={styles.entry} data-testid="loan-out" data-overdue={String(isOverdue)}>
      <div>
        <b>{name}</b>
        <p class="row">
          {title} {colour && <ColourChip colour={colour} />}
        </p>
        <p class="muted small">
          Borrowed {formatDate(loan.borrowed_on)} · {countText(days_out, 'day')}{' '}
          {isOverdue && <span class={styles.warning}>⚠ Overdue</span>}
        </p>
      </div>
      <div class="row">
        <Button
          variant="primary"
          aria-label={`Returned: ${title} from ${name}`}
          disabled={bank.isBusy}
          onClick={() => bank.takeBack(loan)}
        >
          Returned
        </Button>
        <Button
          variant="quiet"
          size="small"
          aria-label={`Entered by mistake: ${title} for ${name}`}
          disabled={bank.isBusy}
          onClick={() => bank.voidLoan(loan)}
        >
          Entered by mistake
        </Button>
      </div>
    </li>
  );
}

export function LoansReturned({ bank, entries }: { bank: Bank; entries: readonly LoanEntry[] }) {
  const showsAll = useSignal(false);
  // With 25 entries this is 10, and 25 after "Show all". With 4 entries it stays 10, which is
  // harmless because `slice` stops at the end of the list.
  const wanted = showsAll.value ? entries.length : LATEST_RETURNS;
  // The cap keeps the shorter list at 10 rows even if the hook still gives a higher count after
  // "Show fewer". The second argument changes with the toggle.
  const drawn = Math.min(wanted, useGrowingCount(wanted, String(showsAll.value)));
  const toggle = entries.length > LATEST_RETURNS && (
    <Button size="small" onClick={() => (showsAll.value = !showsAll.value)}>
      {showsAll.value ? 'Show fewer' : `Show all ${entries.length}`}
    </Button>
  );
  return (
    <BankCard title={`Returned (${entries.length})`} actions={toggle} isBusy={bank.isBusy}>
      {entries.length === 0 ? (
        <p class="muted">Nothing returned yet.</p>
      ) : (
        <ul class={styles.list} aria-label="Returned books">
          {entries.slice(0, drawn).map(entry => (
            <LoanReturned key={entry.loan.loan_id} bank={bank} entry={entry} />
          ))}
        </ul>
      )}
    </BankCard>
  );
}

/**
 * Takes only loans that have come back: `returned_on` is asserted to be present when the line with
 * the dates is drawn.
 */
function LoanReturned({ bank, entry: { loan } }: { bank: Bank; entry: LoanEntry }) {
  const [name, title] = [bank.nameOf(loan.student_id), bank.titleOf(loan.book_id)];
  return (
    <li class={styles.entry} data-testid="loan-returned">
      <div>
        <p>
          <b>{name}</b> · {title}
        </p>
        <p class="muted small">
          Borrowed {formatDate(loan.borrowed_on)} · returned {formatDate(loan.returned_on!)}
        </p>
      </div>
      <Button
        icon="undo"
        aria-label={`Undo: ${title} from ${name} is not back`}
        disabled={bank.isBusy}
        onClick={() => bank.undoReturn(loan)}
      >
        Undo
      </Button>
    </li>
  );
}
