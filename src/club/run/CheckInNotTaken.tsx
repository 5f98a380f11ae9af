/*
 * Warns in a small alert that a session running today has nobody checked in, and links to the
 * check-in page for that session.
 */
import { localDate } from '../../base/dates.ts';
import { isCheckedIn } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session as signIn } from '../../shell/session/session.ts';
import { Alert } from '../../ui/status/Alert.tsx';

/** On the session's day; later the dashboard asks for it. A phone beside the laptop can't tell. */
export function CheckInNotTaken({ session }: { session: ClassSession }) {
  // The dates are compared as they stand, so session_date must have the form localDate returns.
  // One true condition is enough to render nothing.
  if (session.session_date !== localDate() || signIn.followsLaptop || isCheckedIn(session)) {
    return null;
  }
  return (
    <Alert
      tone="careful"
      data-testid="no-check-in"
      actions={
        <LinkButton size="small" href={href('/checkin', { id: session.class_session_id })}>
          Take attendance
        </LinkButton>
      }
    >
      Check-in not taken.
    </Alert>
  );
}
