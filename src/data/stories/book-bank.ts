import { localDate, nowIso } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import { byChildName } from '../../rules/model/child-names.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import type { BankBook } from '../../rules/stories/bank/bank-book.ts';
import type { BankWriteContext } from '../../rules/stories/bank/bank-context.ts';
import type { BookLoan } from '../../rules/stories/bank/book-loans.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import { approvedStories } from '../../rules/stories/story-reviews.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { type ReadableAnswers, readableAfterFor } from './readable-cache.ts';
import { listStoryPacks } from './story-library.ts';

export interface BookBankData {
  readonly books: readonly BankBook[];
  readonly loans: readonly BookLoan[];
  readonly today: string;
  /** By name. */
  readonly students: readonly Student[];
  /** The approved stories. */
  readonly shelf: readonly StoryPack[];
  /** Of the stories on the shelf and those that books were printed from. */
  readonly readable: ReadableAnswers;
}

export async function loadBookBank(club: Cohort): Promise<BookBankData> {
  const store = getStore();
  const { cohort_id, config } = club;
  const [{ bankBooks: books, bookLoans: loans, ...lists }, stories] = await Promise.all([
    loadClub(cohort_id, ['bankBooks', 'bookLoans', 'students', 'teams']),
    listStoryPacks(store),
  ]);
  const packs = stories.map(({ pack }) => pack);
  const shelf = approvedStories(packs, config.story_reviews);
  const wanted = new Set([...shelf, ...books].map(({ story_id }) => story_id));
  const readable = await readableAfterFor(
    store,
    stories.filter(({ pack }) => wanted.has(pack.story_id)),
  );
  const students = withGroupsOfToday(lists.students, lists.teams).sort(byChildName);
  return { books, loans, today: localDate(), students, shelf, readable };
}

/**
 * Runs a change on the books and loans as they are stored now, while no other window changes them: the last copy of a
 * book must not go to two children.
 */
export function changeBank<T>(
  shown: BookBankData,
  cohort_id: string,
  change: (bank: BookBankData, context: BankWriteContext) => Promise<T>,
): Promise<T> {
  const store = getStore();
  return store.inTurn(async () => {
    const { bankBooks: books, bookLoans: loans } = await loadClub(cohort_id, [
      'bankBooks',
      'bookLoans',
    ]);
    const device_id = await store.deviceId();
    return change({ ...shown, books, loans }, { id: newId(), cohort_id, now: nowIso(), device_id });
  });
}

/* Both give back the bank with the stored record in it. A record that has not changed is not written. */

export async function storeBook(bank: BookBankData, book: BankBook): Promise<BookBankData> {
  if (bank.books.includes(book)) return bank;
  const stored = await getStore().bankBooks.put(book);
  const others = bank.books.filter(({ book_id }) => book_id !== book.book_id);
  return { ...bank, books: [...others, stored] };
}

export async function storeLoan(bank: BookBankData, loan: BookLoan): Promise<BookBankData> {
  if (bank.loans.includes(loan)) return bank;
  const stored = await getStore().bookLoans.put(loan);
  const others = bank.loans.filter(({ loan_id }) => loan_id !== loan.loan_id);
  return { ...bank, loans: [...others, stored] };
}
