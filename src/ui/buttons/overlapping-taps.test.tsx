/*
 * Sends real touches through the browser's debugging protocol and reads which buttons were
 * pressed, and in what order. A finger that was alone gets its click from the browser, one that
 * had company gets it from countOverlappingTaps; the tests show that no tap counts twice. Time
 * moves only through the clock that touch advances.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { cdp, page } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { EVERY_PRESS_COUNTS } from './double-press.ts';
import { countOverlappingTaps } from './overlapping-taps.ts';

countOverlappingTaps();

interface Touch {
  id: number;
  x: number;
  y: number;
}

/** Milliseconds on the fingers' own clock: however busy the device is, a tap stays short. */
let clock = Date.now();

/** Real touches: the browser itself decides which of them it takes for clicks. */
function touch(type: 'touchStart' | 'touchEnd', ...touchPoints: Touch[]) {
  // Each step takes 20 ms, so a finger that is down for three steps stays 60 ms, far below the 500
  // that end a tap. The protocol wants seconds.
  clock += 20;
  return cdp().send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: clock / 1000 });
}

const button = (name: string) => page.getByRole('button', { name });

/** A finger on the middle of a button. The runner may show the test's frame smaller than it is. */
function on(name: string, id: number): Touch {
  // Touches are aimed in the outer page. In a frame drawn at half size, a button at 100 that is 80
  // wide has its middle 70 pixels from the frame's edge.
  const frame = frameElement!.getBoundingClientRect();
  const scale = frame.width / innerWidth;
  const { x, y, width, height } = button(name).element().getBoundingClientRect();
  return {
    id,
    x: frame.x + scale * (x + width / 2),
    y: frame.y + scale * (y + height / 2),
  };
}

const onPress = vi.fn();
const presses = () => onPress.mock.calls.flat().join(' ');

beforeEach(() => {
  onPress.mockClear();
  mount(
    <div {...EVERY_PRESS_COUNTS}>
      {['cat', 'bus', 'hand'].map(name => (
        <button
          key={name}
          type="button"
          style={{ width: '80px', height: '80px' }}
          onClick={() => onPress(name)}
        >
          {name}
        </button>
      ))}
    </div>,
  );
});

// At a touchEnd the point that is passed is the one lifted, so bus comes before cat.
test('two thumbs that overlap both count once, and so does one alone', async () => {
  const cat = on('cat', 0);
  const bus = on('bus', 1);
  await touch('touchStart', cat);
  await touch('touchStart', cat, bus);
  await touch('touchEnd', bus);
  await touch('touchEnd');
  await expect.poll(presses).toBe('bus cat');
  await touch('touchStart', on('hand', 0));
  await touch('touchEnd');
  await expect.poll(presses).toBe('bus cat hand');
});

test('beside a hand that rests every tap counts, and lifting the hand presses nothing', async () => {
  const cat = on('cat', 0);
  const bus = on('bus', 1);
  await touch('touchStart', cat);
  // Makes the first finger a resting hand: over 500 ms, its lifting is no tap.
  clock += 1000;
  await touch('touchStart', cat, bus);
  await touch('touchEnd', bus);
  await touch('touchEnd');
  await touch('touchStart', on('hand', 0));
  await touch('touchEnd');
  await expect.poll(presses).toBe('bus hand');
});

test('nobody presses through a question that the other thumb has opened', async () => {
  const cat = on('cat', 0);
  const bus = on('bus', 1);
  await touch('touchStart', cat);
  await touch('touchStart', cat, bus);
  const question = document.createElement('dialog');
  document.body.append(question);
  question.showModal();
  await touch('touchEnd', bus);
  // With the question gone, cat is on top again at its point and its tap counts; bus was lifted
  // while covered.
  question.remove();
  await touch('touchEnd');
  await expect.poll(presses).toBe('cat');
});
