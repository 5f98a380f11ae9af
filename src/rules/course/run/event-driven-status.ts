import { type Pacing, type PacingSegment, segmentIndexAt } from './pacing.ts';
import type { RunSegment, RunStatus, RunTimedEvent, TimelineRun } from './session-clock.ts';

/** -1 when no segment runs the block. */
export function segmentOfInstance(
  { segments }: Pick<Pacing, 'segments'>,
  instanceId: string | null | undefined,
): number {
  return instanceId ? segments.findIndex(({ club_instance }) => club_instance === instanceId) : -1;
}

/** A run that the adults move on by hand: time passes, but changes nothing. */
export function eventDrivenStatus(pacing: Pacing, run: TimelineRun, now: string): RunStatus {
  const segments = pacing.segments.map(plannedSegment);
  const index = currentIndex(pacing, run);
  const prompts = promptsOf(pacing);
  const current = segments[index] ?? null;
  const elapsedMs = Date.parse(now) - Date.parse(run.started_at);
  return {
    status: current ? 'RUNNING' : 'FINISHED',
    elapsed_sec: elapsedMs > 0 ? Math.floor(elapsedMs / 1000) : 0,
    total_sec: pacing.minutes_total * 60,
    segments,
    current,
    remaining_sec: 0,
    next: segments[index + 1] ?? null,
    passed_events: prompts.filter(({ segment_index }) => segment_index <= index),
    next_event: prompts.find(({ segment_index }) => segment_index > index) ?? null,
  };
}

/** A target that a later edit of the plan took away is passed over. */
function currentIndex(pacing: Pacing, { events }: TimelineRun): number {
  return events.reduce((index, event) => {
    if (event.kind !== 'GOTO') return index;
    const ofBlock = segmentOfInstance(pacing, event.instance_id);
    if (ofBlock !== -1) return ofBlock;
    const { block } = event;
    return Number.isInteger(block) && block >= 0 && block <= pacing.segments.length ? block : index;
  }, 0);
}

function plannedSegment(
  { from_min, to_min, label_by_seat }: PacingSegment,
  index: number,
): RunSegment {
  return {
    index,
    from_sec: from_min * 60,
    to_sec: to_min * 60,
    label_by_seat: { ...label_by_seat },
    extended_min: 0,
    planned_min: to_min - from_min,
  };
}

/** Bells keep to the clock, so a session that is moved on by hand has none. */
function promptsOf(pacing: Pacing): RunTimedEvent[] {
  return pacing.events
    .filter(({ kind }) => kind !== 'ZONE_SWAP_BELL')
    .map(({ kind, at_min }) => ({
      kind,
      at_sec: at_min * 60,
      segment_index: segmentIndexAt(pacing, at_min),
      skipped: false,
    }))
    .sort((a, b) => a.at_sec - b.at_sec);
}
