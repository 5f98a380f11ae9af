import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { isNativeShell } from '../../../shell/device.ts';
import { storedHelperAddress } from '../../../shell/phones/helper-address.ts';
import { OutrunPlans } from '../../../sync/preview/OutrunPlans.tsx';
import { HelperAddressField } from '../../../ui/devices/HelperAddressField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { BridgeSend } from '../../transfer/BridgeSend.tsx';
import { DirectSend } from '../../transfer/DirectSend.tsx';
import { wifiJob } from './wifi-job.ts';

interface Props {
  club: Cohort;
  reload: () => unknown;
  /** What a Sync leaves here. */
  children?: ComponentChildren;
  /** Where the adult goes on. */
  next?: ComponentChildren;
}

export function OverWifi({ club, reload, children, next }: Props) {
  const address = useSignal(storedHelperAddress.read());
  const outrun = useSignal<readonly string[]>([]);
  const Send = isNativeShell() ? DirectSend : BridgeSend;
  return (
    <Card title="Over Wi-Fi">
      <HelperAddressField label="Laptop address" address={address} testid="bridge-address" />
      <p class="muted" data-testid="sync-what">
        Same Wi-Fi as the laptop, with the app open there. Sync sends your notes and gets the
        children’s list.
      </p>
      <Send
        address={address.value}
        {...wifiJob(club, texts => {
          outrun.value = texts;
          reload();
        })}
      >
        {children}
      </Send>
      {next}
      <OutrunPlans texts={outrun.value} />
    </Card>
  );
}
