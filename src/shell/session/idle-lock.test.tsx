/*
 * Checks when the idle lock runs its action, using a faked clock and faked timers. Advancing the
 * timers moves both, while setting the system time moves the clock alone, as when a laptop sleeps.
 * Each test begins with a running lock and a time-out of ten minutes.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { IdleLock } from './idle-lock.ts';

const MINUTE = 60_000;
const onIdle = vi.fn();
let timeoutMs: number;
let idle: IdleLock;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  onIdle.mockClear();
  timeoutMs = 10 * MINUTE;
  idle = new IdleLock(onIdle, () => timeoutMs);
  idle.start();
});
afterEach(() => {
  // Takes the listeners off the shared window; a later test's touch would otherwise reach this
  // lock too.
  idle.stop();
  vi.useRealTimers();
});

const touch = () => window.dispatchEvent(new PointerEvent('pointerdown'));

test('a touch in the ninth minute keeps the window open until the nineteenth', () => {
  vi.advanceTimersByTime(9 * MINUTE);
  touch();
  vi.advanceTimersByTime(10 * MINUTE - 1);
  expect(onIdle).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(onIdle).toHaveBeenCalledOnce();
});

test('a laptop that slept for an hour locks when it shows the page, and at the first touch', () => {
  vi.setSystemTime(Date.now() + 60 * MINUTE);
  document.dispatchEvent(new Event('visibilitychange'));
  expect(onIdle).toHaveBeenCalledOnce();

  // The lock stopped itself before it called `onIdle`, so it needs a new start.
  idle.start();
  vi.setSystemTime(Date.now() + 60 * MINUTE);
  touch();
  expect(onIdle).toHaveBeenCalledTimes(2);
});

test('a laptop that slept with the page in sight locks within a second', () => {
  vi.setSystemTime(Date.now() + 60 * MINUTE);
  vi.advanceTimersByTime(1000);
  expect(onIdle).toHaveBeenCalledOnce();
});

test('a clock that is set back a day does not keep the window open for that day', () => {
  vi.setSystemTime(Date.now() - 24 * 60 * MINUTE);
  // The first check, after a second, pulls the last activity back to the present clock; ten
  // minutes count from there, and eleven cover both.
  vi.advanceTimersByTime(11 * MINUTE);
  expect(onIdle).toHaveBeenCalledOnce();
});

test('a shorter time-out holds at once', () => {
  vi.advanceTimersByTime(5 * MINUTE);
  timeoutMs = 5 * MINUTE;
  idle.reschedule();
  expect(onIdle).toHaveBeenCalledOnce();
});

test('a stopped lock never runs', () => {
  idle.stop();
  vi.advanceTimersByTime(60 * MINUTE);
  expect(onIdle).not.toHaveBeenCalled();
});

test('an adult at the big screen is there, but does not reopen a laptop that slept', () => {
  vi.advanceTimersByTime(9 * MINUTE);
  idle.noteActivity();
  vi.advanceTimersByTime(9 * MINUTE);
  expect(onIdle).not.toHaveBeenCalled();
  vi.setSystemTime(Date.now() + 60 * MINUTE);
  // The last activity is 69 minutes old, beyond the ten allowed, so this note locks instead of
  // renewing the time.
  idle.noteActivity();
  expect(onIdle).toHaveBeenCalledOnce();
});
