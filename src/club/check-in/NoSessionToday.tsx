import { localDate } from '../../base/dates.ts';
import { lacksSessionToday } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { dateHere } from '../../shell/date-here.ts';
import { GetTheList } from '../../shell/phones/GetTheList.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Alert } from '../../ui/status/Alert.tsx';

interface NoSessionTodayProps {
  club: Cohort;
  sessions: readonly ClassSession[];
  /** The day of the check-in below is still to come. */
  isAhead?: boolean;
}

/** On a club day that has no session yet, keeps today's children out of another one's check-in. */
export function NoSessionToday({ club, sessions, isAhead }: NoSessionTodayProps) {
  const today = localDate();
  if (sessions.some(({ session_date }) => session_date === today)) return null;
  // The clock may have stood still, or the club meets on an extra day for which nobody has made a session.
  if (!lacksSessionToday(sessions, today, club.start_date)) return <OtherDay isNext={isAhead} />;
  return (
    <Alert
      tone="careful"
      data-testid="no-session-today"
      actions={
        <>
          {session.followsLaptop && <GetTheList />}
          <LinkButton size="small" href={href('/sessions/new', { date: today })}>
            Add today’s session
          </LinkButton>
        </>
      }
    >
      {dateHere()} There is no session for today yet. The check-in below is for another day.
    </Alert>
  );
}

/** The next session is still to be prepared: the dashboard says what for. */
export function OtherDay({ isNext }: { isNext?: boolean }) {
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
    </Alert>
  );
}
