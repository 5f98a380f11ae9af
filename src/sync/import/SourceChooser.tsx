/*
 * Offers the ways to bring another device's data here, as links that name the source in the import
 * page's address. Nothing is fetched or opened yet: `sourceHref` puts the choice in `via` and
 * carries `next=groups` along where it was set. The online and laptop links depend on the backup
 * address, the build, the session's rights and the kind of device.
 */
import { cloudBackupBase } from '../../data/sync/cloud-backup/cloud-backup-base.ts';
import { CLOUD_SYNC } from '../../shell/build-settings.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import type { IconName } from '../../ui/Icon.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { leadsToClasses, type Source, sourceHref } from './import-links.ts';
import styles from './SourceChooser.module.css';

export function SourceChooser() {
  // Without a base, `via=cloud` would end in the file panel of `SourcePanel`, so the link is shown
  // only when there is one.
  const hasCloudBackup = cloudBackupBase() !== null;
  const hasCloudSync = CLOUD_SYNC && session.can('cloud.sync');
  return (
    <>
      <p class="muted">
        Receive the children's list or results. On the other device, open Data › Export.
      </p>
      <div class={styles.ways}>
        <Card title="Codes or a file">
          <SourceLink via="scan" icon="camera" label="Scan QR codes" />
          <SourceLink via="file" icon="open" label="Open a file (.qvb)" />
        </Card>
        <Card title="Same Wi-Fi">
          <SourceLink via="phones" icon="phone" label="From phones" />
          {isTouchDevice() && <SourceLink via="laptop" icon="screen" label="From the laptop" />}
        </Card>
        {(hasCloudBackup || hasCloudSync) && (
          <Card title="Online">
            {hasCloudBackup && <SourceLink via="cloud" icon="data" label="Restore from cloud" />}
            {hasCloudSync && (
              <LinkButton href={href('/cloud')} wide icon="data">
                Get other devices' backups
              </LinkButton>
            )}
          </Card>
        )}
      </div>
      {leadsToClasses() && session.can('teams.edit') && (
        <p>
          Everybody assessed on this device?{' '}
          <LinkButton href={href('/groups')}>Put children in classes</LinkButton>
        </p>
      )}
      <p>
        <Link class="tap-link" href={href('/')}>
          Go to Dashboard
        </Link>
      </p>
    </>
  );
}

/**
 * Scanning alone gets the primary look, so that one way stands out. The test id follows from
 * `via`: `phones` gives `import-from-phones`.
 */
function SourceLink({ via, icon, label }: { via: Source; icon: IconName; label: string }) {
  return (
    <LinkButton
      href={sourceHref(via)}
      variant={via === 'scan' ? 'primary' : 'plain'}
      wide
      icon={icon}
      data-testid={`import-from-${via}`}
    >
      {label}
    </LinkButton>
  );
}
