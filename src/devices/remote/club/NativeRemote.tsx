/*
 * Shows the pairing screen of the phone remote in the native shell. The last room and the helper's
 * address are each read from the phone's storage, and only when both are there does RemoteEntry
 * mount and open its link. Otherwise an alert explains that there is no room, and the scan button
 * above it stays on the page in both cases.
 */
import { useMemo } from 'preact/hooks';
import { privateHelperAddress } from '../../../rules/devices/helper/helper-address.ts';
import { NO_ROOM_HOW, NO_ROOM_TEXT } from '../../../rules/devices/remote/link-state.ts';
import { storedHelperAddress } from '../../../shell/phones/helper-address.ts';
import { lastRoom } from '../../../shell/phones/last-room.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import styles from '../RemotePage.module.css';
import { RemoteEntry } from './RemoteEntry.tsx';

/** The remote inside the native shell, which may reach the helper by itself. */
export function NativeRemote() {
  // Read once per mount: a room stored later shows up only after this page has been mounted again.
  const target = useMemo(() => lastRoom.read(), []);
  // The stored address passes through privateHelperAddress first, and an empty result counts as
  // having no room.
  const address = useMemo(() => privateHelperAddress(storedHelperAddress.read()), []);
  return (
    <div class={styles.native} data-testid="native-remote">
      <div class="row">
        <LinkButton icon="camera" href={href('/phone/scan')} data-testid="native-remote-scan">
          Scan the big screen
        </LinkButton>
        <LinkButton href={href('/teacher/live-log')}>Class notes</LinkButton>
      </div>
      <h1>Phone remote</h1>
      {target && address ? (
        <div>
          <RemoteEntry target={target} origin={`http://${address}`} />
        </div>
      ) : (
        <Alert data-testid="native-remote-none">
          {NO_ROOM_TEXT} {NO_ROOM_HOW}
        </Alert>
      )}
    </div>
  );
}
