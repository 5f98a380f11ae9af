import { signal } from '@preact/signals';
import { href, type QueryInit } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { offerUnlock } from '../session/unlock-handoff.ts';

export const BIG_SCREEN_WINDOW = 'quorvel-big-screen';

/** Without a size the browser makes a tab of it, and a tab in the background sleeps. */
const WINDOW_FEATURES = 'popup,width=1280,height=720';

/** The big screen that this window has opened. */
export const openedScreen = signal<Window | null>(null);

export function forgetClosedScreen(): void {
  if (openedScreen.peek()?.closed) openedScreen.value = null;
}

/** Opens a route on the big screen: one window that is used again each time. */
export function openBigScreen(path: string, query?: QueryInit): void {
  const address = location.pathname + location.search + href(path, query);
  const screen = window.open(address, BIG_SCREEN_WINDOW, WINDOW_FEATURES);
  session.rememberScreenWindow(screen);
  if (!screen) return;
  openedScreen.value = screen;
  offerUnlock(screen);
  screen.focus();
}

/** Opens the club's big screen, at a block of the session or with one class in view. */
export function openClubScreen(
  sessionId?: string | null,
  block: number | null = null,
  classId: string | null = null,
): void {
  const query: [string, string][] = [];
  if (sessionId) query.push(['session', sessionId]);
  if (block !== null) query.push(['block', String(block)]);
  if (classId !== null) query.push(['class', classId]);
  openBigScreen('/screen/club', query);
}
