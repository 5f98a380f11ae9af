import { dateOfDay, dayNumberOf, localDate, localDateOf } from '../../base/dates.ts';
import { nextStamp } from '../../base/stamps.ts';
import { isTouchDevice } from '../../base/touch-device.ts';
import { daysOfResults } from '../../rules/assessment/placement/newest-result.ts';
import { classesOnDay } from '../../rules/club/classes/default-teams.ts';
import type { LessonFacts } from '../../rules/club/classes/session-lessons.ts';
import { type ClubChildren, planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import {
  mayLackLessons,
  withLessonsAnew,
  withLessonsAsPrinted,
  withLessonsOfAll,
  withLessonsOfPapers,
  withNextLessons,
  withOlderMarks,
  withPlanOfCheckedInDay,
  withTaughtLessons,
} from '../../rules/club/run/taught-lessons.ts';
import { asPhonesPlan, sessionsHeardOf } from '../../rules/club/sessions/phones-plan.ts';
import { stampDetails, teachSame } from '../../rules/club/sessions/session-changes.ts';
import type { PlanClass } from '../../rules/course/plan/classes/plan-classes.ts';
import { endsWithFirstLesson } from '../../rules/course/plan/lessons/block-lessons.ts';
import { clubExpectedOn } from '../../rules/model/childrens-days.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import {
  type DaysAfterLeftovers,
  daysTaughtUnplanned,
  paperDaysSince,
} from '../../rules/model/paper-days.ts';
import { teamsInSession } from '../../rules/model/team.ts';
import { heldDays } from '../../rules/model/used-session.ts';
import type { Store } from '../../store/store.ts';
import { loadClasses, loadClub } from '../load-club.ts';
import {
  loadDaysAfterLeftovers,
  loadPapers,
  noteLessonsOnPaper,
  type Papers,
} from './lessons-on-paper.ts';
import { loadStaffMode } from './staff-mode.ts';

const MOST_DAYS_AHEAD = 7;
const NO_PAPERS: Papers = new Map();

/** Gives a session the lessons that it teaches. Null when it has them, as nearly always after the start. */
export async function loadTeaching(
  sessionId: string,
  store: Store,
): Promise<((session: ClassSession) => ClassSession) | null> {
  const session = await store.classSessions.get(sessionId);
  if (!session || !mayLackLessons(session)) return null;
  const [club, { classSessions }, children] = await Promise.all([
    store.cohorts.get(session.cohort_id),
    loadClub(session.cohort_id, ['classSessions'], store),
    loadClasses(session.cohort_id, store),
  ]);
  if (!club) return null;
  const { config } = club;
  const classes = classesOn(session, { ...children, sessions: classSessions });
  const staffMode = await loadStaffMode(session, classSessions, store);
  const now = new Date();
  const facts = { config, sessions: classSessions, classes, today: localDate(now), now, staffMode };
  return running => withTaughtLessons(running, facts);
}

/**
 * What changed: `before` are the sessions before a merge, `sent` those of the other device, which sent them at
 * `sent_at`, and `since` is the day of a plan that an adult has just made.
 */
export interface TaughtChange {
  readonly before?: readonly ClassSession[];
  readonly sent?: readonly ClassSession[];
  readonly sent_at?: string;
  readonly since?: string;
  /**
   * A past day on which nobody came after all: days on paper since have used what was left over from it. Also where that is
   * taken back.
   */
  readonly fellOut?: string | undefined;
  /** Set where a phone has the place of the club's laptop. */
  readonly hasAllRecords?: boolean;
  /** Set on a helper's phone that works out the past days for itself alone. */
  readonly isForPhone?: boolean;
}

/**
 * After a change to what counts as taught: the plans of the sessions to come go on from there. Gives whether
 * anything was written.
 */
export function movePlansOn(clubId: string, change: TaughtChange, store: Store): Promise<boolean> {
  return store.inTurn(async () => {
    const { classSessions } = await loadClub(clubId, ['classSessions'], store);
    const moved = await withPlansMovedOn(clubId, classSessions, change, store);
    const stored = await storeChanged(classSessions, moved, store);
    return stored.length > 0;
  });
}

/**
 * Changes a session and moves the later plans on in one write: after a power cut between the two, a class
 * would find an old lesson in its next plan.
 */
export function changeAndMovePlansOn(
  session: Pick<ClassSession, 'class_session_id' | 'cohort_id'>,
  change: (stored: ClassSession) => ClassSession,
  store: Store,
): Promise<ClassSession | null> {
  const { class_session_id: id, cohort_id } = session;
  return store.inTurn(async () => {
    const device_id = await store.deviceId();
    const { classSessions: before } = await loadClub(cohort_id, ['classSessions'], store);
    const held = before.find(({ class_session_id }) => class_session_id === id);
    if (!held) return null;
    const changed = stampDetails(held, change(held), store.nowIso(), !isTouchDevice(), device_id);
    const sessions = before.map(each => (each === held ? changed : each));
    const moved = await withPlansMovedOn(cohort_id, sessions, { before }, store);
    const stored = await storeChanged(before, moved, store);
    return stored.find(({ class_session_id }) => class_session_id === id) ?? held;
  });
}

/** The sessions in the order they were given, the changed ones as they are to be stored. */
async function withPlansMovedOn(
  clubId: string,
  stored: readonly ClassSession[],
  {
    before = [],
    sent,
    sent_at,
    since = '',
    fellOut: toldLate = firstToldLate(before, stored),
    isForPhone = false,
    hasAllRecords = !isTouchDevice(),
  }: TaughtChange,
  store: Store,
): Promise<readonly ClassSession[]> {
  const [club, children] = await Promise.all([
    store.cohorts.get(clubId),
    loadClasses(clubId, store),
  ]);
  if (!club) return stored;
  const { config } = club;
  const notePapers = (sessions: readonly ClassSession[]) =>
    noteLessonsOnPaper({ config, sessions, ...children }, store);
  const papers = isTouchDevice() ? NO_PAPERS : await loadPapers(stored, store);
  const afterLeftovers = await loadDaysAfterLeftovers(stored, store);
  // A helper's phone may not have heard of the days before.
  const change = { toldLate, papers, afterLeftovers, isForPhone };
  const given =
    hasAllRecords || isForPhone
      ? await withCheckedInDays({ config, sessions: stored }, children, change, store)
      : stored;
  // A day that has only passed since was counted on the day itself: papers printed then are right.
  const shown = since ? stored : given;
  await notePapers(before.length > 0 ? before : shown);
  const now = new Date();
  const clock = localDate(now);
  const sentOn = sent_at ? localDateOf(sent_at) : null;
  const classesNow = planClassesOf(children);
  const known = new Map(before.map(held => [held.class_session_id, held]));
  const later = given.filter(({ session_date }) => session_date > since);
  const inOrder = later.sort((a, b) => (a.session_date < b.session_date ? -1 : 1));
  let sessions = given;
  for (const session of inOrder) {
    const held = known.get(session.class_session_id);
    const hasNewPlan = !held || !teachSame(held, session);
    const today = hasNewPlan ? dayOfNewPlan(session, sentOn, clock) : clock;
    const isLater = session.session_date > clock;
    const then = { ...(isLater ? classesOnDay(children, session) : children), sessions: given };
    const expected = clubExpectedOn(then, session);
    const classes = isLater || expected !== then ? planClassesOf(expected) : classesNow;
    const isOver = session.ended_at || session.session_date < clock;
    const heard = isOver ? sessionsHeardOf(session, sessions) : sessions;
    const facts = { config, sessions: heard, today, now, classes };
    const marked = withOlderMarks(session, { ...facts, sessions: sent ?? sessions });
    const follow = () => {
      if (session.ended_at) {
        // A phone that lacks the session from here makes one of its own. If this device has run its own, both were taught.
        const ofDay = before.find(day => day.session_date === session.session_date);
        const here = held ?? (ofDay?.timeline_run ? undefined : ofDay);
        if (!here || held?.ended_at) return session;
        const then = { ...facts, classes: classesOn(session, { ...children, sessions: given }) };
        const ended = withLessonsOfAll(session, here, then);
        if (!sent) return ended;
        const { session_date: day } = session;
        const isOnPaper = !here.timeline_run && !session.timeline_run;
        // The phone may still count a day that fell out, whose papers the class has used.
        return isOnPaper && afterLeftovers.has(day)
          ? withLessonsAnew(ended, then)
          : withLessonsOfPapers(ended, here, then, papers.get(day));
      }
      return withNextLessons(marked, facts);
    };
    const followed = follow();
    if (followed === session) continue;
    const at = store.nowIso();
    // Marks alone must not outrun lessons that have moved on another device.
    const movedAt = followed === marked ? session.created_at : at;
    const lessons_moved_at = nextStamp(movedAt, session.lessons_moved_at);
    const moved = stampDetails(session, { ...followed, lessons_moved_at }, at);
    sessions = sessions.map(each => (each === session ? moved : each));
  }
  await notePapers(sessions);
  return sessions;
}

/** The first day of which somebody now tells that the club met after all, or that it didn't. */
function firstToldLate(
  before: readonly ClassSession[],
  stored: readonly ClassSession[],
): string | undefined {
  if (before.length === 0) return undefined;
  const datesOf = (days: readonly ClassSession[]) => days.map(({ session_date }) => session_date);
  const [were, are] = [new Set(datesOf(heldDays(before))), new Set(datesOf(heldDays(stored)))];
  return datesOf([...before, ...stored])
    .filter(day => were.has(day) !== are.has(day))
    .sort()[0];
}

/** Gives the days that were only checked in their plans, and those taught from paper the lessons of their papers. */
async function withCheckedInDays(
  { config, sessions: stored }: LessonFacts,
  children: ClubChildren,
  {
    toldLate,
    papers,
    afterLeftovers,
    isForPhone,
  }: Pick<TaughtChange, 'isForPhone'> & {
    readonly toldLate: string | undefined;
    readonly papers: Papers;
    readonly afterLeftovers: DaysAfterLeftovers;
  },
  store: Store,
): Promise<readonly ClassSession[]> {
  const now = new Date();
  const today = localDate(now);
  const results = daysOfResults(children.students);
  const days = daysTaughtUnplanned(stored, today, results, afterLeftovers);
  const first = days[0]?.session_date ?? toldLate ?? '';
  // Until a first day had a plan, every page named the calendar's lessons, also after holidays.
  const wereByCalendar = !stored.some(
    ({ club_plan, session_date }) => club_plan && session_date < first,
  );
  let sessions = stored;
  const since = toldLate && toldLate < first ? toldLate : first;
  const toMove = new Set(
    wereByCalendar ? [] : paperDaysSince(since, stored, today, afterLeftovers),
  );
  const isOver = (day: ClassSession) => day.session_date < today || day.ended_at;
  const printed = stored.filter(
    day => day.club_plan && isOver(day) && papers.has(day.session_date),
  );
  const inOrder = [...new Set([...days, ...toMove, ...printed])].sort((a, b) =>
    a.session_date < b.session_date ? -1 : 1,
  );
  for (const day of inOrder) {
    const classes = classesOn(day, { ...children, sessions: stored });
    const ofDay = papers.get(day.session_date);
    if (day.club_plan) {
      const facts = { config, sessions, classes, today, now };
      const anew = toMove.has(day) ? withLessonsAnew(day, facts) : day;
      const moved = withLessonsAsPrinted(anew, ofDay, facts, withLessonsAnew);
      if (moved === day) continue;
      const at = store.nowIso();
      const lessons_moved_at = nextStamp(at, day.lessons_moved_at);
      const stamped = stampDetails(day, { ...moved, lessons_moved_at }, at);
      sessions = sessions.map(each => (each === day ? stamped : each));
      continue;
    }
    const staffMode = await loadStaffMode(day, sessions, store);
    const known = sessionsHeardOf(day, wereByCalendar ? stored : sessions);
    const facts = { config, sessions: known, classes, today, now, staffMode };
    const planned = withLessonsAsPrinted(day, ofDay, facts, withPlanOfCheckedInDay);
    if (planned === day) continue;
    // The second day of a first week had lesson 1, too: with a plan for the day before, it would have had lesson 2.
    const isSameWeek = (other: ClassSession) =>
      other.week_number === day.week_number && other.session_date > day.session_date;
    const isFirstOfTwo = endsWithFirstLesson(planned.club_plan!) && days.some(isSameWeek);
    if (wereByCalendar && isFirstOfTwo) continue;
    // Dated back, so that it gives way to whatever an adult has changed on another device.
    const stamped = isForPhone
      ? asPhonesPlan(planned)
      : stampDetails(day, planned, day.created_at, !isTouchDevice());
    sessions = sessions.map(each => (each === day ? stamped : each));
  }
  return sessions;
}

/**
 * The clock may be days ahead: a plan that was sent on its own day, or before, is then still to be taught. Where it
 * lies longer back, what was sent is old.
 */
function dayOfNewPlan({ session_date: day }: ClassSession, sentOn: string | null, clock: string) {
  const mayBeToday = dateOfDay(dayNumberOf(clock) - MOST_DAYS_AHEAD) <= day && day < clock;
  return mayBeToday && sentOn && sentOn <= day ? day : clock;
}

async function storeChanged(
  before: readonly ClassSession[],
  after: readonly ClassSession[],
  store: Store,
): Promise<ClassSession[]> {
  const known = new Set(before);
  const changed = after.filter(session => !known.has(session));
  if (changed.length === 0) return [];
  const planned = new Set(before.filter(held => held.club_plan).map(held => held.class_session_id));
  // No adult has changed such a day, and its plan can be worked out again: the copies made of it since are as good.
  const isWorkedOut = ({ class_session_id: id, club_plan, ended_at }: ClassSession) =>
    !!club_plan && !ended_at && !planned.has(id);
  return store.write(
    changed.map(put => ({
      table: 'classSessions' as const,
      put,
      ...(isWorkedOut(put) && { keepStamp: true, derived: true }),
    })),
  );
}

/**
 * A class made since was not taught that day: it goes on beside the others. One that has changed its level since was
 * taught, and had its papers, in the one before.
 */
function classesOn(
  session: ClassSession,
  club: ClubChildren & { readonly sessions: readonly ClassSession[] },
): PlanClass[] {
  const { session_date: day } = session;
  const teams = teamsInSession(club.teams, session).filter(
    team => (localDateOf(team.created_at) ?? '') <= day,
  );
  return planClassesOf(clubExpectedOn({ ...club, teams }, session));
}
