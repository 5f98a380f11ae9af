/*
 * Follows the projector note through one long run, in which each step builds on what the last one
 * left: the route, the big screen's window, today's session and the stored answer. The screen's
 * state and the opened window are replaced by objects that the test can change, and events tell
 * the code to look again.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import { getStore } from '../../store/store.ts';
import { aSession } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { replaceRoute, router } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { sessionAnchors } from '../session-anchors.ts';
import { openClubScreen } from '../windows/big-screen-window.ts';
import { FrameBanners } from './FrameBanners.tsx';

const note = page.getByText('With a projector, extend the screen');

async function open(path: string): Promise<void> {
  replaceRoute(path);
  await expect.poll(() => router.path).toBe(path);
}

function setExtended(isExtended: boolean): void {
  // An own property hides the browser's getter. It must be configurable, to be defined again at
  // the next call and deleted at the end.
  Object.defineProperty(screen, 'isExtended', { configurable: true, get: () => isExtended });
  // The note's code reads isExtended again only on this event.
  (screen as Screen & EventTarget).dispatchEvent(new Event('change'));
}

test('a screen that a projector may copy is told of before the names are up, until it is extended', async () => {
  onTestFinished(() => void Reflect.deleteProperty(screen, 'isExtended'));
  await signInAs('TEACHER');
  const club = session.cohort!.cohort_id;
  mount(<FrameBanners PhonesBanner={null} />);
  setExtended(false);

  // At home, only the open big screen is a reason.
  await open('/checkin');
  // A plain object, so that the test can set closed at will; the note counts the big screen as
  // open while closed is false.
  const window = { closed: false, focus() {}, postMessage() {} };
  vi.spyOn(globalThis, 'open').mockReturnValue(window as unknown as Window);
  openClubScreen('S1');
  await expect.element(note).toBeVisible();
  window.closed = true;
  // The note listens only once it is painted.
  const afterReturn = () => {
    globalThis.dispatchEvent(new Event('focus'));
    return note.query();
  };
  // Each try sends focus again, since an event sent before the listener is there would be lost.
  await expect.poll(afterReturn).toBeNull();

  // An unfinished session of today is a reason for the note even with no big screen open.
  await getStore().classSessions.put(aSession({ cohort_id: club, session_date: localDate() }));
  await sessionAnchors.refresh(club);
  await expect.element(note).toBeVisible();
  setExtended(true);
  await expect.element(note).not.toBeInTheDocument();
  setExtended(false);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect.element(note).not.toBeInTheDocument();

  // Nobody saw a projector then.
  window.closed = false;
  openClubScreen('S1');
  await expect.element(note).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect.element(note).not.toBeInTheDocument();

  // The next day another window is quicker.
  const setElsewhere = (stored: string) => {
    // Browsers send a storage event only to the other windows, so the test sends it by hand.
    localStorage.setItem('qv-projector-note', stored);
    dispatchEvent(new StorageEvent('storage'));
  };
  // Kept as the last OK stored it, so that putting it back counts as an answer given today with
  // the big screen open.
  const today = localStorage.getItem('qv-projector-note')!;
  setElsewhere('2026-01-03');
  await expect.element(note).toBeVisible();
  setElsewhere(today);
  await expect.element(note).not.toBeInTheDocument();
});
