/*
 * Drives the split board as a class would, by steps, keys and taps, and reads the outcome from
 * data attributes and from the progress of the handle. `aBoard` mounts a board from a real lesson
 * and wraps the handle so that a step or key waits for the next frame. The tests cover the way
 * from the sound journey to the sentences and back, the paging of sentences, the quiz of word
 * pairs and the mask on a phone. Order matters within a test, because it goes on from the place
 * that the last step reached.
 */
import { signal } from '@preact/signals';

import { beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import type { BlockView } from '../../../rules/course/plan/block-types/block-catalogue.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import { previewSlotOf } from '../../../rules/screen/club/preview-views.ts';
import type { SplitSlot } from '../../../rules/screen/club/stage-slot.ts';
import { onPhoneOf } from '../../../testing/devices/phone.ts';
import { mount } from '../../../testing/mount.tsx';
import { signalRef } from '../pieces/signal-ref.ts';
import { SplitStationBoard } from './SplitStationBoard.tsx';
import type { SplitHandle } from './use-split-board.ts';

/**
 * The slot comes from the lesson's preview, and `changes` replaces single props of it, such as
 * `left`. The handle arrives through the ref while the board mounts, so it can be used right
 * after. The host has a fixed size, on which the paging depends.
 */
function aBoard(lesson: LessonId, view: BlockView, changes: Partial<SplitSlot> = {}) {
  const slot = previewSlotOf(
    seasonRegistry.seasonOf('SEASON_A'),
    seasonRegistry.lessonOf('SEASON_A', lesson)!,
    view,
  ) as SplitSlot;
  const handle = signal<SplitHandle | null>(null);
  const host = mount(<SplitStationBoard {...slot} {...changes} ref={signalRef(handle)} />);
  host.style.cssText = 'display: grid; width: 1000px; height: 340px';
  // Waits a frame after the action, so that the page is drawn again before a test reads it. The
  // answer is the one the board gave, not a look at the page.
  async function doing(action: (board: SplitHandle) => boolean): Promise<boolean> {
    const answer = action(handle.value!);
    await new Promise(requestAnimationFrame);
    return answer;
  }
  return {
    host,
    progress: () => handle.value!.progress(),
    step: (delta: -1 | 1) => doing(board => board.step(delta)),
    key: (key: string) => doing(board => board.key(key, false)),
  };
}

const find = (testid: string) => page.getByTestId(testid);
/**
 * Gives undefined when the element is missing and null when it lacks the attribute, so the two
 * cases can be told apart.
 */
const mark = (testid: string, name: string) => find(testid).query()?.getAttribute(`data-${name}`);
const LINES = ['Sat.', 'It is a tin.', 'Pat naps.', 'Nat sits in it.'];
/**
 * Takes the place of the lesson's own left side, so that the lines and their number are known to
 * the tests.
 */
const SENTENCES = {
  track: 'B1',
  widgets: [{ type: 'SENTENCES', lines: LINES, hide_buttons: true }],
} as const;

// The same window for each test, as the pages come from measured sizes.
beforeEach(() => page.viewport(1280, 720));

test('a journey leads sound by sound through its words into the sentences, and back to its end', async () => {
  const board = aBoard('L02', 'P3', { left: SENTENCES });
  await find('journey-step-tab').getByText('Blend').click();
  // A dash stands for a word with no sound lit.
  const lit = () =>
    document.querySelector('[data-testid="journey-blend-sound"][data-lit]')?.textContent ?? '-';
  const seen = [];
  // Four steps on and two back. From the unlit "it" a step on lights the s of "sit" at once, but
  // the way back passes "sit" without a lit sound before it reaches "it" again.
  for (const delta of [1, 1, 1, 1, -1, -1] as const) {
    await board.step(delta);
    seen.push(`${mark('journey-blend', 'word')} ${lit()}`);
  }
  expect(seen).toEqual(['it i', 'it t', 'it -', 'sit s', 'sit -', 'it -']);

  await find('journey-step-tab').getByText('Segment').click();
  expect(mark('sound-journey', 'said')).toBe('it');
  // "it" has two sounds, and the third press reveals the word.
  for (let count = 0; count < 3; count += 1) await board.key(' ');
  expect(mark('arm-tap', 'revealed')).toBe('yes');
  // The next word must start unrevealed, or it would be given away.
  await board.step(1);
  expect([mark('arm-tap', 'revealed'), mark('sound-journey', 'said')]).toEqual(['no', 'sit']);
  await board.step(1);
  const masks = [];
  // The last press is "m", which turns COVERED into SHOWN just as the space bar did two presses
  // before.
  for (const key of [' ', ' ', ' ', 'm']) {
    await board.key(key);
    masks.push(board.progress().mask);
  }
  expect(masks).toEqual(['COVERED', 'SHOWN', 'COVERED', 'SHOWN']);

  await board.key('n');
  await board.step(1);
  // The four sentences are steps 16 to 19. They have no mask, so that part is null.
  expect(board.progress()).toEqual({
    step: 16,
    steps: 19,
    dots: true,
    tool: 'SENTENCES',
    mask: null,
  });
  await board.step(-1);
  await board.step(-1);
  // The way back enters the journey at its last part, not at its start.
  expect([mark('sound-journey', 'sound'), mark('sound-journey', 'step')]).toEqual(['n', 'SONG']);
});

test('sentences are paged for the room that they have, and again when it changes', async () => {
  const board = aBoard('L12', 'P3', { left: SENTENCES });
  await expect.element(find('split-pages')).toHaveTextContent('Page 1 of 2');
  board.host.style.height = '900px';
  await expect.element(find('split-pages')).toHaveTextContent('Page 1 of 1');
  board.host.style.height = '340px';
  // Three steps lead from the first line to the fourth, which lies on the second page with the
  // third. The text of the two items is joined without a space.
  for (let count = 0; count < 3; count += 1) await board.step(1);
  await expect.element(find('split-sentences')).toHaveTextContent('Pat naps.Nat sits in it.');
  // After the last sentence the board has nowhere to go and says so with false.
  expect(await board.step(1)).toBe(false);
});

test('a pair in the quiz does not give its word away, and a tap on another pair goes there', async () => {
  const board = aBoard('L07', 'P4');
  // Two words to a pair: the fourth word, counted from 0 as 3, belongs to the second pair, which
  // is item 1.
  await find('trap-word').nth(3).click();
  expect([board.progress().tool, mark('club-slot', 'item')]).toEqual(['MINIMAL_PAIRS', '1']);
  // This test id sits on the current pair alone, so the locator follows the board to another pair.
  const card = find('split-word');
  await expect
    .element(card.getByTestId('trap-word').last())
    .toHaveAttribute('data-verdict', 'HEARD');
  await board.key('x');
  await expect.element(card).toHaveTextContent('Left hand or right hand?');
  // The name must be "Listen" and no more; the word itself in it would give the answer to a screen
  // reader.
  await expect.element(card.getByTestId('trap-listen')).toHaveAccessibleName('Listen');
  expect(card.getByTestId('trap-verdict').elements()).toEqual([]);
});

test.each([
  ['P3', 'journey-build'],
  ['P4', 'split-mask'],
] as const)('on a phone the word of %s is shown and covered by thumb', async (view, place) => {
  onPhoneOf('');
  const board = aBoard('L02', view);
  // Steps on until the mask is in the page. A board that ends before that fails the test here, so
  // the loop cannot run for ever.
  while (!find(place).query()) expect(await board.step(1)).toBe(true);
  const masks = [];
  for (const name of ['Show', 'Cover']) {
    await find(place).getByRole('button', { name }).click();
    masks.push(board.progress().mask);
  }
  expect(masks).toEqual(['SHOWN', 'COVERED']);
});
