/*
 * Drives the real board in a browser, with a signal standing in for the lesson: each action goes
 * through `stepSoundBoxes` and the new state is drawn again. The tests cover where a dropped
 * counter ends up, how far a press may move and still be a click, and the timing of the slow blend
 * and the snap.
 */
import { signal } from '@preact/signals';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { newSoundBoxes, stepSoundBoxes } from '../../../rules/lessons/sound-boxes.ts';
import { effectsDone, mount } from '../../../testing/mount.tsx';
import { ElkoninBoard } from './ElkoninBoard.tsx';

afterEach(() => vi.useRealTimers());

const box = (index: number) => page.getByTestId('elkonin-box').nth(index);
const tray = page.getByTestId('elkonin-tray');
const counterIn = (place: typeof tray) => place.getByTestId('elkonin-counter').last();

/**
 * Mounts "cat" with all three boxes empty. `filled()` writes the boxes as digits, so '101' means
 * counters in the first and last. The paragraph carries a `data-place` of its own but lies outside
 * the board, so a drop on it must count as a drop nowhere.
 */
function showCat() {
  const state = signal(newSoundBoxes('cat', ['c', 'a', 't']));
  const cues: number[] = [];
  const Board = () => (
    <>
      <ElkoninBoard
        state={state.value}
        onAction={action => {
          state.value = stepSoundBoxes(state.value, action);
        }}
        onBlendCue={index => cues.push(index)}
      />
      <p data-place="1">Beside the board</p>
    </>
  );
  mount(<Board />);
  return { state, cues, filled: () => state.value.filled.map(Number).join('') };
}

test('counters are clicked or dragged between the tray and the boxes', async () => {
  const { filled, state } = showCat();
  await counterIn(tray).click();
  expect(filled()).toBe('100');
  await userEvent.dragAndDrop(counterIn(tray), box(2));
  expect(filled()).toBe('101');
  // Box 2 is already full, so this move must change nothing.
  await userEvent.dragAndDrop(counterIn(box(0)), box(2));
  await userEvent.dragAndDrop(counterIn(box(0)), page.getByText('Beside the board'));
  expect(filled()).toBe('101');
  await userEvent.dragAndDrop(counterIn(box(0)), box(1));
  expect(filled()).toBe('011');
  await userEvent.dragAndDrop(counterIn(box(2)), tray);
  expect([filled(), state.value.selected]).toEqual(['010', 2]);
  await expect.element(tray).toHaveAccessibleName('Counters left: 2');
});

// Six pixels is still a click, which puts a counter in the first box; seven is a drag that ends on
// the tray where it began, so nothing is placed.
test.each([
  [6, '100'],
  [7, '000'],
])('a counter of the tray that moves by %d px leaves the boxes %s', async (pixels, after) => {
  const { filled } = showCat();
  const counter = counterIn(tray);
  await userEvent.dragAndDrop(counter, counter, {
    sourcePosition: { x: 12, y: 20 },
    targetPosition: { x: 12 + pixels, y: 20 },
  });
  expect(filled()).toBe(after);
});

test('a slow blend calls out its boxes in turn, and the snap ends it and closes them up', async () => {
  const { cues } = showCat();
  const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
  const lefts = () => [0, 2].map(index => box(index).element().getBoundingClientRect().left);
  const [first, last] = lefts();
  await effectsDone();
  vi.useFakeTimers();
  press('s');
  // Time enough for the cues of boxes 0 and 1 but not for box 2, whose timer the second press must
  // cancel.
  await vi.advanceTimersByTimeAsync(1500);
  expect(cues).toEqual([0, 1]);
  press('s');
  await vi.advanceTimersByTimeAsync(5000);
  expect(cues).toEqual([0, 1]);
  // The boxes slide in real time, so the clock has to run again before their edges are polled.
  vi.useRealTimers();
  await expect.poll(() => lefts()[0]! > first! && lefts()[1]! < last!).toBe(true);
});
