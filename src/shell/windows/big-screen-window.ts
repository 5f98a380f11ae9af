import { href, type QueryInit } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { BIG_SCREEN_WINDOW, offerUnlock } from '../session/unlock-handoff.ts';

/** What the big screen hears when it has to go back to full screen. */
export const FILL_AGAIN = 'qv-fill-again';

/**
 * Without a size the browser makes a tab of it, and a tab in the background sleeps. A smaller window would leave
 * children's names in sight beside it, where there is no projector or one that copies the laptop's screen.
 */
const windowFeatures = () => `popup,width=${screen.availWidth},height=${screen.availHeight}`;

/** Opens a route on the big screen: one window that is used again each time. */
export function openBigScreen(path: string, query?: QueryInit): void {
  const address = location.pathname + location.search + href(path, query);
  const screen = window.open(address, BIG_SCREEN_WINDOW, windowFeatures());
  session.rememberScreenWindow(screen);
  if (!screen) return;
  // The browser ends it in a moment, because this window opens and focuses the other one.
  const wasFull = isFull(screen);
  offerUnlock(screen);
  screen.focus();
  if (wasFull) askToFillAgain(screen);
}

function isFull(screen: Window): boolean {
  try {
    return screen.document.fullscreenElement !== null;
  } catch {
    // It shows another site by now.
    return false;
  }
}

/** Only a press gives the right to full screen. It was made here, and Chrome lets a window hand it on. */
function askToFillAgain(screen: Window): void {
  const options = { targetOrigin: location.origin, delegate: 'fullscreen' };
  try {
    screen.postMessage(FILL_AGAIN, options);
  } catch {
    // The press was too long ago.
  }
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
