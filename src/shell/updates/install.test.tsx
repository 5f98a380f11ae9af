/*
 * Checks when the browser's install offer is held back, how it is used up, and that listeners hear
 * of it. The offer lives in the module under test and is shared by both tests, as are its window
 * listeners.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { canInstall, onInstallChange, promptInstall, watchInstallOffer } from './install.ts';

// Called once for the whole file: a second call would add the window listeners again, and the
// count of two below would no longer hold.
watchInstallOffer();

function offerInstall(): Event {
  const prompt = vi.fn(async () => undefined);
  const offer = new Event('beforeinstallprompt', { cancelable: true });
  window.dispatchEvent(
    Object.assign(offer, { prompt, userChoice: Promise.resolve({ outcome: 'accepted' }) }),
  );
  return offer;
}

afterEach(() => {
  history.replaceState(null, '', '#/');
});

test('the offer is kept for the family view only, and can be shown once', async () => {
  // Starts like the family address but goes on with "-", where only "/", "?" or the end counts.
  history.replaceState(null, '', '#/home-hub');
  expect(offerInstall().defaultPrevented).toBe(false);
  expect(canInstall()).toBe(false);

  history.replaceState(null, '', '#/home/play');
  const heard = vi.fn();
  const stop = onInstallChange(heard);
  expect(offerInstall().defaultPrevented).toBe(true);
  expect(canInstall()).toBe(true);
  expect(await promptInstall()).toBe(true);
  expect(await promptInstall()).toBe(false);
  expect(canInstall()).toBe(false);
  // Once when the offer came and once when it was used; the second prompt found nothing and told
  // nobody.
  expect(heard).toHaveBeenCalledTimes(2);
  stop();
});

test('an application that was installed another way is no longer offered', () => {
  history.replaceState(null, '', '#/home?k=1');
  offerInstall();
  window.dispatchEvent(new Event('appinstalled'));
  expect(canInstall()).toBe(false);
});
