import { compareCodeUnits } from '../../base/compare.ts';
import { dayNumberOf, localDate } from '../../base/dates.ts';
import {
  hasAnybodyCome,
  hasFallenOut,
  isCheckedIn,
  type MarkedSession,
  markedAtMs,
} from './check-in.ts';
import { daysOfTheseChildren } from './childrens-days.ts';
import type { ClassSession } from './class-session.ts';
import { countsAsHeld, type SessionUse, withoutSessionsBesideLaptop } from './used-session.ts';

type Day = SessionUse & MarkedSession;
type ClubDay = Day & Pick<ClassSession, 'week_number'>;

/** The dates for which script cards were printed that said to use first what an earlier day left over. */
export type DaysAfterLeftovers = ReadonlySet<string>;

/** So many registers tell how a club works now. */
const REGISTERS_COMPARED = 4;

/**
 * Whether a day was taught from paper, and its plan only worked out afterwards. Nobody has followed that plan, so it can
 * still be moved.
 */
function isTypedInLater(session: Day): boolean {
  return Boolean(session.club_plan) && !session.planned_at && isToldLater(session);
}

/** Whether nobody told on the day itself who came. */
export function isToldLater(session: Day): boolean {
  const { session_date: day, timeline_run, ended_at } = session;
  if (timeline_run || !hasAnybodyCome(session)) return false;
  const dayEnd = Date.parse(`${day}T23:59:59.999`);
  if (ended_at && Date.parse(ended_at) <= dayEnd) return false;
  return session.attendance_records!.every(
    mark => mark.status === 'A' || markedAtMs(mark, session) > dayEnd,
  );
}

/**
 * Whether the club meets without its laptop and types in who came days later: then a day of which nobody has told yet was
 * held, too, with its papers. Where they tell it the same evening, such a day has fallen out. Each weekday may have its
 * own way.
 */
function meetsOnPaper(sessions: readonly Day[]): (day: Day) => boolean {
  const registers = sessions.filter(hasAnybodyCome).sort(byDate);
  return day => {
    const ofWeekday = registers.filter(other => weekdayOf(other) === weekdayOf(day));
    const last = (ofWeekday.length > 1 ? ofWeekday : registers).slice(-REGISTERS_COMPARED);
    const toldLater = last.filter(isToldLater).length;
    return toldLater > 0 && 2 * toldLater >= last.length;
  };
}

const weekdayOf = ({ session_date }: Day) => dayNumberOf(session_date) % 7;

/** Whether nothing tells yet that the club has met, or that it hasn't. */
function isUntold(session: Day): boolean {
  const isUsed = session.ended_at || session.timeline_run;
  return !isUsed && !isCheckedIn(session) && !hasFallenOut(session);
}

/** The past days that count as taught from paper until somebody tells that nobody came, in whichever session of the day. */
export function untoldPaperDays<S extends Day>(sessions: readonly S[], today: string): S[] {
  const told = new Set(
    sessions.filter(session => !isUntold(session)).map(({ session_date }) => session_date),
  );
  const untold = sessions.filter(
    ({ session_date: day, club_plan }) => day < today && club_plan && !told.has(day),
  );
  return untold.length > 0 ? untold.filter(meetsOnPaper(sessions)) : [];
}

/**
 * The past days on paper after one of which was told late. Where it fell out, each has used the papers that the day before
 * it left over; where it was held, their lessons follow from its own. For those of `afterLeftovers` the cards have said so,
 * however the club works.
 */
export function paperDaysSince<S extends Day>(
  toldLate: string,
  sessions: readonly S[],
  today: string,
  afterLeftovers: DaysAfterLeftovers = new Set(),
): S[] {
  const since = sessions.filter(
    ({ session_date: day, club_plan }) => day > toldLate && day < today && club_plan,
  );
  const onPaper = since.filter(session => isUntold(session) || isToldLater(session));
  const isOnPaper = onPaper.length > 0 ? meetsOnPaper(sessions) : () => false;
  return since.filter(session =>
    afterLeftovers.has(session.session_date)
      ? !session.timeline_run && !hasFallenOut(session)
      : onPaper.includes(session) && isOnPaper(session),
  );
}

/** Whether the club has met again since who came was typed in: the lessons of then followed from this day's. */
function wasFollowed<S extends MarkedSession & { readonly session_date: string }>(
  session: S,
  held: readonly S[],
): boolean {
  const came = (session.attendance_records ?? []).filter(({ status }) => status === 'P');
  const times = came.map(mark => markedAtMs(mark, session));
  const typedIn = localDate(new Date(Math.min(...times)));
  return held.some(({ session_date }) => session_date > typedIn);
}

/**
 * The past days that were taught without a plan, oldest first: they were checked in, or their papers were printed. Their
 * ready-made plans were taught, as if "End session" had been pressed that evening. Days before a planned one are left
 * alone: its lessons followed from what was known then. Other children's day since, on another weekday, didn't follow
 * from it. On a day with results the club has met, though its check-in may still be on a phone.
 */
export function daysTaughtUnplanned<S extends ClubDay>(
  sessions: readonly S[],
  today: string,
  daysOfResults: ReadonlySet<string | null> = new Set(),
  afterLeftovers: DaysAfterLeftovers = new Set(),
): S[] {
  const past = sessions.filter(({ session_date }) => session_date < today);
  const open = past.filter(session => !session.club_plan && !session.ended_at);
  const checkedIn = open.filter(hasAnybodyCome);
  const untold = open.filter(isUntold);
  const isOnPaper = untold.length > 0 ? meetsOnPaper(past) : () => false;
  const onPaper = untold.filter(day => daysOfResults.has(day.session_date) || isOnPaper(day));
  // As a rule there are none, and to ask a year of marks when each was made takes long.
  if (checkedIn.length + onPaper.length === 0) return [];
  const held = past.filter(countsAsHeld);
  const withPlan = withoutSessionsBesideLaptop(held).filter(session => session.club_plan);
  // The cards of such a day say that it follows from the one before.
  const mayFollow = (session: S) =>
    isTypedInLater(session) || (afterLeftovers.has(session.session_date) && !session.timeline_run);
  const planned = withPlan.filter(session => !mayFollow(session) || wasFollowed(session, withPlan));
  return [
    ...checkedIn.filter(isAfter(planned)),
    // Whatever was held after such a day has been prepared without it.
    ...onPaper.filter(isAfter(held)),
  ].sort(byDate);
}

function isAfter(days: readonly ClubDay[]) {
  const newestFirst = [...days].sort((a, b) => byDate(b, a));
  return (session: ClubDay) =>
    session.session_date > (daysOfTheseChildren(session, newestFirst)[0]?.session_date ?? '');
}

const byDate = (a: MarkedSession, b: MarkedSession) =>
  compareCodeUnits(a.session_date, b.session_date);
