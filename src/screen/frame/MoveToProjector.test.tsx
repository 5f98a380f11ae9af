import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { BIG_SCREEN_WINDOW } from '../../shell/session/unlock-handoff.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { press } from '../../testing/on-screen.ts';
import { MoveToProjector } from './MoveToProjector.tsx';

const LAPTOP = { availLeft: 0, availTop: 0, availWidth: 1366, availHeight: 728 };
const PROJECTOR = { availLeft: 1366, availTop: 0, availWidth: 1920, availHeight: 1080 };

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
  mount(<MoveToProjector keepEscape />);
}

function changeScreen(values: object): void {
  setTo(screen, values);
  (screen as Screen & EventTarget).dispatchEvent(new Event('change'));
}

const note = page.getByText('Drag this window to the projector, then press F');

test('one press puts the window on the projector, and nothing is left to read there', async () => {
  const moveTo = vi.spyOn(window, 'moveTo').mockImplementation(() => changeScreen(PROJECTOR));
  // A browser sizes a window where it was before it began to move.
  const resizeTo = vi.spyOn(window, 'resizeTo').mockImplementation(() => changeScreen(LAPTOP));
  const fill = vi.spyOn(document.documentElement, 'requestFullscreen').mockResolvedValue();
  const details = { screens: [LAPTOP, PROJECTOR], currentScreen: LAPTOP };
  setTo(window, { getScreenDetails: async () => details });
  openOverTeacherPage({ isExtended: true });
  await expect.element(note).toBeVisible();
  await press('Do it for me');
  await expect.element(note).not.toBeInTheDocument();
  expect(moveTo).toHaveBeenCalledWith(1366, 0);
  expect(resizeTo).toHaveBeenCalledWith(1920, 1080);
  expect(fill).toHaveBeenCalledWith({ screen: PROJECTOR });
});

test('opened over a teacher’s page that lies on the projector, it stays there', async () => {
  const moveTo = vi.spyOn(window, 'moveTo').mockReturnValue();
  vi.spyOn(window, 'resizeTo').mockReturnValue();
  const fill = vi.spyOn(document.documentElement, 'requestFullscreen').mockResolvedValue();
  const [own, projector] = [
    { ...LAPTOP, isInternal: true },
    { ...PROJECTOR, isInternal: false },
  ];
  const details = { screens: [own, projector], currentScreen: projector };
  setTo(window, { getScreenDetails: async () => details });
  openOverTeacherPage({ isExtended: true });
  await press('Do it for me');
  await expect.poll(() => fill.mock.lastCall).toEqual([{ screen: projector }]);
  expect(moveTo).toHaveBeenLastCalledWith(PROJECTOR.availLeft, PROJECTOR.availTop);
});

test('a projector that comes back finds its window in full screen on the laptop', async () => {
  setTo(document, { fullscreenElement: document.documentElement });
  vi.spyOn(document, 'exitFullscreen').mockImplementation(async () => {
    setTo(document, { fullscreenElement: null });
    document.dispatchEvent(new Event('fullscreenchange'));
  });
  openOverTeacherPage({ isExtended: false });
  await effectsDone();
  changeScreen({ isExtended: true });
  await expect.element(note).toBeVisible();
});

test('an adult who does not allow it still reads what to do', async () => {
  setTo(window, {
    getScreenDetails: () => Promise.reject(new DOMException('', 'NotAllowedError')),
  });
  openOverTeacherPage({ isExtended: true });
  await press('Do it for me');
  await expect.element(page.getByRole('button')).not.toBeInTheDocument();
  await expect.element(note).toBeVisible();
});

test('without a second display nothing is said', async () => {
  openOverTeacherPage({ isExtended: false });
  expect(note.query()).toBeNull();
});

test('a phone, whose browser does not tell of displays, has no window to drag', () => {
  const { matchMedia } = window;
  vi.spyOn(window, 'matchMedia').mockImplementation(query =>
    matchMedia(query === '(pointer: coarse)' ? 'all' : query),
  );
  onTestFinished(() => void vi.restoreAllMocks());
  openOverTeacherPage({ isExtended: undefined });
  expect(note.query()).toBeNull();
});
