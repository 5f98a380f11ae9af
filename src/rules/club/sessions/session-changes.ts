import { withField } from '../../../base/fields.ts';
import { nextStamp } from '../../../base/stamps.ts';
import type { TimelineRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';

type Planned = Pick<ClassSession, 'club_plan'>;

const QUEUE_FIELDS = ['scheduled_assessment_queue', 'baseline_waves'] as const;
const PLAN_FIELDS = ['club_plan', 'timeline_run', 'ended_at', 'ended_by'] as const;

const OF_PLAN: readonly string[] = [
  ...PLAN_FIELDS,
  'cleared_run',
  'cleared_phone_run',
  'taken_over',
  'on_laptop',
  'held_by_plan',
  'adult_names',
];

/** What devices merge by other stamps, and the stamps themselves. */
const NOT_DETAILS: ReadonlySet<string> = new Set<keyof ClassSession>([
  'attendance_records',
  'blocks_done',
  'buddy_plan',
  'buddy_trial',
  'buddy_review',
  'huddle_summary',
  ...QUEUE_FIELDS,
  'queue_at',
  'queue_filled_at',
  'details_at',
  'day_at',
  'plan_at',
  'planned_at',
  'plan_edits',
  'updated_at',
  'updated_by_device',
]);

/**
 * Moves `queue_at`, `plan_at`, `day_at` and `details_at` when a change touched what they stand for, and notes on a run
 * which device changed it or its plan. Every save of a session that doesn't go through `updateSession` has to
 * pass its record through this.
 */
export function stampDetails(
  before: ClassSession,
  after: ClassSession,
  now: string,
  isLaptop = true,
  device_id?: string,
): ClassSession {
  if (isFilledIn(before, after)) {
    return { ...after, plan_at: nextStamp(before.created_at, before.plan_at) };
  }
  const fields = new Set([...Object.keys(before), ...Object.keys(after)]) as Set<
    keyof ClassSession
  >;
  const isChanged = (field: keyof ClassSession) => before[field] !== after[field];
  const isRequeued = QUEUE_FIELDS.some(isChanged) && !isChanged('queue_filled_at');
  const queued = isRequeued ? { ...after, queue_at: nextStamp(now, before.queue_at) } : after;
  const isAhead = !isLaptop && (after.timeline_run ?? before.timeline_run)?.looks_ahead === true;
  const isRunOfNobody = (field: keyof ClassSession) => isAhead && field === 'timeline_run';
  const isPlanned = PLAN_FIELDS.some(field => isChanged(field) && !isRunOfNobody(field));
  // The laptop may have held the day by a newer plan: "End session" on a phone says nothing for the one it has heard of.
  const isEndAlone = !isLaptop && isChanged('ended_at') && !isChanged('timeline_run');
  const planned = isPlanned
    ? {
        ...withField(queued, 'timeline_run', runFrom(before, queued, { now, isLaptop, device_id })),
        plan_at: nextStamp(isEndAlone ? before.created_at : now, before.plan_at),
        ...(isLaptop && isHeldByPlan(before, after) && { held_by_plan: true as const }),
      }
    : queued;
  // Turned pages that count for nobody else must not outdate what the laptop notes of the day.
  const own: readonly string[] = planned.timeline_run?.from_laptop === false ? PLAN_FIELDS : [];
  const changed = [...fields].filter(field => !NOT_DETAILS.has(field) && isChanged(field));
  if (changed.every(field => own.includes(field) || isRunOfNobody(field))) return planned;
  // Whoever saves the plan or ends the session may seat adults by it.
  const ofPlan = isPlanned ? [...OF_PLAN, 'teacher_roles'] : OF_PLAN;
  const isPlanOnly = changed.every(field => ofPlan.includes(field));
  return {
    ...planned,
    details_at: nextStamp(now, before.details_at),
    ...(!isPlanOnly && { day_at: nextStamp(now, before.day_at) }),
  };
}

type Unstamped = Omit<ClassSession, 'updated_at' | 'updated_by_device'>;

/** Whether a change is only of the pages that a phone looks at ahead, of which no other device has to hear. */
export function isLookAheadAlone(before: Unstamped, after: Unstamped): boolean {
  const isOfNobody = ({ timeline_run: run }: Unstamped) => !run || run.looks_ahead === true;
  const isSame = before.timeline_run === after.timeline_run;
  if (isSame || !isOfNobody(before) || !isOfNobody(after)) return false;
  const fields = Object.keys({ ...before, ...after }) as (keyof Unstamped)[];
  return fields.every(field => field === 'timeline_run' || before[field] === after[field]);
}

/** One that was left at home may end the day, too, but a phone knows better what was taught. */
function isHeldByPlan({ on_laptop }: ClassSession, { ended_at, timeline_run }: ClassSession) {
  return on_laptop === true && !!ended_at && !timeline_run;
}

/**
 * Whether a plan got the lessons that follow by themselves, or is the ready-made one of a session that nobody has planned.
 * It beats its own earlier copy, and must not outdate one that an adult has made on another device.
 */
function isFilledIn(before: ClassSession, after: ClassSession): boolean {
  const byAdult = ['planned_at', 'timeline_run', 'ended_at'] as const;
  if (!after.club_plan || byAdult.some(field => before[field] !== after[field])) return false;
  return !before.club_plan || (!hasFilledLessons(before) && hasFilledLessons(after));
}

function hasFilledLessons({ club_plan }: Planned): boolean {
  return Object.values(club_plan?.lessons ?? {}).some(lesson => lesson?.suggested);
}

interface RunWriter {
  readonly now: string;
  readonly isLaptop: boolean;
  readonly device_id: string | undefined;
}

/**
 * A laptop always leads, else the phone that starts the run or takes it over; another phone only looks ahead in it, or in
 * the plan. Before the day any device may plan it.
 */
function runFrom(
  before: ClassSession,
  { timeline_run: run, session_date }: ClassSession,
  { now, isLaptop, device_id }: RunWriter,
): TimelineRun | undefined {
  if (!run) return undefined;
  if (isLaptop) {
    const { led_by: _, looks_ahead: __, ...own } = run;
    return { ...own, from_laptop: true };
  }
  if (run.looks_ahead) return run;
  const isStart = before.timeline_run?.started_at !== run.started_at;
  if (device_id && isStart) return { ...run, led_by: device_id };
  if (run.led_by && run.led_by === device_id) return withField(run, 'from_laptop', undefined);
  const isLedElsewhere = run.from_laptop !== undefined || run.led_by !== undefined;
  return isLedElsewhere && now >= session_date ? { ...run, from_laptop: false } : run;
}

/**
 * For a plan that an adult has changed: `plan_at` moves on as soon as the session starts. From then on only
 * changes on a phone need it, which a laptop's run leaves out.
 */
export function stampPlan(
  before: ClassSession,
  after: ClassSession,
  { now, device_id }: { now: string; device_id: string },
  isLaptop = true,
): ClassSession {
  if (after.club_plan === before.club_plan || after.ended_at) return after;
  if (after.timeline_run && isLaptop) return after;
  const planned_at = nextStamp(now, before.planned_at);
  const others = (before.plan_edits ?? []).filter(edit => edit.device_id !== device_id);
  return { ...after, planned_at, plan_edits: [...others, { device_id, at: planned_at }] };
}

export function endSession(session: ClassSession, time: string, teacherId: string): ClassSession {
  return { ...session, ended_at: time, ended_by: teacherId };
}

/** An ordinary day has no `assessment_day` at all. */
export function withAssessmentDay(session: ClassSession, isOn: boolean): ClassSession {
  const { assessment_day: _, ...ordinary } = session;
  return isOn ? { ...ordinary, assessment_day: true } : ordinary;
}
