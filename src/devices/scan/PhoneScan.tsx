/*
 * Shows either the camera scanner or a link to the room it found, and one signal decides which.
 * Each scanned text goes to takeScannedCode, which stores the address and hands back a room when
 * the text is a room link; its return value, null or words for the adult, goes to QrScan. In the
 * native shell the route has already changed by the time the room arrives here.
 */
import { useSignal } from '@preact/signals';
import type { FoundRoom } from '../../rules/devices/helper/phone-links.ts';
import { PhoneHint } from '../../shell/phones/PhoneHint.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { router } from '../../shell/routing/router.ts';
import { QrScan } from '../../shell/scanner/QrScan.tsx';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { takeScannedCode } from './scanned-code.ts';

export function PhoneScan() {
  // Null keeps the scanner on the page; a room takes QrScan off it, and Scan again sets null,
  // which mounts a new one.
  const found = useSignal<FoundRoom | null>(null);
  const show = (room: FoundRoom | null) => {
    found.value = room;
  };
  return (
    <div class="page page-text" data-testid="phone-scan">
      <PageHeader title="Scan the big screen" />
      <PhoneHint />
      <Card aria-label="Scan the big screen" data-testid="scan-remote">
        {found.value ? (
          <>
            <Notice text="Big screen found. Tap Open remote." data-testid="scan-remote-ready" />
            <LinkButton
              variant="primary"
              size="large"
              wide
              href={found.value.url}
              target="_blank"
              rel="noopener noreferrer"
              data-testid="scan-remote-open"
            >
              Open remote ↗
            </LinkButton>
            <Button wide onClick={() => show(null)} data-testid="scan-remote-again">
              Scan again
            </Button>
          </>
        ) : (
          <>
            <p>
              On the laptop big screen, tap the phone button (Pair a phone). Point this camera at
              the code.
            </p>
            <QrScan
              prefer={router.query.get('decoder') ?? undefined}
              onText={text => takeScannedCode(text, show)}
            />
          </>
        )}
      </Card>
    </div>
  );
}
