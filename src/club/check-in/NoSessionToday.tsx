import { localDate } from '../../base/dates.ts';
import { lacksSessionToday } from '../../rules/club/sessions/missing-session.ts';
import { dateHere } from '../../shell/date-here.ts';
import { LacksTodaysSession } from '../../shell/phones/LacksTodaysSession.tsx';
import { OldListAlert } from '../../shell/phones/NewerList.tsx';
import { type DeviceInClub, followsAnotherDevice } from '../../shell/phones/other-device.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';

interface NoSessionTodayProps extends DeviceInClub {
  /** The day of the check-in below is still to come. */
  isAhead?: boolean;
}

/** On a club day that has no session yet, keeps today's children out of the last one's check-in. */
export function NoSessionToday({ isAhead, ...device }: NoSessionTodayProps) {
  const { club, sessions } = device;
  const today = localDate();
  if (sessions.some(({ session_date }) => session_date === today)) {
    return <OldListAlert device={device} />;
  }
  if (!lacksSessionToday(sessions, today, club.start_date)) {
    // The clock may have stood still, or the club meets on an extra day for which nobody has made a session.
    return <OtherDay isNext={isAhead} device={device} />;
  }
  return (
    <LacksTodaysSession device={device}>The check-in below is for another day.</LacksTodaysSession>
  );
}

interface OtherDayProps {
  isNext?: boolean;
  device?: DeviceInClub;
}

/** The next session is still to be prepared: the dashboard says what for. */
export function OtherDay({ isNext, device }: OtherDayProps) {
  return (
    <Alert
      tone="careful"
      data-testid="other-day"
      actions={
        isNext && (
          <LinkButton size="small" href={href('/dashboard')}>
            See what to do
          </LinkButton>
        )
      }
    >
      {dateHere()} The check-in below is for another day.
      {isNext && ' Next: prepare this session.'}
      {isNext &&
        device &&
        mayBeginToday(device) &&
        ' Are the children here now? Then press “New session” and choose today’s date.'}
    </Alert>
  );
}

/** A new club that begins on a weekday was offered a Saturday. A helper's phone may only lack today's session. */
function mayBeginToday(device: DeviceInClub): boolean {
  const today = localDate();
  const past = device.sessions.filter(({ session_date }) => session_date < today);
  return past.length < 2 && !followsAnotherDevice(device);
}
