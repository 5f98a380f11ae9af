/*
 * Connects the phone to one room of the connection helper, and shows the state of that link above
 * the pad. The transport reports its state into a signal, which is turned into a text, a tone and
 * the decision whether the pad is there at all. Club status comes in through PhoneRemoteLink, and
 * the pad's presses leave through the same object.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { WsTransport } from '../../../data/devices/links/ws-transport.ts';
import type { RoomTarget } from '../../../rules/devices/helper/phone-links.ts';
import {
  isLinkConnected,
  LINK_STATE_TEXTS,
  linkState,
  linkStateTone,
  NO_ROOM_HOW,
} from '../../../rules/devices/remote/link-state.ts';
import { helperSocketUrl } from '../../../rules/devices/remote/relay.ts';
import { PhoneRemoteLink } from '../phone-remote-link.ts';
import { ClubRemotePad } from './ClubRemotePad.tsx';
import styles from './RemoteEntry.module.css';

interface RemoteEntryProps {
  target: RoomTarget | null;
  /** The helper's base address. */
  origin: string | null;
}

/** The remote for one room of the connection helper: on the helper's own page, and in the native shell. */
export function RemoteEntry({ target, origin }: RemoteEntryProps) {
  // Kept across reconnections, so the pad goes on reading the same link while the transport below
  // it is replaced.
  const link = useMemo(() => new PhoneRemoteLink(), []);
  // The state before any transport exists; without a target or an origin it stays at this value.
  const shown = useSignal(linkState(target, null, null));
  // Falsy when the target or the origin is missing, which keeps the effect from opening a socket.
  // A new room or key makes a new address and so a new transport.
  const url = target && origin && helperSocketUrl(origin, target.room, 'phone', target.key);

  useEffect(() => {
    if (!url) return;
    const transport = new WsTransport({ url });
    // Followed before connect() below, so that changes caused by connecting are not missed.
    const stopFollowing = transport.onState(now => {
      shown.value = linkState(target, now, transport.reason, transport.attempt);
    });
    // A socket that died during sleep seems open until something is sent: that must not be a press.
    const wake = () => !document.hidden && link.askForStatus();
    // The event fires on hiding as well as on showing; wake asks only when the page is visible
    // again.
    document.addEventListener('visibilitychange', wake);
    link.connect(transport);
    return () => {
      document.removeEventListener('visibilitychange', wake);
      stopFollowing();
      link.disconnect();
    };
  }, [url]);

  // An open socket that leaves a question unanswered is shown as reconnecting, not as connected.
  const isStalled = shown.value === 'CONNECTED' && link.isUnanswered.value;
  const state = isStalled ? 'RECONNECTING' : shown.value;
  return (
    <>
      <p
        class={styles.state}
        role="status"
        data-tone={linkStateTone(state)}
        data-state={state}
        data-testid="remote-entry-state"
      >
        {LINK_STATE_TEXTS[state]} {state === 'NO_SCREEN' && NO_ROOM_HOW}
      </p>
      {target && state !== 'REPLACED' && state !== 'ROOM_GONE' && (
        <ClubRemotePad
          club={link.club.value}
          connected={isLinkConnected(state) && link.isConnected}
          send={link.sendClub}
        />
      )}
    </>
  );
}
