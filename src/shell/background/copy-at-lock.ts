import { backupFolderStatus } from '../../data/sync/backup/backup-folder.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { shouldRunBackup } from '../../rules/sync/backup/folder-status.ts';
import { getStore } from '../../store/store.ts';
import { copyAtLock } from './copy-state.ts';
import { services } from './services.ts';

/**
 * Whoever writes a last note, locks and closes the laptop does not wait for the next look at the changes. Settles
 * as soon as the store may be locked.
 */
export async function copyChangesAtLock(club: Cohort): Promise<void> {
  copyAtLock.value = null;
  const loading = (await isCopyDue()) && services.runBackup?.();
  if (!loading) return;
  copyAtLock.value = 'SAVING';
  await new Promise<void>(resolve => {
    loading
      .then(backUp => backUp(club, 'CATCH_UP', new Date(), resolve))
      .then(isCopyDue)
      .catch(() => true)
      .then(isMissing => {
        // Unless an adult has unlocked the window meanwhile.
        if (copyAtLock.value) copyAtLock.value = isMissing ? 'MISSING' : 'SAVED';
        resolve();
      });
  });
}

async function isCopyDue(): Promise<boolean> {
  const [status, changes] = await Promise.all([backupFolderStatus(), getStore().changeCount()]);
  return shouldRunBackup(status, 'CATCH_UP', '', changes);
}
