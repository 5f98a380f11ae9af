// Timed parts count from their stored start, never by ticks: a sleeping phone loses no time.

/** Seconds since the start, from 0 to the limit; `nowMs` is the current time in milliseconds. */
export function elapsedSec(startedAt: string | null, nowMs: number, limitSec: number): number {
  if (startedAt === null) return 0;
  return Math.min(limitSec, Math.max(0, (nowMs - Date.parse(startedAt)) / 1000));
}

export function secondsLeft(startedAt: string | null, nowMs: number, limitSec: number): number {
  return Math.ceil(limitSec - elapsedSec(startedAt, nowMs, limitSec));
}

export function timeIsUp(startedAt: string | null, nowMs: number, limitSec: number): boolean {
  return startedAt !== null && elapsedSec(startedAt, nowMs, limitSec) >= limitSec;
}

/** The seconds to record when the timer stops: whole, and never 0. */
export function stopSeconds(startedAt: string | null, nowMs: number, limitSec: number): number {
  const seconds = Math.round(elapsedSec(startedAt, nowMs, limitSec));
  return Math.min(limitSec, Math.max(1, seconds));
}

/** "1:05" */
export function minSecText(seconds: number): string {
  const whole = Math.max(0, Math.round(seconds));
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`;
}
