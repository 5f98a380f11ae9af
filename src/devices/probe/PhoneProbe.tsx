/*
 * Draws the phone's half of the probe: it takes the helper's address, makes a random code and
 * starts a run that passes the code through a pop-up. The run reports its steps through a
 * callback, which stores them together with the code, and the page is drawn from that pair. One
 * run is held at a time, and it is ended before the next one starts and when the component goes
 * away.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { randomBytes } from '../../base/random-bytes.ts';
import { HelperPopup } from '../../data/devices/popups/helper-popup.ts';
import { ProbeRun, type ProbeSteps } from '../../data/devices/popups/probe-run.ts';
import { parseHelperAddress } from '../../rules/devices/helper/helper-address.ts';
import { newProbeCode } from '../../rules/devices/helper/probe.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { HelperAddressField } from '../../ui/devices/HelperAddressField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './Probe.module.css';
import { ProbeStepList } from './ProbeStepList.tsx';

export function PhoneProbe() {
  const address = useSignal('');
  const isAddressBad = useSignal(false);
  const shown = useSignal<{ code: string; steps: ProbeSteps } | null>(null);
  // A ref and not a signal, since replacing the run by itself need not draw anything.
  const run = useRef<ProbeRun | null>(null);
  // The cleanup reads the ref when the component goes, so it ends the latest run and not the one
  // present at mount.
  useEffect(() => () => run.current?.end(), []);

  function start(event: Event): void {
    event.preventDefault();
    // Stands before the address check, so a bad address also ends the former run and takes its
    // code off the page.
    run.current?.end();
    shown.value = null;
    const base = parseHelperAddress(address.value);
    isAddressBad.value = !base;
    if (!base) return;
    const code = newProbeCode(randomBytes);
    // The callback keeps the code of its own run, so steps and code stay matched. Nothing is shown
    // until its first call.
    run.current = new ProbeRun(new HelperPopup(base), code, steps => {
      shown.value = { code, steps };
    });
    // No await stands between the press and this call: browsers may block a pop-up that is not
    // opened by a user's action.
    run.current.start();
  }

  return (
    <Card title="On the phone">
      <form class="form" onSubmit={start}>
        <HelperAddressField label="Helper address" address={address} testid="probe-address" />
        <div class="row">
          <Button type="submit" variant="primary" data-testid="probe-run">
            {shown.value ? 'Run again' : 'Run the probe'}
          </Button>
        </div>
      </form>
      {isAddressBad.value && (
        <Alert tone="alert">
          Type the helper address shown in the helper window, for example the laptop's address and
          port 8765.
        </Alert>
      )}
      {shown.value && (
        <>
          <p>
            Code:{' '}
            <strong class={styles.code} data-testid="probe-token">
              {shown.value.code}
            </strong>
          </p>
          <ProbeStepList steps={shown.value.steps} />
        </>
      )}
    </Card>
  );
}
