import { localDate } from '../../base/dates.ts';
import { suggestedSessionDate } from '../../rules/club/sessions/session-days.ts';
import { dateHere } from '../../shell/date-here.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { GetTheList, OldListAlert } from '../../shell/phones/NewerList.tsx';
import { type DeviceInClub, followsAnotherDevice } from '../../shell/phones/other-device.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';

/** On a club day that has no session yet, keeps today's children out of the last one's check-in. */
export function NoSessionToday(props: DeviceInClub) {
  const { club, sessions } = props;
  const today = localDate();
  if (sessions.some(({ session_date }) => session_date === today)) {
    return <OldListAlert device={props} />;
  }
  if (suggestedSessionDate(sessions, today, club.start_date) !== today) {
    return isTouchDevice() ? (
      <Alert tone="careful" data-testid="other-day">
        {dateHere()} The check-in below is for another day.
      </Alert>
    ) : null;
  }
  const isFollowing = followsAnotherDevice(props);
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
            href={href('/sessions/new')}
          >
            Add today’s session
          </LinkButton>
        </>
      }
    >
      {isTouchDevice() && `${dateHere()} `}
      {isFollowing
        ? 'Today’s session is not on this device yet. Get it from the laptop; add one only if the laptop has none.'
        : 'There is no session for today yet.'}{' '}
      The check-in below is for another day.
    </Alert>
  );
}
