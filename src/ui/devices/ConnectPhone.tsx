import { type Signal, useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import { qrLinkImageUrl } from '../../base/qr-picture.ts';
import { isHelperRefused, probeHelper } from '../../data/devices/find-helper.ts';
import { portOfAddress } from '../../rules/devices/helper/helper-address.ts';
import { pickLanAddress } from '../../rules/devices/helper/helper-replies.ts';
import type { HelperFind } from '../../rules/devices/helper/helper-search.ts';
import { canPhoneOpenApp, syncLinkFor } from '../../rules/devices/helper/phone-links.ts';
import { NO_HELPER_TEXT, NO_ONLINE_COPY_TEXT } from '../../rules/devices/packs/pack-words.ts';
import { PAIR_TEXTS } from '../../rules/devices/remote/pair-texts.ts';
import { Button } from '../buttons/Button.tsx';
import { FormActions } from '../fields/FormActions.tsx';
import { SelectField } from '../fields/SelectField.tsx';
import { Alert } from '../status/Alert.tsx';
import { useAction } from '../use-action.ts';
import styles from './ConnectPhone.module.css';

const NO_NETWORK_TEXT =
  'This laptop is not on a network. Turn on Wi-Fi or the hotspot, then try again.';

interface ConnectPhoneProps {
  appAddress: string;
  /** A helper runs: the phone will soon ask it for something. */
  onHelper?: () => void;
  /** Where to read how the helper is started. */
  help?: ComponentChildren;
  /** The buttons of the ways that need no connection. */
  children?: ComponentChildren;
}

/** On the laptop: tells a phone where to send its notes, and how the list reaches it without a connection. */
export function ConnectPhone({ appAddress, onHelper, help, children }: ConnectPhoneProps) {
  const found = useSignal<HelperFind | null>(null);
  const isRefused = useSignal(false);
  const chosenLan = useSignal<string | null>(null);
  const { run, isBusy } = useAction();
  const reached = found.value && addressIn(found.value, chosenLan.value);
  const hasProblem = found.value !== null && !reached;
  const toggle = () =>
    run(null, async () => {
      // After a problem, the next press is the "try again" that its text asks for.
      const next = reached ? null : await probeHelper();
      isRefused.value = await isHelperRefused();
      found.value = next;
      if (next?.base) onHelper?.();
    });
  return (
    <div class={styles.connect} data-testid="connect-phone">
      {/* It stays in every case: nothing may move the buttons under a finger. */}
      <div class="muted">
        <AppOnPhone appAddress={appAddress} />
      </div>
      <FormActions>
        <Button
          icon="phone"
          busy={isBusy}
          aria-expanded={found.value !== null}
          onClick={toggle}
          data-testid="connect-phone-button"
        >
          {isBusy ? 'Working…' : 'Connect a phone'}
        </Button>
        {children}
      </FormActions>
      {reached && (
        <Panel
          reached={reached}
          isRefused={isRefused.value}
          chosenLan={chosenLan}
          appAddress={appAddress}
        />
      )}
      {hasProblem && <Alert title="Press “Show QR codes” instead." />}
      {found.value && hasProblem && <Problem found={found.value} help={help} />}
    </div>
  );
}

interface Reached {
  readonly lan: string;
  readonly port: number;
  /** More than one where the laptop is on several networks. */
  readonly lans: readonly string[];
}

/** Where phones reach the laptop; null without a helper or a network. */
function addressIn({ find, base, hello }: HelperFind, chosenLan: string | null): Reached | null {
  const lan = hello && pickLanAddress(hello.lan, chosenLan);
  if (find === 'NO_PERMISSION' || !base || !lan) return null;
  return { lan, port: portOfAddress(base), lans: hello.lan };
}

/** Below the ways that work, and without a colour: a missing helper must not look like what to mend first. */
function Problem({ found, help }: { found: HelperFind; help: ComponentChildren }) {
  return (
    <div role="alert" class="muted" data-testid="connect-phone-problem">
      {found.find === 'NO_PERMISSION' ? (
        <p>
          {PAIR_TEXTS.noPermission} {PAIR_TEXTS.allowNetwork}
        </p>
      ) : (
        <p>{found.hello ? NO_NETWORK_TEXT : NO_HELPER_TEXT}</p>
      )}
      {found.find === 'NOT_STARTED' && (
        <>
          <p>{PAIR_TEXTS.withoutStick}</p>
          {help}
        </>
      )}
    </div>
  );
}

interface PanelProps {
  appAddress: string;
  reached: Reached;
  isRefused: boolean;
  chosenLan: Signal<string | null>;
}

function Panel({ appAddress, reached, isRefused, chosenLan }: PanelProps) {
  const { lan, port, lans } = reached;
  const address = `${lan}:${port}`;
  const link = syncLinkFor(appAddress, address);
  if (!link) return null;
  const isScannable = canPhoneOpenApp(appAddress);
  return (
    <>
      {isRefused && (
        <Alert tone="careful" title={PAIR_TEXTS.noPermission} data-testid="connect-phone-refused">
          {PAIR_TEXTS.allowNetwork} {PAIR_TEXTS.untilAllowed}
        </Alert>
      )}
      <div class={styles.panel}>
        {isScannable && <SyncCode link={link} />}
        <div class={styles.words}>
          <p>
            {isScannable
              ? 'Scan this with the phone camera. The app opens on Sync with the laptop address filled in.'
              : 'A phone cannot open the app from this address. Open the online app on this laptop, or type this on the phone:'}
          </p>
          {isScannable && (
            <p class="muted small">
              A new phone is set up first. There, press “Import the list from another device”, then
              “From the laptop”.
            </p>
          )}
          <p>
            Laptop address:{' '}
            <strong class={styles.address} data-testid="connect-phone-address">
              {address}
            </strong>
          </p>
          {!isScannable && (
            <p class="muted small">On the phone, it goes into Phone › Class notes › Sync.</p>
          )}
          {lans.length > 1 && (
            <SelectField
              label="This laptop is on more than one network"
              value={lan}
              options={lans.map(value => ({ value, label: value }))}
              onValue={value => {
                chosenLan.value = value;
              }}
              data-testid="connect-phone-lan"
            />
          )}
        </div>
      </div>
    </>
  );
}

/** Where there is no code that opens the application on the phone. */
function AppOnPhone({ appAddress }: Pick<ConnectPhoneProps, 'appAddress'>) {
  if (!canPhoneOpenApp(appAddress)) return <p>{NO_ONLINE_COPY_TEXT}</p>;
  return (
    <p data-testid="connect-phone-app">
      A new phone? First open <strong>{appAddress}</strong> there, in Chrome with the internet on.
    </p>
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
