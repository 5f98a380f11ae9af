import { useLayoutEffect } from 'preact/hooks';
import { isPrintPage } from '../frame/layout.ts';
import { replaceRoute, router } from '../routing/router.ts';

let left: Pick<typeof router, 'path' | 'query'> | null = null;

/** On a locked device a print page has lost the club's lesson: whoever unlocks from there comes back to it. */
export function useReturnAfterUnlock(): void {
  const { path, query } = router;
  useLayoutEffect(() => {
    left = isPrintPage(path) ? { path, query } : null;
  }, [path, query]);
}

/** False when the lock screen was not reached from such a page. */
export function returnToPrintPage(): boolean {
  const page = router.path === '/' ? left : null;
  left = null;
  if (page) replaceRoute(page.path, page.query);
  return page !== null;
}
