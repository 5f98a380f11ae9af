import { useEffect, useRef } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { isInstalled } from '../device.ts';
import { runBackups } from './backups.ts';

/**
 * What the first unlock of a day sets off: the backups that are due, and storage that is kept. A laptop
 * that only sleeps keeps its page loaded for weeks.
 */
export function useDailyTasks(club: Cohort | null): void {
  const doneOn = useRef('');
  useEffect(() => {
    if (!club || doneOn.current === localDate()) return;
    doneOn.current = localDate();
    // Browsers may clear the storage of a page that was only visited.
    if (isInstalled()) void navigator.storage?.persist?.().catch(() => undefined);
    runBackups(club, 'DAILY');
  }, [club]);
}
