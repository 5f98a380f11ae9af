/*
 * Takes a pairing code from the camera or from pasted text and hands it to the caller. Both ways
 * end in `take`, so they obey the same rule: null means taken, a text says what was wrong. The
 * camera's text goes back to `QrScan`, while the text for a pasted code is kept here and shown
 * under the field.
 */
import { useSignal } from '@preact/signals';
import { deflateCodec } from '../../base/deflate.ts';
import {
  decodePairingCode,
  type PairingCode,
  type PairingCodeResult,
  pairingCodeFailureText,
  readPairingCodeText,
} from '../../rules/devices/remote/pairing-code.ts';
import { router } from '../../shell/routing/router.ts';
import { QrScan } from '../../shell/scanner/QrScan.tsx';
import { Button } from '../../ui/buttons/Button.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Fold } from '../../ui/layout/Fold.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import styles from './PairCode.module.css';

export interface PairCodeScannerProps {
  /** Names the code: "The phone's code". */
  what: string;
  /** Null takes the code; a text is shown. */
  onCode(code: PairingCode): Promise<string | null>;
}

export function PairCodeScanner({ what, onCode }: PairCodeScannerProps) {
  const pasted = useSignal('');
  const problem = useSignal<string | null>(null);
  const { run, isBusy, failure } = useAction();

  // An unreadable code gives its text at once and a readable one gives the caller's promise, so
  // users of `take` must await it.
  const take = (result: PairingCodeResult) =>
    result.ok ? onCode(result.code) : pairingCodeFailureText(result);

  const takePasted = () =>
    run(null, async () => {
      // Cleared first, so the message of the last attempt does not stand beside the new one.
      problem.value = null;
      problem.value = await take(await readPairingCodeText(pasted.value, deflateCodec));
      // A refused text stays in the field to be corrected. A taken one is removed, which also
      // disables the button.
      if (problem.value === null) pasted.value = '';
    });

  const alert = failure ?? problem.value;
  return (
    <div class={styles.code} data-testid="pair-scan">
      <QrScan
        prefer={router.query.get('decoder') ?? undefined}
        instead="Paste the code text instead."
        onBytes={bytes => take(decodePairingCode(bytes))}
      />
      <Fold title="Camera not working? Paste the code text">
        <TextField
          label={`${what} as text`}
          rows={3}
          igbo={false}
          value={pasted.value}
          onValue={text => (pasted.value = text)}
          data-testid="pair-paste"
        />
        <Button
          busy={isBusy}
          disabled={pasted.value.trim() === ''}
          onClick={takePasted}
          data-testid="pair-paste-use"
        >
          Use this code
        </Button>
        {alert && (
          <Alert tone="alert" data-testid="pair-paste-error">
            {alert}
          </Alert>
        )}
      </Fold>
    </div>
  );
}
