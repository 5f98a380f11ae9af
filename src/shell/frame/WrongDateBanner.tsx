import { signal } from '@preact/signals';
import { localDateOf } from '../../base/dates.ts';
import { formatSessionDate } from '../../rules/model/session-label.ts';
import {
  type ConfirmedDate,
  confirmedDate,
  holdsFor,
  isDayBehind,
  storeConfirmedDate,
} from '../../store/confirmed-date.ts';
import { newestStamp } from '../../store/newest-stamp.ts';
import { getStore } from '../../store/store.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { dateHere } from '../date-here.ts';
import { session } from '../session/session.ts';

const newest = signal<string | null>(null);
const confirmed = signal<ConfirmedDate | null>(null);

/** To be called whenever a club is opened or has come from another device. */
export async function readNewestChange(): Promise<void> {
  const store = getStore();
  const [stamp, answer] = await Promise.all([newestStamp(store), confirmedDate(store)]);
  confirmed.value = answer;
  newest.value = stamp;
}

/** An old laptop whose battery is dead wakes up years ago, and finds neither today's session nor who is due. */
export function isDateWrong(): boolean {
  if (!session.cohort || !newest.value) return false;
  const now = new Date().toISOString();
  return isDayBehind(now, newest.value) && !holdsFor(confirmed.value, now, newest.value);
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
      is wrong, set it right first, or new records may get a wrong date.
    </Alert>
  );
}

/** Another device's clock was ahead once: its records must not hold this up for years. */
function confirmDate(): void {
  if (!newest.value) return;
  confirmed.value = { newest: newest.value, said_at: new Date().toISOString() };
  storeConfirmedDate(confirmed.value, getStore()).catch((error: unknown) =>
    console.error('Could not keep the answer about the date', error),
  );
}
