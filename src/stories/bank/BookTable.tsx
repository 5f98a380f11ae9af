/*
 * Lists the books of the bank, retired ones included, and opens an edit form across the row of one
 * book at a time. A kept signal holds that book together with the last refusal: Edit sets it, and
 * Cancel or a successful save clears it. The changes themselves go through the bank, whose busy
 * state disables the buttons that save.
 */
import { bookAvailability } from '../../rules/stories/bank/availability.ts';
import { type BankBook, sortBankBooks } from '../../rules/stories/bank/bank-book.ts';
import type { BookEntry } from '../../rules/stories/bank/book-entry.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { type Column, DataTable } from '../../ui/layout/DataTable.tsx';
import styles from './BookBank.module.css';
import { BookForm } from './BookForm.tsx';
import { ColourChip } from './ColourChip.tsx';
import type { Bank } from './use-bank.ts';

export function BookTable({ bank }: { bank: Bank }) {
  /** The book as it was when its form opened: reading the bank again must not undo the typing. */
  const editing = useKeptSignal<{ book: BankBook; error: string | null } | null>(
    'edited book',
    null,
  );
  const edited = editing.value;

  async function save(book: BankBook, entry: BookEntry) {
    const { isSaved, refusal } = await bank.editBook(book, entry);
    // During the save the form may have been cancelled or opened for another book, and a late
    // result must not touch that. A refusal keeps the same book object, so BookForm sees no new
    // start and the typing stays.
    if (editing.value?.book === book) editing.value = isSaved ? null : { book, error: refusal };
  }

  // Rows are matched by book_id, since reading the bank again may bring a new object for the same
  // book. The form keeps working from the one it was opened with.
  const form = ({ book_id }: BankBook) =>
    edited?.book.book_id === book_id && (
      <BookForm
        kind="edit"
        start={edited.book}
        error={edited.error}
        onSubmit={entry => save(edited.book, entry)}
      >
        <Button onClick={() => (editing.value = null)}>Cancel</Button>
        <Button type="submit" variant="primary" disabled={bank.isBusy}>
          Save
        </Button>
      </BookForm>
    );

  const action = (book: BankBook, verb: string, testid: string, onClick: () => void) => (
    <Button
      size="small"
      aria-label={`${verb}: ${book.title}`}
      disabled={bank.isBusy}
      data-testid={testid}
      onClick={onClick}
    >
      {verb}
    </Button>
  );

  const columns: Column<BankBook>[] = [
    {
      label: 'Title',
      cell: book => `${book.title}${book.retired ? ' · no longer lent' : ''}`,
      across: form,
    },
    { label: 'Level', cell: book => <ColourChip colour={book.level_color} /> },
    { label: 'Copies', numeric: true, cell: book => book.copies },
    {
      label: 'Out',
      numeric: true,
      // More can be out than the bank has: 1 copy with 3 open loans shows 3 and is marked as
      // over-lent.
      cell: book => {
        const { out, over_lent } = bookAvailability(book, bank.openLoans);
        return <span data-over={String(over_lent)}>{out}</span>;
      },
    },
    {
      label: <span class="visually-hidden">Change</span>,
      // Keying by retired replaces the buttons when a book is taken out or put back. The pressed
      // one is then gone from the page, so BankCard moves the focus to the section and not to a
      // button with the opposite effect.
      cell: book => (
        <div key={book.retired} class={`row ${styles.buttons}`}>
          {book.retired ? (
            action(book, 'Put back', 'book-put-back', () => bank.setRetired(book, false))
          ) : (
            <>
              {action(book, 'Edit', 'book-edit', () => (editing.value = { book, error: null }))}
              {action(book, 'Take out', 'book-take-out', () => bank.setRetired(book, true))}
            </>
          )}
        </div>
      ),
    },
  ];

  return (
    <DataTable
      label="Books in the bank"
      columns={columns}
      rows={sortBankBooks(bank.data.books)}
      rowKey={book => book.book_id}
      rowProps={book => ({ 'data-testid': 'bank-book', 'data-retired': String(book.retired) })}
    />
  );
}
