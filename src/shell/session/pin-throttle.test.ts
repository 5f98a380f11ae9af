/*
 * Checks the wait that follows repeated wrong PINs, with a clock moved by hand and a map standing
 * in for local storage. `tryPin` makes one throttled attempt whose outcome the test decides.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { pinWaitMs, resetPinThrottle, throttled } from './pin-throttle.ts';

let nowMs: number;
let stored: Map<string, string>;
const now = () => nowMs;
const onLockOut = vi.fn(async () => {});
const tryPin = (isRight: boolean) => throttled(async () => isRight, onLockOut, now);

beforeEach(() => {
  nowMs = Date.UTC(2026, 2, 7, 9);
  stored = new Map();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => void stored.set(key, value),
  });
  // Must follow the stub: it writes a fresh record to the new storage, and that success also drops
  // a record kept in memory by an earlier test.
  resetPinThrottle();
  onLockOut.mockClear();
});
afterEach(() => {
  vi.unstubAllGlobals();
});

async function lockOut(): Promise<void> {
  for (let i = 0; i < 5; i++) await tryPin(false);
}

test('the fifth wrong PIN starts a wait of 30 seconds, in which no PIN is looked at', async () => {
  for (const attemptsLeft of [4, 3, 2, 1]) {
    expect(await tryPin(false)).toEqual({ ok: false, reason: 'wrong', attemptsLeft, waitMs: 0 });
  }
  expect(await tryPin(false)).toEqual({
    ok: false,
    reason: 'wrong',
    attemptsLeft: 0,
    waitMs: 30_000,
  });
  expect(onLockOut).toHaveBeenCalledOnce();

  nowMs += 10_000;
  expect(await tryPin(true)).toEqual({ ok: false, reason: 'wait', waitMs: 20_000 });

  // Now exactly at the end of the wait, which counts as over; the failures begin at zero again, so
  // one leaves four.
  nowMs += 20_000;
  expect(await tryPin(false)).toMatchObject({ reason: 'wrong', attemptsLeft: 4 });
});

test('a right PIN gives all five tries back', async () => {
  await tryPin(false);
  await tryPin(false);
  expect(await tryPin(true)).toEqual({ ok: true });
  expect(await tryPin(false)).toMatchObject({ attemptsLeft: 4 });
});

test('after the clock was set back an hour, the wait still ends 30 seconds later', async () => {
  await lockOut();
  // The stored end now lies 3,630,000 ms ahead, so it is cut to 30,000 and stored, and the later
  // steps count down from there.
  nowMs -= 3_600_000;
  expect(pinWaitMs(now)).toBe(30_000);
  nowMs += 29_000;
  expect(pinWaitMs(now)).toBe(1000);
  nowMs += 1000;
  expect(await tryPin(true)).toEqual({ ok: true });
});

test('a wrong PIN typed meanwhile in another window counts too', async () => {
  await throttled(
    async () => {
      // Stored while the outer check still runs. The outer call then reads the record again and
      // makes it two failures, so the next is the third.
      await tryPin(false);
      return false;
    },
    onLockOut,
    now,
  );
  expect(await tryPin(false)).toMatchObject({ attemptsLeft: 2 });
});

test('a check that breaks is no wrong PIN', async () => {
  const broken = throttled(() => Promise.reject(new Error('no database')), onLockOut, now);
  await expect(broken).rejects.toThrow('no database');
  expect(await tryPin(false)).toMatchObject({ attemptsLeft: 4 });
});

// The first does not parse, the second has no `failures`, the third has a fraction, and the last
// lacks `locked_until`, which must be null or a number.
test.each(['{', '[]', '{"failures":2.5,"locked_until":null}', '{"failures":1}'])(
  'a damaged record (%s) starts afresh',
  async text => {
    stored.set('qv-pin-throttle', text);
    expect(pinWaitMs(now)).toBe(0);
    expect(await tryPin(false)).toMatchObject({ attemptsLeft: 4 });
  },
);

test('a browser that refuses to store still makes this window wait', async () => {
  vi.stubGlobal('localStorage', {
    getItem: () => null,
    setItem: () => {
      throw new Error('full');
    },
  });
  // Each refused write keeps the record in memory, where it is read first, so the five failures
  // add up.
  await lockOut();
  expect(pinWaitMs(now)).toBe(30_000);
});
