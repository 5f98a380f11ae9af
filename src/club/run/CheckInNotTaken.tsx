import { localDate } from '../../base/dates.ts';
import { hasFallenOut, isCheckedIn } from '../../rules/model/check-in.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session as signIn } from '../../shell/session/session.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import type { RunDay } from './run-day.ts';

/** On the session's day; later the dashboard asks for it. */
export function CheckInNotTaken({ day }: { day: RunDay }) {
  const { session } = day;
  if (session.session_date !== localDate() || !hasNoCheckIn(day)) return null;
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
      {hasFallenOut(session) ? 'Everybody is marked absent.' : 'Check-in not taken.'}
    </Alert>
  );
}

/** A phone beside the laptop can't tell. */
export function hasNoCheckIn({ session }: RunDay): boolean {
  return !signIn.followsLaptop && !isCheckedIn(session);
}
