/*
 * Joins the stored book bank to the page: lookups for drawing, and actions that save. Lookups are
 * built from `data`, but each action works on the `bank` that `changeBank` hands to its callback,
 * so the rules judge what is stored at that moment. An action runs through `attempt`, which passes
 * it to `run`, `records.change` and `changeBank` in turn. The callback gives either the bank after
 * saving or a list of refusal codes, and `attempt` turns the codes into sentences for the form.
 */
import { useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import {
  type BookBankData,
  changeBank,
  storeBook,
  storeLoan,
} from '../../data/stories/book-bank.ts';
import { namesById } from '../../rules/model/child-names.ts';
import type { BankBook } from '../../rules/stories/bank/bank-book.ts';
import type { BankWriteContext } from '../../rules/stories/bank/bank-context.ts';
import {
  type BookEntry,
  type BookError,
  type BookResult,
  bookFromStory,
  createBankBook,
  editBankBook,
  MAX_COPIES,
  MAX_TITLE_LENGTH,
  setBookRetired,
} from '../../rules/stories/bank/book-entry.ts';
import { type BookLoan, isOpenLoan } from '../../rules/stories/bank/book-loans.ts';
import {
  type LendError,
  type LendRequest,
  lendBook,
  returnLoan,
  undoReturn,
  voidLoan,
} from '../../rules/stories/bank/lending.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import type { PageRecords } from '../../shell/use-records.ts';
import { useAction } from '../../ui/use-action.ts';

/**
 * Keyed by both unions of codes, so a new code in the rules does not compile until it has a
 * sentence here.
 */
const SENTENCES: Record<BookError | LendError, string> = {
  TITLE_REQUIRED: 'Write the title.',
  TITLE_TOO_LONG: `The title can be at most ${MAX_TITLE_LENGTH} characters.`,
  COPIES_RANGE: `Copies: a whole number from 1 to ${MAX_COPIES}.`,
  DUPLICATE_TITLE: 'There is already a book with this title. Change its number of copies instead.',
  COPIES_BELOW_OUT: 'More copies than that are out now. Mark them as returned first.',
  UNKNOWN_BOOK: 'Choose a book.',
  BOOK_RETIRED: 'This book is no longer in the bank.',
  BAD_DATE: 'The date cannot be after today.',
  ALREADY_BORROWED: 'This child already has this book and has not returned it.',
  NO_COPY_LEFT:
    'All copies of this book are out. Mark one as returned first, or change the number of copies.',
};

/** `refusal` is for the form that asked; it is null when the store failed, which the page says. */
export interface Attempt {
  /**
   * Also true when the book or loan was no longer in the bank and the change gave the bank back
   * untouched.
   */
  readonly isSaved: boolean;
  readonly refusal: string | null;
}

/** Gives the bank as it is after saving, or the codes of a refusal. */
type Change = (
  bank: BookBankData,
  context: BankWriteContext,
) => Promise<BookBankData> | readonly (BookError | LendError)[];

/**
 * Taken from what the hook returns, so an action added or renamed there reaches the components'
 * props by itself.
 */
export type Bank = ReturnType<typeof useBank>;

/** Only what was typed: another window or device may have changed the rest since the form opened. */
function withEdits(stored: BankBook, opened: BankBook, edited: BankBook): BankBook {
  // Compares what the form gave with what it opened with, not with what is stored. If the form
  // changed copies from 2 to 3 while another device changed the title, only the copies are carried
  // over and the new title stays.
  const changed = Object.entries(edited).filter(
    ([field, value]) => value !== opened[field as keyof BankBook],
  );
  return { ...stored, ...Object.fromEntries(changed) };
}

/**
 * Applies a change to the book as it is stored now, found by its id, and not to the copy the page
 * holds. A book that is gone writes nothing.
 */
async function onStored(
  bank: BookBankData,
  { book_id }: BankBook,
  change: (stored: BankBook) => BankBook,
): Promise<BookBankData> {
  const stored = bank.books.find(book => book.book_id === book_id);
  return stored ? storeBook(bank, change(stored)) : bank;
}

/** What the book bank's sections show, and what their buttons do, one at a time. */
export function useBank(clubId: string, records: PageRecords<BookBankData>, data: BookBankData) {
  const { today } = data;
  const { run, isBusy, failure } = useAction();
  // These three are rebuilt only when their own array in `data` is replaced, not at each drawing.
  const names = useMemo(() => namesById(data.students), [data.students]);
  const books = useMemo(() => new Map(data.books.map(book => [book.book_id, book])), [data.books]);
  const openLoans = useMemo(() => data.loans.filter(isOpenLoan), [data.loans]);

  // Runs one change and tells the form how it ended. The callback sets `outcome` from inside,
  // because the value that travels back through `changeBank` is the bank and has no room for a
  // refusal.
  async function attempt(change: Change): Promise<Attempt> {
    // The answer for a failed store: if the change throws, nothing below replaces it.
    let outcome: Attempt = { isSaved: false, refusal: null };
    await run('save', () =>
      records.change(shown =>
        changeBank(shown, clubId, async (bank, context) => {
          const changed = await change(bank, context);
          // A bank has `books` and an array of codes does not, which tells the two results apart.
          const isSaved = 'books' in changed;
          // Several codes become one text: TITLE_REQUIRED and COPIES_RANGE together give "Write
          // the title." followed by the sentence about copies.
          outcome = {
            isSaved,
            refusal: isSaved ? null : changed.map(code => SENTENCES[code]).join(' '),
          };
          // After a refusal `changeBank` gets back the very bank it handed in, so there is nothing
          // new to show.
          return isSaved ? changed : bank;
        }),
      ),
    );
    return outcome;
  }

  const add = (bank: BookBankData, made: BookResult) =>
    made.ok ? storeBook(bank, made.book) : made.errors;
  // Turns a rule for one loan into a button action. The loan from the button serves only for its
  // id; the rule gets the stored loan, which may have changed since the row was drawn.
  const onLoan =
    (change: (loan: BookLoan, context: BankWriteContext) => BookLoan) => (loan: BookLoan) =>
      attempt(async (bank, context) => {
        const stored = bank.loans.find(({ loan_id }) => loan_id === loan.loan_id);
        return stored ? storeLoan(bank, change(stored, context)) : bank;
      });

  return {
    data,
    openLoans,
    today,
    isBusy,
    failure,
    bookOf: (id: string) => books.get(id),
    titleOf: (id: string) => books.get(id)?.title ?? 'A book not on this device',
    nameOf: (id: string) => names.get(id) ?? 'A child no longer on this device',

    lend: (request: Omit<LendRequest, 'today'>) =>
      attempt((bank, context) => {
        // The date is read when the loan is saved, and the request type leaves `today` out, so a
        // form cannot supply its own.
        const lent = lendBook(bank.books, bank.loans, { ...request, today: localDate() }, context);
        return lent.ok ? storeLoan(bank, lent.loan) : [lent.error];
      }),
    takeBack: onLoan((loan, context) => {
      // Two devices may not agree on the date: the book can come back all the same.
      const isLentAhead = loan.borrowed_on > today;
      // If the loan says the 5th and this device says the 4th, the book is returned on the 5th, so
      // a return is never dated before its loan.
      const day = isLentAhead ? loan.borrowed_on : today;
      const returned = returnLoan(loan, day, day, context);
      return returned.ok ? returned.loan : loan;
    }),
    undoReturn: onLoan(undoReturn),
    voidLoan: onLoan(voidLoan),

    addBook: (entry: BookEntry) =>
      attempt((bank, context) => add(bank, createBankBook(entry, bank.books, context))),
    addStory: (story: StoryPack) =>
      attempt((bank, context) => add(bank, bookFromStory(story, 1, bank.books, context))),
    editBook: (book: BankBook, entry: BookEntry) =>
      attempt((bank, context) => {
        // Checked against the current books and loans, so a title or a loan added since the form
        // opened counts. Only then are the edited fields laid over the stored book.
        const edited = editBankBook(book, entry, bank.books, bank.loans, context);
        if (!edited.ok) return edited.errors;
        return onStored(bank, book, stored => withEdits(stored, book, edited.book));
      }),
    setRetired: (book: BankBook, retired: boolean) =>
      attempt((bank, context) =>
        onStored(bank, book, stored => setBookRetired(stored, retired, context)),
      ),
  };
}
