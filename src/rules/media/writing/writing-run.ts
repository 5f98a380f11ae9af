import type { WritingPlan } from './writing-plan.ts';

/** One showing of how letters are written. Every window works out its frame from the start time. */
export interface WritingRun {
  readonly key: string;
  /** Goes up with every restart. */
  readonly run: number;
  readonly started_at_ms: number;
  readonly stopped: boolean;
}

export const WRITE_ACTIONS = ['GO', 'AGAIN', 'STOP'] as const;

export type WriteAction = (typeof WRITE_ACTIONS)[number];

export function writingKey(graphemes: readonly string[]): string {
  return graphemes.join(' ');
}

export function newWriting(graphemes: readonly string[], now_ms: number): WritingRun {
  return { key: writingKey(graphemes), run: 0, started_at_ms: now_ms, stopped: false };
}

export function isWritingPlaying(run: WritingRun, plan: WritingPlan, now_ms: number): boolean {
  return !run.stopped && Math.max(0, now_ms - run.started_at_ms) < plan.total_ms;
}

/** GO stops and starts, AGAIN always starts. Gives the very same run when nothing changes. */
export function stepWriting(
  run: WritingRun,
  plan: WritingPlan,
  action: WriteAction,
  now_ms: number,
): WritingRun {
  if (action !== 'AGAIN' && isWritingPlaying(run, plan, now_ms)) return { ...run, stopped: true };
  if (action === 'STOP') return run;
  return { ...run, run: run.run + 1, started_at_ms: now_ms, stopped: false };
}
