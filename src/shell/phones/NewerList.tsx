import { sessionLabel } from '../../rules/model/session-label.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { LinkButton } from '../routing/LinkButton.tsx';
import { href } from '../routing/router.ts';
import { laptopAddress } from './helper-address.ts';
import { type DeviceInClub, dayBehind, otherDeviceName, wayToNewerList } from './other-device.ts';

export function GetTheList() {
  const { label, path } = wayToNewerList();
  return (
    <LinkButton size="small" variant="primary" href={href(path)} data-testid="get-the-list">
      {label}
    </LinkButton>
  );
}

/** Without a session there is no Sync tab yet, so a phone that knows the laptop's address fetches it here, too. */
export function ImportFirstSession() {
  const isOverWifi = laptopAddress() !== '';
  return (
    <LinkButton
      variant="primary"
      href={href('/import', isOverWifi ? { via: 'laptop' } : {})}
      data-testid="sync-import"
    >
      {isOverWifi ? 'Import from the laptop' : 'Import the children’s list'}
    </LinkButton>
  );
}

/** On a device whose list is from before the last club day; nothing on any other. */
export function OldListAlert({ device }: { device: DeviceInClub }) {
  const day = dayBehind(device);
  if (!day) return null;
  return (
    <Alert tone="careful" actions={<GetTheList />} data-testid="old-list">
      The list on this device is from before {sessionLabel(day)} was over. Levels and classes may
      have changed since, and new children may be missing: get {otherDeviceName()}’s list.
    </Alert>
  );
}
