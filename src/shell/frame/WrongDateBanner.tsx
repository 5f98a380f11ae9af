import { signal } from '@preact/signals';
import { localDateOf } from '../../base/dates.ts';
import { formatSessionDate } from '../../rules/model/session-label.ts';
import { newestStamp } from '../../store/newest-stamp.ts';
import { getStore } from '../../store/store.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { dateHere } from '../date-here.ts';
import { session } from '../session/session.ts';

const DAY_MS = 86_400_000;
/** The newest change that was here when an adult said that the date is right. */
const CONFIRMED = 'date_confirmed';

const newest = signal<string | null>(null);
const confirmed = signal<string | null>(null);

/** To be called whenever a club is opened or has come from another device. */
export async function readNewestChange(): Promise<void> {
  try {
    const store = getStore();
    const [stamp, answer] = await Promise.all([newestStamp(store), store.meta(CONFIRMED)]);
    confirmed.value = typeof answer === 'string' ? answer : null;
    newest.value = stamp;
  } catch (error) {
    console.error('Could not compare the date with the records', error);
  }
}

/**
 * An old laptop whose battery is dead wakes up years ago, and what it records then counts as the oldest. Time
 * never runs back: a clock a day behind the newest record is wrong, or the one that made that record was.
 */
export function isDateWrong(): boolean {
  if (!session.cohort || !newest.value) return false;
  const isAhead = (than: number) => Date.parse(newest.value!) > than + DAY_MS;
  return isAhead(Date.now()) && (!confirmed.value || isAhead(Date.parse(confirmed.value)));
}

export function WrongDateBanner() {
  const day = localDateOf(newest.value ?? '');
  return (
    <Alert
      tone="alert"
      data-testid="wrong-date"
      actions={<Button onClick={confirmDate}>The date is right</Button>}
    >
      {dateHere()} The club has newer records{day && `, of ${formatSessionDate(day)}`}. If this date
      is wrong, set it right first, or new results will count as older than those.
    </Alert>
  );
}

/** Another device's clock was ahead once: its records must not hold this up for years. */
function confirmDate(): void {
  const stamp = newest.value;
  confirmed.value = stamp;
  getStore()
    .setMeta(CONFIRMED, stamp)
    .catch((error: unknown) => console.error('Could not keep the answer about the date', error));
}
