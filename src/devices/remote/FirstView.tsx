/*
 * Draws what the phone shows before a code is taken: a note on the usual way and a fold with the
 * scanner for the old way. The caller owns the fold's signal and can open it beforehand, while the
 * fold writes the adult's own toggling back into it. Scanned codes go straight to the caller, and
 * a failure that comes back later is shown at the top.
 */
import type { Signal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Fold } from '../../ui/layout/Fold.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { PairCodeScanner, type PairCodeScannerProps } from '../pairing/PairCodeScanner.tsx';
import styles from './RemotePage.module.css';

interface FirstViewProps extends Pick<PairCodeScannerProps, 'onCode'> {
  /**
   * Written from both sides: the caller opens the fold through it, and toggling the fold updates
   * it.
   */
  isOldWayOpen: Signal<boolean>;
  /** Why the last code could not be answered. */
  failure: string | null;
  /**
   * Null leaves out the Cancel button, for when there is no earlier view to go back to.
   */
  onCancel: (() => void) | null;
}

/** Points to the usual way, which needs no page, and offers the old one. */
export function FirstView({ isOldWayOpen, failure, onCode, onCancel }: FirstViewProps) {
  const view = useRef<HTMLDivElement>(null);
  // On a phone the camera lies below the window: "Reconnect" leads to it, the next view starts at the top.
  useLayoutEffect(() => {
    // A failure wins over the open fold, since its alert stands at the top. This runs at mount and
    // when `failure` changes, so opening the fold by hand scrolls nothing. The query relies on
    // `Fold` drawing a details element.
    if (failure) window.scrollTo(0, 0);
    else if (isOldWayOpen.peek()) view.current!.querySelector('details')!.scrollIntoView();
  }, [failure]);
  // Kept apart from the effect above: as a cleanup there, it would also run at each change of
  // `failure`.
  useLayoutEffect(() => () => window.scrollTo(0, 0), []);

  return (
    <div ref={view} class={styles.column}>
      <h1>Phone remote</h1>
      {failure && (
        <Alert tone="alert" data-testid="remote-failure">
          {failure}
        </Alert>
      )}
      <Card data-testid="remote-helper-note">
        <p>
          <b>Use the phone camera. You don't need this page.</b>
        </p>
        <ol class={styles.steps}>
          <li>On the laptop, start the connection helper and open the Lumbrel big screen.</li>
          <li>
            Press the phone button on the big screen (<b>Pair a phone</b>).
          </li>
          <li>Scan the code with this phone's camera. The remote opens by itself.</li>
        </ol>
        <p class="muted">The phone must be on the same Wi-Fi or hotspot as the laptop.</p>
      </Card>
      <Fold
        title="Old way: no helper, two codes"
        open={isOldWayOpen.value}
        onToggle={event => (isOldWayOpen.value = event.currentTarget.open)}
        data-testid="remote-old-way"
      >
        <p>
          The phone and the laptop must be on the same hotspot (turn on this phone's hotspot and
          join it from the laptop). The old lesson screen only pairs this way.
        </p>
        <ol class={styles.steps}>
          <li>
            On the big screen press <b>Pair a phone</b> and open <b>Old way</b>.
          </li>
          <li>Scan the code on the big screen.</li>
          <li>Hold up the code this phone shows to the laptop's camera.</li>
        </ol>
        {/* The camera runs only while it can be seen. */}
        {isOldWayOpen.value && <PairCodeScanner what="The big screen's code" onCode={onCode} />}
        {onCancel && <Button onClick={onCancel}>Cancel</Button>}
      </Fold>
    </div>
  );
}
