/*
 * Lays out the backup cards and decides which of them this device and build get. The folder card
 * depends on whether the browser can pick a folder, the cloud card on a configured address, and
 * the last two on build settings. The page holds no state of its own: it hands the current club
 * down, and the cards do their own loading and saving.
 */
import { canPickFolder } from '../../data/sync/backup/can-pick-folder.ts';
import { cloudBackupBase } from '../../data/sync/cloud-backup/cloud-backup-base.ts';
import { CLOUD_SYNC, DEMO_PIN } from '../../shell/build-settings.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { Fold } from '../../ui/layout/Fold.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { OnlineBackupPanel } from '../cloud/OnlineBackupPanel.tsx';
import styles from '../sync-pages.module.css';
import { BackupFolderCard } from './BackupFolderCard.tsx';
import { CloudBackupCard } from './cloud/CloudBackupCard.tsx';
import { PlainExport } from './PlainExport.tsx';
import { SampleSnapshotCard } from './SampleSnapshotCard.tsx';

/** The ways to keep a copy of the club outside this device's own storage. */
export function BackupPage() {
  // Can be empty on a device without a club. The plain export is then left out, while the cloud
  // card still appears and takes the missing club as null.
  const club = session.cohort;
  // Looked up on every render; an empty result hides the cloud card, so a test has to stub the
  // address before it mounts the page.
  const base = cloudBackupBase();
  return (
    <div class="page page-cards" data-testid="data-backup-page">
      <PageHeader title="Backup" underTabs />
      <div class={styles.columns}>
        {canPickFolder() && <BackupFolderCard club={club} />}
        <Card title="Backup & USB transfer" data-testid="settings-backup">
          <p>
            {canPickFolder() ? 'No backup folder? Save' : 'Save'} a backup file after every session
            (Data › Export, “
            <Link href={href('/export', { kind: 'full' })}>Everything (backup file)</Link>”). To
            bring one back, use <Link href={href('/import')}>Data › Import</Link>. It is locked with
            the transfer code.
          </p>
          {club && (
            <Fold title="More" data-testid="backup-more">
              <PlainExport club={club} />
            </Fold>
          )}
        </Card>
        {base && <CloudBackupCard base={base} club={club} />}
        {DEMO_PIN !== '' && <SampleSnapshotCard />}
        {CLOUD_SYNC && <OnlineBackupPanel club={club} />}
      </div>
    </div>
  );
}
