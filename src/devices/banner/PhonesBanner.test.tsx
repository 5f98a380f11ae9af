import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { noteChild } from '../../assessment/runs/result/child-looks-on.ts';
import { phonesBanner, setPhonePacks } from '../../shell/background/phones-banner.ts';
import { replaceRoute } from '../../shell/routing/router.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { PhonesBanner } from './PhonesBanner.tsx';

afterEach(() => {
  vi.restoreAllMocks();
  setPhonePacks([]);
  Object.assign(phonesBanner, { held: [], merged: false, outrun: [] });
});

const NOTICE = 'Merged what a phone sent.OK';
const WAITING = '2 packs from phones. Merge';
const FOR_LEAD =
  '2 packs from phones. Waiting for a lead teacher to merge. None here? An admin can tick “Lead teacher” for somebody in Settings › Teachers.';
const WITH_HINT = '2 packs from phones. It merges by itself on the Dashboard.Merge';

test.each([
  ['LEAD_TEACHER', '/sessions', ['a'], WITH_HINT + NOTICE],
  ['LEAD_TEACHER', '/sessions', ['a', 'b'], WAITING + NOTICE],
  ['TEACHER', '/sessions', [], FOR_LEAD + NOTICE],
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
  const noticeTimer = () => timers.mock.calls.find(([, ms]) => ms === 20_000)?.[0] as () => void;
  phonesBanner.merged = true;
  mount(<PhonesBanner />);
  await vi.waitUntil(noticeTimer, 19_000);
  noticeTimer()();
  expect(phonesBanner.merged).toBe(false);
  phonesBanner.merged = true;
  await page.getByRole('button', { name: 'OK' }).click();
  expect(phonesBanner.merged).toBe(false);
});

test('a change to a plan that was left out is told until somebody has read it', async () => {
  replaceRoute('/');
  phonesBanner.merged = true;
  const timers = vi.spyOn(window, 'setTimeout');
  phonesBanner.outrun = ['The plan is not taken over.'];
  const banner = mount(<PhonesBanner />);
  await expect.poll(() => banner.textContent).toContain('The plan is not taken over.');
  await effectsDone();
  expect(timers.mock.calls.filter(([, ms]) => ms === 20_000)).toEqual([]);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect.poll(() => banner.textContent).toBe('');
  expect(phonesBanner.outrun).toEqual([]);
});

test('what it says of single children waits where a family or the next child looks on', async () => {
  const words = 'Kemi was placed on two devices.';
  Object.assign(phonesBanner, { merged: true, outrun: [words] });
  const banner = mount(<PhonesBanner />);
  const saysIt = (isSaid: boolean) =>
    expect.poll(() => banner.textContent.includes(words)).toBe(isSaid);
  for (const path of ['/home-hub', '/student/records']) {
    replaceRoute(path);
    await saysIt(false);
    replaceRoute('/student');
    await saysIt(true);
  }
  noteChild(true);
  await saysIt(false);
  noteChild(false);
  await saysIt(true);
});
