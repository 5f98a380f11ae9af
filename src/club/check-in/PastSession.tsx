/*
 * Warns on a check-in from an earlier day while today's session exists and has not ended, and
 * links to that session.
 */
import { localDate } from '../../base/dates.ts';
import { todaysSession } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';

interface PastSessionProps {
  sessions: readonly ClassSession[];
  shown: ClassSession;
  path: '/checkin' | '/phone/checkin';
}

/** Points out a check-in of the past until today's session is over: those to come may be checked in beforehand. */
export function PastSession({ sessions, shown, path }: PastSessionProps) {
  const today = localDate();
  // Strictly earlier: if today is 2026-01-10, a session of 2026-01-03 leads to the lookup, while
  // one of 2026-01-10 or 2026-01-17 gives null and no warning. Comparing dates as text works
  // because year, month and day stand in that order.
  const todays = shown.session_date < today ? todaysSession(sessions, today) : null;
  if (!todays || todays.ended_at) return null;
  return (
    <Alert
      tone="careful"
      data-testid="other-days-session"
      actions={
        <LinkButton
          size="small"
          variant="primary"
          href={href(path, { id: todays.class_session_id })}
        >
          Open today’s session
        </LinkButton>
      }
    >
      This check-in is for another day.
    </Alert>
  );
}
