import { localDateOf } from '../../../base/dates.ts';
import type { Assessment } from './assessment-record.ts';
import type { PlacementRunState } from './placement-state.ts';

/** The earlier day since which an assessment has been open; null for one of today. */
export function openSince(record: Assessment, today: string): string | null {
  const begun = begunOn(record);
  return begun === today ? null : begun;
}

/** By the clock of that day; null for one that is not open on this device. */
function begunOn(record: Assessment): string | null {
  const run = record.machine_state ?? record.wave_machine_state?.gate;
  return run ? localDateOf(run.section_timestamps.S0?.start ?? run.state_started_at) : null;
}

/**
 * The earlier day on which the story was read, while its questions are open; null for today. A passage after the grids of
 * a big assessment may have been read since.
 */
export function storyReadOn({ state_started_at }: PlacementRunState, today: string): string | null {
  const day = localDateOf(state_started_at);
  return day === today ? null : day;
}
