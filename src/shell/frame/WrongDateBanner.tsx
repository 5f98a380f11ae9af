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
const CONFIRMED = 'date_confirmed';

/** An adult's word that the date is right. */
interface Confirmed {
  /** The newest change that was here then. */
  readonly newest: string;
  readonly said_at: string;
}

const newest = signal<string | null>(null);
const confirmed = signal<Confirmed | null>(null);

/** To be called whenever a club is opened or has come from another device. */
export async function readNewestChange(): Promise<void> {
  const store = getStore();
  const [stamp, answer] = await Promise.all([newestStamp(store), store.meta(CONFIRMED)]);
  confirmed.value = (answer as Confirmed | undefined) ?? null;
  newest.value = stamp;
}

/**
 * An old laptop whose battery is dead wakes up years ago, and finds neither today's session nor who is due. Time
 * never runs back: a clock a day behind the newest record is wrong, or the one that made that record was.
 */
export function isDateWrong(): boolean {
  if (!session.cohort || !newest.value) return false;
  const now = Date.now();
  const isBehind = (time: number, stamp: string) => time + DAY_MS < Date.parse(stamp);
  if (!isBehind(now, newest.value)) return false;
  if (!confirmed.value) return true;
  const { newest: known, said_at } = confirmed.value;
  return isBehind(Date.parse(known), newest.value) || isBehind(now, said_at);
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
  getStore()
    .setMeta(CONFIRMED, confirmed.value)
    .catch((error: unknown) => console.error('Could not keep the answer about the date', error));
}
