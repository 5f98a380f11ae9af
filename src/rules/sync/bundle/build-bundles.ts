import { compareCodeUnits } from '../../../base/compare.ts';
import {
  dateOfDay,
  dayNumberOf,
  localDate,
  localDateOf,
  weekdayIndex,
} from '../../../base/dates.ts';
import { waveSpan } from '../../assessment/big/assessment-windows.ts';
import { missedStarts } from '../../assessment/big/missed-start.ts';
import { requestOnly } from '../../assessment/notes/asked-elsewhere.ts';
import { withoutRemovedNotes } from '../../assessment/notes/observations.ts';
import { isCalledOff, waitingTriggers } from '../../assessment/notes/triggers.ts';
import { isDecidedPlan } from '../../assessment/skill/next-step-plans.ts';
import { learntSounds } from '../../assessment/skill/review-sounds.ts';
import { isRemovedScore } from '../../assessment/sounds/quiz-attempt.ts';
import { planClasses } from '../../club/classes/band-rows.ts';
import { promotionDecisionsOf } from '../../club/move-up/promotions.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import {
  furthestOf,
  hasMissed,
  isGroupBlock,
  isLeftOut,
  isSoonAfter,
  isTaughtIn,
  MOST_UNHEARD_DAYS,
  planLessonsOfClass,
} from '../../course/plan/lessons/block-lessons.ts';
import { isBaselinePlan } from '../../course/plan/session-presets.ts';
import {
  hasStoppedComing,
  isPresent,
  ofDaysCheckedIn,
  weeksAwayNow,
} from '../../model/attendance-weeks.ts';
import { hasFallenOut, isCheckedIn, markedAtMs } from '../../model/check-in.ts';
import { daysThatTellApart } from '../../model/childrens-days.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { isUsed } from '../../model/used-session.ts';
import {
  type CohortState,
  makeLists,
  type RecordLists,
  type SyncedRecord,
} from '../cohort-state.ts';
import { marksOfChild } from '../merge/child-marks.ts';
import { listedResults, withoutMarks } from './bundled-results.ts';
import { sessionsBeforeStory } from './story-days.ts';
import type {
  BundleHeader,
  BundleKind,
  EarlierAttendance,
  LateMarks,
  SyncBundle,
} from './sync-bundle.ts';

export type BundleMeta = Pick<BundleHeader, 'from_device' | 'created_at'>;
export type StateOfClub = CohortState & { readonly cohort: Cohort };

const ROSTER_SESSION_DAYS = 7;
/** For how long before these a mark that was put right still travels: some adults miss a club day. */
const LATE_MARK_DAYS = 21;
/** And a whole check-in with its end, which takes a QR code or two. */
const CHECK_IN_DAYS = 7;
/**
 * That a score or a note is about another child may come out only when the check that it asks for is due. The warm-up
 * has the sounds of a decided plan for as long.
 */
const REMOVED_DAYS = 28;
/** A phone that missed a term may still hold a plan that waits. */
const REPLACED_DAYS = 84;

/** For so long a phone that was there when the club didn't meet may miss what came after. */
const FALLEN_OUT_DAYS = 56;

/** From so many days follows which lesson is a class's next. */
const LESSON_DAYS = MOST_UNHEARD_DAYS + 1;

type Sessions = Pick<RecordLists, 'class_sessions'>;

/**
 * The children's list. It brings the recent and coming sessions too: a phone without the laptop's
 * session of the day would make a second one. Of the last weeks' scores and notes only those travel that were taken
 * out, or a phone would go on counting them, and notes whose check was cancelled, or it would go on asking for that.
 * Of the plans those travel that an adult has decided on: a phone that made one would ask for the decision again, and
 * its warm-up would have other sound cards.
 */
export function buildRosterBundle(state: StateOfClub, meta: BundleMeta): SyncBundle {
  const taught = lastTaughtDay(state, meta.created_at);
  const recentFrom = mondayOf(daysBefore(meta.created_at, ROSTER_SESSION_DAYS));
  const fullFrom = firstFullDay(state, meta.created_at);
  const removedFrom = firstDayOfRemoved(state, meta.created_at);
  const lastLessons = lastLessonsOfClasses(state, meta.created_at);
  const twoWeeksFrom = mondayOf(daysBefore(meta.created_at, 2 * 7));
  // A phone that has a later day than any in the list takes it for an old list.
  const lastDay = lastBefore(meta.created_at, state.class_sessions);
  // Who is back after a week away follows from the last check-in. The days since may have none.
  const lastCheckIn = lastBefore(meta.created_at, state.class_sessions.filter(isCheckedIn));
  const lastCame = lastDaysOfAway(state, meta.created_at);
  const ofOthers = daysThatTellApart(lastWeeksOf(state, meta.created_at));
  const ofStart = lastDayOfStart(state, meta.created_at);
  // Before that, days that were only checked in say nothing about lessons, and some clubs have a year of them. Others
  // have a year of days that were only planned.
  const isListed = (session: ClassSession) =>
    session.session_date >= recentFrom ||
    session.session_date === lastDay ||
    (session.session_date >= fullFrom && wasHeld(session)) ||
    (taught !== undefined && session.session_date >= taught && isUsed(session)) ||
    lastLessons.has(session) ||
    (lastCheckIn !== undefined &&
      session.session_date >= mondayOf(lastCheckIn) &&
      isCheckedIn(session)) ||
    lastCame.has(session) ||
    session === ofStart ||
    ofOthers.includes(session) ||
    // Who read together in both weeks before isn't paired again.
    (session.session_date >= twoWeeksFrom && (session.buddy_plan || isPutRight(session))) ||
    isRefusedSince(session, removedFrom);
  const days = new Set(state.class_sessions.filter(isListed).map(day => day.session_date));
  // That nobody came may stand in another session of the day than its plan.
  const listed = state.class_sessions.filter(
    session => isListed(session) || (days.has(session.session_date) && hasFallenOut(session)),
  );
  const ofStory = sessionsBeforeStory(state, listed, meta.created_at);
  const class_sessions = state.class_sessions.filter(
    session => listed.includes(session) || ofStory.includes(session),
  );
  const { assessments, diagnostics } = listedResults(state);
  const removed = state.quiz_attempts.filter(
    score => isRemovedScore(score) && score.answered_on >= removedFrom,
  );
  const calledOff = state.live_observations.filter(
    note => isCalledOff(note) && note.updated_at >= removedFrom,
  );
  const active = new Set(
    state.students.filter(child => child.active).map(({ student_id }) => student_id),
  );
  // Whichever adult tests the child has to know which check was asked for.
  const asked = waitingTriggers(
    withoutRemovedNotes(state.live_observations),
    state.assessments,
    state.diagnostics,
    state.students,
  ).filter(({ student_id }) => active.has(student_id));
  const decided = state.next_step_plans.filter(
    plan => isDecidedPlan(plan) && (plan.decided_at ?? plan.created_at) >= removedFrom,
  );
  const learnt = learntSounds(decided, state.diagnostics);
  const replacedFrom = daysBefore(meta.created_at, REPLACED_DAYS);
  const replaced = state.next_step_plans.filter(
    ({ decision, decided_at, created_at }) =>
      decision === 'SUPERSEDED' && !decided_at && created_at >= replacedFrom,
  );
  return {
    ...frameOf('ROSTER', state, meta),
    cohort: state.cohort,
    students: [...state.students],
    ...(assessments.length > 0 && { assessments: assessments.map(withoutMarks) }),
    ...(diagnostics.length > 0 && { diagnostics }),
    ...(removed.length > 0 && { quiz_attempts: removed }),
    ...(decided.length > 0 && { next_step_plans: decided }),
    ...(learnt.length > 0 && { learnt_sounds: learnt }),
    ...(calledOff.length > 0 && { live_observations: calledOff }),
    ...(asked.length > 0 && { asked_checks: asked.map(requestOnly) }),
    ...(replaced.length > 0 && { replaced_plans: replaced.map(({ id }) => id) }),
    teams: [...state.teams],
    class_sessions,
    earlier_attendance: earlierAttendance(state, fullFrom),
    late_marks: lateMarks(
      state.class_sessions.filter(session => !class_sessions.includes(session)),
      dayNumberOf(fullFrom),
    ),
  };
}

/** Its lessons were corrected afterwards. A phone that held the day without a list would go on from its own. */
function isPutRight({ session_date, ended_at, lessons_moved_at = '' }: ClassSession): boolean {
  return lessons_moved_at > (ended_at ?? dateOfDay(dayNumberOf(session_date) + 1));
}

/** Phones that have heard of an approval would keep the child in its new class if the week's review says no later. */
function isRefusedSince(session: ClassSession, from: string): boolean {
  return promotionDecisionsOf(session).some(({ decision, decided_at }) => {
    const day = localDateOf(decided_at) ?? '';
    return decision !== 'APPROVED' && day >= from && session.session_date < mondayOf(day);
  });
}

/**
 * Phones have the older sessions from an earlier list, and would keep what was put right since. That list may have been
 * made in the middle of the check-in, and nearly always before the end.
 */
function lateMarks(sessions: readonly ClassSession[], fullFrom: number): LateMarks[] {
  const from = dateOfDay(fullFrom - LATE_MARK_DAYS);
  const checkInFrom = dateOfDay(fullFrom - CHECK_IN_DAYS);
  return sessions.flatMap(session => {
    const { class_session_id, session_date, ended_at, ended_by } = session;
    const attendance_records = session.attendance_records.filter(mark => {
      const madeOn = localDate(new Date(markedAtMs(mark, session)));
      return madeOn >= (madeOn > session_date ? from : checkInFrom);
    });
    if (attendance_records.length === 0) return [];
    return [{ class_session_id, attendance_records, ...(ended_at && { ended_at, ended_by }) }];
  });
}

/**
 * Left out are children whose absences were counted on another device: this one doesn't know all of them. Weeks in
 * which the club didn't meet count in the number, but the phone may not have the sessions that say so.
 */
function earlierAttendance(
  { students, class_sessions }: StateOfClub,
  fullFrom: string,
): EarlierAttendance[] {
  const held = ofDaysCheckedIn(class_sessions);
  const newestFirst = [...held].sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const weeksCounted = weeksAwayNow(class_sessions);
  const weeksMissed = weeksAwayNow(held);
  const dayOf = new Map(held.map(day => [day.week_number, day.session_date]));
  return students.flatMap(child => {
    const { student_id, consecutive_absences } = child;
    const weeksAway = weeksMissed(child);
    // Of two sessions for one day, one may have "All present" where the other has an absence by name.
    const came_on = newestFirst.find(
      day => !weeksAway.includes(day.week_number) && isPresent(student_id, day),
    )?.session_date;
    const counted = weeksCounted(child).length;
    const isListed = came_on ? came_on >= fullFrom : counted === 0;
    if (isListed || counted !== consecutive_absences) return [];
    const away_on = weeksAway.map(week => dayOf.get(week)!);
    return { student_id, ...(came_on && { came_on }), away_on };
  });
}

/**
 * When children who have stopped coming were last there. A phone takes days that fell out off their weeks absent, unless
 * it knows that they have come since.
 */
function lastDaysOfAway(
  { students, class_sessions }: StateOfClub,
  created_at: string,
): ReadonlySet<ClassSession> {
  const from = daysBefore(created_at, FALLEN_OUT_DAYS);
  const [fallenOut] = class_sessions
    .filter(session => session.session_date >= from && hasFallenOut(session))
    .map(({ session_date }) => session_date)
    .sort();
  if (!fallenOut) return new Set();
  const since = class_sessions
    .filter(({ session_date }) => session_date > fallenOut)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const away = students.filter(child => child.active && hasStoppedComing(child));
  return new Set(
    away.flatMap(({ student_id }) => since.find(held => isPresent(student_id, held)) ?? []),
  );
}

/** From its check-in follows who has joined since, and has the first big assessment late. */
function lastDayOfStart(
  { cohort: { config, start_date }, students, class_sessions }: StateOfClub,
  created_at: string,
): ClassSession | undefined {
  const week = weekNumberOf(localDate(new Date(created_at)), start_date);
  const late = missedStarts({ config, students, sessions: class_sessions }, week);
  if (!late.some(({ hasJoinedSince }) => hasJoinedSince)) return undefined;
  const { to_week } = waveSpan(config, 'BASELINE', week);
  return class_sessions
    .filter(session => session.week_number <= to_week && isCheckedIn(session))
    .sort((a, b) => compareCodeUnits(a.session_date, b.session_date))
    .at(-1);
}

/** What was held before today, the latest first. */
function lastWeeksOf({ class_sessions }: Sessions, created_at: string): ClassSession[] {
  const from = daysBefore(created_at, FALLEN_OUT_DAYS);
  const today = localDate(new Date(created_at));
  return class_sessions
    .filter(({ session_date: day }) => day >= from && day < today)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
}

/** After holidays the last day with lessons comes along: the classes' next ones follow from it. */
function firstDayOfList(lists: Sessions, created_at: string): string {
  const taught = lastTaughtDay(lists, created_at);
  const fullFrom = firstFullDay(lists, created_at);
  return taught && taught < fullFrom ? taught : fullFrom;
}

const lastTaughtDay = ({ class_sessions }: Sessions, created_at: string) =>
  lastBefore(created_at, class_sessions.filter(taughtClasses));

/**
 * A class that had "No lesson" on the last day, or of which nobody came, goes on from an earlier one, and from the first
 * assessments since.
 */
function lastLessonsOfClasses(
  { teams, class_sessions }: Pick<RecordLists, 'teams' | 'class_sessions'>,
  created_at: string,
): Set<ClassSession> {
  const today = localDate(new Date(created_at));
  const newestFirst = class_sessions
    .filter(session => session.session_date < today && session.club_plan)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const daysOf = (cls: PlanClass) => {
    const wasAway = (session: ClassSession, key = cls.key) =>
      hasMissed(session, class_sessions, key);
    const lastOf = (key: string, sessions: readonly ClassSession[]) =>
      sessions.find(held => isTaughtIn(held.club_plan!, { ...cls, key }) && !wasAway(held, key));
    const last = lastOf(cls.key, newestFirst);
    // The first lesson waits for a class from the first day that left it out.
    const leftOut = last
      ? undefined
      : newestFirst.findLast(held => isLeftOut(held.club_plan!, cls) || wasAway(held));
    // Until it has had one, a class goes on from others, as they stood before its own first day.
    const isPlanned = ({ club_plan }: ClassSession) =>
      Object.keys(club_plan?.lessons ?? {}).some(entry => entry.endsWith(`@${cls.key}`));
    const before = newestFirst.slice(newestFirst.findLastIndex(isPlanned) + 1);
    const [ofSource] = cls.goes_on_from?.flatMap(key => lastOf(key, before) ?? []) ?? [];
    const ofOthers = ofSource ?? before.find(taughtClasses);
    const since = (last ?? ofOthers)?.session_date ?? '';
    const isSince = (session: ClassSession) =>
      session.session_date >= since &&
      (isBaselinePlan(session.club_plan!) || [last, leftOut, ofOthers].includes(session));
    const recent = newestFirst.slice(0, LESSON_DAYS);
    const turns = [cls.key, ...(cls.goes_on_from ?? [])].flatMap(key =>
      daysOfTurn(
        recent.filter(held => !wasAway(held, key)),
        { ...cls, key },
      ),
    );
    return newestFirst.filter(held => isSince(held) || turns.includes(held));
  };
  return new Set(planClasses(teams).flatMap(daysOf));
}

/**
 * Where a class took an earlier lesson again, only both days tell whether somebody chose so. Until it has caught up, a
 * phone that has just the days around them would go on from another lesson.
 */
function daysOfTurn(newestFirst: readonly ClassSession[], cls: PlanClass): ClassSession[] {
  const taught = newestFirst
    .filter(session => isTaughtIn(session.club_plan!, cls))
    .map(session => {
      const { lessons } = planLessonsOfClass(session.club_plan!, cls.key, cls.level);
      return { session, lesson: furthestOf(lessons) };
    });
  return taught.flatMap((day, i) => {
    const before = taught[i + 1];
    const isTurn =
      before && [day, taught[0]!].every(({ lesson }) => isSoonAfter(before.lesson, lesson));
    return isTurn ? [day.session, before.session] : [];
  });
}

/** From then on the list tells which scores and notes were taken out. */
export function firstDayOfRemoved(lists: Sessions, created_at: string): string {
  return [firstDayOfList(lists, created_at), daysBefore(created_at, REMOVED_DAYS)].sort()[0]!;
}

/**
 * The list has every session that was held from this day on: the last week's, after holidays those of the last club
 * week. Always whole weeks, or a child who came on a Friday only would seem to have been away.
 */
function firstFullDay({ class_sessions }: Sessions, created_at: string): string {
  const weekAgo = daysBefore(created_at, ROSTER_SESSION_DAYS);
  const last = lastBefore(created_at, class_sessions.filter(wasHeld));
  return mondayOf(last && last < weekAgo ? last : weekAgo);
}

/** A day that was only planned may have fallen out. */
function wasHeld({ ended_at, attendance_records, timeline_run }: ClassSession): boolean {
  return Boolean(ended_at || attendance_records.length > 0 || timeline_run);
}

function mondayOf(date: string): string {
  const day = dayNumberOf(date);
  return dateOfDay(day - weekdayIndex(day));
}

function daysBefore(time: string, days: number): string {
  return dateOfDay(dayNumberOf(localDate(new Date(time))) - days);
}

function lastBefore(created_at: string, sessions: readonly ClassSession[]): string | undefined {
  const today = localDate(new Date(created_at));
  const days = sessions.map(({ session_date }) => session_date);
  return days
    .filter(day => day < today)
    .sort()
    .at(-1);
}

/** A day of tests and a picture book for everybody leaves the classes where they were. */
function taughtClasses({ club_plan: plan }: ClassSession): boolean {
  return !!plan?.lessons && plan.blocks.some(block => block.enabled && isGroupBlock(block));
}

/** Results without their marks, of one week or of all. Books and loans belong to no week. */
export function buildResultsBundle(
  state: StateOfClub,
  meta: BundleMeta,
  week: number | null = null,
): SyncBundle {
  const carried = <T extends SyncedRecord>(records: readonly T[]) =>
    records.filter(record => isFinished(record) && isOfWeek(record, week));
  const child_marks = state.students.flatMap(marksOfChild);
  return {
    ...frameOf('RESULTS_SUMMARY', state, meta),
    assessments: carried(state.assessments).map(withoutMarks),
    class_sessions: carried(state.class_sessions),
    quiz_attempts: carried(state.quiz_attempts),
    bank_books: [...state.bank_books],
    book_loans: [...state.book_loans],
    diagnostics: carried(state.diagnostics),
    next_step_plans: carried(state.next_step_plans),
    live_observations: carried(state.live_observations),
    home_links: carried(state.home_links),
    home_sync_reports: carried(state.home_sync_reports),
    ...(child_marks.length > 0 && { child_marks }),
  };
}

export function buildFullBundle(state: StateOfClub, meta: BundleMeta): SyncBundle {
  return {
    ...frameOf('FULL', state, meta),
    cohort: state.cohort,
    ...makeLists(list => state[list].filter(isFinished)),
  };
}

function frameOf(kind: BundleKind, state: StateOfClub, meta: BundleMeta): SyncBundle {
  return {
    v: 1,
    kind,
    cohort_id: state.cohort.cohort_id,
    from_device: meta.from_device,
    created_at: meta.created_at,
    tombstones: [...state.tombstones],
    session_tombstones: [...state.session_tombstones],
  };
}

/** An assessment or a skill check under way stays on the device that runs it; nothing else does. */
function isFinished(record: SyncedRecord): boolean {
  const isRun = 'assessment_id' in record || 'purpose' in record;
  return !(isRun && 'status' in record && record.status === 'IN_PROGRESS');
}

function isOfWeek(record: SyncedRecord, week: number | null): boolean {
  return week === null || !('week_number' in record) || record.week_number === week;
}
