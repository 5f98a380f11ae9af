import { signal } from '@preact/signals';
import { hasLostTime, localDateOf } from '../../base/dates.ts';
import { LONGEST_BREAK_WEEKS } from '../../rules/model/club-weeks.ts';
import { isSampleClub } from '../../rules/model/sample-club.ts';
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
import { router } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { isFamilyRoute } from './layout.ts';

const LONGEST_REST_MS = LONGEST_BREAK_WEEKS * 7 * 86_400_000;

/** The newest change of before the rest, while nobody has said whether the date after it is right. */
const ASKED_ABOUT = 'date_asked_about';

const newest = signal<string | null>(null);
const confirmed = signal<ConfirmedDate | null>(null);

const isFarAhead = (clock: string, stamp: string) =>
  Date.parse(stamp) + LONGEST_REST_MS < Date.parse(clock);

/** To be called whenever a club is opened or has come from another device. */
export async function readNewestChange(): Promise<void> {
  const store = getStore();
  const [stamp, asked, answer] = await Promise.all([
    newestStamp(store),
    store.meta(ASKED_ABOUT) as Promise<string | null | undefined>,
    confirmedDate(store),
  ]);
  const now = new Date().toISOString();
  confirmed.value = answer;
  // What is recorded before an adult answers has the very date that is asked about.
  newest.value = asked && isFarAhead(now, asked) ? asked : stamp;
  const isAsked = newest.value && isFarAhead(now, newest.value) && isInDoubt(now, newest.value);
  const askedNow = isAsked ? newest.value : null;
  if (askedNow !== (asked ?? null)) await store.setMeta(ASKED_ABOUT, askedNow);
}

/**
 * An old laptop whose battery is dead wakes up years ago, and finds neither today's session nor who is due. With
 * a wrong time zone its clock looks right, and yet its stamps are hours away from those of the phones.
 */
export function isDateWrong(): boolean {
  // Families and children can't answer.
  if (!session.cohort || !newest.value || isFamilyRoute(router.path)) return false;
  return isInDoubt(new Date().toISOString(), newest.value);
}

function isInDoubt(now: string, stamp: string): boolean {
  if (hasLostTime(now)) return true;
  const isConfirmed = holdsFor(confirmed.value, now, stamp);
  if (isBehind(now, stamp)) return !isConfirmed;
  // Its records are of the same days whenever it is loaded.
  if (isSampleClub(session.cohort?.cohort_id)) return false;
  // An answer from before the rest said nothing of the date after it.
  const isAnswered = isConfirmed && isFarAhead(confirmed.value!.said_at, stamp);
  return isFarAhead(now, stamp) && !isAnswered;
}

export function WrongDateBanner() {
  const [now, stamp] = [new Date().toISOString(), newest.value ?? ''];
  if (hasLostTime(now)) {
    return (
      <Alert tone="alert" data-testid="wrong-date">
        {dateHere()} That is wrong. Set the date right first, or new records may get a wrong date.
      </Alert>
    );
  }
  const isAhead = isFarAhead(now, stamp);
  const isDate = isAhead || isDayBehind(now, stamp);
  return (
    <Alert
      tone="alert"
      data-testid="wrong-date"
      actions={<Button onClick={confirmDate}>The {isDate ? 'date' : 'time'} is right</Button>}
    >
      {isDate ? wrongDateText(isAhead) : wrongTimeText()}
    </Alert>
  );
}

function wrongDateText(isAhead: boolean): string {
  const stampedOn = localDateOf(newest.value ?? '');
  const day = stampedOn && formatSessionDate(stampedOn);
  const setRight =
    'If this date is wrong, set it right first, or new records may get a wrong date.';
  if (isAhead) return `${dateHere()} The club’s newest records are of ${day}. ${setRight}`;
  const records = `The club has newer records${day ? `, of ${day}` : ''}.`;
  return `${dateHere()} ${records} ${setRight} If it is right, check the club’s other devices.`;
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
  const store = getStore();
  Promise.all([storeConfirmedDate(confirmed.value, store), store.setMeta(ASKED_ABOUT, null)]).catch(
    (error: unknown) => console.error('Could not keep the answer about the date', error),
  );
}
