import { useLayoutEffect, useRef } from 'preact/hooks';
import { localDate } from '../base/dates.ts';
import { replaceRoute, router } from './routing/router.ts';

/**
 * In a window left open since an earlier day, the first unlock opens the dashboard: today's children would
 * otherwise be marked in the last session. A page that was opened today, as by a link, stays.
 */
export function useDashboardOnNewDay(isUnlocked: boolean): void {
  const { path, query } = router;
  const openedOn = useRef('');
  useLayoutEffect(() => {
    openedOn.current = localDate();
  }, [path, query]);
  useLayoutEffect(() => {
    if (isUnlocked && openedOn.current !== localDate()) replaceRoute('/');
  }, [isUnlocked]);
}
