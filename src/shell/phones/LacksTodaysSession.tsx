/*
 * Fills the gap on a club day without a session by offering ways to get one. Whether the device
 * follows another decides both the sentence and the buttons: a follower is sent to fetch the list
 * first, any other may add the session straight away. The page passes its own closing words as
 * children.
 */
import type { ComponentChildren } from 'preact';
import { localDate } from '../../base/dates.ts';
import { mayBeSecondDevice } from '../../rules/club/sessions/session-adults.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { dateHere } from '../date-here.ts';
import { LinkButton } from '../routing/LinkButton.tsx';
import { href } from '../routing/router.ts';
import { GetTheList } from './NewerList.tsx';
import {
  type DeviceInClub,
  followsAnotherDevice,
  isRestoredHere,
  otherDeviceName,
} from './other-device.ts';

interface Props {
  device: DeviceInClub;
  /** What the page shows instead. */
  children: ComponentChildren;
}

/** For a club day whose session is not here. */
export function LacksTodaysSession({ device, children }: Props) {
  // For a follower, fetching is the primary button and adding turns quiet, since a session added
  // here could stand beside one that the other device already has.
  const isFollowing = followsAnotherDevice(device);
  const other = otherDeviceName();
  const { sessions, teachers } = device;
  // Asked only of a device that follows none, so the Import button and the one that gets the list
  // are never shown together.
  const isSecond = !isFollowing && mayBeSecondDevice(isRestoredHere(device), sessions, teachers);
  return (
    <Alert
      tone="careful"
      data-testid="no-session-today"
      actions={
        <>
          {isFollowing && <GetTheList />}
          {isSecond && (
            <LinkButton size="small" href={href('/import')}>
              Import
            </LinkButton>
          )}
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
      {dateHere()}{' '}
      {isFollowing
        ? `Today’s session is not on this device yet. Get it from ${other}; add one only if ${other} has none, or isn’t here today.`
        : 'There is no session for today yet.'}{' '}
      {isSecond &&
        'Is the device that the backup came from still in use? Then import its new backup file first: today’s session may be in it. '}
      {children}
    </Alert>
  );
}
