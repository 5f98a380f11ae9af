/*
 * Tells in one coloured line how the phone's link stands, redrawn whenever the phase of the shared
 * `screenLink` changes.
 */
import { PHONE_LINE_TEXTS, phoneLineState } from '../../rules/devices/remote/pair-texts.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { screenLink } from './screen-link.ts';

/**
 * The state itself is the key, so each state needs a tone here.
 */
const TONES = { WAITING: 'info', CONNECTED: 'good', DISCONNECTED: 'careful' } as const;

export function PhoneLine() {
  const state = phoneLineState(screenLink.link.value.phase);
  return (
    <Alert tone={TONES[state]} role="status" data-testid="pair-phone" data-state={state}>
      {PHONE_LINE_TEXTS[state]}
    </Alert>
  );
}
