/**
 * Arriving at a page: the keyboard and screen readers start at its top, and going back finds a long
 * list where it was left. The browser can't do that itself, for a page draws after the address changes.
 */

const RESTORE_MS = 2000;

/** Scroll positions by the key that each history entry carries. */
const positions = new Map<string, number>();
let here = '';
let isFirstPage = true;

function entryKey(): string {
  const key: unknown = history.state?.entry;
  if (typeof key === 'string') return key;
  const fresh = crypto.randomUUID();
  history.replaceState({ ...history.state, entry: fresh }, '');
  return fresh;
}

/** Called once, before the first page is drawn. */
export function rememberPagePositions(): void {
  history.scrollRestoration = 'manual';
  here = entryKey();
  // The old page is still drawn at this moment.
  window.addEventListener('hashchange', () => {
    positions.set(here, window.scrollY);
    here = entryKey();
  });
}

/** Called when the main area shows another page; gives the function that ends the arrival. */
export function arriveAtPage(main: HTMLElement | null): (() => void) | undefined {
  if (!main) return;
  if (isFirstPage) {
    isFirstPage = false;
    return;
  }
  // A page that has set the focus itself keeps it.
  if (!main.contains(document.activeElement)) main.focus({ preventScroll: true });
  return scrollWhenLongEnough(main, positions.get(here) ?? 0);
}

/** The records of a list arrive bit by bit: the page grows until the old place can be shown again. */
function scrollWhenLongEnough(main: HTMLElement, top: number): () => void {
  const observer = new ResizeObserver(scroll);
  const stop = () => observer.disconnect();
  function scroll(): void {
    window.scrollTo({ top, behavior: 'instant' });
    if (window.scrollY >= top - 1) stop();
  }
  scroll();
  if (top === 0) return stop;
  observer.observe(main);
  const timer = setTimeout(stop, RESTORE_MS);
  return () => {
    clearTimeout(timer);
    stop();
  };
}
