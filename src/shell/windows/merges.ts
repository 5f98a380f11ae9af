import { signal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { isBusy } from './when-idle.ts';

/**
 * Records that phones sent arrive while somebody works here. A page that uses `useAfterMerge` reads
 * its records again; other overviews are mounted anew, once no dialog is open and no field has the focus.
 */

const REDRAWN_PAGES = new Set([
  '/',
  '/dashboard',
  '/students',
  '/sessions',
  '/week',
  '/classes',
  '/sounds',
  '/assessment',
  '/waves',
]);
const LOOK_AGAIN_MS = 1000;

const readers = new Set<() => void>();

/** Raised whenever the shown page is to be drawn anew. */
export const redrawCount = signal(0);

/** For pages that hold more than records: calls `read` after each merge, in place of a redraw. */
export function useAfterMerge(read: () => void): void {
  useEffect(() => {
    readers.add(read);
    return () => {
      readers.delete(read);
    };
  }, [read]);
}

/** Tells the shown page that records have changed; `path` is asked again while somebody is busy there. */
export function announceMerge(path: () => string): void {
  if (readers.size > 0) {
    for (const read of readers) read();
  } else if (REDRAWN_PAGES.has(path())) {
    if (isBusy()) setTimeout(announceMerge, LOOK_AGAIN_MS, path);
    else redrawCount.value += 1;
  }
}
