import { windowChannel } from '../windows/window-channel.ts';
import { isScreenHash } from './unlock-handoff.ts';

/** Without `scroll`: a page that turns by itself scrolls, too, with nobody there. */
const TOUCHES = ['pointerdown', 'keydown', 'wheel', 'touchstart'] as const;
const POST_EVERY_MS = 1000;

const { post, listen } = windowChannel('quorvel-screen-touched', data =>
  data === 'touched' ? data : null,
);

/**
 * The adult who turns pages on the big screen is at the laptop: the teacher's window must not ask for the
 * PIN meanwhile. `isUnlocked` tells whether anybody is signed in on this window.
 */
export function shareScreenActivity(isUnlocked: () => boolean, onTouched: () => void): void {
  let posted = Number.NEGATIVE_INFINITY;
  const tell = ({ timeStamp }: Event): void => {
    if (!isScreenHash(location.hash) || !isUnlocked()) return;
    if (timeStamp - posted < POST_EVERY_MS) return;
    posted = timeStamp;
    post('touched');
  };
  for (const type of TOUCHES) {
    window.addEventListener(type, tell, { capture: true, passive: true });
  }
  listen(onTouched);
}
