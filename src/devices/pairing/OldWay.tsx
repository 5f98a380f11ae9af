/*
 * Guides the pairing in which two codes cross between phone and laptop, with no helper between
 * them. What is drawn follows from signals on the shared `screenLink`: its chunks become the code
 * on show, and its error, stuck flag and phase choose the view. A code read by the scanner goes
 * back through `answer` to `screenLink`, whose reply is either null or a text to show. Each retry
 * button calls `onNewCode`, so the owner of the dialog starts the new offer.
 */
import { useSignal } from '@preact/signals';
import { hasLostPhone } from '../../rules/devices/remote/pairing.ts';
import type { PairingCode } from '../../rules/devices/remote/pairing-code.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { PairCodeDisplay } from './PairCodeDisplay.tsx';
import { PairCodeScanner } from './PairCodeScanner.tsx';
import { PhoneLine } from './PhoneLine.tsx';
import styles from './ScreenPair.module.css';
import { screenLink } from './screen-link.ts';

/** The big screen shows a code to the phone, and the phone one to the laptop's camera. */
export function OldWay({ onNewCode }: { onNewCode(): void }) {
  return (
    <>
      <p>
        The phone and this laptop must be on the same hotspot. On the phone: lock screen › Phone
        remote › Old way.
        {hasLostPhone(screenLink.link.value) &&
          ' Only the phone that was connected can reconnect for 5 minutes.'}
      </p>
      <Progress onNewCode={onNewCode} />
    </>
  );
}

function Progress({ onNewCode }: { onNewCode(): void }) {
  // The scanner is gone once a code is taken, and cannot say why it then failed.
  const lateFailure = useSignal<string | null>(null);
  const { phase } = screenLink.link.value;
  const [chunks, error] = [screenLink.chunks.value, screenLink.error.value];

  // The returned text goes to the scanner, which shows it as long as it is mounted. A wrong code
  // leaves the scanner in place, so nothing is kept here. If the attempt got stuck, the alert
  // below has replaced the scanner and shows the kept text instead.
  async function answer(code: PairingCode): Promise<string | null> {
    const problem = await screenLink.answer(code);
    lateFailure.value = screenLink.stuck.peek() ? problem : null;
    return problem;
  }

  const retry = (
    <Button variant="primary" onClick={onNewCode} data-testid="pair-old-retry">
      Try again
    </Button>
  );
  if (error !== null) {
    return (
      <Alert tone="alert" actions={retry}>
        Could not start pairing: {error}
      </Alert>
    );
  }
  // Tested before the phase, so a stuck attempt shows its retry button whatever phase the link is
  // in.
  if (screenLink.stuck.value) {
    return (
      <Alert tone="alert" actions={retry} data-testid="pair-old-stuck">
        <p>
          <b>Couldn't connect the old way.</b> Use the connection helper, or press Try again for a
          new code.
        </p>
        {lateFailure.value && <p>{lateFailure.value}</p>}
      </Alert>
    );
  }
  if (phase === 'CONNECTING') {
    return (
      <Alert role="status" data-testid="pair-connecting">
        Got the phone's code. Connecting…
      </Alert>
    );
  }
  if (phase === 'CONNECTED') return <PhoneLine />;
  return (
    <div class={styles.twoCodes}>
      <div class={styles.column}>
        <h3>1. On the phone, tap Phone remote on the lock screen › Old way and scan this code</h3>
        {chunks ? (
          <PairCodeDisplay chunks={chunks} label="Big-screen pairing code" big />
        ) : (
          <p role="status">Making the code…</p>
        )}
      </div>
      <div class={styles.column}>
        <h3>2. Hold the phone's code up to this laptop's camera</h3>
        <PairCodeScanner what="The phone's code" onCode={answer} />
      </div>
    </div>
  );
}
