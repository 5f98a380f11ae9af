import type { Cohort } from '../../model/club-config.ts';
import type { Seat } from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { isWaveRead } from '../big/open-wave-run.ts';
import { emptyTimedWork } from '../big/timed-results.ts';
import type { WaveRunState } from '../big/wave-state.ts';
import { isTimerForgotten } from '../run-view/run-timer.ts';
import type { Assessment } from './assessment-record.ts';
import { emptyWork } from './finishing-steps.ts';
import type { PlacementRunState } from './placement-state.ts';

/** Where an open assessment goes on. */
export interface ResumedAt {
  cohort: Pick<Cohort, 'start_date'>;
  class_session_id: string | null;
  today: string;
  now: string;
}

/**
 * A result counts for the day on which it was read. Under the day on which the run was left open, a
 * sheet typed in meanwhile would outweigh it, and a big assessment would count for a round that is over.
 */
export function resumeOnDay(record: Assessment, at: ResumedAt): Assessment {
  const { cohort, class_session_id, today, now } = at;
  const isRead = record.status !== 'IN_PROGRESS' || isWaveRead(record);
  if (isRead || record.assessed_on === today) return record;
  return {
    ...withReadingAfresh(record),
    class_session_id,
    assessed_on: today,
    week_number: weekNumberOf(today, cohort.start_date),
    entered_at: now,
    started_at: now,
  };
}

/**
 * A minute of reading that was broken off on an earlier day is read again: its clock ran out in the meantime, and
 * nobody knows any more how far the child came.
 */
function withReadingAfresh(record: Assessment): Assessment {
  const { machine_state: run, wave_machine_state: big } = record;
  return {
    ...record,
    ...(run && { machine_state: withStoryAfresh(run) }),
    ...(big && { wave_machine_state: withPartAfresh(big) }),
  };
}

/** The same run, unless its story has begun and nobody has named the last word yet. */
export function withStoryAfresh(run: PlacementRunState): PlacementRunState {
  const { story_started_at, story_bracket } = run.work;
  const isOpen = story_started_at !== null && story_bracket === null;
  return isOpen ? { ...run, work: emptyWork() } : run;
}

/** The same for a big assessment and each of its timed parts. */
export function withPartAfresh(run: WaveRunState): WaveRunState {
  const { started_at, last_index } = run.timed;
  if (started_at !== null && last_index === null) return { ...run, timed: emptyTimedWork() };
  const gate = withStoryAfresh(run.gate);
  return gate === run.gate ? run : { ...run, gate };
}

/** The same run, unless the device slept or was off during its story: then the child reads that again. */
export function withoutForgottenStory(run: PlacementRunState, nowMs: number): PlacementRunState {
  const { story_started_at, story_elapsed_seconds } = run.work;
  const isRunning = story_elapsed_seconds === null;
  return isRunning && isTimerForgotten(story_started_at, nowMs)
    ? { ...run, work: emptyWork() }
    : run;
}

/** The same for a big assessment and each of its timed parts. */
export function withoutForgottenPart(run: WaveRunState, nowMs: number): WaveRunState {
  const { started_at, elapsed_sec } = run.timed;
  if (elapsed_sec === null && isTimerForgotten(started_at, nowMs)) {
    return { ...run, timed: emptyTimedWork() };
  }
  const gate = withoutForgottenStory(run.gate, nowMs);
  return gate === run.gate ? run : { ...run, gate };
}

/** A result names the adult who gave it, also where another one had begun and the laptop has changed hands. */
export function takenOverBy(
  record: Assessment,
  { teacher_id, seat }: { teacher_id: string; seat: Seat | null },
): Assessment {
  const isRead = record.status !== 'IN_PROGRESS' || isWaveRead(record);
  if (isRead || record.assessor_teacher_id === teacher_id) return record;
  return { ...record, assessor_teacher_id: teacher_id, assessor_seat: seat };
}
