/*
 * Puts a sealed file that waits for a tap in front of the user, and passes that same pack to
 * shareNow when the button is pressed.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import type { Sending } from './use-sending.ts';

/** Shown while a sealed file waits for the tap that the share sheet needs. */
export function SendNow({ sending }: { sending: Sending }) {
  const { step, isBusy } = sending;
  const pack = step.name === 'choose' ? step.waiting : undefined;
  const sendButton = useRef<HTMLButtonElement>(null);
  // Moves the focus when a pack starts to wait or another replaces it. It stands above the early
  // return because hooks must run in the same order on each render, and without a pack there is no
  // button to focus.
  useLayoutEffect(() => sendButton.current?.focus(), [pack]);
  if (!pack) return null;
  const button = (
    <Button variant="sun" ref={sendButton} disabled={isBusy} onClick={() => sending.shareNow(pack)}>
      Send now
    </Button>
  );
  return (
    <Alert role="status" actions={button}>
      The file is made, but not sent yet.
    </Alert>
  );
}
