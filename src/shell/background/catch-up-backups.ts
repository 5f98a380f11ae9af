import { useEffect, useRef } from 'preact/hooks';
import { canPickFolder } from '../../data/sync/backup/can-pick-folder.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { getStore } from '../../store/store.ts';
import { isHandsOnPage } from '../frame/layout.ts';
import { router } from '../routing/router.ts';
import { runBackups } from './backups.ts';

const LOOK_MS = 20_000;

/**
 * Backs up what came after the last backup, such as a phone's results that arrive after "End session", once
 * nothing has been stored for a while. The store is asked, as other windows write to it, too, and the
 * laptop may have been closed right after a change. Each backup knows itself whether it lacks anything, and
 * whether its stick or the network is back.
 */
export function useCatchUpBackups(club: Cohort | null): void {
  const latest = useRef(club);
  latest.current = club;
  const clubId = club?.cohort_id;
  useEffect(() => {
    const canBackUp = canPickFolder() || import.meta.env.VITE_CLOUD_BACKUP_ADDRESS;
    if (clubId === undefined || !canBackUp) return;
    let seen = -1;
    const look = async () => {
      const changes = await getStore().changeCount();
      const isQuiet = changes === seen;
      seen = changes;
      if (isQuiet && !isHandsOnPage(router.path)) runBackups(latest.current, 'CATCH_UP');
    };
    const lookAgain = () => void look().catch(() => undefined);
    lookAgain();
    const timer = setInterval(lookAgain, LOOK_MS);
    return () => clearInterval(timer);
  }, [clubId]);
}
