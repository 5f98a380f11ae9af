import { packTextOf } from '../../data/devices/pack-file.ts';
import { encryptBundleFile } from '../../data/sync/bundle-transfer.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { decodeBundle } from '../../rules/sync/bundle/bundle-codec.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { router } from '../../shell/routing/router.ts';
import { QrScan } from '../../shell/scanner/QrScan.tsx';
import { session } from '../../shell/session/session.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { keepScanned, showPacks } from '../phones/phone-polling.ts';
import type { OnBundle } from './on-bundle.ts';

const NEWER_CODES =
  'These codes come from a newer version of the app. Update this device and try again.';

/** QR codes carry the bundle without encryption, so no transfer code is asked. */
export function ScanPanel({ club, onBundle }: { club: Cohort | null; onBundle: OnBundle }) {
  async function take(bytes: Uint8Array): Promise<string | null> {
    const bundle = decodeBundle(bytes);
    if (!bundle) return NEWER_CODES;
    const packId = club ? await keep(bundle, club) : undefined;
    const isShown = await onBundle(bundle, packId);
    // Not before: for a moment this page would offer to merge what it is about to show.
    showPacks();
    return isShown ? null : 'Nothing was imported.';
  }

  return (
    <Card>
      <QrScan prefer={router.query.get('decoder') ?? undefined} onBytes={take} />
    </Card>
  );
}

/**
 * For after a lock. On a phone not the children's list, as the laptop can always show a newer one, and nothing that
 * waits for a lead teacher: its adult is mostly the only one.
 */
async function keep(bundle: SyncBundle, club: Cohort): Promise<string | undefined> {
  const isKept =
    !isTouchDevice() || (bundle.kind !== 'ROSTER' && session.can('bundle.merge_results'));
  if (!isKept || bundle.cohort_id !== club.cohort_id) return undefined;
  try {
    const file = await encryptBundleFile(bundle, club.transfer_secret);
    // The phone may still show the same codes after a lock.
    const id = `${bundle.from_device} ${bundle.created_at}`;
    await keepScanned(id, await packTextOf(file));
    return id;
  } catch (error) {
    // It can still be merged at once.
    console.error('Could not keep what was scanned', error);
    return undefined;
  }
}
