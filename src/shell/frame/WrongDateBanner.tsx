import { signal } from '@preact/signals';
import { localDateOf } from '../../base/dates.ts';
import { formatSessionDate } from '../../rules/model/session-label.ts';
import {
  type ConfirmedDate,
  confirmedDate,
  holdsFor,
  isBehind,
  isDayBehind,
  storeConfirmedDate,
} from '../../store/confirmed-date.ts';
import { newestStamp } from '../../store/newest-stamp.ts';
import { getStore } from '../../store/store.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { dateHere, deviceHere } from '../date-here.ts';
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

/**
 * An old laptop whose battery is dead wakes up years ago, and finds neither today's session nor who is due. With
 * a wrong time zone its clock looks right, and yet its stamps are hours away from those of the phones.
 */
export function isDateWrong(): boolean {
  if (!session.cohort || !newest.value) return false;
  const now = new Date().toISOString();
  return isBehind(now, newest.value) && !holdsFor(confirmed.value, now, newest.value);
}

export function WrongDateBanner() {
  const isDate = isDayBehind(new Date().toISOString(), newest.value ?? '');
  return (
    <Alert
      tone="alert"
      data-testid="wrong-date"
      actions={<Button onClick={confirmDate}>The {isDate ? 'date' : 'time'} is right</Button>}
    >
      {isDate ? wrongDateText() : wrongTimeText()}
    </Alert>
  );
}

function wrongDateText(): string {
  const day = localDateOf(newest.value ?? '');
  const records = `The club has newer records${day ? `, of ${formatSessionDate(day)}` : ''}.`;
  return `${dateHere()} ${records} If this date is wrong, set it right first, or new records may get a wrong date. If it is right, check the club’s other devices.`;
}

/** Names no time: the banner stays while the clock goes on. */
function wrongTimeText(): string {
  return `The club has records that are newer than this ${deviceHere()}’s clock. Check the time and the time zone on all the club’s devices (here: ${timeZoneHere()}). While they differ, changes may not count.`;
}

function timeZoneHere(): string {
  const parts = new Intl.DateTimeFormat('en-GB', { timeZoneName: 'long' }).formatToParts();
  return parts.find(({ type }) => type === 'timeZoneName')!.value;
}

/** Another device's clock was ahead once: its records must not hold this up for years. */
function confirmDate(): void {
  if (!newest.value) return;
  confirmed.value = { newest: newest.value, said_at: new Date().toISOString() };
  storeConfirmedDate(confirmed.value, getStore()).catch((error: unknown) =>
    console.error('Could not keep the answer about the date', error),
  );
}
