import { localDate } from '../../base/dates.ts';
import { suggestedSessionDate } from '../../rules/club/sessions/session-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { href } from '../../shell/routing/router.ts';
import { LinkButton } from '../../ui/buttons/LinkButton.tsx';
import { Alert } from '../../ui/status/Alert.tsx';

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
