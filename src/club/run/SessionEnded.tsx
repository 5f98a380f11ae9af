/*
 * Tells the adult that the session on the page has ended and links to its review, and to the next
 * open session if there is one. It renders nothing while the session has no `ended_at`.
 */
import { localDate } from '../../base/dates.ts';
import { nextOpenSession } from '../../rules/club/sessions/session-days.ts';
import { labelAmong } from '../../rules/model/session-label.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import type { RunDay } from './run-day.ts';

/** Between two club days the page shows the last one, and an adult may mean the next. */
export function SessionEnded({ day: { session, records } }: { day: RunDay }) {
  if (!session.ended_at) return null;
  // The search is given today's date on this device, not the date of the ended session. Without a
  // result only the review link remains.
  const next = nextOpenSession(records.sessions, localDate());
  return (
    <Alert
      data-testid="run-ended"
      actions={
        <>
          {next && (
            <LinkButton size="small" href={href('/class', { session: next.class_session_id })}>
              Go to {labelAmong(next, records.sessions)}
            </LinkButton>
          )}
          <LinkButton size="small" href={href('/huddle', { session: session.class_session_id })}>
            Open session review
          </LinkButton>
        </>
      }
    >
      This session has ended.
    </Alert>
  );
}
