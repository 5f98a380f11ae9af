import { withField } from '../../../base/fields.ts';
import { latestPromotionDecisions, reviewOfDecisions } from '../../club/move-up/promotions.ts';
import { mergeBlocksDone } from '../../course/run/finished-blocks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { mergeTable } from './merge-table.ts';
import { compareStamps, compareTexts, compareTimes, pickNewer } from './pick-newer.ts';

/**
 * Attendance merges mark by mark, finished blocks block by block, moves up child by child, the queue as one,
 * the plan with its run and end as one, and the buddies' pairs, rating and decision each by its own time.
 * Everything else comes from the version in which it was changed last, whoever ticked, queued or paired a
 * child since.
 */
export function mergeSession(local: ClassSession, incoming: ClassSession): ClassSession {
  const { updated_at, updated_by_device } = compareStamps(incoming, local) > 0 ? incoming : local;
  const { merged: attendance_records } = mergeTable(
    local.attendance_records,
    incoming.attendance_records,
    mark => mark.student_id,
    pickNewer,
  );
  const details = newerDetails(
    withAllNewerParts(local, incoming),
    withAllNewerParts(incoming, local),
  );
  return withField(
    { ...details, attendance_records, updated_at, updated_by_device },
    'blocks_done',
    mergeBlocksDone(local.blocks_done, incoming.blocks_done),
  );
}

function withAllNewerParts(session: ClassSession, other: ClassSession): ClassSession {
  const queued = withNewerQueue(session, other);
  return withNewerPlan(withNewerMoves(withNewerBuddies(queued, other), other), other);
}

/**
 * A phone that approves a move up after the class may have heard neither of the plan nor of its end, and the
 * classes would be taught the same lesson again. So what they were taught, or are being taught, stays.
 */
function withNewerPlan(known: ClassSession, other: ClassSession): ClassSession {
  const cleared_run = later(known.cleared_run, other.cleared_run, time => time);
  const session = withField(known, 'cleared_run', cleared_run);
  const further = howFar(other, cleared_run) - howFar(session, cleared_run);
  // Where neither plan has a stamp, it goes with the other details.
  if (further === 0 && !other.plan_at && !session.plan_at) return session;
  const order =
    further ||
    compareTimes(other.plan_at, session.plan_at) ||
    compareTimes(other.lessons_moved_at, session.lessons_moved_at) ||
    // An older version changes the plan and leaves its stamp, but not this one.
    compareTimes(other.details_at, session.details_at) ||
    compareTexts(planOf(other), planOf(session));
  if (order <= 0) return session;
  const { club_plan, timeline_run, ended_at, ended_by, plan_at, lessons_moved_at } = other;
  const planned = withField(withField(session, 'club_plan', club_plan), 'plan_at', plan_at);
  const run = withField(planned, 'timeline_run', timeline_run);
  const ended = withField(withField(run, 'ended_at', ended_at), 'ended_by', ended_by);
  return withField(ended, 'lessons_moved_at', lessons_moved_at);
}

/** Whether this version's plan was changed when the other's was being taught already, and so gives way to it. */
export function isPlanOutrun(session: ClassSession, other: ClassSession): boolean {
  const cleared_run = later(session.cleared_run, other.cleared_run, time => time);
  if (howFar(session, cleared_run) > 0 || howFar(other, cleared_run) === 0) return false;
  const { timeline_run: run, ended_at, session_date } = other;
  const began = run && run.started_at >= session_date ? run.started_at : ended_at;
  const isLater = compareTimes(session.plan_at, began) > 0;
  return isLater && compareTexts(session.club_plan, other.club_plan) !== 0;
}

/** A run from before the day was a try. */
function howFar(
  { ended_at, timeline_run: run, session_date }: ClassSession,
  cleared_run: string | undefined,
): number {
  if (ended_at) return 2;
  if (!run || run.started_at < session_date) return 0;
  return compareTimes(run.started_at, cleared_run) > 0 ? 1 : 0;
}

function planOf({ club_plan, timeline_run, ended_at, ended_by }: ClassSession) {
  return { club_plan, timeline_run, ended_at, ended_by };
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
function withNewerMoves(session: ClassSession, other: ClassSession): ClassSession {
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
function newerDetails(local: ClassSession, incoming: ClassSession): ClassSession {
  const order =
    compareTimes(incoming.details_at, local.details_at) ||
    compareTimes(incoming.lessons_moved_at, local.lessons_moved_at);
  if (order !== 0) return order > 0 ? incoming : local;
  return pickNewer(detailsOf(local), detailsOf(incoming));
}

function detailsOf({ blocks_done: _, ...session }: ClassSession): ClassSession {
  return { ...session, attendance_records: [] };
}
