import { dayNumberOf } from '../../base/dates.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { presentIds } from './attendance-weeks.ts';
import type { MarkedSession } from './check-in.ts';
import { RECENT_DAYS } from './club-weeks.ts';

/** To a single one of them few may have come. */
const DAYS_COMPARED = 3;

/**
 * The earlier days of the children who come to a session. A club may have one weekday for the little ones and one for
 * the older children: what was taught on one, the others have not had.
 */
export function daysOfTheseChildren<S extends MarkedSession>(
  session: MarkedSession,
  newestFirst: readonly S[],
): readonly S[] {
  const weekday = weekdayOf(session);
  if (newestFirst.every(day => weekdayOf(day) === weekday)) return newestFirst;
  const days = groupedBy<number, MarkedSession>([session, ...newestFirst], weekdayOf);
  const here = lastRegisters(days.get(weekday)!);
  const ofOthers = [...days.keys()].filter(
    other => other !== weekday && areOthers(here, lastRegisters(days.get(other)!)),
  );
  if (ofOthers.length === 0) return newestFirst;
  return newestFirst.filter(day => !ofOthers.includes(weekdayOf(day)));
}

/** The same with those days of the others to which these children came along: their own may have been a holiday. */
export function daysTheyCameTo<S extends MarkedSession>(
  session: MarkedSession,
  newestFirst: readonly S[],
): readonly S[] {
  const own = daysOfTheseChildren(session, newestFirst);
  if (own === newestFirst) return own;
  const last = lastRegisters([session, ...own]);
  const regulars = [...childrenOf(last, last.length / 2)];
  const haveCome = (day: S) =>
    regulars.filter(id => idsOf(day).has(id)).length > regulars.length / 3;
  const ownDays = new Set(own);
  return newestFirst.filter(day => ownDays.has(day) || haveCome(day));
}

/**
 * The last check-ins of weekdays with different children: by these a device that has few other days tells them apart,
 * too.
 */
export function daysThatTellApart<S extends MarkedSession>(newestFirst: readonly S[]): S[] {
  const held = newestFirst.filter(day => idsOf(day).size > 0);
  const days = [...groupedBy(held, weekdayOf).values()].map(ofOne => ofOne.slice(0, DAYS_COMPARED));
  return days
    .filter(own => days.some(other => areOthers(lastRegisters(own), lastRegisters(other))))
    .flat();
}

function lastRegisters(newestFirst: readonly MarkedSession[]): ReadonlySet<string>[] {
  const last: ReadonlySet<string>[] = [];
  let next: MarkedSession | null = null;
  for (const day of newestFirst) {
    const here = idsOf(day);
    if (here.size === 0) continue;
    // Two extra days, weeks apart, are no weekday of their own.
    const isLongBefore =
      next && dayNumberOf(next.session_date) - dayNumberOf(day.session_date) > RECENT_DAYS;
    if (last.length === DAYS_COMPARED || isLongBefore) break;
    last.push(here);
    next = day;
  }
  return last;
}

/** Whether two weekdays have different children. Some come along with a brother or sister. */
function areOthers(a: readonly ReadonlySet<string>[], b: readonly ReadonlySet<string>[]): boolean {
  // To a single extra day may come those who have often been away.
  const isOnce = a.length === 1 || b.length === 1;
  const [here, there] = [a, b].map(days => childrenOf(days, isOnce ? 0 : days.length / 2));
  const onBoth = [...here!].filter(id => there!.has(id)).length;
  return onBoth < Math.min(here!.size, there!.size) / 4;
}

/** Who came to more than so many of the days. */
function childrenOf(days: readonly ReadonlySet<string>[], count: number): Set<string> {
  const hasCome = (id: string) => days.filter(here => here.has(id)).length > count;
  return new Set(days.flatMap(here => [...here]).filter(hasCome));
}

export function idsHere(sessions: readonly MarkedSession[]): Set<string> {
  return new Set(sessions.flatMap(day => [...idsOf(day)]));
}

/** Every page asks for the same days many times over. A stored register is never changed in place. */
const registers = new WeakMap<object, ReadonlySet<string>>();
const weekdays = new Map<string, number>();

function weekdayOf({ session_date: date }: MarkedSession): number {
  const weekday = weekdays.get(date) ?? dayNumberOf(date) % 7;
  weekdays.set(date, weekday);
  return weekday;
}

function idsOf({ attendance_records }: MarkedSession): ReadonlySet<string> {
  if (!attendance_records) return new Set();
  const here = registers.get(attendance_records) ?? presentIds({ attendance_records });
  registers.set(attendance_records, here);
  return here;
}
