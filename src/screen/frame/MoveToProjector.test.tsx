/*
 * Checks when the note about dragging the window appears, by faking what the browser tells of
 * windows and displays. `setTo` overrides properties and takes them back after each test, and
 * `openOverTeacherPage` gives the window and its opener the same screen corner, which the
 * component reads as covering the teacher's page.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { BIG_SCREEN_WINDOW } from '../../shell/session/unlock-handoff.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { MoveToProjector } from './MoveToProjector.tsx';

const LAPTOP = { availLeft: 0, availTop: 0 };

/**
 * `configurable` lets a test set the same property twice and lets the clean-up delete it.
 */
function setTo(target: object, values: object): void {
  for (const [name, value] of Object.entries(values)) {
    Object.defineProperty(target, name, { configurable: true, value });
    onTestFinished(() => void Reflect.deleteProperty(target, name));
  }
}

/** As the button “Open on big screen” opens it: over the page with that button. */
function openOverTeacherPage({ isExtended }: { isExtended: boolean | undefined }): void {
  setTo(window, { name: BIG_SCREEN_WINDOW, opener: { screen: LAPTOP } });
  setTo(screen, { ...LAPTOP, isExtended });
  mount(<MoveToProjector />);
}

const note = page.getByText('Drag this window to the projector, then press F');

test('a projector that comes back finds its window in full screen on the laptop', async () => {
  setTo(document, { fullscreenElement: document.documentElement });
  vi.spyOn(document, 'exitFullscreen').mockImplementation(async () => {
    setTo(document, { fullscreenElement: null });
    document.dispatchEvent(new Event('fullscreenchange'));
  });
  openOverTeacherPage({ isExtended: false });
  // The component listens for display changes from an effect, so the event below would go unheard
  // before this.
  await effectsDone();
  setTo(screen, { isExtended: true });
  (screen as Screen & EventTarget).dispatchEvent(new Event('change'));
  // The note is hidden in full screen, so seeing it proves that full screen was left too.
  await expect.element(note).toBeVisible();
});

test('without a second display nothing is said', async () => {
  openOverTeacherPage({ isExtended: false });
  expect(note.query()).toBeNull();
});

test('a phone, whose browser does not tell of displays, has no window to drag', () => {
  // Kept before the spy replaces it, or the mock would call itself.
  const { matchMedia } = window;
  vi.spyOn(window, 'matchMedia').mockImplementation(query =>
    matchMedia(query === '(pointer: coarse)' ? 'all' : query),
  );
  onTestFinished(() => void vi.restoreAllMocks());
  openOverTeacherPage({ isExtended: undefined });
  expect(note.query()).toBeNull();
});
