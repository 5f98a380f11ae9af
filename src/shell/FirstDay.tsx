import { localDate } from '../base/dates.ts';
import { type ClubSoFar, mayBeFirstDay } from '../rules/club/sessions/first-day.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import { Button } from '../ui/buttons/Button.tsx';
import { Alert } from '../ui/status/Alert.tsx';
import { useAction } from '../ui/use-action.ts';
import { session as signedIn } from './session/session.ts';

interface FirstDayProps {
  session: ClassSession;
  club: ClubSoFar;
  /** Stores the answer and shows the session as it is then. */
  onMake: () => Promise<void>;
}

/** A new club's first Saturday often slips: without its week 1 the children would get a lesson and no tests. */
export function FirstDay({ session, club, onMake }: FirstDayProps) {
  const saving = useAction();
  if (signedIn.followsLaptop || !mayBeFirstDay(session, club, localDate())) return null;
  return (
    <Alert
      tone="careful"
      title="Is this the club's first day?"
      actions={
        <Button busy={saving.isBusy} onClick={() => saving.run('save', onMake)}>
          Make this week 1
        </Button>
      }
      data-testid="first-day"
    >
      {saving.failure}
    </Alert>
  );
}
