/*
 * Hosts the ways to pair a phone in one dialog and closes it once the phone is connected.
 * `PairDialog` decides which way is on, while `screenLink` holds the link, which can outlive the
 * dialog. Mounting opens the `PairDialog` and unmounting ends it; closing by hand also cancels a
 * pairing that is still waiting.
 */
import { useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { PAIR_CLOSE_DELAY_MS, PAIR_TEXTS } from '../../rules/devices/remote/pair-texts.ts';
import { hasLostPhone } from '../../rules/devices/remote/pairing.ts';
import type { RemoteScreen } from '../../rules/devices/remote/remote-frame.ts';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { Fold } from '../../ui/layout/Fold.tsx';
import { HelperWay } from './HelperWay.tsx';
import { OldWay } from './OldWay.tsx';
import { PairDialog } from './pair-dialog.ts';
import styles from './ScreenPair.module.css';
import { screenLink } from './screen-link.ts';

export interface ScreenPairProps {
  screen?: RemoteScreen;
  sessionId: string | null;
  onclose(): void;
}

/** Pairs a phone with this window: through the connection helper, as a demo, or by two codes. */
export function ScreenPair({ screen = 'lesson', sessionId, onclose }: ScreenPairProps) {
  // Made once per mount: a later change of `screen` or `sessionId` does not reach it.
  const dialog = useMemo(() => new PairDialog(screen, sessionId), []);
  // The effects below keep closures from an earlier render, and through this ref they still call
  // the newest `onclose`.
  const latestClose = useRef(onclose);
  latestClose.current = onclose;

  function close(): void {
    // Ended first, so a search still under way cannot connect a room after the cancel.
    dialog.end();
    screenLink.cancel();
    latestClose.current();
  }

  useLayoutEffect(() => {
    dialog.open();
    // No key may reach the boards behind the dialog; each still does what the browser does with it.
    const holdKey = (event: KeyboardEvent) => {
      event.stopPropagation();
      if (event.key !== 'Escape') return;
      event.preventDefault();
      close();
    };
    // The capture phase on the window comes before any handler further in. Removal needs the same
    // `true`, or the listener would stay.
    window.addEventListener('keydown', holdKey, true);
    return () => {
      window.removeEventListener('keydown', holdKey, true);
      dialog.end();
    };
  }, []);

  const link = screenLink.link.value;
  const isConnected = screenLink.phaseOn(screen) === 'CONNECTED';
  useEffect(() => {
    if (!isConnected) return;
    // By two codes the dialog closes without a pause; by helper or demo it stays for the delay. If
    // the phone drops out before then, the cleanup stops the timer.
    const delayMs = screenLink.transport.peek() === 'webrtc' ? 0 : PAIR_CLOSE_DELAY_MS;
    const timer = setTimeout(() => latestClose.current(), delayMs);
    return () => clearTimeout(timer);
  }, [isConnected]);

  return (
    <Dialog
      title={hasLostPhone(link) ? 'Reconnect the phone' : 'Pair a phone'}
      class={styles.dialog}
      data-testid="screen-pair"
      data-mode={dialog.mode.value}
      closeTestid="pair-close"
      onClose={close}
    >
      {screen === 'club' ? (
        <HelperWay dialog={dialog} />
      ) : (
        <p class="muted" data-testid="pair-old-screen">
          {PAIR_TEXTS.oldScreen}
        </p>
      )}
      <Fold
        title="Old way: two codes, no helper"
        open={dialog.isOldWayOpen.value}
        onToggle={event => dialog.toggleOldWay(event.currentTarget.open)}
        data-testid="pair-old-way"
      >
        {dialog.isOldWayOpen.value && <OldWay onNewCode={dialog.makeNewCode} />}
      </Fold>
    </Dialog>
  );
}
