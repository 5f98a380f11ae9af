import { dayNumberOf } from '../../base/dates.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { presentIds } from './attendance-weeks.ts';
import type { MarkedSession } from './check-in.ts';
import type { ClassSession } from './class-session.ts';
import { RECENT_DAYS } from './club-weeks.ts';

/** To a single one of them few may have come. */
const DAYS_COMPARED = 3;

/** In its first weeks a club with two weekdays has met on each only once. */
const FIRST_WEEKS = 3;

type ClubDay = MarkedSession & Pick<ClassSession, 'week_number'>;

/**
 * The earlier days of the children who come to a session. A club may have one weekday for the little ones and one for
 * the older children: what was taught on one, the others have not had. The session's own check-in changes nothing, so
 * that what was printed before stays right.
 */
export function daysOfTheseChildren<S extends ClubDay>(
  session: ClubDay,
  newestFirst: readonly S[],
): readonly S[] {
  const weekday = weekdayOf(session);
  if (newestFirst.every(day => weekdayOf(day) === weekday)) return newestFirst;
  const regulars = regularsByWeekday(newestFirst, session.week_number);
  const here = regulars.get(weekday);
  const ofOthers = [...regulars].flatMap(([day, there]) => (areOthers(here, there) ? day : []));
  if (ofOthers.length === 0) return newestFirst;
  return newestFirst.filter(day => !ofOthers.includes(weekdayOf(day)));
}

/** The same with those days of the others to which these children came along: their own may have been a holiday. */
export function daysTheyCameTo<S extends ClubDay>(
  session: ClubDay,
  newestFirst: readonly S[],
): readonly S[] {
  const own = daysOfTheseChildren(session, newestFirst);
  if (own === newestFirst) return own;
  const regulars = regularsByWeekday(own, session.week_number).get(weekdayOf(session)) ?? [];
  const ids = [...regulars];
  const haveCome = (day: S) => {
    const here = idsOf(day);
    return ids.filter(id => here.has(id)).length > ids.length / 3;
  };
  const ownDays = new Set(own);
  return newestFirst.filter(day => ownDays.has(day) || haveCome(day));
}

/**
 * The last check-ins of weekdays with different children: by these a device that has few other days tells them apart,
 * too.
 */
export function daysThatTellApart<S extends ClubDay>(newestFirst: readonly S[]): S[] {
  const week = newestFirst[0]?.week_number ?? 1;
  const regulars = regularsByWeekday(newestFirst, week);
  const isApart = (weekday: number) =>
    [...regulars.values()].some(there => areOthers(regulars.get(weekday), there));
  const held = newestFirst.filter(day => idsOf(day).size > 0);
  return [...groupedBy(held, weekdayOf)].flatMap(([weekday, days]) =>
    isApart(weekday) ? days.slice(0, DAYS_COMPARED) : [],
  );
}

/** Who comes on each weekday that the club has. A make-up day now and then is none. */
function regularsByWeekday(newestFirst: readonly MarkedSession[], week: number) {
  const held = newestFirst.filter(day => idsOf(day).size > 0);
  const regulars = new Map<number, ReadonlySet<string>>();
  for (const [weekday, days] of groupedBy(held, weekdayOf)) {
    const last = days.slice(0, DAYS_COMPARED);
    const hasFollowed = last.some((day, i) => {
      const next = last[i - 1];
      return next && daysBetween(day, next) <= RECENT_DAYS;
    });
    if (hasFollowed || week <= FIRST_WEEKS) regulars.set(weekday, regularsOf(last));
  }
  return regulars;
}

const daysBetween = (a: MarkedSession, b: MarkedSession) =>
  dayNumberOf(b.session_date) - dayNumberOf(a.session_date);

/** Who came to at least half of the days. */
function regularsOf(days: readonly MarkedSession[]): ReadonlySet<string> {
  const here = days.map(idsOf);
  const comesOften = (id: string) => 2 * here.filter(ids => ids.has(id)).length >= days.length;
  return new Set([...idsHere(days)].filter(comesOften));
}

/** Whether two weekdays have different children. Some come along with a brother or sister. */
function areOthers(a: ReadonlySet<string> | undefined, b: ReadonlySet<string>): boolean {
  if (!a || a === b) return false;
  const onBoth = [...a].filter(id => b.has(id)).length;
  return onBoth < Math.min(a.size, b.size) / 3;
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
