import { nextStamp } from '../../../base/stamps.ts';
import type { TimelineRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';

/* The parts of a session that devices merge by a time of their own, each with that time. */

export const QUEUE_PART = ['scheduled_assessment_queue', 'baseline_waves', 'queue_at'] as const;
export const PLAN_PART = ['club_plan', 'timeline_run', 'planned_at', 'plan_at'] as const;
export const END_PART = ['ended_at', 'ended_by'] as const;

const PARTS: ReadonlySet<string> = new Set<keyof ClassSession>([
  ...QUEUE_PART,
  ...PLAN_PART,
  ...END_PART,
  'attendance_records',
  'blocks_done',
  'buddy_plan',
  'buddy_trial',
  'buddy_review',
  'huddle_summary',
  'adult_names',
  'updated_at',
  'updated_by_device',
]);

/** All others, such as the day's name: they merge as one, by `day_at`. */
export function fieldsOfDay(...versions: readonly ClassSession[]): (keyof ClassSession)[] {
  const fields = new Set(versions.flatMap(Object.keys)) as Set<keyof ClassSession>;
  return [...fields].filter(field => !PARTS.has(field));
}

/**
 * Moves `queue_at`, `plan_at` and `day_at` when a change touched what they stand for, and notes on a new run who started
 * it. Every save of a session that doesn't go through `updateSession` has to pass its record through this.
 */
export function stampDetails(
  before: ClassSession,
  after: ClassSession,
  now: string,
  isLaptop = true,
  device_id?: string,
): ClassSession {
  const isChanged = (field: keyof ClassSession) => before[field] !== after[field];
  const stamped = { ...after };
  if (QUEUE_PART.some(isChanged)) stamped.queue_at = nextStamp(now, before.queue_at);
  if (PLAN_PART.some(isChanged)) {
    const time = isFilledIn(before, after) ? before.created_at : now;
    stamped.plan_at = nextStamp(time, before.plan_at);
  }
  const { timeline_run: run } = after;
  if (run && run.started_at !== before.timeline_run?.started_at) {
    stamped.timeline_run = startedBy(run, isLaptop ? null : device_id);
  }
  if (fieldsOfDay(before, after).some(isChanged)) stamped.day_at = nextStamp(now, before.day_at);
  return stamped;
}

/**
 * Whether a plan got the lessons that follow by themselves, or is the ready-made one of a session that nobody has planned.
 * It beats its own earlier copy, and must not outdate one that an adult has made on another device.
 */
function isFilledIn(before: ClassSession, after: ClassSession): boolean {
  const byAdult = ['planned_at', 'timeline_run'] as const;
  if (!after.club_plan || byAdult.some(field => before[field] !== after[field])) return false;
  return !before.club_plan || (!hasFilledLessons(before) && hasFilledLessons(after));
}

function hasFilledLessons({ club_plan }: ClassSession): boolean {
  return Object.values(club_plan?.lessons ?? {}).some(lesson => lesson?.suggested);
}

/** Null for the laptop. */
function startedBy(run: TimelineRun, phone: string | null | undefined): TimelineRun {
  if (phone === null) return { ...run, from_laptop: true };
  return phone ? { ...run, led_by: phone } : run;
}

/** For a plan that an adult has changed. On a phone it no longer belongs to the run that the laptop leads. */
export function stampPlan(
  before: ClassSession,
  after: ClassSession,
  now: string,
  isLaptop: boolean,
): ClassSession {
  if (after.club_plan === before.club_plan) return after;
  const { timeline_run: run } = after;
  const isOfLaptop = run?.from_laptop && !isLaptop;
  return {
    ...after,
    ...(isOfLaptop && { timeline_run: { ...run, from_laptop: false } }),
    planned_at: nextStamp(now, before.planned_at),
  };
}

export function endSession(session: ClassSession, time: string, teacherId: string): ClassSession {
  return { ...session, ended_at: time, ended_by: teacherId };
}

/** An ordinary day has no `assessment_day` at all. */
export function withAssessmentDay(session: ClassSession, isOn: boolean): ClassSession {
  const { assessment_day: _, ...ordinary } = session;
  return isOn ? { ...ordinary, assessment_day: true } : ordinary;
}
