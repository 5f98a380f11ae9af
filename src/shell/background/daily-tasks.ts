import { useEffect, useRef } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { getStore } from '../../store/store.ts';
import { isInstalled, isTouchDevice } from '../device.ts';
import { router } from '../routing/router.ts';
import { announceMerge } from '../windows/merges.ts';
import { runBackups } from './backups.ts';

/** On a small phone the database is slow: what the page itself reads comes first. */
export const PAGE_FIRST_MS = 1500;

/**
 * What the first unlock of a day sets off: the backups that are due, storage that is kept, and the next lessons
 * of planned sessions. A laptop that only sleeps keeps its page loaded for weeks.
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

  const clubId = club?.cohort_id;
  const movedOn = useRef('');
  useEffect(() => {
    if (!clubId || isTouchDevice() || movedOn.current === localDate()) return;
    const timer = setTimeout(async () => {
      const today = localDate();
      // What fails, as by a lock, is tried again after the next unlock.
      if (await movePlans(clubId)) movedOn.current = today;
    }, PAGE_FIRST_MS);
    return () => clearTimeout(timer);
  }, [clubId]);
}

/**
 * A plan may have counted on a Saturday that fell out, and nobody has deleted that session. This also marks the
 * suggested lessons in plans of earlier versions, before anything changes. False when it failed.
 */
async function movePlans(clubId: string): Promise<boolean> {
  try {
    const { movePlansOn } = await import('../../data/club/taught-lessons.ts');
    if (await movePlansOn(clubId, {}, getStore())) announceMerge(() => router.path);
    return true;
  } catch (error) {
    console.error('Could not give the planned sessions their next lessons', error);
    return false;
  }
}
