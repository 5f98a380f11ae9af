/*
 * Browser tests that mount the stories page over the app's store and check what a lead teacher and
 * a teacher see on it. Each test signs in, puts in the records it needs and then opens the shelf,
 * in that order, because the page reads the club from the session and its filters from the
 * address.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { localDate, nowIso } from '../../base/dates.ts';
import { changeStoryReviews } from '../../data/stories/club-reviews.ts';
import { importStoryPack } from '../../data/stories/import-story-pack.ts';
import { setStoryReview } from '../../rules/stories/story-reviews.ts';
import { addressParams, openRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { aStoryFile } from '../../testing/stories/stories.ts';
import { Stories } from './Stories.tsx';

const byId = (testid: string) => page.getByTestId(testid);
/**
 * Reads the cards as they stand at the moment of the call, without waiting. After a change it has
 * to be polled; a bare call holds only once an awaited check has shown that the page has settled.
 */
const titles = () =>
  byId('shelf-card')
    .elements()
    .map(card => card.querySelector('h3')?.textContent);

/**
 * Imports a one-page story and reviews it at once: with a note it is rejected, without one
 * approved. The id is the title in lower case, so “Wolf” becomes “wolf”, and two titles that
 * differ only in case would share an id.
 */
async function addReviewed(title: string, text_en: string, note?: string) {
  const file = aStoryFile({
    story_id: title.toLowerCase(),
    title,
    pages: [{ image: null, text_en }],
  });
  const added = await importStoryPack(getStore(), file);
  // A refused import comes back as a result, so it is thrown here with its reasons; otherwise the
  // test would fail later on a missing card.
  if (!added.ok) throw new Error(added.errors.join());
  await changeStoryReviews(session.cohort!, reviews =>
    setStoryReview(reviews, added.pack, note ? 'REJECTED' : 'APPROVED', 'T1', nowIso(), note),
  );
}

async function openShelf(query: Record<string, string> = {}) {
  // A test may have written the club straight to the store, so the session takes it up before the
  // page is mounted.
  await session.refreshCohort();
  openRoute('/stories', query);
  // The page reads its filters from the router on its first render, so the route must have arrived
  // by then. Without filters the expected text still ends in a question mark: “/stories?”.
  await expect
    .poll(() => `${router.path}?${router.query}`)
    .toBe(`/stories?${new URLSearchParams(query)}`);
  mount(<Stories />);
}

test('the shelf holds approved stories only, 24 to a page, and a filter starts at page 1', async () => {
  await signInAs('LEAD_TEACHER');
  // Numbers 10 to 34 give 25 approved stories, one more than a page holds, and all have two
  // digits, so order by text and by number agree.
  for (let n = 10; n < 35; n++) await addReviewed(`Zebu-${n}`, 'A goat.');
  await addReviewed('Wolf', 'A wolf.', 'Too dark.');
  await openShelf();
  const shelf = byId('story-shelf');
  await shelf.getByTestId('pager-next').click();
  await expect
    .element(shelf.getByTestId('pager-range'))
    .toHaveTextContent('25–25 of 25 · Page 2 of 2');
  expect(titles()).toEqual(['Zebu-34']);
  await byId('story-search').fill('ZEBU');
  await expect.element(shelf.getByTestId('pager-range')).toHaveTextContent('1–24 of 25');
  await expect.element(byId('review-none')).toHaveTextContent('No story matches.');

  // The shelf still has 25 approved stories, so the message must be that none matches, not that
  // the shelf is empty.
  await byId('story-search').fill('wolf');
  await expect.element(byId('shelf-none-match')).toBeVisible();
  await page.getByRole('button', { name: 'Rejected (1)' }).click();
  await expect
    .element(byId('review-row'))
    .toHaveTextContent(/added on this device.*Why: Too dark\./);
  await expect
    .element(page.getByRole('link', { name: 'Review Wolf again' }))
    .toHaveAttribute('href', '#/story/review?id=wolf');
});

test('a child or a track narrows the shelf to what can be decoded, and the address keeps it', async () => {
  await signInAs('TEACHER');
  await getStore().cohorts.put(aClub({ start_date: localDate() }));
  await getStore().students.put(aChild());
  await addReviewed('Easy', 'Sit, sit. It sat.');
  await addReviewed('Hard', 'Extraordinary neighbours whisper.');
  await openShelf({ reader: 'child-1', track: 'ADV', lesson: 'L11' });
  await expect.element(byId('reader-note')).toHaveTextContent('No level yet');
  expect(titles()).toEqual(['Easy', 'Hard']);

  await byId('story-after-track').selectOptions('Fundamental 2');
  await expect.poll(titles).toEqual(['Easy']);
  await expect.element(byId('shelf-readable')).toHaveTextContent(/^Readable after SA-F1-L/);
  // Setting a parameter keeps its place, so the order stays reader, track, lesson. L11 stays
  // because a lesson already in the address goes before the lesson of the week.
  expect(String(addressParams())).toBe('reader=child-1&track=B2&lesson=L11');
  await byId('story-clear').click();
  await expect.poll(titles).toEqual(['Easy', 'Hard']);
  expect(String(addressParams())).toBe('');
});

test('a teacher sees neither the review list nor the ways of adding', async () => {
  await signInAs('TEACHER');
  await openShelf();
  await expect
    .element(byId('library-counts'))
    .toHaveTextContent('8 stories · 8 not reviewed · 0 on the class shelf');
  await expect
    .element(byId('shelf-empty'))
    .toHaveTextContent('No stories on the shelf yet. A lead teacher checks');
  // These queries answer at once, so they come after the awaited checks: before the page is drawn,
  // null would prove nothing.
  expect([byId('story-review-list').query(), byId('add-books').query()]).toEqual([null, null]);
});
