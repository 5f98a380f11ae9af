import { useLayoutEffect, useRef } from 'preact/hooks';

/** As long as it takes to see that the time is up, and to keep the finger back. */
export const NOTICE_MS = 400;
/** A minute that was over when its page opened catches no finger on its way. */
const OPENING_MS = 5000;

/**
 * Whether a tap names the last item read. Time also runs out under a finger that is on its way to a misread word:
 * that tap still marks the word wrong.
 */
export function usePicking(isPicking: boolean): (tap: MouseEvent) => boolean {
  const shownAt = useRef(performance.now());
  const picksFrom = useRef(0);
  useLayoutEffect(() => {
    const now = performance.now();
    // Whoever stops the clock knows what the next tap means.
    const isOwnPress = window.event?.type === 'click';
    const isSurprise = isPicking && !isOwnPress && now - shownAt.current > OPENING_MS;
    picksFrom.current = isSurprise ? now + NOTICE_MS : 0;
  }, [isPicking]);
  return tap => isPicking && (tap.detail === 0 || tap.timeStamp > picksFrom.current);
}
