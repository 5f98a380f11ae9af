/*
 * Lends one book to one child. The choices are kept as ids in a draft, and each render looks them
 * up again among the current children and books, so a choice that has since gone counts as none.
 * Submitting passes the draft to bank.lend, which leads either to a note and an empty form or to a
 * refusal with the choices kept. The chosen child also decides which books are listed first.
 */
import { useSignal } from '@preact/signals';
import { localDate } from '../../base/dates.ts';
import type { LessonSlots } from '../../rules/course/calendar/lesson-sets.ts';
import { bookAvailability } from '../../rules/stories/bank/availability.ts';
import { type BankBook, BOOK_COLOURS, sortBankBooks } from '../../rules/stories/bank/bank-book.ts';
import { fitsFirst, fitsReader, type ReaderFilter } from '../../rules/stories/readable-after.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { SelectField, type SelectOption } from '../../ui/fields/SelectField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { readerFilterOf } from '../this-week.ts';
import { BankCard } from './BankCard.tsx';
import styles from './BookBank.module.css';
import type { Bank } from './use-bank.ts';

/**
 * An empty id means that nothing has been chosen yet, which matches the value of the first option
 * in each list.
 */
interface Typed {
  student_id: string;
  book_id: string;
  /** Null is today, also on a page that stays open for a week. */
  borrowed_on: string | null;
}

const BLANK: Typed = { student_id: '', book_id: '', borrowed_on: null };

export function LendCard({ bank, slots }: { bank: Bank; slots: LessonSlots }) {
  const draft = useKeptSignal('loan', BLANK);
  const news = useSignal<{ error?: string | null; note?: string }>({});
  const change = (changes: Partial<Typed>) => {
    draft.value = { ...draft.value, ...changes };
  };
  // The field shows this resolved date and bank.lend receives it, so the null of an untouched
  // draft goes no further.
  const borrowed_on = draft.value.borrowed_on ?? bank.today;
  // A draft that names a child who is no longer active finds nobody below: the list falls back to
  // "Choose a child…" and lending is refused.
  const children = bank.data.students.filter(({ active }) => active);
  const child = children.find(({ student_id }) => student_id === draft.value.student_id);
  const books = bookOptions(bank, child ? readerFilterOf(child, slots) : null);
  // The chosen book may have been taken out of the bank since.
  const bookId = books.find(({ value }) => value === draft.value.book_id)?.value ?? '';

  async function lend(event: Event) {
    event.preventDefault();
    // Only the child needs a check, because the Lend button is disabled while no book is chosen.
    // Setting the news also clears the message of the previous attempt.
    news.value = child ? {} : { error: 'Choose a child.' };
    if (!child) return;
    const { isSaved, refusal } = await bank.lend({ ...draft.value, borrowed_on });
    // The child and bookId belong to the render in which the form was submitted, so the note names
    // what was lent even if the choice has changed during the save.
    const note = `${bank.nameOf(child.student_id)} borrowed ${bank.titleOf(bookId)}.`;
    news.value = isSaved ? { note } : { error: refusal };
    if (isSaved) draft.value = BLANK;
  }

  return (
    <BankCard title="Lend a book" isBusy={bank.isBusy}>
      {books.length === 0 ? (
        <p class="muted">Add the books in the bank first (below).</p>
      ) : (
        <form class={styles.lend} onSubmit={lend}>
          <SelectField
            label="Child"
            value={child?.student_id ?? ''}
            options={[
              { value: '', label: 'Choose a child…' },
              ...children.map(({ student_id: value }) => ({ value, label: bank.nameOf(value) })),
            ]}
            onValue={student_id => change({ student_id })}
            data-testid="lend-child"
          />
          <SelectField
            label="Book"
            value={bookId}
            options={[{ value: '', label: 'Choose a book…' }, ...books]}
            onValue={book_id => change({ book_id })}
            data-testid="lend-book"
          />
          <TextField
            label="Date"
            type="date"
            igbo={false}
            max={localDate()}
            value={borrowed_on}
            onValue={typed => change({ borrowed_on: typed })}
          />
          <Button
            type="submit"
            variant="primary"
            disabled={bank.isBusy || bookId === ''}
            data-testid="lend"
          >
            Lend
          </Button>
        </form>
      )}
      {news.value.error && <Alert tone="alert">{news.value.error}</Alert>}
      <Notice text={news.value.note ?? null} data-testid="lent-note" />
    </BankCard>
  );
}

/** What the child can read now comes first. */
function bookOptions(
  { data, openLoans }: Bank,
  reader: ReaderFilter | null,
): SelectOption<string>[] {
  // False as long as no child is chosen, and for a book without a story_id, since there is no
  // story whose readability could be looked up.
  const canRead = ({ story_id }: BankBook) =>
    reader?.kind === 'TRACK' &&
    story_id !== null &&
    fitsReader(data.readable.get(story_id), reader);
  const inBank = sortBankBooks(data.books).filter(({ retired }) => !retired);
  // Books that the child can read move to the front: "A Goat", "Market Day" becomes "Market Day",
  // "A Goat" when only the second is readable.
  return fitsFirst(inBank, canRead).map(book => {
    const { available, copies } = bookAvailability(book, openLoans);
    // Two copies with none out read "2 of 2 in". With 0 available the label says "all out" and the
    // option is disabled, so the book stays visible but cannot be picked.
    const stock = available === 0 ? 'all out' : `${available} of ${copies} in`;
    const mark = canRead(book) ? ' · Can read now' : '';
    return {
      value: book.book_id,
      label: `${book.title} (${BOOK_COLOURS[book.level_color]}) · ${stock}${mark}`,
      disabled: available === 0,
      data: { 'data-can-read': String(canRead(book)) },
    };
  });
}
