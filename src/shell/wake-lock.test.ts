import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ScreenWakeLock } from './wake-lock.ts';

const request = vi.fn();
const page = { visibilityState: 'visible' };

const newLock = () => {
  const lock = {
    released: false,
    release: async () => {
      lock.released = true;
    },
  };
  return lock;
};

beforeEach(() => {
  page.visibilityState = 'visible';
  request.mockReset().mockImplementation(async () => newLock());
  vi.stubGlobal('document', page);
  vi.stubGlobal('navigator', { wakeLock: { request } });
});
afterEach(() => vi.unstubAllGlobals());

test('the screen is kept awake once, and again after the platform let it go', async () => {
  const lock = newLock();
  request.mockResolvedValueOnce(lock);
  const holder = new ScreenWakeLock();
  await holder.want(true);
  await holder.want(true);
  expect(request).toHaveBeenCalledTimes(1);
  lock.released = true;
  page.visibilityState = 'hidden';
  await holder.want(true);
  expect(request).toHaveBeenCalledTimes(1);
  page.visibilityState = 'visible';
  await holder.want(true);
  expect(request).toHaveBeenCalledTimes(2);
});

test('a wish taken back while the platform decides leaves nothing awake', async () => {
  const lock = newLock();
  let grant = (_lock: unknown) => {};
  request.mockReturnValueOnce(new Promise(resolve => (grant = resolve)));
  const holder = new ScreenWakeLock();
  const asked = holder.want(true);
  await holder.want(false);
  grant(lock);
  await asked;
  expect(lock.released).toBe(true);
});

test('a refusal is no failure', async () => {
  request.mockRejectedValueOnce(new Error('low battery'));
  await new ScreenWakeLock().want(true);
});
