import { localDate } from '../../base/dates.ts';
import { currentSession, suggestedSessionDate } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { storedHelperAddress } from '../../shell/phones/helper-address.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';

interface Props {
  club: Cohort;
  sessions: readonly ClassSession[];
  deviceId: string;
}

/** On a club day that has no session yet, keeps today's children out of the last one's check-in. */
export function NoSessionToday(props: Props) {
  const { club, sessions } = props;
  const today = localDate();
  if (suggestedSessionDate(sessions, today, club.start_date) !== today) return null;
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
      {isFollowing
        ? 'Today’s session is not on this device yet. Get it from the laptop; add one only if the laptop has none.'
        : 'There is no session for today yet.'}{' '}
      The check-in below is for another day.
    </Alert>
  );
}

/**
 * Whether this device as a rule gets its sessions from another one. A second session for today would
 * split the day's marks.
 */
export function followsAnotherDevice({ club, sessions, deviceId }: Props): boolean {
  if (storedHelperAddress.read()) return true;
  const last = currentSession(sessions, localDate());
  return [club, last].every(record => record?.updated_by_device !== deviceId);
}

function GetTheList() {
  return storedHelperAddress.read() ? (
    <LinkButton size="small" variant="primary" href={href('/teacher/sync')}>
      Sync with the laptop
    </LinkButton>
  ) : (
    <LinkButton size="small" variant="primary" href={href('/import')}>
      Import the children’s list
    </LinkButton>
  );
}
