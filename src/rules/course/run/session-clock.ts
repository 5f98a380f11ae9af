import { clamp } from '../../../base/clamp.ts';
import type { Seat } from '../../model/club-constants.ts';
import { presetSnapshot } from '../plan/session-presets.ts';
import {
  CLUB_TEMPLATE_PRESETS,
  isBigscreenTemplate,
  isClubTemplate,
} from '../plan/session-templates.ts';
import type { StaffNotes } from '../plan/staff-notes.ts';
import { clockDrivenStatus } from './clock-driven-status.ts';
import { eventDrivenStatus, segmentOfInstance } from './event-driven-status.ts';
import { isEventDriven } from './is-event-driven.ts';
import {
  type Pacing,
  type PacingEventKind,
  type PacingSnapshot,
  snapshotPacing,
} from './pacing.ts';

/*
 * Where a running session stands. A run stores only its start and what the adults did since; every
 * screen works out the rest from that and its own clock, so all of them agree without talking.
 */

/** The field `timeline_run` of a class session. */
export interface TimelineRun {
  readonly template: string;
  readonly started_at: string;
  /** In the order in which they were applied. */
  readonly events: readonly RunEvent[];
  /** The plan as it was when the run started; fixed templates have none. */
  readonly pacing?: PacingSnapshot;
  /** Whether the laptop started the run. False once a phone has changed the plan in its copy: the laptop's counts. */
  readonly from_laptop?: boolean;
  /** The phone that started the run. */
  readonly led_by?: string;
  /**
   * Whether the weekly lesson took the place of the season's, which then waits. False where the class was taught that
   * one after all; missing on runs of earlier versions.
   */
  readonly of_week?: boolean;
}

export type RunEvent = {
  readonly at: string;
  /** The adult who acted, when known. */
  readonly by_seat: Seat | null;
} & (
  | {
      readonly kind: 'GOTO';
      /** The segment's index; the number of segments is past the end. */
      readonly block: number;
      /** Wins over `block` while the pacing still has this block. */
      readonly instance_id?: string;
    }
  | { readonly kind: 'FIT_TO'; readonly minutes: number }
  | { readonly kind: PlainRunAction }
);

export type PlainRunAction =
  'SKIP' | 'PAUSE' | 'RESUME' | 'FIT_TO_END' | 'SHORTEN_5' | 'EXTEND_5' | 'EXTEND_1';
export type RunActionKind = RunEvent['kind'];

export interface RunStatus {
  readonly status: 'RUNNING' | 'PAUSED' | 'FINISHED';
  readonly elapsed_sec: number;
  readonly total_sec: number;
  readonly segments: readonly RunSegment[];
  /** Null once the session is over. */
  readonly current: RunSegment | null;
  /** Of the current segment; 0 when an adult moves the session on by hand. */
  readonly remaining_sec: number;
  readonly next: RunSegment | null;
  readonly passed_events: readonly RunTimedEvent[];
  readonly next_event: RunTimedEvent | null;
}

/** A part of the session as it really runs. */
export interface RunSegment {
  readonly index: number;
  readonly from_sec: number;
  readonly to_sec: number;
  readonly label_by_seat: StaffNotes;
  /** Negative when the part was cut. */
  readonly extended_min: number;
  readonly planned_min: number;
}

/** A bell, a prompt, or the warning that a segment is about to end. */
export type RunTimedEvent = {
  readonly at_sec: number;
  readonly segment_index: number;
  /** An adult skipped the moment at which it was due. */
  readonly skipped: boolean;
} & (
  | { readonly kind: 'CLUB_BELL'; readonly bell: string; readonly banner?: string }
  | { readonly kind: 'PRE_SWITCH' | PacingEventKind }
);

/** Where a `GOTO` leads: the first of these that is given counts. */
export interface GotoTarget {
  readonly instance_id?: string;
  /** Segments forward, or back when negative. */
  readonly step?: number;
  readonly block?: number;
}

interface StartOptions {
  /** The adults move the session on, not the clock. */
  readonly eventDriven?: boolean;
}

/** `pacing` is the run's own one (`runPacing`). */
export function runStatus(pacing: Pacing, run: TimelineRun, now: string): RunStatus {
  return isEventDriven(run)
    ? eventDrivenStatus(pacing, run, now)
    : clockDrivenStatus(pacing, run, now);
}

/** A club template without a snapshot runs its own preset. */
export function startRun(
  template: string,
  startedAt: string,
  snapshot?: PacingSnapshot | null,
  { eventDriven = false, by_seat = null }: StartOptions & { readonly by_seat?: Seat | null } = {},
): TimelineRun {
  const preset = isClubTemplate(template) ? presetSnapshot(CLUB_TEMPLATE_PRESETS[template]) : null;
  const pacing = snapshot ?? preset;
  const run = {
    template,
    started_at: startedAt,
    events: [],
    ...(pacing && { pacing }),
    ...(isBigscreenTemplate(template) && { of_week: true }),
  };
  return eventDriven
    ? gotoSegment(pacing && snapshotPacing(pacing), run, 0, startedAt, by_seat)
    : run;
}

/** Starts at the segment of a block; what comes before it counts as skipped. */
export function startRunAt(
  template: string,
  startedAt: string,
  snapshot: PacingSnapshot,
  instanceId: string | null,
  seat: Seat | null,
  { eventDriven = false }: StartOptions = {},
): TimelineRun {
  const pacing = snapshotPacing(snapshot);
  const index = Math.max(0, pacing ? segmentOfInstance(pacing, instanceId) : 0);
  const run = startRun(template, startedAt, snapshot);
  if (eventDriven) return gotoSegment(pacing, run, index, startedAt, seat);
  const skip: RunEvent = { kind: 'SKIP', at: startedAt, by_seat: seat };
  return { ...run, events: Array.from({ length: index }, () => skip) };
}

/** Checks nothing: the index may be past the end. */
export function gotoSegment(
  pacing: Pick<Pacing, 'segments'> | null,
  run: TimelineRun,
  index: number,
  at: string,
  seat: Seat | null,
): TimelineRun {
  const instance_id = pacing?.segments[index]?.club_instance;
  return withEvent(run, {
    kind: 'GOTO',
    at,
    by_seat: seat,
    block: index,
    ...(instance_id && { instance_id }),
  });
}

/** The very same run when the action does not apply, so that nothing is saved. */
export function applyRunAction(
  pacing: Pacing,
  run: TimelineRun,
  kind: RunActionKind,
  at: string,
  seat: Seat | null,
  argument?: GotoTarget | number | null,
): TimelineRun {
  const { status, current } = runStatus(pacing, run, at);
  if (kind === 'GOTO') {
    if (typeof argument !== 'object' || argument === null) return run;
    const index = current?.index ?? pacing.segments.length;
    const target = targetIndex(pacing, index, argument);
    return target === null || target === index ? run : gotoSegment(pacing, run, target, at, seat);
  }
  if (isEventDriven(run) || isIdle(kind, status)) return run;
  if (kind !== 'FIT_TO') return withEvent(run, { kind, at, by_seat: seat });
  const minutes = Number.isFinite(argument) ? Math.max(0, Math.round(argument as number)) : 0;
  return withEvent(run, { kind, at, by_seat: seat, minutes });
}

function isIdle(
  kind: PlainRunAction | 'FIT_TO',
  status: 'RUNNING' | 'PAUSED' | 'FINISHED',
): boolean {
  switch (status) {
    case 'FINISHED':
      return true;
    case 'PAUSED':
      return kind === 'PAUSE';
    case 'RUNNING':
      return kind === 'RESUME';
  }
}

/** Null when the target names no segment. */
function targetIndex(
  pacing: Pacing,
  current: number,
  { instance_id, step, block }: GotoTarget,
): number | null {
  if (instance_id !== undefined) {
    const index = segmentOfInstance(pacing, instance_id);
    return index === -1 ? null : index;
  }
  const wanted = step !== undefined ? current + step : block;
  if (!Number.isFinite(wanted)) return null;
  return clamp(Math.trunc(wanted!), 0, pacing.segments.length);
}

function withEvent(run: TimelineRun, event: RunEvent): TimelineRun {
  return { ...run, events: [...run.events, event] };
}
