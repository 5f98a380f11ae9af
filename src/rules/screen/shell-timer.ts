/*
 * Works out what a timer shows at a given moment from a snapshot of it. Nothing ticks here: the
 * seconds left are computed afresh from the snapshot and the time passed in, and the low mark
 * rests on the same number.
 */
import { formatClock } from '../course/plan/classes/class-timeline.ts';
import type { RunStatus, TimelineRun } from '../course/run/session-clock.ts';

export type TimerStatus = RunStatus['status'] | 'NOT_STARTED';

/** The class timer at one moment; from there the frame counts down by the wall clock. */
export interface ShellTimer {
  readonly status: TimerStatus;
  readonly remaining_sec: number;
  readonly at_ms: number;
}

const LOW_SEC = 30;

export function timerStatusOf(
  isWanted: boolean,
  run: TimelineRun | null,
  status: Pick<RunStatus, 'status'> | null,
): TimerStatus | null {
  if (!isWanted) return null;
  // A run whose status is missing counts as not started too.
  return run && status ? status.status : 'NOT_STARTED';
}

export function remainingNow({ status, remaining_sec, at_ms }: ShellTimer, now_ms: number): number {
  if (status !== 'RUNNING') return remaining_sec;
  // A clock that stands before `at_ms` counts as no time passed, so the timer never shows more
  // than `remaining_sec`.
  return Math.max(0, remaining_sec - Math.floor(Math.max(0, now_ms - at_ms) / 1000));
}

export function isTimerLow(timer: ShellTimer, now_ms: number): boolean {
  const hasStarted = timer.status === 'RUNNING' || timer.status === 'PAUSED';
  return hasStarted && remainingNow(timer, now_ms) <= LOW_SEC;
}

/** `00:05`, `12:30`, `100:00`. */
export function clockText(seconds: number): string {
  return formatClock(seconds).padStart(5, '0');
}
