/*
 * Turns the bytes that the QR scanner reads into a bundle for the import page, and answers the
 * scanner with null on success or with a sentence for the person.
 */
import { decodeBundle } from '../../rules/sync/bundle/bundle-codec.ts';
import { router } from '../../shell/routing/router.ts';
import { QrScan } from '../../shell/scanner/QrScan.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import type { OnBundle } from './on-bundle.ts';

const NEWER_CODES =
  'These codes come from a newer version of the app. Update this device and try again.';

/** QR codes carry the bundle without encryption, so no transfer code is asked. */
export function ScanPanel({ onBundle }: { onBundle: OnBundle }) {
  async function take(bytes: Uint8Array): Promise<string | null> {
    const bundle = decodeBundle(bytes);
    // Whatever cannot be decoded is put down to a newer format and never reaches `onBundle`.
    if (!bundle) return NEWER_CODES;
    return (await onBundle(bundle)) ? null : 'Nothing was imported.';
  }

  return (
    <Card>
      <QrScan prefer={router.query.get('decoder') ?? undefined} onBytes={take} />
    </Card>
  );
}
