import { localDate } from '../../../src/base/dates.ts';
import '../../../src/main.tsx';
import { getStore } from '../../../src/store/store.ts';
import { signInAs } from '../../../src/testing/sign-in.ts';
import { fillLargeClub } from './large-club.ts';
import type { Stopwatch } from './stopwatch.ts';

/** A measurement whose page has changed fails instead of waiting for ever. */
const GIVE_UP_MS = 60_000;

/** The real application, signed in, with the large club. */
export async function setUpClub(): Promise<void> {
  location.hash = '#/students/new';
  await signInAs('LEAD_TEACHER', 'ADMIN');
  await fillLargeClub(getStore());
}

/** The address of the projector for a session in the middle of the course: held today, or it would only be looked at. */
export async function projectorToday(): Promise<string> {
  const { classSessions } = getStore();
  const session = (await classSessions.list()).find(({ week_number }) => week_number === 7)!;
  await classSessions.put({ ...session, session_date: localDate() });
  return `#/screen/club?session=${session.class_session_id}`;
}

export const find = (testid: string) =>
  document.querySelector<HTMLElement>(`[data-testid=${testid}]`);

export const shows = (testid: string) => () => find(testid) !== null;

export const pause = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));

/** Waits until the page shows something, and until that frame is on its way to the screen. */
export async function drawn(isThere: () => boolean): Promise<void> {
  const frame = () => new Promise(resolve => requestAnimationFrame(resolve));
  const giveUpAt = performance.now() + GIVE_UP_MS;
  while (!isThere()) {
    if (performance.now() > giveUpAt)
      throw new Error(`Never drawn at ${location.hash}: ${isThere}`);
    await frame();
  }
  await frame();
}

export function press(testid: string, isDone: () => boolean): Promise<void> {
  find(testid)!.click();
  return drawn(isDone);
}

/** Goes to a page from another one that has come to rest, and starts the watch as it goes. */
export async function open(
  watch: Stopwatch,
  path: string,
  isDrawn: () => boolean,
  prepare: () => unknown = () => undefined,
): Promise<void> {
  location.hash = '#/students/new';
  await drawn(shows('child-form'));
  await pause(300);
  await prepare();
  watch.start();
  location.hash = `#${path}`;
  await drawn(isDrawn);
}
