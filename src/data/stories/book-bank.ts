import { nowIso } from '../../base/dates.ts';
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
import { changeRecord } from '../../store/change-record.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { type ReadableAnswers, readableAfterFor } from './readable-cache.ts';
import { listStoryPacks } from './story-library.ts';

export interface BookBankData {
  readonly books: readonly BankBook[];
  readonly loans: readonly BookLoan[];
  /** By name. */
  readonly students: readonly Student[];
  /** The approved stories. */
  readonly shelf: readonly StoryPack[];
  /** Of the stories on the shelf and those that books were printed from. */
  readonly readable: ReadableAnswers;
}

export async function loadBookBank({ cohort_id, config }: Cohort): Promise<BookBankData> {
  const store = getStore();
  const [{ bankBooks: books, bookLoans: loans, ...club }, stories] = await Promise.all([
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
  const students = withGroupsOfToday(club.students, club.teams).sort(byChildName);
  return { books, loans, students, shelf, readable };
}

export async function bankWriteContext(clubId: string): Promise<BankWriteContext> {
  return { id: newId(), cohort_id: clubId, now: nowIso(), device_id: await getStore().deviceId() };
}

/* Each write gives back the bank with the stored record in it. */

export async function addBankBook(bank: BookBankData, book: BankBook): Promise<BookBankData> {
  return { ...bank, books: [...bank.books, await getStore().bankBooks.put(book)] };
}

export async function addLoan(bank: BookBankData, loan: BookLoan): Promise<BookBankData> {
  return { ...bank, loans: [...bank.loans, await getStore().bookLoans.put(loan)] };
}

export async function changeBankBook(
  bank: BookBankData,
  id: string,
  change: (stored: BankBook) => BankBook,
): Promise<BookBankData> {
  const stored = await changeRecord(getStore(), 'bankBooks', id, change);
  return {
    ...bank,
    books: bank.books.flatMap(book => (book.book_id === id ? (stored ?? []) : book)),
  };
}

/** As it is stored now: a loan that another window voided must not come back as returned. */
export async function changeLoan(
  bank: BookBankData,
  id: string,
  change: (stored: BookLoan) => BookLoan,
): Promise<BookBankData> {
  const stored = await changeRecord(getStore(), 'bookLoans', id, change);
  return {
    ...bank,
    loans: bank.loans.flatMap(loan => (loan.loan_id === id ? (stored ?? []) : loan)),
  };
}
