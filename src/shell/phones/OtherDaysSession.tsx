import type { ComponentChildren } from 'preact';
import { localDate } from '../../base/dates.ts';
import { todaysSession } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { LinkButton } from '../routing/LinkButton.tsx';
import { href } from '../routing/router.ts';

interface ToTodaysSessionProps {
  todays: ClassSession;
  /** The page that shows another day's. */
  path:
    | '/lesson'
    | '/buddies'
    | '/assessment'
    | '/schedule'
    | '/checkin'
    | '/phone/checkin'
    | '/teacher/queue'
    | '/teacher/live-log';
  /** What the page shows instead. */
  children: ComponentChildren;
}

function ToTodaysSession({ todays, path, children }: ToTodaysSessionProps) {
  const name = path.endsWith('/checkin') ? 'id' : 'session';
  return (
    <Alert
      tone="careful"
      data-testid="other-days-session"
      actions={
        <LinkButton
          size="small"
          variant="primary"
          href={href(path, { [name]: todays.class_session_id })}
        >
          Open today’s session
        </LinkButton>
      }
    >
      {children}
    </Alert>
  );
}

interface Props extends Pick<ToTodaysSessionProps, 'path'> {
  sessions: readonly ClassSession[];
  shown: ClassSession;
}

/** Keeps what is done today out of another day's session, until today's is over and the next one is prepared. */
export function OtherDaysSession({ sessions, shown, path }: Props) {
  const today = localDate();
  const todays = shown.session_date === today ? null : todaysSession(sessions, today);
  if (!todays || todays.ended_at) return null;
  return (
    <ToTodaysSession todays={todays} path={path}>
      This page is for the session on {sessionLabel(shown)}.
    </ToTodaysSession>
  );
}

interface PastSessionProps extends Pick<ToTodaysSessionProps, 'path' | 'children'> {
  sessions: readonly ClassSession[];
  shown: ClassSession;
}

/** For pages where sessions to come are prepared: only a past one is pointed out, until today's is over. */
export function PastSession({ sessions, shown, ...rest }: PastSessionProps) {
  const today = localDate();
  const todays = shown.session_date < today ? todaysSession(sessions, today) : null;
  return todays && !todays.ended_at ? <ToTodaysSession todays={todays} {...rest} /> : null;
}
