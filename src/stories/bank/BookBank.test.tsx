/*
 * Runs the whole book bank page in a browser against the store, from adding a book to lending it,
 * taking it back and retiring it. Several tests write to the store directly while the page is
 * open, which stands for another device or window, and then check that the page neither overwrites
 * that change nor acts on its outdated view. Headings with counts serve as the signal that a save
 * has reached the screen, so later steps wait for them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate, nowIso } from '../../base/dates.ts';
import { changeStoryReviews } from '../../data/stories/club-reviews.ts';
import { importStoryPack } from '../../data/stories/import-story-pack.ts';
import { setStoryReview } from '../../rules/stories/story-reviews.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { daysAgo } from '../../testing/days.ts';
import { mount } from '../../testing/mount.tsx';
import { press } from '../../testing/on-screen.ts';
import { secondClickOn } from '../../testing/second-click.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { aBankBook, aLoan } from '../../testing/stories/book-bank.ts';
import { aStoryFile } from '../../testing/stories/stories.ts';
import { BookBank } from './BookBank.tsx';

const byId = (testid: string) => page.getByTestId(testid);
const heading = (name: string) =>
  expect.element(page.getByRole('heading', { name, exact: true })).toBeVisible();
/**
 * slice(1) drops the "Choose a book…" entry, which leaves the labels of the books in the order
 * shown.
 */
const bookChoices = () =>
  [...(byId('lend-book').element() as HTMLSelectElement).options].slice(1).map(({ text }) => text);

beforeEach(async () => {
  await signInAs('TEACHER');
  await getStore().students.put(aChild({ current_level: 'L3', current_group: 'ODUM_B' }));
});
// Removes the spy on bookLoans.put, so that it cannot affect a later test.
afterEach(() => vi.restoreAllMocks());

test('a paper book is added, lent, returned and taken out', async () => {
  mount(<BookBank />);
  await press('Add book');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Write the title.');
  // The stray spaces check that the title is tidied on saving: the option chosen below reads "The
  // Goat".
  await byId('book-add-title').fill(' The  Goat');
  await byId('book-add-blue').click();
  await press('Add book');
  // The title empties only after a successful save, so this also waits until the book can be lent.
  await expect.element(byId('book-add-title')).toHaveValue('');
  await byId('lend-book').selectOptions('The Goat (Blue) · 1 of 1 in');
  await press('Lend');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Choose a child.');
  await byId('lend-child').selectOptions('Ada');
  await press('Lend');
  await expect.element(byId('lent-note')).toHaveTextContent('Ada borrowed The Goat.');
  expect(bookChoices()).toEqual(['The Goat (Blue) · all out']);

  // Just the next put fails. The first press therefore reports the full storage and leaves the
  // loan out, and the second press returns the book.
  vi.spyOn(getStore().bookLoans, 'put').mockRejectedValueOnce(
    new DOMException('', 'QuotaExceededError'),
  );
  await press('Returned: The Goat from Ada');
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: This device’s storage is full.');
  await heading('Out now (1)');
  await press('Returned: The Goat from Ada');
  await heading('Returned (1)');
  // An array given to toMatchObject must match in length too, so this also proves that the failed
  // attempt left no second loan.
  expect(await getStore().bookLoans.query({ cohort_id: 'club-1' })).toMatchObject([
    { student_id: 'child-1', returned_on: localDate() },
  ]);
  // A retired book keeps its row in the table, but the heading does not count it, hence 0.
  await press('Take out: The Goat');
  await heading('Books in the bank (0)');
  await expect.element(byId('bank-book')).toHaveTextContent('The Goat · no longer lent');
});

test('a double press on "Add book" does not ask for the title of the book it has just added', async () => {
  mount(<BookBank />);
  await byId('book-add-title').fill('The Goat');
  await press('Add book');
  await expect.element(byId('book-add-title')).toHaveValue('');
  // The first press has already emptied the title. A second click that went through would submit
  // the blank form and raise "Write the title."
  secondClickOn(byId('book-add'));
  // query() looks once without waiting, so the button has to be enabled again before the absence
  // of an alert means anything.
  await expect.element(byId('book-add')).toBeEnabled();
  expect(page.getByRole('alert').query()).toBeNull();
});

test('what a merge left is put right, and what another device changed meanwhile stays', async () => {
  const store = getStore();
  // One copy with three open loans raises both warnings: 3 are out against 1 in stock, and two of
  // the loans are Ada's for the same book.
  await store.bankBooks.put(aBankBook({ copies: 1 }));
  await store.bookLoans.put(aLoan({ borrowed_on: daysAgo(14) }));
  await store.bookLoans.put(aLoan({ loan_id: 'loan-2', borrowed_on: daysAgo(1) }));
  const other = await store.bookLoans.put(
    aLoan({ loan_id: 'loan-3', student_id: 'gone', borrowed_on: daysAgo(1) }),
  );
  mount(<BookBank />);
  await heading('Out now (3) · 1 overdue');
  await expect
    .element(byId('book-checks'))
    .toHaveTextContent(
      /The Goat: 3 out, but the bank has 1 copy\..*Ada has The Goat written down twice\./,
    );
  await press('Remove the extra entry');
  // One loan is still overdue, which shows that the entry from 14 days ago was kept and the newer
  // one removed.
  await heading('Out now (2) · 1 overdue');
  await press('Edit: The Goat');
  await press('Save');
  // Two loans are still open and the form says 1 copy, so even an unchanged entry is refused.
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('More copies than that are out now.');
  await byId('book-edit-copies').fill('2');
  // The book is renamed in the store while its form is open. Saving must change the copies without
  // bringing back the old title, which the label "Returned: Old Goat" confirms further down.
  const book = await store.bankBooks.get('book-1');
  await store.bankBooks.put({ ...book!, title: 'Old Goat' });
  await press('Save');
  await expect.element(byId('book-checks')).not.toBeInTheDocument();

  // The page still shows this loan when it is voided in the store. Pressing its button must not
  // revive it, so it leaves the open loans without joining the returned ones.
  await store.bookLoans.put({ ...other, voided: true });
  await press('Returned: Old Goat from A child no longer on this device');
  await heading('Out now (1) · 1 overdue');
  await heading('Returned (0)');
});

test('two windows that lend the only copy at the same moment lend it once', async () => {
  const store = getStore();
  await store.bankBooks.put(aBankBook({ copies: 1 }));
  mount(<BookBank />);
  await byId('lend-child').selectOptions('Ada');
  await byId('lend-book').selectOptions('The Goat (Red) · 1 of 1 in');
  // While this callback holds the turn, the save started by the page has to wait, and the other
  // loan is stored first. The page must then notice that the copy it showed as in is gone.
  await store.inTurn(async () => {
    await press('Lend');
    await expect.element(byId('lend')).toBeDisabled();
    await store.bookLoans.put(aLoan({ student_id: 'obi', borrowed_on: daysAgo(0) }));
  });
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('All copies of this book are out.');
  await heading('Out now (1)');
  expect(await store.bookLoans.list()).toHaveLength(1);
});

test('a book that another device lent “tomorrow” can come back today', async () => {
  await getStore().bankBooks.put(aBankBook());
  // daysAgo(-1) is tomorrow. The time out is shown as 0 days, not -1, and a return dated before
  // the lending is accepted.
  await getStore().bookLoans.put(aLoan({ borrowed_on: daysAgo(-1) }));
  mount(<BookBank />);
  await expect.element(byId('loan-out')).toHaveTextContent('· 0 days');
  await press('Returned: The Goat from Ada');
  await heading('Returned (1)');
});

test('a printed story that the child can decode this week is offered first', async () => {
  const store = getStore();
  const club = await store.cohorts.put(aClub({ start_date: daysAgo(70) }));
  await store.bankBooks.put(aBankBook({ title: 'A Goat' }));
  const added = await importStoryPack(
    store,
    aStoryFile({ pages: [{ image: null, text_en: 'It sat.' }] }),
  );
  if (!added.ok) throw new Error(added.errors.join());
  await changeStoryReviews(club, () => setStoryReview({}, added.pack, 'APPROVED', 'T1', nowIso()));
  // The page loads the bank with the club held by the session, so that club is refreshed after the
  // approval is stored and before the page is mounted.
  await session.refreshCohort();
  mount(<BookBank />);
  await press('Add: Market Day');
  await expect
    .element(page.getByText('Every reviewed story is already in the bank.'))
    .toBeVisible();
  // With no child chosen, "A Goat" stands before "Market Day". Choosing Ada turns them round,
  // because a book she can read moves to the front.
  expect(bookChoices()).toEqual(['A Goat (Red) · 2 of 2 in', 'Market Day (Red) · 1 of 1 in']);
  await byId('lend-child').selectOptions('Ada');
  await expect
    .poll(bookChoices)
    .toEqual(['Market Day (Red) · 1 of 1 in · Can read now', 'A Goat (Red) · 2 of 2 in']);
});
