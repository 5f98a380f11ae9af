import { compareCodeUnits } from '../../base/compare.ts';
import { dayNumberOf, weekdayIndex } from '../../base/dates.ts';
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
type DaysByWeekday<S extends ClubDay = ClubDay> = ReadonlyMap<number, readonly S[]>;

/**
 * The earlier days of the children who come to a session. A club may have one weekday for the little ones and one for
 * the older children: what was taught on one, the others have not had. The session's own check-in changes nothing, so
 * that what was printed before stays right.
 */
export function daysOfTheseChildren<S extends ClubDay>(
  session: ClubDay,
  newestFirst: readonly S[],
): readonly S[] {
  return daysApart(session, newestFirst)?.own ?? newestFirst;
}

/** The same with those days of the others to which these children came along: their own may have been a holiday. */
export function daysTheyCameTo<S extends ClubDay>(
  session: ClubDay,
  newestFirst: readonly S[],
): readonly S[] {
  const apart = daysApart(session, newestFirst);
  if (!apart) return newestFirst;
  const ownDays = new Set(apart.own);
  const ids = [...apart.regulars];
  const haveCome = (day: S) => {
    const here = idsOf(day);
    return ids.filter(id => here.has(id)).length > ids.length / 3;
  };
  return newestFirst.filter(day => ownDays.has(day) || haveCome(day));
}

/** Null where all weekdays have the same children. */
function daysApart<S extends ClubDay>(session: ClubDay, newestFirst: readonly S[]) {
  const ownWeekday = weekdayOf(session);
  if (newestFirst.every(day => weekdayOf(day) === ownWeekday)) return null;
  const days = regularDays(newestFirst, session.week_number);
  const weekday = days.has(ownWeekday) ? ownWeekday : weekdayReplaced(session, newestFirst, days);
  const here = days.get(weekday);
  const others = weekdaysOfOthers(weekday, days);
  if (!here || others.length === 0) return null;
  const ofOthers = others.flatMap(other => days.get(other)!);
  const regulars = regularsOf(inWeeksOf(ofOthers, here));
  const isOfOthers = (day: S) =>
    days.has(weekdayOf(day))
      ? others.includes(weekdayOf(day))
      : idsOf(day).size > 0 && areOthers(regulars, idsOf(day));
  return { own: newestFirst.filter(day => !isOfOthers(day)), regulars };
}

/** On a weekday that the club doesn't have, a session is held in place of the only one that its week lacks. */
function weekdayReplaced(
  session: MarkedSession,
  newestFirst: readonly ClubDay[],
  days: DaysByWeekday,
): number {
  const monday = dayNumberOf(session.session_date) - weekdayOf(session);
  const ofWeek = newestFirst.filter(
    day => dayNumberOf(day.session_date) >= monday && idsOf(day).size > 0,
  );
  const held = new Set(ofWeek.map(weekdayOf));
  const [missing, ...more] = [...days.keys()].filter(weekday => !held.has(weekday));
  return missing === undefined || more.length > 0 ? weekdayOf(session) : missing;
}

type Child = Pick<Student, 'student_id' | 'team_id'>;

/**
 * The club's children as a day is prepared for them: one who comes on other weekdays only counts as paused until it is
 * checked in. It stays on the list, as no text on the big screen may name it. `students` are all of them: some classes
 * tell only as a whole on which weekday they come.
 */
export function childrenExpectedOn<C extends Child & Pick<Student, 'active'>>(
  session: MarkedSession,
  students: readonly C[],
  sessions: readonly ClubDay[],
): readonly C[] {
  const ofOtherDays = idsOfOtherDays(session, students, sessions);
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
  const ofOtherDays = idsOfOtherDays(session, club.students, club.sessions);
  const visitors = [...idsOf(session)].filter(id => ofOtherDays.has(id));
  // Where many come, their own day was a holiday.
  return { ...club, students, visitors: 3 * visitors.length > ofOtherDays.size ? [] : visitors };
}

/** Who lately came on weekdays with other children, and not on this one. */
function idsOfOtherDays(
  session: MarkedSession,
  students: readonly Child[],
  sessions: readonly ClubDay[],
): ReadonlySet<string> {
  const newestFirst = sessions
    .filter(day => day.session_date < session.session_date && idsOf(day).size > 0)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const weekday = weekdayHeld(session, newestFirst);
  const last = newestFirst.find(day => weekdayOf(day) === weekday);
  if (!last) return NOBODY;
  // A later day may have been in place of this weekday.
  const compared = newestFirst.filter(day => day.week_number <= last.week_number);
  const days = regularDays(compared, last.week_number + 1);
  const own = compared.filter(day => weekdayOf(day) === weekday).slice(0, DAYS_COMPARED);
  const others = weekdaysOfOthers(weekday, days);
  const isOther = (each: number) =>
    others.length > 0 ? others.includes(each) : each !== weekday && days.has(each);
  const ofOthers = newestFirst.filter(day => isOther(weekdayOf(day)));
  const here = whoComes(own, ofOthers, others.length > 0 ? regularsOf(ofOthers) : NOBODY);
  if (others.length === 0) return idsOfOtherClasses(own, here, ofOthers, students);
  // While their own day was off, they may have come along: only weeks with both tell, and this very one.
  const ownSoFar = newestFirst.filter(day => weekdayOf(day) === weekday);
  const monday = dayNumberOf(session.session_date) - weekdayOf(session);
  const inWeeks = new Set(inWeeksOf(ownSoFar, ofOthers));
  const ownRegulars = regularsOf(own);
  const telling = ofOthers.filter(
    day =>
      (dayNumberOf(day.session_date) >= monday || inWeeks.has(day)) &&
      !haveMostCome(ownRegulars, day),
  );
  const there = idsHere(telling);
  // To the very first day hardly anybody may have come.
  const tellsLittle = own.length === 1 && 3 * here.size < there.size;
  if (tellsLittle) return NOBODY;
  const isOfThese = (id: string) => !comesMoreTo(id, telling, ownSoFar);
  const away = new Set([...there].filter(id => !here.has(id) && !isOfThese(id)));
  for (const [team, members] of groupedBy(students, child => child.team_id)) {
    if (!team) continue;
    const known = members
      .map(child => child.student_id)
      .filter(id => here.has(id) || there.has(id));
    const ids = known.filter(id => there.has(id));
    const came = ids.filter(id => here.has(id));
    const areFew = own.length === DAYS_COMPARED && 5 * came.length <= 3 * ids.length;
    if (areFew && came.every(id => isGuest(id, own, ofOthers))) for (const id of came) away.add(id);
    // A class may come on both days, and some of it only now and then.
    else if (2 * came.length >= known.length) for (const id of ids) away.delete(id);
  }
  return away;
}

/** Whether a child last came to the first of these days, and oftener than to the others. */
function comesMoreTo(id: string, days: readonly ClubDay[], others: readonly ClubDay[]): boolean {
  const cameTo = (day: ClubDay) => idsOf(day).has(id);
  const [came, cameToOthers] = [days.filter(cameTo), others.filter(cameTo)];
  const lastOther = cameToOthers[0]?.session_date ?? '';
  return came.length > cameToOthers.length && came[0]!.session_date > lastOther;
}

/** Whether a child came along once, with a brother or sister. */
function isGuest(id: string, own: readonly ClubDay[], ofOthers: readonly ClubDay[]): boolean {
  const isOnce = own.filter(day => idsOf(day).has(id)).length === 1;
  return isOnce && comesMoreTo(id, ofOthers.slice(0, DAYS_COMPARED), own);
}

/** A new weekday may be an extra day for all, unless that of some children has just gone by without a session. */
function weekdayHeld(session: MarkedSession, newestFirst: readonly ClubDay[]): number {
  const weekday = weekdayOf(session);
  if (newestFirst.length === 0 || newestFirst.some(day => weekdayOf(day) === weekday)) {
    return weekday;
  }
  const days = regularDays(newestFirst, newestFirst[0]!.week_number);
  const replaced = weekdayReplaced(session, newestFirst, days);
  return Math.min(replaced, weekday);
}

const NOBODY: ReadonlySet<string> = new Set();

/**
 * Without those who came along while their own day was off, or to a day for all, and have been back on their own since.
 * Who has not may have changed its day for good.
 */
function whoComes(
  own: readonly ClubDay[],
  ofOthers: readonly ClubDay[],
  theirRegulars: ReadonlySet<string>,
): ReadonlySet<string> {
  const weeks = new Set(ofOthers.map(day => day.week_number));
  const wasOff = own.filter(day => !weeks.has(day.week_number) || haveMostCome(theirRegulars, day));
  const isOfOthers = (id: string) =>
    own.every(day => wasOff.includes(day) || !idsOf(day).has(id)) &&
    comesMoreTo(id, ofOthers.slice(0, DAYS_COMPARED), own);
  return new Set([...idsHere(own)].filter(id => !isOfOthers(id)));
}

/** Where some classes come on both weekdays: the children of those of which lately hardly anybody came on this one. */
function idsOfOtherClasses(
  own: readonly ClubDay[],
  here: ReadonlySet<string>,
  ofOthers: readonly ClubDay[],
  students: readonly Child[],
): ReadonlySet<string> {
  const weeks = new Set(ofOthers.map(day => day.week_number));
  // A make-up day in place of the usual one is for all.
  if (own.filter(day => weeks.has(day.week_number)).length < 2) return NOBODY;
  const there = ofOthers.slice(0, DAYS_COMPARED).flatMap(day => [...idsOf(day)]);
  const away = [...groupedBy(students, child => child.team_id)].flatMap(([team, members]) => {
    const ids = members.map(child => child.student_id);
    const others = ids.filter(id => !here.has(id));
    // Some come along with a brother or sister.
    if (!team || 3 * (ids.length - others.length) > ids.length) return [];
    // A few may just have been ill.
    const timesThere = there.filter(id => others.includes(id)).length;
    return timesThere * own.length >= 4 * DAYS_COMPARED ? others : [];
  });
  return new Set(away);
}

/**
 * The last check-ins of weekdays with different children: by these a device that has few other days tells them apart,
 * too.
 */
export function daysThatTellApart<S extends ClubDay>(newestFirst: readonly S[]): S[] {
  const days = regularDays(newestFirst, newestFirst[0]?.week_number ?? 1);
  return [...days].flatMap(([weekday, held]) =>
    weekdaysOfOthers(weekday, days).length > 0 ? held.slice(0, DAYS_COMPARED) : [],
  );
}

/** By weekday, of those that the club has. A make-up day now and then is none. */
function regularDays<S extends ClubDay>(newestFirst: readonly S[], week: number) {
  const held = newestFirst.filter(day => idsOf(day).size > 0);
  const hasFollowed = (days: readonly S[]) =>
    days.slice(0, DAYS_COMPARED).some((day, i) => {
      const next = days[i - 1];
      return next && daysBetween(day, next) <= RECENT_DAYS;
    });
  const days = [...groupedBy(held, weekdayOf)].map(
    ([weekday, ofDay]) => [weekday, ofDay.slice(0, 2 * DAYS_COMPARED)] as const,
  );
  return new Map(days.filter(([, ofDay]) => week <= FIRST_WEEKS || hasFollowed(ofDay)));
}

function weekdaysOfOthers(weekday: number, days: DaysByWeekday): number[] {
  const here = days.get(weekday) ?? [];
  return [...days].flatMap(([other, there]) => {
    if (other === weekday || here.length === 0) return [];
    const regulars = regularsOf(inWeeksOf(there, here));
    return areOthers(regulars, regularsOf(inWeeksOf(here, there))) ? other : [];
  });
}

/**
 * Without the weeks in which the other weekday was off: then all may have come together. Some clubs have their weekdays
 * by turns.
 */
function inWeeksOf(others: readonly ClubDay[], days: readonly ClubDay[]): readonly ClubDay[] {
  const weeks = new Set(others.map(day => day.week_number));
  const inWeeks = days.filter(day => weeks.has(day.week_number));
  return inWeeks.length > 0 ? inWeeks : days;
}

const daysBetween = (a: MarkedSession, b: MarkedSession) =>
  dayNumberOf(b.session_date) - dayNumberOf(a.session_date);

/** Who came to at least half of the last days. */
function regularsOf(newestFirst: readonly MarkedSession[]): ReadonlySet<string> {
  const days = newestFirst.slice(0, DAYS_COMPARED);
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

/** Whether two weekdays have different children. Some come along with a brother or sister; of a few, some are ill. */
function areOthers(a: ReadonlySet<string>, b: ReadonlySet<string>): boolean {
  const onBoth = [...a].filter(id => b.has(id)).length;
  return onBoth < 0.4 * (Math.min(a.size, b.size) - 1);
}

function haveMostCome(regulars: ReadonlySet<string>, day: MarkedSession): boolean {
  const here = idsOf(day);
  return 2 * [...regulars].filter(id => here.has(id)).length > regulars.size;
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
  const weekday = weekdays.get(date) ?? weekdayIndex(dayNumberOf(date));
  weekdays.set(date, weekday);
  return weekday;
}

function idsOf({ attendance_records }: MarkedSession): ReadonlySet<string> {
  if (!attendance_records) return new Set();
  const here = registers.get(attendance_records) ?? presentIds({ attendance_records });
  registers.set(attendance_records, here);
  return here;
}
