/*
 * Checks that opening the big screen a second time brings back full screen, and only once. One
 * window plays both parts: it sends the messages and, through the bare import of `fullscreen.ts`,
 * also hears them.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { openBigScreen } from '../../shell/windows/big-screen-window.ts';
import { mount } from '../../testing/mount.tsx';
import { press } from '../../testing/on-screen.ts';
import './fullscreen.ts';

const root = document.documentElement;

/**
 * Shadows the document's own getter and reports the change, as no real full screen is entered
 * here; deleting the property uncovers the getter again.
 */
function setFull(element: Element | null): void {
  Object.defineProperty(document, 'fullscreenElement', { configurable: true, value: element });
  document.dispatchEvent(new Event('fullscreenchange'));
}

test('a big screen that is opened again fills the projector again', async () => {
  onTestFinished(() => {
    vi.restoreAllMocks();
    Reflect.deleteProperty(document, 'fullscreenElement');
  });
  // Opening yields this very window, so the messages meant for the big screen arrive here.
  vi.spyOn(window, 'open').mockReturnValue(window);
  vi.spyOn(window, 'focus').mockReturnValue();
  const fill = vi.spyOn(root, 'requestFullscreen').mockImplementation(async () => setFull(root));
  const heard = vi.fn();
  addEventListener('message', heard);
  onTestFinished(() => removeEventListener('message', heard));

  // Only a press gives the right to full screen.
  mount(
    <button type="button" onClick={() => openBigScreen('/screen/club')}>
      Open
    </button>,
  );
  await press('Open');
  await expect.poll(() => heard.mock.calls.length).toBe(1);
  setFull(root);
  await press('Open');
  // One message from the first opening and two from the second make three.
  await expect.poll(() => heard.mock.calls.length).toBe(3);
  // Still full, the window only waits for full screen to end.
  expect(fill).not.toHaveBeenCalled();
  // Ends full screen within the second that `fullscreen.ts` waits, so it is requested anew.
  setFull(null);
  expect(fill).toHaveBeenCalledTimes(1);

  // Left by a key, it stays left.
  setFull(null);
  expect(fill).toHaveBeenCalledTimes(1);
});
