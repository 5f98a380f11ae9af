/*
 * Draws the laptop's half of the probe: a form that takes a port and the code read off the phone,
 * and the result below it. Submitting asks the helper through `readProbeBack`, and the outcome
 * lands in one signal from which the answer and the step row are both drawn. While the request
 * runs, the busy flag overrides that outcome.
 */
import { useSignal } from '@preact/signals';
import { type Readback, readProbeBack } from '../../data/devices/read-probe.ts';
import { HELPER_PORT } from '../../rules/devices/helper/helper-address.ts';
import { parseHelperPort } from '../../rules/devices/helper/probe.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { useAction } from '../../ui/use-action.ts';
import styles from './Probe.module.css';
import { ProbeStepList } from './ProbeStepList.tsx';

export function LaptopProbe() {
  // Kept as text while the adult types; `parseHelperPort` turns it into a port when the form is
  // submitted.
  const port = useSignal(String(HELPER_PORT));
  const typed = useSignal('');
  const readback = useSignal<Readback | null>(null);
  const { run, isBusy } = useAction();

  function read(event: Event): void {
    event.preventDefault();
    void run(null, async () => {
      // Cleared first, so an old answer does not stand beside the running step. If the read
      // throws, this stays null.
      readback.value = null;
      readback.value = await readProbeBack(parseHelperPort(port.value), typed.value);
    });
  }

  // Before the first read this takes an empty object apart, so `ok` and `answer` are undefined.
  // The 'fail' that follows from it is not shown, because the step row needs a readback or a
  // running request.
  const { ok, detail = null, answer } = readback.value ?? {};
  const outcome = ok ? 'ok' : 'fail';
  return (
    <Card title="On the laptop">
      <form class="form" onSubmit={read}>
        <TextField
          label="Helper port"
          value={port.value}
          onValue={text => {
            port.value = text;
          }}
          inputMode="numeric"
          igbo={false}
          data-testid="probe-port"
        />
        <TextField
          label="Code shown on the phone"
          value={typed.value}
          onValue={text => {
            typed.value = text;
          }}
          autocapitalize="none"
          igbo={false}
          data-testid="probe-typed"
        />
        <div class="row">
          <Button type="submit" busy={isBusy} data-testid="probe-read">
            Read back
          </Button>
        </div>
      </form>
      {answer && (
        <p data-testid="probe-got">
          The helper has:{' '}
          {answer.token === null ? 'nothing yet' : <b class={styles.code}>{answer.token}</b>}
          {answer.at && ` (at ${answer.at})`}
        </p>
      )}
      {(isBusy || readback.value) && (
        <ProbeStepList steps={[{ id: 'readback', status: isBusy ? 'running' : outcome, detail }]} />
      )}
    </Card>
  );
}
