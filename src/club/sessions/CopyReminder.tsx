import { useCallback, useEffect, useState } from 'preact/hooks';
import { backupFolderStatus } from '../../data/sync/backup/backup-folder.ts';
import { isFolderReady } from '../../data/sync/backup/folder-access.ts';
import { BACKUP_EVENT } from '../../data/sync/backup-events.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { BackupFolderStatus } from '../../rules/sync/backup/folder-status.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { session as signedIn } from '../../shell/session/session.ts';
import { useWindowEvent } from '../../shell/windows/use-window-event.ts';

interface Props {
  session: Pick<ClassSession, 'ended_at'>;
  hidden: boolean;
}

/**
 * Says what becomes of the records after "End session": the folder takes a copy, or the adult has to. A small
 * club has too few records for the dashboard's to-do. It stands there before the press too, so that no button
 * moves with it.
 */
export function CopyReminder({ session: { ended_at }, hidden }: Props) {
  /** The folder that takes the copies by itself; null where none does, undefined until that is known. */
  const [folder, setFolder] = useState<BackupFolderStatus | null>();
  const look = useCallback(async () => {
    // Without an answer the dialog does its own work all the same.
    const isReady = await isFolderReady().catch(() => undefined);
    if (isReady === undefined) return;
    setFolder(isReady ? await backupFolderStatus().catch(() => undefined) : null);
  }, []);
  useEffect(() => void look(), [look]);
  useWindowEvent(BACKUP_EVENT, look);
  if (folder === undefined || !signedIn.can('bundle.export')) return null;
  if (folder) {
    const { folder_name, last_ok_at } = folder;
    const isSaved = ended_at && last_ok_at && last_ok_at >= ended_at;
    return (
      <p hidden={hidden} role="status" data-testid="session-backup">
        {isSaved ? 'Backup saved to the folder' : '“End session” saves a backup to the folder'}{' '}
        {folder_name}.
        {isSaved && phonesBanner.count > 0 && (
          <>
            {' '}
            It lacks what phones have sent since:{' '}
            {signedIn.can('bundle.merge_results') ? (
              <>
                open the <Link href={href('/dashboard')}>Dashboard</Link>
              </>
            ) : (
              'a lead teacher has to unlock this laptop and open the Dashboard'
            )}
            , which merges it and saves again.
          </>
        )}
      </p>
    );
  }
  return (
    <p hidden={hidden}>
      After “End session”, save a copy of the records:{' '}
      <Link href={href('/data/backup')}>Data › Backup</Link>
    </p>
  );
}
