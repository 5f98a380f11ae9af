import { hasLostTime } from '../base/dates.ts';
import type { Store } from './store.ts';

const CONFIRMED = 'date_confirmed';
const DAY_MS = 86_400_000;
/** A clock set by hand may be minutes off; a wrong time zone makes half an hour at least. */
const TOLERANCE_MS = 1_800_000;

/** An adult's word that the device's date is right, though some records are newer. */
export interface ConfirmedDate {
  /** The newest change that was here then. */
  readonly newest: string;
  readonly said_at: string;
}

export async function confirmedDate(store: Store): Promise<ConfirmedDate | null> {
  return ((await store.meta(CONFIRMED)) as ConfirmedDate | undefined) ?? null;
}

export function storeConfirmedDate(answer: ConfirmedDate, store: Store): Promise<void> {
  return store.setMeta(CONFIRMED, answer);
}

/** Of two changes the later stamp wins, so one made by such a clock may lose against an earlier one. */
export function isBehind(clock: string, stamp: string): boolean {
  return Date.parse(clock) + TOLERANCE_MS < Date.parse(stamp);
}

/** Time never runs back: a clock a day behind a record is wrong, or the one that made that record was. */
export function isDayBehind(clock: string, stamp: string): boolean {
  return Date.parse(clock) + DAY_MS < Date.parse(stamp);
}

/** A clock that has gone back since is another one, and a newer record asks anew. */
export function holdsFor(answer: ConfirmedDate | null, now: string, newest: string): boolean {
  if (!answer || hasLostTime(now)) return false;
  return !isDayBehind(now, answer.said_at) && !isDayBehind(answer.newest, newest);
}
