import type { Cohort } from '../../base/club-config.ts';
import { localDate } from '../../base/dates.ts';
import { href } from '../../shell/router.ts';
import { Alert } from '../../ui/Alert.tsx';
import { LinkButton } from '../../ui/LinkButton.tsx';
import type { ClassSession } from '../rules/sessions/class-session.ts';
import { suggestedSessionDate } from '../rules/sessions/session-days.ts';

interface Props {
  club: Cohort;
  sessions: readonly ClassSession[];
}

/** On a club day that has no session yet, keeps today's children out of the last one's check-in. */
export function NoSessionToday({ club, sessions }: Props) {
  const today = localDate();
  if (suggestedSessionDate(sessions, today, club.start_date) !== today) return null;
  return (
    <Alert
      tone="careful"
      data-testid="no-session-today"
      actions={
        <LinkButton size="small" href={href('/sessions/new')}>
          Add today’s session
        </LinkButton>
      }
    >
      There is no session for today yet. The check-in below is for another day.
    </Alert>
  );
}
