/*
 * Drives the review page in a browser, from an imported story file to the stored decision and the
 * activity log. The tests begin with `openReview` and then mostly act by keyboard through `press`.
 * They check what the page shows as well as what the store, the session and the log hold. Failures
 * and slow saves are staged with spies on the store and the session.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { formatDate, nowIso } from '../../base/dates.ts';
import { BUNDLED_STORIES } from '../../content/stories/bundled-stories.ts';
import { importStoryPack } from '../../data/stories/import-story-pack.ts';
import type { StaffRole } from '../../rules/model/club-constants.ts';
import { storyReviewStatus } from '../../rules/stories/story-reviews.ts';
import { mergeCohort } from '../../rules/sync/merge/merge-cohort.ts';
import { openRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { aSession } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { aStoryFile, aStoryPack } from '../../testing/stories/stories.ts';
import { StoryReviewPage } from './StoryReviewPage.tsx';
import { deleteStory } from './story-decisions.ts';

// The spies sit on objects that the app code shares, such as `session`; one left in place would
// change the tests that follow.
afterEach(() => vi.restoreAllMocks());

/**
 * The address is set before mounting, because the page finds its story there. Waiting for the
 * status line makes sure that the story is open before a test goes on. `fields` replaces parts of
 * the story file.
 */
async function openReview(role: StaffRole, fields: object = {}) {
  await signInAs(role);
  await importStoryPack(getStore(), aStoryFile(fields));
  await arriveAt('/story/review', { id: 'market-day' });
  const host = mount(<StoryReviewPage />);
  await expect.element(status()).toHaveTextContent('Not reviewed yet — not on the class shelf.');
  return host;
}

const status = () => page.getByTestId('review-status');
/**
 * `exact` matters here: “Reject” would otherwise also match “Reject this story”, and “Delete this
 * story” would match “Yes, delete this story”.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
/** By keyboard: two clicks at one spot in a row would be a double click. */
async function press(name: string) {
  // A disabled button takes no focus, so Enter would go to whichever element had it before.
  await expect.element(button(name)).toBeEnabled();
  (button(name).element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
}
/**
 * Sorted, so that the checks do not depend on the order of the log. An entry without a decision
 * ends in a space, as in `STORY_DELETE market-day `.
 */
const logged = async () =>
  (await getStore().auditLog())
    .filter(({ action }) => action.startsWith('STORY'))
    .map(({ action, target_id, details }) => `${action} ${target_id} ${details['decision'] ?? ''}`)
    .sort();

test('the reviewer reads every text that children would get, the Igbo ones too', async () => {
  const { preview_stage, review_stage } = aStoryPack();
  const host = await openReview('LEAD_TEACHER', {
    pages: [
      { image: 'p01.png', text_en: '' },
      { image: null, text_en: 'One\n<b>two</b>' },
    ],
    preview_stage: {
      ...preview_stage,
      igbo_background_prompts: ['Gịnị ka ị hụrụ?'],
      preteach_vocab: [{ en: 'dog', igbo_gloss: 'nkịta', gesture_cue: 'Bark.' }],
    },
    review_stage: {
      ...review_stage,
      questions: [{ ...review_stage.questions[0], igbo_support_prompt: 'Onye gbọrọ ụja?' }],
    },
  });
  // The matches come in document order: prompts, key words, questions. The first one is the whole
  // list of prompts, whose text equals its single entry; a second prompt would run into it.
  const igbo = [...host.querySelectorAll('[lang=ig]')].map(element => element.textContent);
  expect(igbo).toEqual(['Gịnị ka ị hụrụ?', 'nkịta', 'Onye gbọrọ ụja?']);
  // `innerText` follows the drawn lines, so this also proves that the line break inside the second
  // page's words is kept and that its `<b>` stays visible as text.
  const pages = page.getByTestId('review-page').elements() as HTMLElement[];
  // biome-ignore lint/performance/useDomNodeTextContent: the lines as they are drawn are meant.
  expect(pages.map(item => item.innerText.split(/\n+/))).toEqual([
    ['Cover'],
    ['Page 1', '(No words on this page.)'],
    ['(No picture on this page.)', 'Page 2', 'One', '<b>two</b>'],
  ]);
  // The grammar rows say this when the pack names no anchors at all, once for each category.
  expect(page.getByText('found automatically').elements()).toHaveLength(4);
  await expect
    .element(page.getByRole('link', { name: 'https://example.org/market-day' }))
    .toBeVisible();
});

test('a rejection needs a reason, and neither a double press nor an older phone takes it back', async () => {
  await openReview('LEAD_TEACHER');
  // The story is an imported one, so it is the role that keeps the card away.
  expect(page.getByTestId('story-delete').query()).toBeNull();
  // The club is renamed in the store behind the session's back. The approval has to build on the
  // stored record, not on the copy that the page was drawn from, or the new name would be lost.
  const shownClub = session.cohort!;
  await getStore().cohorts.put({ ...shownClub, name: 'Renamed elsewhere' });
  await press('Approve for class');
  const today = formatDate(nowIso().slice(0, 10));
  await expect.element(status()).toHaveTextContent(`Approved for class by A1 on ${today}.`);
  await expect.element(page.getByRole('link', { name: 'Read it with the class →' })).toBeVisible();
  expect(session.cohort?.name).toBe('Renamed elsewhere');
  // Another device's copy from the moment after the approval, dated far ahead of the rejection to
  // come. The merge below must still yield `REJECTED`, so the later date of the whole record may
  // not decide about a single review.
  const phone = { ...session.cohort!, updated_at: '2099-01-01T00:00:00.000Z' };

  await press('Reject');
  // Typed wherever “Reject” left the focus. A reason made of blanks has to be refused like an
  // empty one.
  await userEvent.keyboard('  ');
  await press('Reject this story');
  await expect.element(page.getByRole('alert')).toHaveTextContent(/^Write one sentence about why/);
  await page.getByRole('textbox').fill('  The dogs frighten them. ');
  await press('Reject this story');
  await expect
    .element(status())
    .toHaveTextContent(/^Rejected by A1 on .+ Why: The dogs frighten them\.$/);
  // Waits until a stray press could count, then sends Enter without choosing a button, as a double
  // press would. The log further down holds one approval and one rejection, so this Enter decided
  // nothing.
  await expect.element(button('Approve for class')).toBeEnabled();
  await userEvent.keyboard('{Enter}');

  const { pack } = (await getStore().getStoryMeta('market-day'))!;
  const merged = mergeCohort(session.cohort!, phone);
  expect(storyReviewStatus(pack, merged.config.story_reviews)).toBe('REJECTED');
  expect(await logged()).toEqual([
    'STORY_REVIEW market-day APPROVED',
    'STORY_REVIEW market-day REJECTED',
  ]);
});

test('whoever rejects or deletes a book hears for which session it is planned', async () => {
  await openReview('ADMIN');
  const book = { src: 'LIBRARY', story_id: 'market-day' } as const;
  const club_plan = aPlan([aBlock('storytelling', { content: { book } })]);
  // One past day and two coming ones, out of order: the sentence must leave out 2020-01-04 and
  // name 2099-01-03 before 2099-01-10.
  const planned = ['2020-01-04', '2099-01-10', '2099-01-03'].map(session_date =>
    aSession({ class_session_id: session_date, session_date, club_plan }),
  );
  // The page is already mounted, so it has to read the sessions again; the focus event prompts
  // that.
  await getStore().classSessions.putMany(planned);
  // As the planner does from another window.
  dispatchEvent(new Event('focus'));
  const days = page.getByText('planned for Sat 3 Jan 2099 and Sat 10 Jan 2099.');
  await press('Reject');
  await expect.element(days).toBeVisible();
  // The sentence must be gone before the deletion is asked for, or the last check could be met by
  // the one from the rejection.
  await press('Cancel');
  await expect.element(days).not.toBeInTheDocument();
  await press('Delete this story');
  await expect.element(days).toBeVisible();
});

test('a save or a deletion that fails says so and can be tried again', async () => {
  await openReview('ADMIN');
  // Fails one write only; the next press reaches the real store, which is what trying again needs.
  vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new DOMException('', 'QuotaExceededError'));
  await press('Approve for class');
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: This device’s storage is full.');
  // A failed save must not leave the page showing a decision that was never stored.
  await expect.element(status()).toHaveAttribute('data-status', 'UNREVIEWED');
  await press('Approve for class');
  await expect.element(status()).toHaveAttribute('data-status', 'APPROVED');

  vi.spyOn(getStore(), 'deleteStoryPack').mockRejectedValueOnce(new Error('The disk is gone.'));
  await press('Delete this story');
  await press('Yes, delete this story');
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not delete: The disk is gone.');
  await press('Yes, delete this story');
  await expect.poll(() => router.path).toBe('/stories');
  expect(await getStore().listStoryMeta()).toEqual([]);
  // A built-in story is refused with `false`. The next check also shows that the refusal is not
  // logged, and that the failed approval and the failed deletion left no entries either.
  expect(await deleteStory(BUNDLED_STORIES[0]!.pack)).toBe(false);
  expect(await logged()).toEqual(['STORY_DELETE market-day ', 'STORY_REVIEW market-day APPROVED']);

  // The review stayed with the club.
  await importStoryPack(getStore(), aStoryFile());
  // The page mounted by `openReview` is still there after the jump to the list, so a change of
  // address is enough to show the story again.
  openRoute('/story/review', { id: 'market-day' });
  await expect.element(status()).toHaveAttribute('data-status', 'APPROVED');
});

test('the end of a slow approval leaves the keyboard on the link to the reading', async () => {
  await openReview('LEAD_TEACHER');
  let endSave = () => {};
  const slowDisk = new Promise<void>(resolve => (endSave = resolve));
  const { refreshCohort } = session;
  vi.spyOn(session, 'refreshCohort').mockImplementation(() => refreshCohort().then(() => slowDisk));
  await press('Approve for class');
  const link = page.getByRole('link', { name: 'Read it with the class →' });
  await expect.element(link).toBeVisible();
  (link.element() as HTMLElement).focus();
  endSave();
  await expect.element(button('Reject')).toBeEnabled();
  // The button works again by now, and its return must not pull the focus off the link.
  expect(document.activeElement).toBe(link.element());
});

test('a title that names a level is said to stay off the big screen', async () => {
  await openReview('LEAD_TEACHER', { title: 'F1 readers: the goat' });
  await expect
    .element(page.getByTestId('review-title'))
    .toHaveTextContent(/^"F1" cannot .* \(no levels\)\. The class reads “Picture book”\.$/);
});
