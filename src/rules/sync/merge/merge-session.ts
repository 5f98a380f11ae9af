import { withField } from '../../../base/fields.ts';
import { latestPromotionDecisions, reviewOfDecisions } from '../../club/move-up/promotions.ts';
import { withAdultNames } from '../../club/sessions/session-adults.ts';
import { mergeBlocksDone } from '../../course/run/finished-blocks.ts';
import type { TimelineRun } from '../../course/run/session-clock.ts';
import type { AttendanceRecord, ClassSession, PlanEdit } from '../../model/class-session.ts';
import { withLaterParts } from '../../model/mark-parts.ts';
import { mergeTable } from './merge-table.ts';
import { compareStamps, compareTexts, compareTimes, pickNewer } from './pick-newer.ts';

/**
 * Attendance merges mark by mark, finished blocks block by block, moves up child by child, the queue as one,
 * the plan with its run and end as one, and the buddies' pairs, rating and decision each by its own time.
 * Everything else comes from the version in which it was changed last, whoever ticked, queued or paired a
 * child since.
 */
export function mergeSession(here: ClassSession, there: ClassSession): ClassSession {
  const [local, incoming] = [withoutLookAhead(here), withoutLookAhead(there)];
  const { updated_at, updated_by_device } = compareStamps(incoming, local) > 0 ? incoming : local;
  const { merged: attendance_records } = mergeTable(
    local.attendance_records,
    incoming.attendance_records,
    mark => mark.student_id,
    mergeMark,
  );
  const details = newerDetails(
    withAllNewerParts(local, incoming),
    withAllNewerParts(incoming, local),
    // A plan changed on a device that has not heard of the day's new name must not take it back.
    compareTimes(dayChangedAt(incoming), dayChangedAt(local)),
  );
  const merged = { ...details, attendance_records, updated_at, updated_by_device };
  // The plan may come from the other version, and would hide when the day was changed.
  const day_at = later(dayChangedAt(local), dayChangedAt(incoming), time => time);
  const dated = merged.plan_at ? withField(merged, 'day_at', day_at) : merged;
  const on_laptop = local.on_laptop ?? incoming.on_laptop;
  const noted = withField(dated, 'on_laptop', on_laptop);
  return withField(
    withNamesOfBoth(noted, [local, incoming]),
    'blocks_done',
    mergeBlocksDone(local.blocks_done, incoming.blocks_done),
  );
}

/** What one adult looks at on a phone is no news for other devices, also where those don't know the session yet. */
export function withoutLookAhead(session: ClassSession): ClassSession {
  return session.timeline_run?.looks_ahead
    ? withField(session, 'timeline_run', undefined)
    : session;
}

/** An answer stays also beside an absence, where it doesn't show: a third device may say that the child came. */
function mergeMark(local: AttendanceRecord, incoming: AttendanceRecord): AttendanceRecord {
  const newer = pickNewer(local, incoming);
  return withLaterParts(newer, newer === local ? incoming : local);
}

/** The plan may come from one version, and the seats from the other. */
function withNamesOfBoth(session: ClassSession, both: readonly ClassSession[]): ClassSession {
  const adult_names = [session, ...both].flatMap(version => version.adult_names ?? []);
  return adult_names.length > 0 ? withAdultNames({ ...session, adult_names }, []) : session;
}

function withAllNewerParts(session: ClassSession, other: ClassSession): ClassSession {
  const queued = withNewerQueue(session, other);
  return withNewerPlan(withNewerMoves(withNewerBuddies(queued, other), other), other);
}

/**
 * A phone that approves a move up after the class may have heard neither of the plan nor of its end, and the
 * classes would be taught the same lesson again. So what they were taught, or are being taught, stays. The version
 * of the device that leads the class counts before one in which a phone has turned the pages.
 */
function withNewerPlan(known: ClassSession, other: ClassSession): ClassSession {
  const cleared = clearedIn(known, other);
  const { cleared_run, cleared_phone_run } = cleared;
  const taken_over = later(known.taken_over, other.taken_over, time => time);
  const dated = withField(withField(known, 'cleared_run', cleared_run), 'taken_over', taken_over);
  const session = withLaterEnd(withField(dated, 'cleared_phone_run', cleared_phone_run), other);
  const further = standing(other, cleared) - standing(known, cleared);
  // Where neither plan has a stamp, it goes with the other details.
  if (further === 0 && !other.plan_at && !known.plan_at) return session;
  const order =
    further ||
    compareTimes(other.plan_at, known.plan_at) ||
    // An older version changes the plan and leaves its stamp, but not this one.
    compareTimes(other.details_at, known.details_at) ||
    compareTexts(planOf(other), planOf(known));
  if (order <= 0) return session;
  const { club_plan, timeline_run, plan_at } = other;
  const planned = withField(withField(session, 'club_plan', club_plan), 'plan_at', plan_at);
  const decided = withField(planned, 'planned_at', other.planned_at);
  const edited = withField(decided, 'plan_edits', other.plan_edits);
  const run = withField(edited, 'timeline_run', timeline_run);
  return withField(run, 'held_by_plan', other.held_by_plan);
}

/**
 * Whether this version's plan gives way to the other's, which is or was being taught: because it was changed after
 * that one began, or before and is heard of too late. A phone that looks ahead in the laptop's run, or runs the session
 * itself without knowing of the laptop's, moves `plan_at` with every page, so there only a changed plan counts.
 */
export function isPlanOutrun(session: ClassSession, other: ClassSession): boolean {
  const cleared = clearedIn(session, other);
  const isTaught = howFar(session, cleared) > 0;
  const hasPagesTurned =
    session.timeline_run !== undefined &&
    (isTaught || session.timeline_run.from_laptop === false) &&
    standing(session, cleared) < standing(other, cleared);
  if (howFar(other, cleared) === 0) return false;
  if (isTaught && !hasPagesTurned) return false;
  const { timeline_run: run, ended_at, session_date } = other;
  const began = run && run.started_at >= session_date ? run.started_at : ended_at;
  const isLater = !hasPagesTurned && compareTimes(session.plan_at, began) > 0;
  const isUnheard = compareTimes(session.planned_at, other.planned_at) > 0;
  return (isLater || isUnheard) && compareTexts(session.club_plan, other.club_plan) !== 0;
}

/** Whether the other version's plan takes the place of this one's, and whoever made it had not heard of a change here. */
export function isPlanReplaced(session: ClassSession, other: ClassSession): boolean {
  return hasUnheardEdit(session, other) && takesPlan(session, other);
}

/** The same for a plan that an adult there has changed, whatever they had heard of this one. */
export function isPlanChangedThere(session: ClassSession, other: ClassSession): boolean {
  return hasUnheardEdit(other, session) && takesPlan(session, other);
}

function hasUnheardEdit({ plan_edits = [] }: ClassSession, other: ClassSession): boolean {
  const heard = new Map(other.plan_edits?.map(edit => [edit.device_id, edit.at]));
  const isUnheard = (edit: PlanEdit) => compareTimes(edit.at, heard.get(edit.device_id)) > 0;
  return plan_edits.some(isUnheard);
}

/** Before the session is taught. */
function takesPlan(session: ClassSession, other: ClassSession): boolean {
  const merged = mergeSession(session, other);
  const isTaught = [session, other].some(version => howFar(version, merged) > 0);
  return !isTaught && compareTexts(merged.club_plan, session.club_plan) !== 0;
}

type Cleared = Pick<ClassSession, 'cleared_run' | 'cleared_phone_run'>;

function clearedIn(session: ClassSession, other: ClassSession): Cleared {
  return {
    cleared_run: later(session.cleared_run, other.cleared_run, time => time),
    cleared_phone_run: later(session.cleared_phone_run, other.cleared_phone_run, time => time),
  };
}

function isCleared({ started_at, led_by }: TimelineRun, cleared: Cleared): boolean {
  const isByPhone =
    led_by !== undefined && compareTimes(started_at, cleared.cleared_phone_run) <= 0;
  return isByPhone || compareTimes(started_at, cleared.cleared_run) <= 0;
}

/** A run from before the day was a try, and pages that a phone looked at in the plan are none. */
function howFar(
  { ended_at, timeline_run: run, session_date }: ClassSession,
  cleared: Cleared,
): number {
  if (ended_at) return 2;
  if (!run || run.looks_ahead || run.started_at < session_date) return 0;
  return isCleared(run, cleared) ? 0 : 1;
}

/**
 * `howFar`, but the laptop's run comes first, then the plan by which it has held the day without one, then the run of a
 * phone that leads the class. A try or cleared run whose pages another phone has turned comes last. All of it stands on
 * the version itself: devices merge in any order.
 */
function standing(session: ClassSession, cleared: Cleared): number {
  const far = howFar(session, cleared);
  const run = session.timeline_run;
  if (far === 0) return run?.from_laptop === false ? -1 : 0;
  if (!run && session.held_by_plan) return 4;
  if (!run || isCleared(run, cleared)) return far;
  if (run.from_laptop) return 5;
  return run.led_by && run.from_laptop === undefined ? 3 : far;
}

/** Ended on a phone, the session has ended also where the laptop's plan and run stay. */
function withLaterEnd(session: ClassSession, other: ClassSession): ClassSession {
  const { ended_at, ended_by } = later(endOf(session), endOf(other), end => end.ended_at)!;
  return withField(withField(session, 'ended_at', ended_at), 'ended_by', ended_by);
}

function endOf({ ended_at, ended_by }: ClassSession) {
  return { ended_at, ended_by };
}

function planOf({ club_plan, timeline_run }: ClassSession) {
  return { club_plan, timeline_run };
}

/** Where neither version's queue has a stamp, it goes with the other details. */
function withNewerQueue(session: ClassSession, other: ClassSession): ClassSession {
  const { queue_at, queue_filled_at, scheduled_assessment_queue, baseline_waves } = other;
  if (!queue_at && !queue_filled_at) return session;
  const order =
    compareTimes(queue_at, session.queue_at) ||
    compareTimes(queue_filled_at, session.queue_filled_at) ||
    // An older version changes the queue and leaves its stamps, but not this one.
    compareTimes(other.details_at, session.details_at) ||
    compareTexts(queueOf(other), queueOf(session));
  if (order <= 0) return session;
  const queued = withField({ ...session, scheduled_assessment_queue }, 'queue_at', queue_at);
  const filled = withField(queued, 'queue_filled_at', queue_filled_at);
  return withField(filled, 'baseline_waves', baseline_waves);
}

function queueOf({ scheduled_assessment_queue, baseline_waves }: ClassSession) {
  return { scheduled_assessment_queue, baseline_waves };
}

/** A move up is approved on a phone while the laptop ends the session: the child must not lose it. */
export function withNewerMoves(session: ClassSession, other: ClassSession): ClassSession {
  const { huddle_summary: review } = other;
  if (!review?.promotion_decisions?.length) return session;
  const decisions = [...latestPromotionDecisions([session, other]).values()].sort((a, b) =>
    compareTexts([a.decided_at, a.student_id], [b.decided_at, b.student_id]),
  );
  const huddle_summary = { ...review, ...session.huddle_summary, ...reviewOfDecisions(decisions) };
  return { ...session, huddle_summary };
}

/** These are saved on an adult's phone while the laptop runs the same session. */
function withNewerBuddies(session: ClassSession, other: ClassSession): ClassSession {
  const buddy_plan = later(session.buddy_plan, other.buddy_plan, plan => plan.saved_at);
  const buddy_trial = later(session.buddy_trial, other.buddy_trial, trial => trial.at);
  const buddy_review = later(session.buddy_review, other.buddy_review, review => review.at);
  return {
    ...session,
    ...(buddy_plan && { buddy_plan }),
    ...(buddy_trial && { buddy_trial }),
    ...(buddy_review && { buddy_review }),
  };
}

function later<T>(a: T | undefined, b: T | undefined, timeOf: (value: T) => string | undefined) {
  if (!a || !b) return a ?? b;
  return (compareTimes(timeOf(a), timeOf(b)) || compareTexts(a, b)) < 0 ? b : a;
}

/**
 * A version without `details_at` is still as it was made, so any change is newer. Its `updated_at`
 * is no substitute: every tick moves that.
 */
function newerDetails(local: ClassSession, incoming: ClassSession, dayOrder: number): ClassSession {
  const order = dayOrder || compareTimes(incoming.details_at, local.details_at);
  if (order !== 0) return order > 0 ? incoming : local;
  return pickNewer(detailsOf(local), detailsOf(incoming));
}

/** An older version stamps only the details. Beside a stamped plan, nothing says that the day was changed. */
function dayChangedAt({ day_at, details_at, plan_at }: ClassSession): string | undefined {
  return day_at ?? (plan_at ? undefined : details_at);
}

function detailsOf({ blocks_done: _, ...session }: ClassSession): ClassSession {
  return { ...session, attendance_records: [] };
}
