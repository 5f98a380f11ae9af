/*
 * Shows the import panel that belongs to `via`, with a link below it to another way in. What a
 * panel opens goes up through `onBundle`. The session's club is handed to each panel except the QR
 * one.
 */
import { cloudBackupBase } from '../../data/sync/cloud-backup/cloud-backup-base.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { session } from '../../shell/session/session.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { PageStep } from '../PageStep.tsx';
import { CloudRestorePanel } from './CloudRestorePanel.tsx';
import { FileImportPanel } from './FileImportPanel.tsx';
import { type Source, sourceHref } from './import-links.ts';
import { LaptopPackPanel } from './LaptopPackPanel.tsx';
import type { OnBundle } from './on-bundle.ts';
import { PhonePacksPanel } from './PhonePacksPanel.tsx';
import { ScanPanel } from './ScanPanel.tsx';

interface Props {
  via: Source;
  onBundle: OnBundle;
}

export function SourcePanel({ via, onBundle }: Props) {
  // Phones and scanning lead to a file, the other three to scanning. From `scan` the link goes to
  // `file`, and from there back to `scan`.
  const offersFile = via === 'phones' || via === 'scan';
  return (
    <>
      <PageStep>
        <Panel via={via} onBundle={onBundle} />
      </PageStep>
      <p>
        <Link
          class="tap-link"
          data-testid="import-switch"
          href={sourceHref(offersFile ? 'file' : 'scan')}
        >
          {offersFile ? 'Use a file instead' : 'Scan QR codes instead'}
        </Link>
      </p>
    </>
  );
}

function Panel({ via, onBundle }: Props) {
  const club = session.cohort;
  const base = cloudBackupBase();
  // The cloud panel needs a base to read from. Without one, `via=cloud` falls through to the file
  // panel at the end.
  if (via === 'cloud' && base) {
    return <CloudRestorePanel base={base} club={club} onBundle={onBundle} />;
  }
  if (via === 'laptop') return <LaptopPackPanel club={club} onBundle={onBundle} />;
  if (via === 'phones') return <PhonePacksPanel club={club} onBundle={onBundle} />;
  if (via === 'scan') return <ScanPanel onBundle={onBundle} />;
  return (
    <Card>
      <FileImportPanel club={club} onBundle={onBundle} />
    </Card>
  );
}
