import { compareCodeUnits } from '../../base/compare.ts';
import { dayNumberOf, weekdayIndex } from '../../base/dates.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { presentIds } from './attendance-weeks.ts';
import type { MarkedSession } from './check-in.ts';
import type { Student } from './student.ts';

type Days = readonly MarkedSession[];

/** Beside the present one. In some of them few may have come, or all together. */
const WEEKS_COMPARED = 3;

/**
 * The earlier days of the children who come to a session. A club may have one weekday for the little ones and one for
 * the older children: what was taught on one, the others have not had, unless they came along. The session's own check-in
 * changes nothing, so that what was printed before stays right.
 */
export function daysOfTheseChildren<S extends MarkedSession>(
  session: MarkedSession,
  newestFirst: readonly S[],
): readonly S[] {
  const groups = groupsOf(session, newestFirst);
  return groups?.areApart ? newestFirst.filter(groups.isTheirs) : newestFirst;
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
  sessions: Days,
): readonly C[] {
  const ofOtherDays = idsOfOtherDays(session, students, sessions);
  if (ofOtherDays.size === 0) return students;
  const here = idsOf(session);
  const isAway = (id: string) => ofOtherDays.has(id) && !here.has(id);
  return students.map(child => (isAway(child.student_id) ? { ...child, active: false } : child));
}

/** The same for all that a page reads of the club. */
export function clubExpectedOn<
  Club extends { readonly students: readonly Student[]; readonly sessions: Days },
>(club: Club, session: MarkedSession | null | undefined): Club {
  const students = session && childrenExpectedOn(session, club.students, club.sessions);
  if (!students || students === club.students) return club;
  const ofOtherDays = idsOfOtherDays(session, club.students, club.sessions);
  const visitors = [...idsOf(session)].filter(id => ofOtherDays.has(id));
  // Where many come, their own day was a holiday.
  return { ...club, students, visitors: 3 * visitors.length > ofOtherDays.size ? [] : visitors };
}

/** Who lately came on other weekdays only. */
function idsOfOtherDays(
  session: MarkedSession,
  students: readonly Child[],
  sessions: Days,
): ReadonlySet<string> {
  const newestFirst = sessions
    .filter(day => day.session_date < session.session_date && idsOf(day).size > 0)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const groups = groupsOf(session, newestFirst);
  // An extra day before the usual one is for all.
  if (!groups || groups.weekday > weekdayOf(session)) return NOBODY;
  const { areApart, days, isTheirs, others, weekday } = groups;
  if (!areApart && groups.weeks < WEEKS_COMPARED) return NOBODY;
  // To some days all come together: they don't tell.
  const isForAll = (day: MarkedSession) => areApart && partHere(others, day) > 1 / 2;
  const here = idsHere(days.filter(day => isTheirs(day) && !isForAll(day)));
  const there = idsHere(days.filter(day => !isTheirs(day)));
  const isOwn = (day: MarkedSession) => weekdayOf(day) === weekday;
  const comesMoreToOthers = (id: string) => {
    const came = newestFirst.filter(day => idsOf(day).has(id));
    return !isOwn(came[0]!) && 2 * came.filter(isOwn).length < came.length;
  };
  const ofOtherDays = new Set([...there].filter(id => !here.has(id) && comesMoreToOthers(id)));
  const known = new Set([...here, ...there]);
  for (const members of groupedBy(students, child => child.team_id).values()) {
    const ids = members.map(child => child.student_id).filter(id => known.has(id));
    const came = ids.filter(id => here.has(id));
    const ofBoth = came.filter(id => there.has(id));
    // Where many come on all weekdays, only whole classes are away: others may just have been ill.
    const isAway = areApart
      ? 2 * ofBoth.length < ids.length
      : ids.length > 2 && 4 * came.length <= ids.length;
    if (!isAway) for (const id of ids) ofOtherDays.delete(id);
  }
  const coming = [...known].filter(id => !ofOtherDays.has(id));
  // To an extra day now and then few may come.
  const tellsLittle = 3 * coming.filter(id => here.has(id)).length < 2 * coming.length;
  return !areApart && tellsLittle ? NOBODY : ofOtherDays;
}

/**
 * The last check-ins of weekdays with different children: by these a device that has few other days tells them apart,
 * too.
 */
export function daysThatTellApart<S extends MarkedSession>(newestFirst: readonly S[]): S[] {
  const last = newestFirst.find(day => idsOf(day).size > 0);
  const groups = last && groupsOf(last, newestFirst);
  return newestFirst.filter(day => groups?.areApart && groups.days.includes(day));
}

/**
 * Who comes on a session's weekday and who on the others, by the last weeks that had both: while one is off, all may come
 * on the other. Null where nothing tells.
 */
function groupsOf(session: MarkedSession, newestFirst: Days) {
  const ofSession = weekdayOf(session);
  if (newestFirst.every(day => weekdayOf(day) === ofSession)) return null;
  const held = newestFirst.filter(day => idsOf(day).size > 0);
  const all = [...groupedBy(held, mondayOf).values()].slice(0, 2 * WEEKS_COMPARED);
  const weekday = weekdayReplaced(session, all) ?? ofSession;
  const isOwn = (day: MarkedSession) => weekdayOf(day) === weekday;
  const hasBoth = (days: Days) =>
    days.some(day => !isOwn(day)) && days.some(day => isOwn(day) || isOfWeek(day, session));
  const withBoth = all.filter(hasBoth).slice(0, WEEKS_COMPARED + 1);
  const isExtraDay = withBoth.length === 1 && all.length > WEEKS_COMPARED;
  if (withBoth.length === 0 || isExtraDay || !held.some(isOwn)) return null;
  const days = (withBoth.length > 1 ? withBoth : all).flat();
  const regulars = regularsOf(days.filter(isOwn));
  const others = regularsOf(days.filter(day => !isOwn(day)));
  const onBoth = [...regulars].filter(id => others.has(id)).length;
  // Some come along with a brother or sister; of a few, some are ill.
  const areApart = onBoth < 0.4 * (Math.min(regulars.size, others.size) - 1);
  const isTheirs = (day: MarkedSession) =>
    isOwn(day) || (areApart && partHere(regulars, day) > 1 / 3);
  return { areApart, days, isTheirs, others, weekday, weeks: withBoth.length };
}

/** On a weekday that the club doesn't have, a session is held in place of the only one that its week lacks. */
function weekdayReplaced(session: MarkedSession, weeks: readonly Days[]) {
  const weekdaysOf = (days: Days) => [...new Set(days.map(weekdayOf))];
  const usual = weeks.map(weekdaysOf).filter(weekdays => weekdays.length > 1);
  if (usual.flat().includes(weekdayOf(session))) return null;
  const held = weekdaysOf(weeks.flat().filter(day => isOfWeek(day, session)));
  const missing = usual[0]?.filter(weekday => !held.includes(weekday)) ?? [];
  return missing.length === 1 ? missing[0]! : null;
}

/** Who came in at least half of the weeks. */
function regularsOf(newestFirst: Days): ReadonlySet<string> {
  const days = newestFirst.slice(0, WEEKS_COMPARED);
  const registers = days.map(idsOf);
  const known = knownRegulars.get(registers[0]!);
  const isKnown = known?.registers.length === registers.length;
  if (isKnown && registers.every((ids, i) => ids === known.registers[i])) return known.regulars;
  const weeks = [...groupedBy(days, mondayOf).values()].map(idsHere);
  const comesOften = (id: string) => 2 * weeks.filter(ids => ids.has(id)).length >= weeks.length;
  const regulars = new Set([...idsHere(days)].filter(comesOften));
  knownRegulars.set(registers[0]!, { registers, regulars });
  return regulars;
}

function partHere(ids: ReadonlySet<string>, day: MarkedSession): number {
  const here = idsOf(day);
  return [...ids].filter(id => here.has(id)).length / ids.size;
}

export function idsHere(sessions: Days): Set<string> {
  return new Set(sessions.flatMap(day => [...idsOf(day)]));
}

const NOBODY: ReadonlySet<string> = new Set();

const mondayOf = (day: MarkedSession) => dayNumberOf(day.session_date) - weekdayOf(day);

const isOfWeek = (day: MarkedSession, other: MarkedSession) => mondayOf(day) === mondayOf(other);

/** Every page asks for the same days many times over. A stored register is never changed in place. */
const registers = new WeakMap<object, ReadonlySet<string>>();
/** By the latest of the registers that were compared. */
const knownRegulars = new WeakMap<
  ReadonlySet<string>,
  { readonly registers: readonly ReadonlySet<string>[]; readonly regulars: ReadonlySet<string> }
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
