/*
 * Mounts the banner in a real browser page and checks its words for different roles, routes and
 * held packs, and then how the merge notice goes away. The tests drive it through the shared
 * phonesBanner state and the current route, so that state is put back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { phonesBanner, setPhonePacks } from '../../shell/background/phones-banner.ts';
import { replaceRoute } from '../../shell/routing/router.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { PhonesBanner } from './PhonesBanner.tsx';

afterEach(() => {
  vi.restoreAllMocks();
  setPhonePacks([]);
  Object.assign(phonesBanner, { held: [], merged: false });
});

/**
 * textContent joins neighbouring elements without a space, which is why the button words follow
 * straight after the sentences.
 */
const NOTICE = 'Merged what a phone sent.OK';
const WAITING = '2 packs from phones. Merge';
const WITH_HINT = '2 packs from phones. It merges by itself on the Dashboard.Merge';

// With only a held, b can still merge by itself and the hint shows; with both held it does not.
// The third row has no hint for want of the right to merge, and on /import only the notice is
// left.
test.each([
  ['LEAD_TEACHER', '/sessions', ['a'], NOTICE + WITH_HINT],
  ['LEAD_TEACHER', '/sessions', ['a', 'b'], NOTICE + WAITING],
  ['TEACHER', '/sessions', [], NOTICE + WAITING],
  ['LEAD_TEACHER', '/import', [], NOTICE],
] as const)('what a %s sees on %s when %j are held', async (role, path, held, text) => {
  await signInAs(role);
  replaceRoute(path);
  setPhonePacks(['a', 'b'].map(id => ({ id, bytes: 1, at: '' })));
  Object.assign(phonesBanner, { held, merged: true });
  const banner = mount(<PhonesBanner />);
  await expect.poll(() => banner.textContent).toBe(text);
});

test('the notice of a merge goes after twenty seconds, or at once with OK', async () => {
  replaceRoute('/');
  const timers = vi.spyOn(window, 'setTimeout');
  // Picks the banner's timer out of all others by its delay, so this number must match the one in
  // the component.
  const noticeTimer = () => timers.mock.calls.find(([, ms]) => ms === 20_000)?.[0] as () => void;
  phonesBanner.merged = true;
  mount(<PhonesBanner />);
  await vi.waitUntil(noticeTimer, 19_000);
  // Runs the callback by hand instead of waiting out the twenty seconds.
  noticeTimer()();
  expect(phonesBanner.merged).toBe(false);
  phonesBanner.merged = true;
  await page.getByRole('button', { name: 'OK' }).click();
  expect(phonesBanner.merged).toBe(false);
});
