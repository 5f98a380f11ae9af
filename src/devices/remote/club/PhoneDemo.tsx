/*
 * Plays the phone in a second browser window, linked to the big screen by a BroadcastTransport
 * instead of a socket. The room comes from the page's query; without a valid one no link is opened
 * and an alert takes the pad's place. Status flows from the link to ClubRemotePad, and presses go
 * back through the link's sendClub.
 */
import { useEffect, useMemo } from 'preact/hooks';
import { BroadcastTransport } from '../../../data/devices/links/broadcast-transport.ts';
import { demoRoomOf } from '../../../rules/devices/remote/demo-link.ts';
import { router } from '../../../shell/routing/router.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import { PhoneRemoteLink } from '../phone-remote-link.ts';
import styles from '../RemotePage.module.css';
import { ClubRemotePad } from './ClubRemotePad.tsx';

/** The small window of the laptop that plays the phone. */
export function PhoneDemo() {
  const room = demoRoomOf(router.query.get('room'));
  // One link for the life of the window: a fresh one at each render would lose its connection and
  // its last status.
  const link = useMemo(() => new PhoneRemoteLink(), []);

  useEffect(() => {
    if (room === null) return;
    // Runs again only when the room changes; the cleanup disconnects the old room before the new
    // one is connected.
    link.connect(new BroadcastTransport({ role: 'phone', room }));
    return () => link.disconnect();
  }, [room]);

  return (
    <main class={styles.demo} data-testid="phone-demo">
      <h1>Phone remote</h1>
      <p class="muted" data-testid="phone-demo-note">
        Demo: this window acts as the phone. With the connection helper on the laptop, a real phone
        scans the code on the big screen instead.
      </p>
      {room === null ? (
        <Alert tone="alert">
          This demo window is not linked to a big screen. Press Try a two-window demo on the big
          screen again.
        </Alert>
      ) : (
        <ClubRemotePad club={link.club.value} connected={link.isConnected} send={link.sendClub} />
      )}
    </main>
  );
}
