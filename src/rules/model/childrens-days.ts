import { compareCodeUnits } from '../../base/compare.ts';
import { dayNumberOf } from '../../base/dates.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { presentIds } from './attendance-weeks.ts';
import type { MarkedSession } from './check-in.ts';
import type { ClassSession } from './class-session.ts';
import { RECENT_DAYS } from './club-weeks.ts';
import type { Student } from './student.ts';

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
  const ofOthers = weekdaysOfOthers(weekday, newestFirst, session.week_number);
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
 * The club's children as a day is prepared for them: one who comes on other weekdays only counts as paused until it is
 * checked in. It stays on the list, as no text on the big screen may name it.
 */
export function childrenExpectedOn<Child extends Pick<Student, 'student_id' | 'active'>>(
  session: MarkedSession,
  students: readonly Child[],
  sessions: readonly ClubDay[],
): readonly Child[] {
  const ofOtherDays = idsOfOtherDays(session, sessions);
  if (ofOtherDays.size === 0) return students;
  const here = idsOf(session);
  const isAway = (id: string) => ofOtherDays.has(id) && !here.has(id);
  return students.map(child => (isAway(child.student_id) ? { ...child, active: false } : child));
}

/** The same for all that a page reads of the club. */
export function clubExpectedOn<
  Club extends { readonly students: readonly Student[]; readonly sessions: readonly ClubDay[] },
>(club: Club, session: MarkedSession | null | undefined): Club {
  const students = session && childrenExpectedOn(session, club.students, club.sessions);
  if (!students || students === club.students) return club;
  const ofOtherDays = idsOfOtherDays(session, club.sessions);
  const visitors = [...idsOf(session)].filter(id => ofOtherDays.has(id));
  // Where many come, their own day was a holiday.
  return { ...club, students, visitors: 3 * visitors.length > ofOtherDays.size ? [] : visitors };
}

/** Who lately came on weekdays with other children, and not on this one. */
function idsOfOtherDays(session: MarkedSession, sessions: readonly ClubDay[]): ReadonlySet<string> {
  const newestFirst = sessions
    .filter(day => day.session_date < session.session_date && idsOf(day).size > 0)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const weekday = weekdayOf(session);
  const last = newestFirst.find(day => weekdayOf(day) === weekday);
  if (!last) return NOBODY;
  // A later day may have been in place of this weekday.
  const compared = newestFirst.filter(day => day.week_number <= last.week_number);
  const days = groupedBy(compared, weekdayOf);
  const lastDays = (each: number) => days.get(each)!.slice(0, DAYS_COMPARED);
  const here = idsHere(lastDays(weekday));
  const others = weekdaysOfOthers(weekday, compared, last.week_number + 1);
  const there = idsHere(others.flatMap(lastDays));
  // To the very first day hardly anybody may have come.
  const tellsLittle = lastDays(weekday).length === 1 && 3 * here.size < there.size;
  return tellsLittle ? NOBODY : new Set([...there].filter(id => !here.has(id)));
}

const NOBODY: ReadonlySet<string> = new Set();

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

function weekdaysOfOthers(
  weekday: number,
  newestFirst: readonly MarkedSession[],
  week: number,
): number[] {
  const regulars = regularsByWeekday(newestFirst, week);
  const here = regulars.get(weekday);
  return [...regulars].flatMap(([day, there]) => (areOthers(here, there) ? day : []));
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
  const known = knownRegulars.get(here[0]!);
  if (known?.here.length === here.length && known.here.every((ids, i) => ids === here[i])) {
    return known.regulars;
  }
  const comesOften = (id: string) => 2 * here.filter(ids => ids.has(id)).length >= days.length;
  const regulars = new Set([...idsHere(days)].filter(comesOften));
  knownRegulars.set(here[0]!, { here, regulars });
  return regulars;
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
/** By the latest of the registers that were compared. */
const knownRegulars = new WeakMap<
  ReadonlySet<string>,
  { readonly here: readonly ReadonlySet<string>[]; readonly regulars: ReadonlySet<string> }
>();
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
