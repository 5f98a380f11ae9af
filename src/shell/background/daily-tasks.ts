import { useEffect, useRef } from 'preact/hooks';
import type { Cohort } from '../../rules/model/club-config.ts';
import { isInstalled } from '../device.ts';
import { runBackups } from './backups.ts';

/** What the first unlock of a page load sets off: the backups that are due, and storage that is kept. */
export function useDailyTasks(club: Cohort | null): void {
  const isDone = useRef(false);
  useEffect(() => {
    if (!club || isDone.current) return;
    isDone.current = true;
    // Browsers may clear the storage of a page that was only visited.
    if (isInstalled()) void navigator.storage?.persist?.().catch(() => undefined);
    runBackups(club, 'DAILY');
  }, [club]);
}
