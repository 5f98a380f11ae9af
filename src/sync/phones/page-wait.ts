import { effect, untracked } from '@preact/signals';
import { wayToRun } from '../../rules/club/sessions/session-days.ts';
import { canAutoMergeOn } from '../../rules/devices/packs/auto-merge.ts';
import { mergesByItself, phonesBanner } from '../../shell/background/phones-banner.ts';
import { FOCUS_ROUTES } from '../../shell/frame/layout.ts';
import { pageForPath } from '../../shell/routing/pages.ts';
import { router } from '../../shell/routing/router.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { isInUse } from '../../shell/windows/when-idle.ts';

/** Children wait there, or an adult is about to merge. */
const OPEN_AT_ONCE = new Set([...FOCUS_ROUTES, '/class', '/lesson', '/story', '/import']);
/** While a class is under way only these wait: they say who is still to be tested, and what was recorded. */
const WAIT_IN_CLASS = new Set(['/assessment', '/huddle']);

/** Packs are found only once the page that an unlock brings is drawn. Until then nobody has touched it. */
const UNTOUCHED_MS = 1500;
/** An old laptop takes a second for each pack. */
const LONGEST_WAIT_MS = 8000;
let limit: ReturnType<typeof setTimeout> | undefined;
/** The merge under way has held up a page for so long. The helper may hang, and the next page need not wait, too. */
let isTooSlow = false;

/**
 * Calls `merge` when packs arrive and when another page opens, until it is stopped. A page that lists children is
 * drawn only after that merge: later, a row would move under the finger.
 */
export function followPages(merge: () => void): () => void {
  const untouchedUntil = performance.now() + UNTOUCHED_MS;
  let shown = router.path;
  return effect(() => {
    const { path } = router;
    const isOther = pageForPath(path) !== pageForPath(shown);
    shown = path;
    if (!mergesByItself()) return;
    untracked(() => {
      if (isOther || (performance.now() < untouchedUntil && !isInUse())) {
        phonesBanner.isHoldingPage = !isTooSlow && waitsForPacks(path);
        clearTimeout(limit);
        limit = setTimeout(stopWaiting, LONGEST_WAIT_MS, true);
      }
      merge();
    });
  });
}

/** Shows the page. To be called after each merge, too. */
export function stopWaiting(isTooLong = false): void {
  clearTimeout(limit);
  isTooSlow = isTooLong;
  phonesBanner.isHoldingPage = false;
}

function waitsForPacks(path: string): boolean {
  const { current } = sessionAnchors;
  if (current && wayToRun(current, new Date(), false)) return WAIT_IN_CLASS.has(path);
  return !canAutoMergeOn(path) && !OPEN_AT_ONCE.has(path);
}
