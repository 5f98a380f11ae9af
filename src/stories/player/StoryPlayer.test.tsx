/*
 * Plays the player against a real BroadcastChannel that takes the part of the big screen, with a
 * signed-in lead teacher and an imported story. What the player sends is gathered in one list, and
 * the tests compare that whole list, so a message too many fails them just as a missing one does.
 * Time moves only in the system date, by hand. Each test decides for itself when the story is
 * approved and when the window is mounted.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { importStoryPack } from '../../data/stories/import-story-pack.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import { openRoute } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { SCREEN_CHANNEL } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { press, says } from '../../testing/on-screen.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { aStoryFile } from '../../testing/stories/stories.ts';
import { saveStoryReview } from '../review/story-decisions.ts';
import { StoryPlayer } from './StoryPlayer.tsx';

const ID = 'player-story';

/**
 * Read back from the store after the import, since approvals and rejections are saved for this
 * pack.
 */
let pack: StoryPack;
let bigScreen: BroadcastChannel;
/** What the player has sent, as `stage page anchors`. */
let sent: string[];

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  await importStoryPack(getStore(), aStoryFile({ story_id: ID }));
  pack = (await getStore().getStoryMeta(ID))!.pack;
  sent = [];
  bigScreen = new BroadcastChannel(SCREEN_CHANNEL);
  bigScreen.onmessage = ({ data }) => {
    // Other stories and messages without a story are left out. VIEW at page 1 with one anchor
    // becomes "VIEW 1 ARTICLE".
    if (data.story_id === ID) sent.push([data.stage, data.page, ...data.anchors].join(' '));
  };
  // Only Date is faked. The reading's interval and the polling of the assertions run on real
  // timers, so a jump in time shows at the next real tick.
  vi.useFakeTimers({ toFake: ['Date'] });
  await arriveAt('/story', { id: ID });
});

afterEach(() => {
  // An open channel would go on pushing into the list that the next test uses.
  bigScreen.close();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Takes the player off the page while the session is locked and mounts it anew after the PIN,
 * which is what the tests about locking need.
 */
const Window = () => (session.status === 'unlocked' ? <StoryPlayer /> : <p>Locked</p>);
const approve = () => saveStoryReview(session.cohort!, pack, 'APPROVED');
/**
 * Focus and Enter in place of a click, so the step is taken as a keyboard user would take it.
 */
const pressByKey = async (testid: string) => {
  (page.getByTestId(testid).element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
};
const wait = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000);
const project = (stage: string, page: number, fields = {}) =>
  bigScreen.postMessage({ kind: 'story', story_id: ID, stage, page, anchors: [], ...fields });

/** Resolves once this window has been handed everything that the big screen sent before. */
function heard(): Promise<void> {
  // A channel object does not receive its own posts, so the end mark needs a second listener. It
  // is opened before the mark is sent, or it could miss it.
  const witness = new BroadcastChannel(SCREEN_CHANNEL);
  bigScreen.postMessage({ kind: 'end-of-test-messages' });
  return new Promise(resolve => {
    witness.onmessage = ({ data }) => {
      if (data.kind !== 'end-of-test-messages') return;
      witness.close();
      resolve();
    };
  });
}

test('only an approved story is shown and sent, and a rejection takes it away at once', async () => {
  mount(<Window />);
  await expect.element(page.getByRole('link', { name: 'Review it now' })).toBeVisible();
  // This hello comes before the approval and must go unanswered: the first entry in the list is
  // the one that the approval brings.
  bigScreen.postMessage({ kind: 'hello', screen: 'story' });
  await heard();
  await approve();
  await says('igbo-placeholder', 'Igbo prompt to be written');
  await says('player-readable', 'Not yet decodable');
  await expect.poll(() => sent).toEqual(['PREVIEW 0']);

  await saveStoryReview(session.cohort!, pack, 'REJECTED', 'Too sad.');
  await says('player-not-approved', 'This story has not been approved for class yet.');
  openRoute('/story', { id: 'nothing' });
  await expect.element(page.getByRole('heading', { name: 'Story not found' })).toBeVisible();
});

test('a story that can’t be read is not said to be missing', async () => {
  // The failure is provoked on purpose, so its report is kept out of the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(getStore(), 'listStoryImages').mockRejectedValueOnce(new Error('The disk is gone.'));
  mount(<Window />);
  await expect.element(page.getByText('Could not read the story: The disk is gone.')).toBeVisible();
  await expect.element(page.getByText('Story not found')).not.toBeInTheDocument();
});

test('the class goes through the three stages, and no clock starts twice', async () => {
  await approve();
  mount(<Window />);
  await says('stage-clock', '3:00 left of 3 minutes (a guide only).');
  // In PREVIEW the arrow must turn nothing: the reading later opens at page 1.
  await userEvent.keyboard('{ArrowRight}');
  // The preview has 180 seconds, so 181 put the clock one second over.
  wait(181);
  await says('stage-clock', '+0:01 over the suggested time');

  await pressByKey('stage-next');
  await says('page-number', 'Page 1 of 2');
  await expect.element(page.getByTestId('page-previous')).toBeDisabled();
  // Past -ed goes on, a / the joins it, then Past -ed goes off again. That leaves one hint, and
  // three different lists of anchors for the big screen.
  await press(/^Past -ed\s\(3\)/);
  await press(/^a \/ the/);
  await press(/^Past -ed/);
  await says('anchor-hint', 'a / the: Tap the table');
  // Two pages have three places, 0 to 2, the last being the book facts. The third press finds no
  // further place, and so sends nothing.
  await userEvent.keyboard('{ArrowRight}{ArrowRight}{ArrowRight}');
  await says('page-number', 'About this book');
  await expect.element(page.getByTestId('page-next')).toBeDisabled();
  await press('30-second whisper to your partner');
  await says('whisper-clock', '30 s');

  // 300 of the 720 seconds of VIEW pass. The visit to REVIEW must not start its clock again, so
  // 7:00 are left on the way back. The whisper has long run out by then.
  wait(300);
  await pressByKey('stage-next');
  await says('review-question', 'Say together: “The dogs barked.”');
  await userEvent.keyboard('{ArrowLeft}');
  await pressByKey('stage-back');
  await says('stage-clock', '7:00 left of 12 minutes');
  await says('whisper-clock', "Time's up — back to the book.");
  await expect
    .poll(() => sent)
    .toEqual([
      'PREVIEW 0',
      'VIEW 0',
      'VIEW 0 PAST_TENSE',
      'VIEW 0 PAST_TENSE ARTICLE',
      'VIEW 0 ARTICLE',
      'VIEW 1 ARTICLE',
      'VIEW 2 ARTICLE',
      'REVIEW 2 ARTICLE',
      'VIEW 2 ARTICLE',
    ]);
});

test('the player follows the big screen without an echo, and answers its hello', async () => {
  await approve();
  mount(<Window />);
  await expect.poll(() => sent).toEqual(['PREVIEW 0']);
  // The player follows this without sending it back. "VIEW 1 ARTICLE" is in the list because the
  // story hello further down asks for the present place; the hello for the timer gets no answer.
  project('VIEW', 1, { anchors: ['ARTICLE'] });
  project('REVIEW', 0, { story_id: 'another' });
  bigScreen.postMessage({ kind: 'hello', screen: 'timer' });
  bigScreen.postMessage({ kind: 'hello', screen: 'story' });
  // Page 99 is held to 2, the place after the last page. That differs from what was received, so
  // the player sends its own place as a correction.
  project('VIEW', 99);
  await says('page-number', 'About this book');
  await expect.poll(() => sent).toEqual(['PREVIEW 0', 'VIEW 1 ARTICLE', 'VIEW 2']);
});

test('a lock loses neither the page nor the clock; opening the story afresh starts at the cover', async () => {
  await approve();
  const { teacher_id } = session.teacher!;
  mount(<Window />);
  await expect.poll(() => sent).toEqual(['PREVIEW 0']);
  project('VIEW', 0);
  await says('page-number', 'Page 1 of 2');

  await session.lock();
  await expect.element(page.getByText('Locked')).toBeVisible();
  // Ten minutes behind the lock leave 2:00 of the 12, so the clock must have gone on. The page
  // sent meanwhile is heard too, but nothing is posted for it, neither while locked nor after the
  // PIN.
  wait(600);
  project('VIEW', 1);
  await heard();
  await session.unlock(teacher_id, TEST_PIN);
  await says('page-number', 'Page 2 of 2');
  await says('stage-clock', '2:00 left of 12 minutes');
  await pressByKey('stage-next');
  await expect.poll(() => sent).toEqual(['PREVIEW 0', 'REVIEW 1']);

  await session.lock();
  await expect.element(page.getByText('Locked')).toBeVisible();
  // Going to another address while locked gives up the waiting reading, so the same story starts
  // at its cover again.
  await arriveAt('/help');
  await arriveAt('/story', { id: ID });
  await session.unlock(teacher_id, TEST_PIN);
  await expect.poll(() => sent).toEqual(['PREVIEW 0', 'REVIEW 1', 'PREVIEW 0']);
});

test('on a small phone the book comes before the adult’s tools', async () => {
  await page.viewport(360, 640);
  await approve();
  mount(<Window />);
  await expect.element(page.getByTestId('stage-next')).toBeVisible();
  await pressByKey('stage-next');
  // Compares places on the page and not in the markup, where the tools come first.
  const top = (text: string) => page.getByText(text).element().getBoundingClientRect().top;
  await expect.element(page.getByTestId('page-number')).toBeVisible();
  expect(top('Next page')).toBeLessThan(top('Read three times'));
});
