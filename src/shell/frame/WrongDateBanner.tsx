import { Alert } from '../../ui/status/Alert.tsx';
import { dateHere } from '../date-here.ts';
import { session } from '../session/session.ts';

const DAY_MS = 86_400_000;

/** An old laptop whose battery is dead wakes up years ago, and what it records then counts as the oldest. */
export function isDateWrong(): boolean {
  const { cohort } = session;
  return cohort !== null && Date.now() < Date.parse(cohort.created_at) - DAY_MS;
}

export function WrongDateBanner() {
  return (
    <Alert tone="alert" data-testid="wrong-date">
      {dateHere()} This club was made later. Set the right date first, or new results will count as
      older than all others.
    </Alert>
  );
}
