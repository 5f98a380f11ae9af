/*
 * Checks that the motion plan follows what it is made from: settings saved here or in another
 * window, and the system's wish for less motion, which the browser's debugging protocol emulates.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { otherWindow } from '../testing/other-window.ts';
import { motionSettings, saveMotionSettings } from './motion-settings.ts';

const askForMotion = (value: string) =>
  cdp().send('Emulation.setEmulatedMedia', {
    features: [{ name: 'prefers-reduced-motion', value }],
  });

// The settings live in the module as well as in storage, so both are put back. The mocks go first,
// or the save could still be refused, and the wait lets the media query's event arrive before the
// next test.
afterEach(async () => {
  vi.restoreAllMocks();
  saveMotionSettings({ clips: true, intro: true, ui: true });
  localStorage.clear();
  await askForMotion('no-preference');
  await expect.poll(() => motionSettings.reduced).toBe(false);
});

test("the plan follows a change in another window and the system's wish for less motion", async () => {
  const { load } = await otherWindow();
  const teacher = await load<typeof import('./motion-settings.ts')>('media/motion-settings.ts');
  expect(teacher.saveMotionSettings({ ui: false }).saved).toBe(true);
  await expect.poll(() => motionSettings.plan).toEqual({ clip: 'play', intro: true, ui: false });
  await askForMotion('reduce');
  await expect.poll(() => motionSettings.plan).toEqual({ clip: 'still', intro: false, ui: false });
});

test('changes that storage refuses add up in this window', () => {
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  // The second save must build on the refused first one: clips false and then intro false give a
  // plan with both off.
  expect(saveMotionSettings({ clips: false }).saved).toBe(false);
  expect(saveMotionSettings({ intro: false }).saved).toBe(false);
  expect(motionSettings.plan).toEqual({ clip: 'off', intro: false, ui: true });
});
