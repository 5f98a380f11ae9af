import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { ceilSeconds } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import { messageOf } from '../../base/message-of.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { session } from '../session/session.ts';
import styles from './PinCheck.module.css';
import { PinPad } from './PinPad.tsx';
import { usePinWait } from './pin-wait.ts';

interface Props {
  /** Says what the PIN is for: "Enter your PIN to erase". */
  label: string;
  onAccepted: () => void;
  onCancel: () => void;
  /** Off where a demo build must not type its PIN by itself. */
  autoFill?: boolean;
  /** Whose PIN, where nobody is signed in. */
  teacherId?: string;
}

/** Asks the signed-in adult's PIN again. Wrong PINs count together with those of the lock screen. */
export function PinCheck({ label, onAccepted, onCancel, autoFill, teacherId }: Props) {
  const refusal = useSignal<string | null>(null);
  const wait = usePinWait();
  const isWaiting = wait.ms > 0;

  // The check takes a moment: whoever cancels meanwhile must not get the step all the same.
  const accept = useRef<(() => void) | null>(null);
  accept.current = onAccepted;
  useLayoutEffect(
    () => () => {
      accept.current = null;
    },
    [],
  );

  async function check(pin: string): Promise<void> {
    refusal.value = null;
    try {
      const result = await session.verifyPin(pin, teacherId);
      if (result.ok) accept.current?.();
      else if (result.waitMs > 0) wait.look();
      else if (result.reason === 'wrong') {
        refusal.value = `Wrong PIN. ${countText(result.attemptsLeft, 'try', 'tries')} left.`;
      }
    } catch (error) {
      refusal.value = `Could not check the PIN: ${messageOf(error)}`;
    }
  }

  const waitMessage = (
    <>
      Too many wrong PINs. Try again in <span role="timer">{ceilSeconds(wait.ms)}</span> seconds.
    </>
  );
  return (
    <div class={styles.check} data-testid="pin-check">
      <PinPad
        label={label}
        disabled={isWaiting}
        message={isWaiting ? waitMessage : refusal.value}
        autoFill={autoFill}
        onComplete={check}
      />
      <Button onClick={onCancel}>Cancel</Button>
    </div>
  );
}
