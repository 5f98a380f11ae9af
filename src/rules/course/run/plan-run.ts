import type { Seat } from '../../model/club-constants.ts';
import { convertRemovedBlocks } from '../plan/block-types/block-type-effects.ts';
import type { TypesConfig } from '../plan/block-types/block-types.ts';
import { clubPacings } from '../plan/club-pacings.ts';
import type { LessonPlan } from '../plan/lesson-plan.ts';
import { pacingSnapshot, templateForPlan } from '../plan/plan-timing.ts';
import { isClubTemplate } from '../plan/session-templates.ts';
import { segmentOfInstance } from './event-driven-status.ts';
import { isEventDriven } from './is-event-driven.ts';
import { type Pacing, runPacing, snapshotPacing } from './pacing.ts';
import { gotoSegment, runStatus, startRunAt, type TimelineRun } from './session-clock.ts';

/* The running session and the plan that it came from. */

/** The `block` of the club screen's address: 1 to 999. */
export function parseBlockNumber(text: string | null): number | null {
  return text !== null && /^[1-9]\d{0,2}$/.test(text) ? Number(text) : null;
}

/** Whether a club session still moves on by the clock, or will when it starts. */
export function isTimeDrivenClubRun(run: TimelineRun | null | undefined): boolean {
  return !run || (isClubTemplate(run.template) && !isEventDriven(run));
}

/** A run that the adults move on by hand, from a part of the plan's session. */
export function startPlanRunAtSegment(
  plan: LessonPlan,
  segment: number | null,
  startedAt: string,
  seat: Seat | null,
): TimelineRun {
  const snapshot = pacingSnapshot(plan);
  const shown = snapshotPacing(snapshot)?.segments[segment ?? 0];
  return startRunAt(
    templateForPlan(plan),
    startedAt,
    snapshot,
    shown?.club_instance ?? null,
    seat,
    {
      eventDriven: true,
    },
  );
}

/** The run as the screens show it: a block type may have been deleted or restored since it started. */
export function runUnderTypes(config: TypesConfig, run: TimelineRun): TimelineRun {
  const pacing = run.pacing && convertRemovedBlocks(config, run.pacing);
  return !pacing || pacing === run.pacing ? run : { ...run, pacing };
}

/**
 * The run after an edit of its plan. The children stay at the block they are at; when only later
 * blocks changed, the clock keeps running.
 */
export function retargetRun(
  run: TimelineRun,
  plan: LessonPlan,
  at: string,
  seat: Seat | null,
): TimelineRun {
  if (!isClubTemplate(run.template)) return run;
  const snapshot = pacingSnapshot(plan);
  const pacing = snapshotPacing(snapshot);
  const before = runPacing(clubPacings(), run);
  if (!pacing || !before) return run;

  const candidate = { ...run, template: templateForPlan(plan), pacing: snapshot };
  const running = runStatus(before, run, at).current?.index ?? null;
  const target = running === null ? pacing.segments.length : placeInPlan(running, before, pacing);
  const shown = runStatus(pacing, candidate, at).current?.index ?? pacing.segments.length;
  const isSameBlock =
    running === null ||
    pacing.segments[shown]?.club_instance === before.segments[running]?.club_instance;
  if (shown === target && isSameBlock) return candidate;
  return gotoSegment(pacing, candidate, target, at, seat);
}

/** Where the running block is now; when it is gone, the next one of the old order that is left. */
function placeInPlan(running: number, before: Pacing, after: Pacing): number {
  const left = before.segments
    .slice(running)
    .map(({ club_instance }) => segmentOfInstance(after, club_instance))
    .find(index => index !== -1);
  return left ?? Math.min(running, after.segments.length - 1);
}
