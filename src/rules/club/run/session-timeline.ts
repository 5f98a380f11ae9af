import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import { parseStoredPlan } from '../../course/plan/plan-file.ts';
import { templateForPlan } from '../../course/plan/plan-timing.ts';
import { isFirstLessonBlock } from '../../course/plan/session-presets.ts';
import {
  type BigscreenTemplate,
  type ClubTemplate,
  isClubTemplate,
  templateForSession,
} from '../../course/plan/session-templates.ts';
import { sessionTemplates } from '../../course/plan/template-pacings.ts';
import { type Pacing, runPacing, snapshotPacing } from '../../course/run/pacing.ts';
import { runUnderTypes } from '../../course/run/plan-run.ts';
import type { TimelineRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { StaffMode } from '../../model/club-constants.ts';

/** What a session goes by: its run once there is one, else its plan, else the ready-made one. */
export interface SessionTimeline {
  readonly run: TimelineRun | null;
  /** Null also for a stored plan that can't be read. */
  readonly plan: LessonPlan | null;
  /** The plan that the big screen will start with, while there is neither a run nor a stored one. */
  readonly ready: LessonPlan | null;
  readonly template: string;
  readonly pacing: Pacing;
  readonly staff_mode: StaffMode;
  /** Null where a template alone sets the parts. */
  readonly blocks: readonly PlanBlock[] | null;
}

export const TEMPLATE_LABELS: Readonly<
  Record<ClubTemplate | BigscreenTemplate | 'MODE_A' | 'MODE_B' | 'FRIDAY', string>
> = {
  MODE_A: 'Week 1: first assessments (mode A)',
  MODE_B: 'Saturday class (mode B)',
  FRIDAY: 'Friday class',
  BIGSCREEN_90: 'Big-screen lesson (90 minutes)',
  BIGSCREEN_60: 'Big-screen lesson (60 minutes)',
  CLUB_120: 'Lumbrel lesson (120 minutes)',
  CLUB_90: 'Lumbrel lesson (90 minutes)',
  CLUB_150: 'Lumbrel lesson (150 minutes, with a break)',
  CLUB_180: 'Lumbrel lesson (180 minutes, with a break)',
  CLUB_BASELINE: 'Week 1: first assessments',
};

const MINUTE_MS = 60_000;

/** Null for a run whose template this version doesn't know. */
export function sessionTimeline(
  session: ClassSession,
  config: ClubConfig,
  readyMade: LessonPlan | null = null,
): SessionTimeline | null {
  const run = session.timeline_run ? runUnderTypes(config, session.timeline_run) : null;
  const parsed = session.club_plan && parseStoredPlan(session.club_plan, config);
  const plan = parsed?.ok ? parsed.schedule : null;
  const template = run?.template ?? (plan ? templateForPlan(plan) : templateForSession(session));
  const templates = sessionTemplates();
  const ready = run || plan ? null : readyMade;
  const planned = plan ?? ready;
  const pacing = run
    ? runPacing(templates, run, config)
    : ((planned && snapshotPacing(planned, config)) ?? templates.get(template));
  if (!pacing) return null;
  const source = run ? run.pacing : planned;
  const staff_mode = source?.staff_mode ?? '3_ADULTS';
  return { run, plan, ready, template, pacing, staff_mode, blocks: source?.blocks ?? null };
}

export function blockOfPart({ pacing, blocks }: SessionTimeline, part: number): PlanBlock | null {
  const blockId = pacing.segments[part]?.club_instance;
  return blocks?.find(({ instance_id }) => instance_id === blockId) ?? null;
}

/** Whether it is the first day's last part, which stands for each class's first lesson. */
export function isFirstLessonPart(timeline: SessionTimeline, part: number): boolean {
  const block = blockOfPart(timeline, part);
  return !!timeline.plan && !!block && isFirstLessonBlock(timeline.plan, block);
}

/**
 * A changed plan has the template that is nearest to it, but its own minutes. A run from a newer device may
 * name a template that has no label here.
 */
export function timelineLabel({
  template,
  pacing,
}: Pick<SessionTimeline, 'template' | 'pacing'>): string {
  if (isClubTemplate(template) && template !== 'CLUB_BASELINE') {
    const hasBreak = pacing.segments.some(({ club_block }) => club_block === 'break');
    return `Lumbrel lesson (${pacing.minutes_total} minutes${hasBreak ? ', with a break' : ''})`;
  }
  return Object.entries(TEMPLATE_LABELS).find(([id]) => id === template)?.[1] ?? template;
}

/** Until the next whole minute, counted from the start of the run. */
export function msToWholeMinute(run: Pick<TimelineRun, 'started_at'>, nowMs: number): number {
  const elapsed = nowMs - Date.parse(run.started_at);
  return elapsed >= 0 ? MINUTE_MS - (elapsed % MINUTE_MS) : MINUTE_MS;
}
