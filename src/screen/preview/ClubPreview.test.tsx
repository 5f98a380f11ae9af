/*
 * Walks through the club preview in a real browser: each test sets an address, mounts the preview,
 * sends keys or clicks, and reads the outcome from test ids and data attributes. Most keys are
 * plain events on the window, followed by one animation frame, so that the page can be drawn again
 * before it is read. The code of the later slots is fetched once beforehand; otherwise an
 * attribute could be read while the loading notice still stands there.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { SPIN_MS } from '../../rules/course/games/club-game/board-layout.ts';
import { bingoBoard } from '../../rules/course/games/club-game/club-game-cards.ts';
import { gameSeed } from '../../rules/course/games/game-tally.ts';
import { screenOf } from '../../rules/course/lesson/lesson-script.ts';
import { lessonCode } from '../../rules/model/lesson-codes.ts';
import { router } from '../../shell/routing/router.ts';
import { mount } from '../../testing/mount.tsx';
import { LaterSlots } from '../slots/SlotView.tsx';
import { ClubPreview } from './ClubPreview.tsx';

const find = (testid: string) => page.getByTestId(testid);
/**
 * Gives undefined instead of an error while the element is absent, so a comparison fails and shows
 * what was missing.
 */
const mark = (testid: string, name: string) => find(testid).query()?.getAttribute(`data-${name}`);
const view = () => mark('club-preview', 'screen');

beforeAll(LaterSlots.fetchCode);
beforeEach(() => page.viewport(1280, 720));

function openPreview(query: Record<string, string>): void {
  // The query has to be set before mounting, for the preview takes its start from it.
  router.query = new URLSearchParams(query);
  mount(<ClubPreview />);
}

/** Without the browser's own round trip, for long walks. */
async function press(key: string, times = 1): Promise<void> {
  for (let count = 0; count < times; count += 1) {
    dispatchEvent(new KeyboardEvent('keydown', { key }));
    await new Promise(requestAnimationFrame);
  }
}

test('steps lead through a whole lesson and stop at its end; digits jump', async () => {
  openPreview({ pack: 'nothing', lesson: 'L07' });
  // A set keeps the order of first visits, so the check below covers both which views come and in
  // what order. The 130 presses are more than the lesson has steps; the surplus shows that the
  // last view holds.
  const seen = new Set([view()]);
  for (let count = 0; count < 130; count += 1) {
    await press('ArrowRight');
    seen.add(view());
  }
  expect([...seen]).toEqual(['P1', 'P3', 'P4', 'P2', 'QA', 'P6', 'P7']);
  expect(mark('fold-stepper', 'step')).toBe('5');
  // Digits count from 1: 6 opens the place with index 5, and one step back from there is P2.
  await press('6');
  await press('ArrowLeft');
  expect(view()).toBe('P2');
  await press('5');
  await press(' ');
  expect([find('buddy-swap-screen').query(), find('buddy-board').query()].map(Boolean)).toEqual([
    true,
    false,
  ]);
});

test('the address chooses lesson, view and class; another class only changes the list', async () => {
  openPreview({ pack: 'SEASON_B', lesson: 'L05', start: 'QA', level: 'B2' });
  await find('live-block').click();
  await expect
    .element(page.getByRole('heading', { name: lessonCode('SEASON_B', 'B2', 'L05') }))
    .toBeVisible();
  await expect
    .element(page.getByRole('button', { name: 'Fundamental 2 7 blocks', pressed: true }))
    .toBeVisible();
  await page.getByRole('button', { name: 'Intermediate' }).click();
  // The list shrinks from 7 entries to 6, while the view stays at QA.
  expect([find('preview-menu-screen').elements().length, view()]).toEqual([6, 'QA']);
});

test('the story of a sound journey waits behind "Eyes on teacher" and the dark screen', async () => {
  openPreview({ lesson: 'L01', start: 'P3' });
  await expect.element(find('story-play')).toBeEnabled();
  // One entry for each key: Space starts the story, `b` and then Shift+B hold it, and `x` lets it
  // go on without another Space.
  const playing = [];
  for (const keys of [{ key: ' ' }, { key: 'b' }, { key: 'B', shiftKey: true }, { key: 'x' }]) {
    dispatchEvent(new KeyboardEvent('keydown', keys));
    await new Promise(requestAnimationFrame);
    playing.push(mark('signal-story', 'playing'));
  }
  expect(playing).toEqual(['1', '0', '0', '1']);
});

test('"Go to the Studio" leads back to the preview, without the question', async () => {
  const before = location.hash;
  // `replaceState` with an empty address would keep the hash, so the path stands in when there was
  // none before.
  onTestFinished(() => history.replaceState(null, '', before || location.pathname));
  openPreview({ lesson: 'L02' });
  dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', shiftKey: true }));
  await find('live-exit-go').click();
  await expect.element(find('live-exit')).not.toBeInTheDocument();
  expect(location.hash).toContain('lesson=L02');
});

test('a sound story opens on V and ends with the next key, a cover or another card', async () => {
  openPreview({});
  const story = find('signal-story');
  await find('signal-hint').click();
  await press('v');
  await expect.element(story).toBeVisible();
  // The first step is spent on closing the story; the card stays at 0.
  await press('ArrowRight');
  expect([story.query(), mark('whole-class', 'at')]).toEqual([null, '0']);
  await press('v');
  await expect.element(story).toBeVisible();
  // Covering and uncovering has to close the story as well. Were it still open, the next step
  // would only close it, and the card would not reach 1.
  await press('b', 2);
  await press('ArrowRight');
  expect([story.query(), mark('whole-class', 'at'), mark('whole-class', 'hint')]).toEqual([
    null,
    '1',
    'true',
  ]);
});

test('the spin stops on the tile that is called, and only stars count while it runs', async () => {
  // Animation frames stay real, because `press` waits for one. The faked clock stands still
  // between advances, so the seed computed below can match that of the game.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  onTestFinished(() => void vi.useRealTimers());
  openPreview({ lesson: 'L02', start: 'P6' });
  const { big_screen_ui } = screenOf(seasonRegistry.lessonOf('SEASON_A', 'L02')!, 'P6')!;
  const { order } = bingoBoard(big_screen_ui, gameSeed(Math.floor(Date.now() / 1000)));
  await press(' ');
  for (const key of ['a', ' ', 'r']) await press(key);
  expect([
    mark('club-game', 'spinning'),
    mark('club-game', 'stars'),
    mark('club-bingo-board', 'called'),
  ]).toEqual(['true', '1', '']);
  await vi.advanceTimersByTimeAsync(SPIN_MS);
  expect(mark('club-bingo-board', 'called')).toBe(String(order[0]));
  await press(' ');
  // Tiles count from 0 in `order` but from 1 in the test ids: tile 3 is `club-bingo-4`.
  await expect.element(find(`club-bingo-${order[0]! + 1}`)).toHaveTextContent('Ọ dị mma!');

  // Leaving in the middle of a spin calls nothing.
  await press(' ');
  // The spin's time runs out while another view is shown. Back at the game the first tile is still
  // marked, as the game outlives its view, but no second one has been called.
  await press('1');
  await vi.advanceTimersByTimeAsync(SPIN_MS);
  await press('7');
  expect([mark('club-bingo-board', 'marked'), mark('club-bingo-board', 'called')]).toEqual([
    String(order[0]),
    '',
  ]);
});
