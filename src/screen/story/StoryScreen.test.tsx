import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { importStoryPack } from '../../data/stories/import-story-pack.ts';
import type { ScreenMessage } from '../../rules/screen/screen-message.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { saveStoryReview } from '../../stories/review/story-decisions.ts';
import { openProjector } from '../../testing/big-screen.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { aStoryFile } from '../../testing/stories/stories.ts';
import StoryScreen from './StoryScreen.tsx';

// This page follows any story that it hears of: on the real channel, also those of other tests.
const player = vi.hoisted(() => ({
  heard: [] as ScreenMessage[],
  // Does nothing until a mounted screen puts its listener here.
  post: (_: ScreenMessage) => {},
}));
// Vitest lifts this above the imports, which is why `player` comes from `vi.hoisted`. The rest of
// the module stays real.
vi.mock('../../shell/windows/screen-channel.ts', async original => ({
  ...(await original<object>()),
  postScreenMessage: (message: ScreenMessage) => player.heard.push(message),
  onScreenMessage: (listener: typeof player.post) => {
    player.post = listener;
    return () => {};
  },
}));

const ID = 'screen-story';
const AT = { kind: 'story', story_id: ID, stage: 'VIEW', anchors: [] } as const;
const shown = (testid: string) => page.getByTestId(testid);
/**
 * Needs the sign-in and the import first. It reads the pack afresh, so the decision is about what
 * the store holds now.
 */
const review = async (decision: 'APPROVED' | 'REJECTED') =>
  saveStoryReview(session.cohort!, (await getStore().getStoryMeta(ID))!.pack, decision, 'Checked.');

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  await importStoryPack(getStore(), aStoryFile({ story_id: ID }));
  await review('APPROVED');
  player.heard.length = 0;
});

afterEach(() => vi.restoreAllMocks());

async function show(query?: { id: string }) {
  // The route comes before the mount, as the screen reads its query while rendering.
  await openProjector('/screen/story', query);
  mount(<StoryScreen />);
}

test('it goes to the player’s story and page, echoes nothing, and tells only its own turns', async () => {
  await show();
  await expect.element(shown('story-choice')).toBeVisible();
  await expect.poll(() => player.heard).toEqual([{ kind: 'hello', screen: 'story' }]);
  // Drops the hello, so that the lists below hold only turns.
  player.heard.length = 0;
  player.post({ ...AT, page: 1 });
  await expect.element(shown('screen-story-page')).toHaveTextContent('Page 2 of');
  expect(player.heard).toEqual([]);

  // From page 1 the first key goes to page 0 and is sent. The second changes nothing, 3 opens the
  // questions and is sent, and the last key turns only the question, which stays in this window:
  // two messages for four keys.
  await userEvent.keyboard('{ArrowLeft}{ArrowLeft}3{ArrowRight}');
  await expect.element(shown('screen-story-question')).toBeVisible();
  expect(player.heard).toEqual([
    { ...AT, page: 0 },
    { ...AT, page: 0, stage: 'REVIEW' },
  ]);
  player.post({ ...AT, page: 99 });
  await expect.element(shown('screen-story-page')).toHaveTextContent('About this book');
});

test('a story that is rejected while it is shown leaves the screen', async () => {
  await show({ id: ID });
  await expect.element(shown('screen-story-preview')).toBeVisible();
  await review('REJECTED');
  await expect.element(shown('screen-story-not-approved')).toBeVisible();
  // `query()` doesn't wait, so the notice has to be awaited first.
  expect(shown('shell-next').query()).toBeNull();
});

test('stories that can’t be read end the loading with a sentence', async () => {
  // Set before the mount, which starts the reading of the list.
  vi.spyOn(getStore(), 'listStoryMeta').mockRejectedValue(new Error('No answer.'));
  await show({ id: ID });
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not load: No answer.');
});
