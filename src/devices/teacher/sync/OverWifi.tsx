/*
 * Offers the sync with the laptop over Wi-Fi. The address field and the send control share one
 * signal, so an edited address is the one used next. What goes out and what happens to the answer
 * is left to wifiJob, which calls reload when the page's data may have changed.
 */
import { useSignal } from '@preact/signals';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { isNativeShell } from '../../../shell/device.ts';
import { storedHelperAddress } from '../../../shell/phones/helper-address.ts';
import { HelperAddressField } from '../../../ui/devices/HelperAddressField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { BridgeSend } from '../../transfer/BridgeSend.tsx';
import { DirectSend } from '../../transfer/DirectSend.tsx';
import { wifiJob } from './wifi-job.ts';

export function OverWifi({ club, reload }: { club: Cohort; reload: () => unknown }) {
  const address = useSignal(storedHelperAddress.read());
  // Both take the same props, so the job is the same whichever way it travels.
  const Send = isNativeShell() ? DirectSend : BridgeSend;
  return (
    <Card title="Over Wi-Fi">
      <HelperAddressField label="Laptop address" address={address} testid="bridge-address" />
      <p class="muted" data-testid="sync-what">
        Same Wi-Fi as the laptop, with the app open there. Sync sends your notes and gets the
        children’s list.
      </p>
      <Send address={address.value} {...wifiJob(club, reload)} />
    </Card>
  );
}
