/** Longer than the wait for the next frame, which browsers draw ahead of timers after a tap. */
const TAP_MS = 25;

let drawn: Promise<void> | null = null;

/**
 * Settles once a tap is on the screen: for all that follows from a mark. Unlike `afterPaint` it runs no
 * script in the tap's frame, where a slow phone has no time to spare.
 */
export function afterTap(): Promise<void> {
  // A hidden page draws nothing, and its timers are held back.
  if (document.visibilityState === 'hidden') return Promise.resolve();
  drawn ??= new Promise(resolve => {
    setTimeout(() => {
      drawn = null;
      resolve();
    }, TAP_MS);
  });
  return drawn;
}
