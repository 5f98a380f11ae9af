/** How long the class has looked at a lit screen since its last eye rest. */
export interface ScreenTimeCount {
  /** Before the stretch that is still going on. */
  readonly screen_sec: number;
  /** When that stretch began; null while the screen is dark or the class rests. */
  readonly screen_since_ms: number | null;
}

export interface ScreenTime {
  readonly stretch_sec: number;
  readonly total_sec: number;
  /** One stretch has been long. */
  readonly nudge: boolean;
  /** An eye rest is due. */
  readonly remind: boolean;
  /** Until the nearer of the two comes; null when neither will. */
  readonly next_change_ms: number | null;
}

export interface EyeRest {
  readonly until_ms: number;
}

export const EYE_REST_MS = 20_000;
export const NUDGE_STRETCH_SEC = 360;
export const SCREEN_TIME_REMIND_SEC = 1080;

export function eyeRestSecondsLeft({ until_ms }: EyeRest, now_ms: number): number {
  return Math.max(0, Math.ceil((until_ms - now_ms) / 1000));
}

export function screenTime(count: ScreenTimeCount, now_ms: number): ScreenTime {
  const { screen_sec, screen_since_ms } = count;
  const stretch_ms = screen_since_ms === null ? 0 : Math.max(0, now_ms - screen_since_ms);
  const stretch_sec = Math.floor(stretch_ms / 1000);
  const total_sec = screen_sec + stretch_sec;
  const waits = [NUDGE_STRETCH_SEC, SCREEN_TIME_REMIND_SEC - screen_sec]
    .map(due_sec => due_sec * 1000 - stretch_ms)
    .filter(wait => wait > 0);
  return {
    stretch_sec,
    total_sec,
    nudge: stretch_sec >= NUDGE_STRETCH_SEC,
    remind: total_sec >= SCREEN_TIME_REMIND_SEC,
    next_change_ms: screen_since_ms !== null && waits.length > 0 ? Math.min(...waits) : null,
  };
}

/** Opens a stretch when the screen is watched, and adds it to the count when it no longer is. */
export function countScreenTime(
  count: ScreenTimeCount,
  isWatched: boolean,
  now_ms: number,
): ScreenTimeCount {
  return isWatched
    ? { screen_sec: count.screen_sec, screen_since_ms: count.screen_since_ms ?? now_ms }
    : { screen_sec: screenTime(count, now_ms).total_sec, screen_since_ms: null };
}
