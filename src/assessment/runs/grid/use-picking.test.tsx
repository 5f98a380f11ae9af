/*
 * Checks when a tap names the last item read instead of marking a word, with performance.now
 * replaced by a clock that the tests set. Each test mounts a small component that hands the hook's
 * latest function out, so that taps can be tried on it directly.
 */
import { signal } from '@preact/signals';
import { expect, onTestFinished, test, vi } from 'vitest';
import { mount } from '../../../testing/mount.tsx';
import { microtasks, press } from '../../../testing/on-screen.ts';
import { usePicking } from './use-picking.ts';

/**
 * An event's timeStamp is read-only and set by the browser, so it is overlaid with a property of
 * its own.
 */
function tap(timeStamp: number, detail = 1): MouseEvent {
  return Object.defineProperty(new MouseEvent('click', { detail }), 'timeStamp', {
    value: timeStamp,
  });
}

test.each([
  ['runs out while the child reads', 60_000, false],
  ['was over before the page opened', 10, true],
])(
  'after a minute that %s, a tap 100 ms later names the last word: %3$s',
  async (_, endsAt, isNamed) => {
    const clock = vi.spyOn(performance, 'now').mockReturnValue(0);
    onTestFinished(() => clock.mockRestore());
    const isPicking = signal(false);
    let isPick = (_tap: MouseEvent) => false;
    function Grid() {
      isPick = usePicking(isPicking.value);
      return null;
    }
    // Mounted while the clock is at 0, as the hook measures the page's age from its first render.
    mount(<Grid />);
    clock.mockReturnValue(endsAt);
    isPicking.value = true;
    await microtasks();
    // At 60,000 the pause lasts until 60,400, so 60,100 is too early and 60,500 is not. At 10 the
    // page is too young for a pause.
    expect(isPick(tap(endsAt + 100))).toBe(isNamed);
    expect(isPick(tap(endsAt + 100, 0))).toBe(true);
    expect(isPick(tap(endsAt + 500))).toBe(true);
  },
);

test('whoever stops the clock names the last word with the next tap, however quick', async () => {
  const clock = vi.spyOn(performance, 'now').mockReturnValue(0);
  onTestFinished(() => clock.mockRestore());
  const isStopped = signal(false);
  let isPick = (_tap: MouseEvent) => false;
  function Grid() {
    isPick = usePicking(isStopped.value);
    return (
      <button
        type="button"
        onClick={() => {
          isStopped.value = true;
        }}
      >
        Stop
      </button>
    );
  }
  mount(<Grid />);
  clock.mockReturnValue(20_000);
  await press('Stop');
  await microtasks();
  // Without the click, the pause would run until 20,400 and this tap would be refused.
  expect(isPick(tap(20_100))).toBe(true);
});
