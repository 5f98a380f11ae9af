/*
 * Checks the book bank from adding and changing titles, through lending and returning, to the
 * conflicts left by a merge. The functions get the id, time and device from a shared context and
 * return a record or error codes. The shared book has 2 copies, and `TWO_OUT` lends both of them.
 */
import { expect, test } from 'vitest';
import { aBankBook, aLoan } from '../../../testing/stories/book-bank.ts';
import { aStoryPack } from '../../../testing/stories/stories.ts';
import { bankChecks, bookAvailability } from './availability.ts';
import { sortBankBooks, storiesNotInBank } from './bank-book.ts';
import { bookFromStory, createBankBook, editBankBook } from './book-entry.ts';
import { loanOverview } from './book-loans.ts';
import { lendBook, returnLoan, undoReturn, voidLoan } from './lending.ts';

const CONTEXT = {
  id: 'new',
  cohort_id: 'club-1',
  now: '2026-03-14T10:00:00.000Z',
  device_id: 'here',
};
const TODAY = '2026-03-14';
const GOAT = aBankBook();
const TWO_OUT = [aLoan(), aLoan({ loan_id: 'loan-2', student_id: 'child-2' })];
const entry = (title: string, copies: number) => ({ title, copies, level_color: 'BLUE' }) as const;

test('books stand by level and title, the retired ones last', () => {
  const books = [
    aBankBook({ title: 'a' }),
    aBankBook({ title: 'B' }),
    aBankBook({ title: 'A', level_color: 'PURPLE' }),
    aBankBook({ title: 'A', retired: true }),
  ];
  // The input is reversed, so the order cannot come out right by luck. By code units 'B' would
  // stand before 'a'; the collator puts 'a' first.
  expect(sortBankBooks([...books].reverse())).toEqual(books);
});

test('a loan is returned once, on a possible day; what changes nothing gives the same record', () => {
  const [open, voided] = [aLoan(), aLoan({ voided: true, returned_on: TODAY })];
  expect(returnLoan(open, '2026-03-07', TODAY, CONTEXT)).toMatchObject({
    loan: { returned_on: '2026-03-07' },
  });
  // The loan began on 2026-03-07, so the sixth is before it, the fifteenth is after today, and an
  // empty text is no day. The day of lending itself is allowed.
  for (const day of ['2026-03-06', '2026-03-15', '']) {
    expect(returnLoan(open, day, TODAY, CONTEXT)).toEqual({ ok: false, error: 'BAD_DATE' });
  }
  expect(returnLoan(voided, TODAY, TODAY, CONTEXT)).toEqual({ ok: false, error: 'NOT_OUT' });
  // `toBe` checks for the same object, by which a caller can tell that there is nothing to store.
  expect(undoReturn(open, CONTEXT)).toBe(open);
  expect(undoReturn(voided, CONTEXT)).toBe(voided);
  expect(voidLoan(voided, CONTEXT)).toBe(voided);
});

// In the second row the title has 81 characters, one above the limit, because inner spaces count
// before they are folded. In the third, case and spacing differ, but the title still equals that
// of the shared book. Errors are listed together, in a fixed order.
test.each([
  [entry(' ', 0), ['TITLE_REQUIRED', 'COPIES_RANGE']],
  [entry(`a${' '.repeat(79)}b`, 2.5), ['TITLE_TOO_LONG', 'COPIES_RANGE']],
  [entry(' the   GOAT', 100), ['COPIES_RANGE', 'DUPLICATE_TITLE']],
])('%j is not added', (typed, errors) => {
  expect(createBankBook(typed, [GOAT], CONTEXT)).toEqual({ ok: false, errors });
});

test('a retired book frees its title, but not its story', () => {
  const retired = [aBankBook({ retired: true, story_id: 'market-day' })];
  // 99 is the highest number of copies allowed, and the title is stored without its extra spaces.
  expect(createBankBook(entry(' The   Goat ', 99), retired, CONTEXT)).toMatchObject({
    book: {
      book_id: 'new',
      title: 'The Goat',
      story_id: null,
      retired: false,
      updated_by_device: 'here',
    },
  });
  const other = aStoryPack({ story_id: 'other', reading_level: 3 });
  // The first story is left out although its book is retired.
  expect(storiesNotInBank([aStoryPack(), other], retired)).toEqual([other]);
  // Reading level 3 picks the third colour band, GREEN.
  expect(bookFromStory(other, 1, retired, CONTEXT)).toMatchObject({
    book: { story_id: 'other', level_color: 'GREEN' },
  });
});

test('a book keeps its own title, and at least as many copies as are out', () => {
  // Two copies are out, so 1 is refused and 2 is just enough. The unchanged title does not count
  // as a duplicate of itself.
  const edit = (copies: number) =>
    editBankBook(GOAT, entry('The Goat', copies), [GOAT], TWO_OUT, CONTEXT);
  expect(edit(1)).toEqual({ ok: false, errors: ['COPIES_BELOW_OUT'] });
  expect(edit(2)).toMatchObject({ book: { book_id: 'book-1', level_color: 'BLUE' } });
});

test('of two books with one title, each can be changed, but no third gets it', () => {
  const books = [
    GOAT,
    aBankBook({ book_id: 'book-2' }),
    aBankBook({ book_id: 'hen', title: 'Hen' }),
  ];
  // Books 0 and 1 already share the title and keep it; book 2 is 'Hen' and would be the third.
  const edit = (book: number) =>
    editBankBook(books[book]!, entry('The Goat', 3), books, [], CONTEXT);
  expect([0, 1].map(edit)).toMatchObject([{ book: { copies: 3 } }, { book: { copies: 3 } }]);
  expect(edit(2)).toEqual({ ok: false, errors: ['DUPLICATE_TITLE'] });
});

// Some rows break more than one rule and so fix the order of the checks: an unknown book is told
// before its bad day, and a child who already has the book is told so even though no copy is left
// either.
test.each([
  [{ book_id: 'gone', borrowed_on: '' }, 'UNKNOWN_BOOK'],
  [{ book_id: 'old' }, 'BOOK_RETIRED'],
  [{ borrowed_on: '2026-03-15' }, 'BAD_DATE'],
  [{ borrowed_on: '2026-02-30' }, 'BAD_DATE'],
  [{ student_id: 'child-2' }, 'ALREADY_BORROWED'],
  [{}, 'NO_COPY_LEFT'],
])('lending with %j is refused: %s', (changes, error) => {
  const request = {
    book_id: 'book-1',
    student_id: 'child-3',
    borrowed_on: TODAY,
    today: TODAY,
    ...changes,
  };
  const books = [GOAT, aBankBook({ book_id: 'old', retired: true })];
  expect(lendBook(books, TWO_OUT, request, CONTEXT)).toEqual({ ok: false, error });
});

test('returned and voided loans hold no copy', () => {
  // Neither loan is open, so both copies are free and the lending goes through.
  const loans = [aLoan({ returned_on: TODAY }), aLoan({ voided: true })];
  const request = { book_id: 'book-1', student_id: 'child-1', borrowed_on: TODAY, today: TODAY };
  expect(lendBook([GOAT], loans, request, CONTEXT)).toMatchObject({
    loan: { loan_id: 'new', returned_on: null },
  });
});

test('a loan is overdue from its fourteenth day', () => {
  const statusOn = (day: string) => loanOverview([aLoan()], day).out[0]?.status;
  // Lent on 7 March, the book has been out 13 days on the 20th and 14 on the 21st.
  expect(['2026-03-20', '2026-03-21'].map(statusOn)).toEqual(['OUT', 'OVERDUE']);
});

test('after a merge the later of two entries is the extra one', () => {
  // 'loan-0' has the lowest id but was made last, so the time decides and it is the extra one. The
  // returned loan is not counted, which leaves 3 out for 2 copies.
  const loans = [
    aLoan({ loan_id: 'loan-0', created_at: CONTEXT.now }),
    ...TWO_OUT,
    aLoan({ loan_id: 'back', returned_on: TODAY }),
  ];
  expect(bookAvailability(GOAT, loans)).toEqual({
    copies: 2,
    out: 3,
    available: 0,
    over_lent: true,
  });
  expect(bankChecks([GOAT], loans)).toEqual({
    over_lent_book_ids: ['book-1'],
    duplicate_loan_ids: ['loan-0'],
  });
});
