import { useEffect, useRef } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { getStore } from '../../store/store.ts';
import { isInstalled } from '../device.ts';
import { router } from '../routing/router.ts';
import { announceMerge } from '../windows/merges.ts';
import { runBackups } from './backups.ts';

/** On a small phone the database is slow: what the page itself reads comes first. */
export const PAGE_FIRST_MS = 1500;

/** Chromium agrees after some four minutes of use, and no longer a few hours later. */
const ASK_MS = 5 * 60_000;

/**
 * What the first unlock of a day sets off: the backups that are due, storage that is kept, and plans of earlier
 * versions in this one's form. A laptop that only sleeps keeps its page loaded for weeks.
 */
export function useDailyTasks(club: Cohort | null): void {
  const doneOn = useRef('');
  useEffect(() => {
    if (!club || doneOn.current === localDate()) return;
    doneOn.current = localDate();
    // Browsers may clear the storage of a page that was only visited.
    if (isInstalled()) askToKeepStorage();
    runBackups(club, 'DAILY');
  }, [club]);

  const clubId = club?.cohort_id;
  useKeptStorage(clubId !== undefined);

  const settledOn = useRef('');
  useEffect(() => {
    if (!clubId || settledOn.current === localDate()) return;
    const timer = setTimeout(async () => {
      const today = localDate();
      // What fails, as by a lock, is tried again after the next unlock.
      if (await settle(clubId)) settledOn.current = today;
    }, PAGE_FIRST_MS);
    return () => clearTimeout(timer);
  }, [clubId]);
}

/** For as long as records or a family's practice are in use. */
export function useKeptStorage(isInUse: boolean): void {
  useEffect(() => {
    if (!isInUse || !decidesAlone()) return;
    askToKeepStorage();
    const timer = setInterval(askToKeepStorage, ASK_MS);
    return () => clearInterval(timer);
  }, [isInUse]);
}

function askToKeepStorage(): void {
  void navigator.storage?.persist?.().catch(() => undefined);
}

/** Firefox, which has no vendor, would ask the adult each time. */
function decidesAlone(): boolean {
  return navigator.vendor !== '';
}

/** False when it failed. */
async function settle(clubId: string): Promise<boolean> {
  try {
    const { settlePlans } = await import('../../data/club/taught-lessons.ts');
    if (await settlePlans(clubId, getStore())) announceMerge(() => router.path);
    return true;
  } catch (error) {
    console.error('Could not settle the plans', error);
    return false;
  }
}
