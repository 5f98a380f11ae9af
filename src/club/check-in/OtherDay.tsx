/*
 * Warns that the session on screen is not today's and offers the best way to today's. `OtherDay`
 * decides whether to warn; `WayToToday` picks the action: open today's session, else get the
 * laptop's list or add a session, else nothing. `path` keeps the link on the page, phone or full,
 * that drew the warning.
 */
import { localDate } from '../../base/dates.ts';
import { lacksSessionToday, todaysSession } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { GetTheList } from '../../shell/phones/GetTheList.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { addressParams, href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Alert } from '../../ui/status/Alert.tsx';

interface OtherDayProps {
  sessions: readonly ClassSession[];
  shown: ClassSession;
  path: '/checkin' | '/phone/checkin';
}

/** Keeps today's children out of another day's check-in. */
export function OtherDay({ sessions, shown, path }: OtherDayProps) {
  // Whoever has just made the session has chosen its date.
  const isNew = addressParams().get('created') === shown.class_session_id;
  // A session for next week opened with its own id under `created` gives no warning; the same
  // session opened without that parameter does.
  if (shown.session_date === localDate() || isNew) return null;
  return (
    <Alert
      tone="careful"
      data-testid="other-day"
      actions={<WayToToday sessions={sessions} path={path} />}
    >
      This check-in is for another day.
    </Alert>
  );
}

function WayToToday({ sessions, path }: Pick<OtherDayProps, 'sessions' | 'path'>) {
  const today = localDate();
  const todays = todaysSession(sessions, today);
  // An existing session goes first, so nobody who could open one is asked to add another.
  if (todays) {
    return (
      <LinkButton size="small" variant="primary" href={href(path, { id: todays.class_session_id })}>
        Open today’s session
      </LinkButton>
    );
  }
  // No action here still leaves the warning itself in place. `cohort!` means that a club must be
  // open in the signed-in session.
  if (!lacksSessionToday(sessions, today, session.cohort!.start_date)) return null;
  // A device that follows the laptop is sent for the list in place of the button that adds a
  // session.
  if (session.followsLaptop) return <GetTheList />;
  return (
    <LinkButton size="small" href={href('/sessions/new', { date: today })}>
      Add today’s session
    </LinkButton>
  );
}
