import { recentTimerEvents } from '../../course/plan/classes/class-timeline.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { parseStoredPlan } from '../../course/plan/plan-file.ts';
import { pacingSnapshot, templateForPlan } from '../../course/plan/plan-timing.ts';
import { templateForSession } from '../../course/plan/session-templates.ts';
import { type RunStatus, startRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { TimelineActor } from '../timeline-changes.ts';
import { type PartMarker, partChange, segmentIndex } from './timer-columns.ts';

export type TimerOverlay = 'SWAP' | 'PART' | 'END';

/** Where a run stood at the timer screen's last look. */
export interface TimerLook extends PartMarker {
  readonly elapsed_sec: number;
}

/**
 * Starts the class by its plan, else by the `ready` one, to be moved on by the adults. A run that exists by now stays.
 */
export function withClassStarted(
  session: ClassSession,
  { config, seat, now }: TimelineActor,
  ready: LessonPlan | null = null,
): ClassSession {
  if (session.timeline_run) return session;
  const parsed = session.club_plan && parseStoredPlan(session.club_plan, config);
  const plan = parsed ? (parsed.ok ? parsed.schedule : null) : ready;
  const template = plan ? templateForPlan(plan) : templateForSession(session);
  const options = { eventDriven: true, by_seat: seat };
  return {
    ...session,
    timeline_run: startRun(template, now, plan && pacingSnapshot(plan), options),
  };
}

export function timerLook(started_at: string, status: RunStatus): TimerLook {
  return { started_at, index: segmentIndex(status), elapsed_sec: status.elapsed_sec };
}

/** What the class must be told since the last look; nothing at the first look at a run. */
export function timerOverlay(
  last: TimerLook | null,
  startedAt: string,
  status: RunStatus,
): TimerOverlay | null {
  const since = last?.started_at === startedAt ? last.elapsed_sec : null;
  const hasRung = recentTimerEvents(since, status).some(({ kind }) => kind === 'ZONE_SWAP_BELL');
  return hasRung ? 'SWAP' : partChange(last, startedAt, status);
}
