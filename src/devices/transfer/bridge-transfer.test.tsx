/*
 * Checks that a bridge run that gets no answer ends in advice about the address, with a minute of
 * waiting skipped by fake timers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { aClub } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { OverWifi } from '../teacher/sync/OverWifi.tsx';

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval'] });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('where nothing answers at last week’s address, the phone says where today’s stands', async () => {
  // This window stays open and swallows every message, so only the passing of time can move the
  // run on.
  const silentPage = { closed: false, postMessage: () => {} } as unknown as Window;
  vi.spyOn(window, 'open').mockReturnValue(silentPage);
  mount(<OverWifi club={aClub()} reload={() => {}} />);
  await page.getByTestId('bridge-address').fill('192.168.1.20');
  await page.getByTestId('bridge-send-button').click();
  const advice = page.getByTestId('bridge-new-address');
  // Absent before the clock moves, which proves that the wait brought the advice.
  expect(advice.query()).toBeNull();
  vi.advanceTimersByTime(60_000);
  await expect.element(advice).toHaveTextContent('press “Connect a phone” in Data › Export');
});
