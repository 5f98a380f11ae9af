import type { ComponentChildren } from 'preact';
import { localDate } from '../../base/dates.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { dateHere } from '../date-here.ts';
import { isTouchDevice } from '../device.ts';
import { LinkButton } from '../routing/LinkButton.tsx';
import { href } from '../routing/router.ts';
import { GetTheList } from './NewerList.tsx';
import { type DeviceInClub, followsAnotherDevice, otherDeviceName } from './other-device.ts';

interface Props {
  device: DeviceInClub;
  /** What the page shows instead. */
  children: ComponentChildren;
}

/** For a club day whose session is not here. */
export function LacksTodaysSession({ device, children }: Props) {
  const isFollowing = followsAnotherDevice(device);
  const other = otherDeviceName();
  return (
    <Alert
      tone="careful"
      data-testid="no-session-today"
      actions={
        <>
          {isFollowing && <GetTheList />}
          <LinkButton
            size="small"
            variant={isFollowing ? 'quiet' : undefined}
            href={href('/sessions/new', { date: localDate() })}
          >
            Add today’s session
          </LinkButton>
        </>
      }
    >
      {isTouchDevice() && `${dateHere()} `}
      {isFollowing
        ? `Today’s session is not on this device yet. Get it from ${other}; add one only if ${other} has none.`
        : 'There is no session for today yet.'}{' '}
      {children}
    </Alert>
  );
}
