/**
 * Arriving at a page: the keyboard and screen readers start at its top, and going back finds a long
 * list where it was left. The browser can't do that itself, for a page draws after the address changes.
 */

import { beforeEachMove } from '../routing/router.ts';
import { session } from '../session/session.ts';

const RESTORE_MS = 2000;
/** What still comes above a list would push it down, and further at every return. */
const SETTLE_MS = 400;

interface Position {
  top: number;
  /** On a wide screen some pages scroll inside the main area. */
  inMain: number;
}

const TOP: Position = { top: 0, inMain: 0 };

/** By the key that each history entry carries. */
const positions = new Map<string, Position>();
let here = '';
let mainArea: HTMLElement | null = null;
let isFirstPage = true;

function entryKey(): string {
  const key: unknown = history.state?.entry;
  if (typeof key === 'string') return key;
  const fresh = crypto.randomUUID();
  history.replaceState({ ...history.state, entry: fresh }, '');
  return fresh;
}

/** By the adult, the same key and a name. */
const picks = new Map<string, unknown>();

/** What an adult picks on a page, such as a filter: "Back" to the page finds it again, a link starts afresh. */
export function picksOfPage<T>(name: string, create: () => T): T {
  const key = `${session.teacher?.teacher_id} ${here} ${name}`;
  if (!here || !picks.has(key)) picks.set(key, create());
  return picks.get(key) as T;
}

/** Called once, before the first page is drawn. */
export function rememberPagePositions(): void {
  history.scrollRestoration = 'manual';
  here = entryKey();
  beforeEachMove(() => {
    positions.set(here, { top: window.scrollY, inMain: mainArea?.scrollTop ?? 0 });
    here = entryKey();
  });
}

/** Called when the main area shows another page; gives the function that ends the arrival. */
export function arriveAtPage(main: HTMLElement | null): (() => void) | undefined {
  mainArea = main;
  if (!main) return;
  if (isFirstPage) {
    isFirstPage = false;
    return;
  }
  // A page that has set the focus itself keeps it.
  if (!main.contains(document.activeElement)) main.focus({ preventScroll: true });
  return scrollWhenLongEnough(main, positions.get(here) ?? TOP);
}

/** The records of a list arrive bit by bit: the page grows until the old place can be shown again. */
function scrollWhenLongEnough(main: HTMLElement, { top, inMain }: Position): () => void {
  let tryUntil = performance.now() + RESTORE_MS;
  let isFound = false;
  const taken = new AbortController();
  const stop = () => taken.abort();
  function scroll(): void {
    if (taken.signal.aborted) return;
    window.scrollTo({ top, behavior: 'instant' });
    main.scrollTo({ top: inMain, behavior: 'instant' });
    const isThere = window.scrollY >= top - 1 && main.scrollTop >= inMain - 1;
    if (isThere && !isFound) {
      isFound = true;
      // A page that begins at its top may go to a place of its own.
      tryUntil = top + inMain > 0 ? performance.now() + SETTLE_MS : 0;
    }
    if (performance.now() > tryUntil) stop();
    else requestAnimationFrame(scroll);
  }
  scroll();
  // Whoever has begun to use the page is not moved any more.
  for (const use of ['pointerdown', 'wheel', 'keydown']) {
    window.addEventListener(use, stop, { signal: taken.signal });
  }
  return stop;
}
