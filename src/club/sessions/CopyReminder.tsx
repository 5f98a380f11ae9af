import { useEffect, useState } from 'preact/hooks';
import { backupFolderStatus } from '../../data/sync/backup/backup-folder.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { session as signedIn } from '../../shell/session/session.ts';

/**
 * Names the step after "End session" where no folder takes the copies by itself. A small club has too few
 * records for the dashboard's to-do. It stands there before the press too, so that no button moves with it.
 */
export function CopyReminder({ hidden }: { hidden: boolean }) {
  const [isNeeded, setNeeded] = useState(false);
  useEffect(() => {
    // Without an answer the dialog does its own work all the same.
    backupFolderStatus().then(
      folder => setNeeded(folder === null),
      () => undefined,
    );
  }, []);
  if (!isNeeded || !signedIn.can('bundle.export')) return null;
  return (
    <p hidden={hidden}>
      After “End session”, save a copy of the records:{' '}
      <Link href={href('/data/backup')}>Data › Backup</Link>
    </p>
  );
}
