/*
 * Plays a change of the screen and expects the hint to come and go with it.
 */
import { expect, onTestFinished, test } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../testing/mount.tsx';
import { ProjectorHint } from './ProjectorHint.tsx';

test('a screen that a projector may copy is told of until it is extended', async () => {
  // Deletes the property set below, even if the test fails; "configurable" is what allows it.
  // Otherwise later tests would see a made-up screen.
  onTestFinished(() => void Reflect.deleteProperty(screen, 'isExtended'));
  const setExtended = (isExtended: boolean) => {
    Object.defineProperty(screen, 'isExtended', { configurable: true, value: isExtended });
    (screen as Screen & EventTarget).dispatchEvent(new Event('change'));
  };
  mount(<ProjectorHint />);
  const hint = page.getByText('Projector on? Extend the screen first');
  setExtended(false);
  await expect.element(hint).toBeVisible();
  setExtended(true);
  await expect.element(hint).not.toBeInTheDocument();
});
