/*
 * Puts functions on the page's global object that fill the story shelf and the book bank and make
 * a book file. A script outside the page calls them by name through `page.evaluate`, on a device
 * that already has a club. Each filler ends by making the open page read again: the shelf through
 * `refreshCohort`, the bank through a focus event.
 */
import { localDate, nowIso } from '../../src/base/dates.ts';
import { BUNDLED_STORIES } from '../../src/content/stories/bundled-stories.ts';
import { changeStoryReviews } from '../../src/data/stories/club-reviews.ts';
import { setStoryReview } from '../../src/rules/stories/story-reviews.ts';
import { session } from '../../src/shell/session/session.ts';
import { getStore } from '../../src/store/store.ts';
import { aBankBook, aLoan } from '../../src/testing/stories/book-bank.ts';
import { anEpub, GOAT_PAGES } from '../../src/testing/stories/book-files.ts';

async function fillShelf(): Promise<void> {
  // The first three bundled stories are left as they are, so of five the fourth and the fifth
  // would be approved.
  for (const { pack } of BUNDLED_STORIES.slice(3)) {
    await changeStoryReviews(session.cohort!, reviews =>
      setStoryReview(reviews, pack, 'APPROVED', 'T1', nowIso()),
    );
  }
  await session.refreshCohort();
}

/** With an overdue loan, a returned one, and one that two devices entered. */
async function fillBookBank(): Promise<void> {
  const { bankBooks, bookLoans } = getStore();
  const today = localDate();
  await bankBooks.put(aBankBook());
  await bankBooks.put(
    aBankBook({ book_id: 'b', title: 'Ọkụkọ and the Long Way Home', level_color: 'YELLOW' }),
  );
  await bankBooks.put(
    aBankBook({ book_id: 'c', title: 'Rain', level_color: 'BLUE', retired: true }),
  );
  await bookLoans.put(aLoan({ student_id: 'child-001', borrowed_on: '2026-11-28' }));
  for (const loan_id of ['a', 'b']) {
    await bookLoans.put(aLoan({ loan_id, student_id: 'child-002', borrowed_on: today }));
  }
  await bookLoans.put(
    aLoan({ loan_id: 'c', book_id: 'b', student_id: 'child-003', returned_on: today }),
  );
  dispatchEvent(new Event('focus'));
}

/**
 * Spread into a plain array of numbers, which survives the way from the page to Node.
 */
const bookWithoutCredits = () => [...anEpub({ pages: GOAT_PAGES })];

Object.assign(globalThis, { bookWithoutCredits, fillBookBank, fillShelf });
