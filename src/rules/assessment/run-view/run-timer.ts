import { clamp } from '../../../base/clamp.ts';
import { minutesSecondsText } from '../../../base/figure-text.ts';

// Timed parts count from their stored start, never by ticks: a sleeping phone loses no time.

/** Seconds since the start, from 0 to the limit; `nowMs` is the current time in milliseconds. */
export function elapsedSec(startedAt: string | null, nowMs: number, limitSec: number): number {
  if (startedAt === null) return 0;
  return clamp((nowMs - Date.parse(startedAt)) / 1000, 0, limitSec);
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
  return clamp(seconds, 1, limitSec);
}

/** "1:05" */
export function minSecText(seconds: number): string {
  return minutesSecondsText(Math.max(0, Math.round(seconds)));
}
