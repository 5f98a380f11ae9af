/*
 * Connects the club screen to a paired phone through the shared screenLink. Commands from the
 * phone go to a PhoneSteering built on the screen's own steering, and its status goes back over
 * the link. The control on the stage and the button in the menu both follow the link's phase for
 * the club, and both leave pairing to the caller's onPair.
 */
import { useLayoutEffect, useMemo } from 'preact/hooks';
import { screenLink } from '../../devices/pairing/screen-link.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Icon } from '../../ui/Icon.tsx';
import ghost from '../stage/GhostControls.module.css';
import { GhostButton } from '../stage/GhostControls.tsx';
import styles from './ClubPhone.module.css';
import type { ClubSteering } from './club-steering.ts';
import { PhoneSteering } from './phone-steering.ts';

interface ClubPhoneProps {
  steering: ClubSteering;
  onPair(): void;
}

/** Serves the paired phone, and shows its state among the stage's controls. */
export function ClubPhone({ steering, onPair }: ClubPhoneProps) {
  const phone = useMemo(() => new PhoneSteering(steering), [steering]);
  const phase = screenLink.phaseOn('club');
  // Null while not connected, so a phone that comes back changes the value from null to the
  // status, and the effect below sends it again.
  const status = phase === 'CONNECTED' ? phone.status.value : null;

  // What attach returns is the cleanup, so a new PhoneSteering replaces the old one on the link
  // and unmounting detaches it.
  useLayoutEffect(
    () =>
      screenLink.attach({
        kind: 'club',
        command: phone.handleClubCommand,
        // It peeks because the link asks for the status at a moment of its own, and must not
        // subscribe to the signal by asking.
        status: () => phone.status.peek(),
      }),
    [phone],
  );
  useLayoutEffect(() => {
    if (status) screenLink.sendClubStatus(status);
  }, [status]);

  return (
    <div class={styles.state} data-testid="phone-state" data-phase={phase}>
      {phase === 'CONNECTED' ? (
        <Icon name="phone" label="Phone connected" />
      ) : phase === 'LOST' ? (
        <button
          type="button"
          class={ghost.button}
          aria-label="Phone lost. Keys still work. Reconnect"
          data-testid="phone-reconnect"
          onClick={onPair}
        >
          <Icon name="phone" /> Reconnect
        </button>
      ) : (
        <GhostButton icon="phone" label="Pair a phone" testid="phone-pair" onClick={onPair} />
      )}
    </div>
  );
}

export function ClubPhoneMenuButton({ steering, onPair }: ClubPhoneProps) {
  const phase = screenLink.phaseOn('club');
  const isConnected = phase === 'CONNECTED';
  const pairWords = phase === 'LOST' ? 'Reconnect the phone' : 'Pair a phone';

  // The menu closes in either case. A lost phone counts as not connected, so the press then pairs
  // again instead of forgetting it.
  function press(): void {
    steering.stage.closeMenu();
    if (isConnected) screenLink.forget();
    else onPair();
  }

  return (
    <Button
      icon="phone"
      data-testid={isConnected ? 'club-phone-disconnect' : 'club-phone-pair'}
      onClick={press}
    >
      {isConnected ? 'Disconnect the phone' : pairWords}
    </Button>
  );
}
