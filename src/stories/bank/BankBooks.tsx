/*
 * Shows the stock of the bank on one card: its books in a table, a form for adding a paper book,
 * and the reviewed stories that can still be added. Both ways of adding go through the bank that
 * is passed in and share one error signal, which the paper-book form displays. The form is cleared
 * by handing it a new start entry, while the table and the story offers are worked out from
 * bank.data on each render.
 */
import { useSignal } from '@preact/signals';
import { colourOfLevel, storiesNotInBank } from '../../rules/stories/bank/bank-book.ts';
import type { BookEntry } from '../../rules/stories/bank/book-entry.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { BankCard } from './BankCard.tsx';
import styles from './BookBank.module.css';
import { BookForm } from './BookForm.tsx';
import { BookTable } from './BookTable.tsx';
import { ColourChip } from './ColourChip.tsx';
import type { Bank } from './use-bank.ts';

export function BankBooks({ bank }: { bank: Bank }) {
  const { books } = bank.data;
  // BookForm starts afresh when this object is replaced by another, so it must keep its identity
  // until a book has been saved.
  const blank = useSignal<BookEntry>({ title: '', level_color: 'RED', copies: 1 });
  const error = useSignal<string | null>(null);

  async function addBook(entry: BookEntry) {
    error.value = null;
    const { isSaved, refusal } = await bank.addBook(entry);
    error.value = refusal;
    // After a refusal the start entry is left alone, and with it the typed fields. After saving 3
    // blue copies of "The Goat", the next start is an empty title, BLUE and 1 copy.
    if (!isSaved) return;
    // The level stays: books are entered pile by pile.
    blank.value = { ...entry, title: '', copies: 1 };
  }

  async function addStory(story: StoryPack) {
    error.value = null;
    // A refused story is reported in the same signal as a refused paper book, so its message
    // appears in the form above the shelf.
    error.value = (await bank.addStory(story)).refusal;
  }

  return (
    <BankCard
      title={`Books in the bank (${books.filter(book => !book.retired).length})`}
      isBusy={bank.isBusy}
    >
      {books.length > 0 && <BookTable bank={bank} />}
      <div class={styles.part}>
        <h3>Add a paper book</h3>
        <BookForm kind="add" start={blank.value} error={error.value} onSubmit={addBook}>
          <Button type="submit" variant="primary" disabled={bank.isBusy} data-testid="book-add">
            Add book
          </Button>
        </BookForm>
      </div>
      <div class={styles.part}>
        <h3>From the story shelf</h3>
        <ShelfOffers bank={bank} onAdd={addStory} />
      </div>
    </BankCard>
  );
}

function ShelfOffers({ bank, onAdd }: { bank: Bank; onAdd: (story: StoryPack) => void }) {
  const { shelf, books } = bank.data;
  const stories = storiesNotInBank(shelf, books);
  // An empty shelf also leaves nothing to offer, so it is tested first; otherwise it would be
  // reported as if every story were in the bank.
  if (shelf.length === 0) {
    return (
      <p class="muted">
        No reviewed stories yet. Stories approved under Teach › Stories show up here.
      </p>
    );
  }
  if (stories.length === 0)
    return <p class="muted">Every reviewed story is already in the bank.</p>;
  return (
    <>
      <p class="muted">
        Printed one of the reviewed stories? Add it with one copy, then change the number if you
        have more.
      </p>
      <ul class={styles.list}>
        {stories.map(story => (
          <li key={story.story_id} class={styles.entry}>
            <p class="row">
              {story.title} <ColourChip colour={colourOfLevel(story.reading_level)} />
            </p>
            <Button
              icon="plus"
              aria-label={`Add: ${story.title}`}
              disabled={bank.isBusy}
              onClick={() => onAdd(story)}
            >
              Add
            </Button>
          </li>
        ))}
      </ul>
    </>
  );
}
