import { type Signal, useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { qrLinkImageUrl } from '../../base/qr-picture.ts';
import { probeHelper } from '../../data/devices/find-helper.ts';
import { portOfAddress } from '../../rules/devices/helper/helper-address.ts';
import { pickLanAddress } from '../../rules/devices/helper/helper-replies.ts';
import type { HelperFind } from '../../rules/devices/helper/helper-search.ts';
import { canPhoneOpenApp, syncLinkFor } from '../../rules/devices/helper/phone-links.ts';
import { NO_HELPER_TEXT } from '../../rules/devices/packs/pack-words.ts';
import { PAIR_TEXTS } from '../../rules/devices/remote/pair-texts.ts';
import { Button } from '../buttons/Button.tsx';
import { SelectField } from '../fields/SelectField.tsx';
import { Alert } from '../status/Alert.tsx';
import { useAction } from '../use-action.ts';
import styles from './ConnectPhone.module.css';

const NO_NETWORK_TEXT =
  'This laptop is not on a network. Turn on Wi-Fi or the hotspot, then try again.';

/** On the laptop: tells a phone where to send its notes. */
export function ConnectPhone({ appAddress }: { appAddress: string }) {
  const found = useSignal<HelperFind | null>(null);
  const chosenLan = useSignal<string | null>(null);
  const { run, isBusy } = useAction();
  const toggle = () =>
    run(null, async () => {
      found.value = found.value ? null : await probeHelper();
    });
  return (
    <div class={styles.connect} data-testid="connect-phone">
      <Button
        icon="phone"
        busy={isBusy}
        aria-expanded={found.value !== null}
        onClick={toggle}
        data-testid="connect-phone-button"
      >
        {isBusy ? 'Working…' : 'Connect a phone'}
      </Button>
      {found.value && <Panel found={found.value} chosenLan={chosenLan} appAddress={appAddress} />}
    </div>
  );
}

interface PanelProps {
  found: HelperFind;
  chosenLan: Signal<string | null>;
  appAddress: string;
}

function Panel({ found: { find, base, hello }, chosenLan, appAddress }: PanelProps) {
  const lan = hello && pickLanAddress(hello.lan, chosenLan.value);
  if (find === 'NO_PERMISSION') {
    return (
      <Alert tone="alert" title={PAIR_TEXTS.noPermission} data-testid="connect-phone-problem">
        {PAIR_TEXTS.allowNetwork}
      </Alert>
    );
  }
  if (!base || !hello || !lan) {
    return (
      <Alert tone="alert" data-testid="connect-phone-problem">
        {hello ? NO_NETWORK_TEXT : NO_HELPER_TEXT}
      </Alert>
    );
  }
  const address = `${lan}:${portOfAddress(base)}`;
  const link = syncLinkFor(appAddress, address);
  if (!link) return null;
  const isScannable = canPhoneOpenApp(appAddress);
  return (
    <div class={styles.panel}>
      {isScannable && <SyncCode link={link} />}
      <div class={styles.words}>
        <p>
          {isScannable
            ? 'Scan this with the phone camera. The app opens on Sync with the laptop address filled in.'
            : 'A phone cannot open the app from this address. Open the online app on this laptop, or type this on the phone:'}
        </p>
        <p>
          Laptop address:{' '}
          <strong class={styles.address} data-testid="connect-phone-address">
            {address}
          </strong>
        </p>
        {hello.lan.length > 1 && (
          <SelectField
            label="This laptop is on more than one network"
            value={lan}
            options={hello.lan.map(value => ({ value, label: value }))}
            onValue={value => {
              chosenLan.value = value;
            }}
            data-testid="connect-phone-lan"
          />
        )}
      </div>
    </div>
  );
}

function SyncCode({ link }: { link: string }) {
  const picture = useMemo(() => qrLinkImageUrl(link), [link]);
  return (
    <img
      class={styles.code}
      src={picture}
      alt="QR code that opens Sync on the phone"
      data-url={link}
      data-testid="connect-phone-qr"
    />
  );
}
