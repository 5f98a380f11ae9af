/*
 * Turns a stage's start, the current time and its planned length into seconds left and seconds
 * over, from which the text function picks the one to show.
 */
import { minutesSecondsText } from '../../../base/figure-text.ts';
import type { StoryPack } from '../pack/story-pack.ts';
import type { StoryStage } from './story-stages.ts';

export interface StageClock {
  readonly elapsedSec: number;
  readonly remainingSec: number;
  readonly overSec: number;
}

export function stageDuration(pack: StoryPack, stage: StoryStage): number {
  if (stage === 'PREVIEW') return pack.preview_stage.duration_sec;
  return stage === 'VIEW' ? pack.view_stage.duration_sec : pack.review_stage.duration_sec;
}

export function stageClock(startMs: number | null, nowMs: number, durationSec: number): StageClock {
  // A stage without a start has its full time left, and a clock set back gives 0, not a negative
  // time.
  const elapsedSec = startMs === null ? 0 : Math.max(0, (nowMs - startMs) / 1000);
  // At 175.5 s of 300, 124.5 rounds up to 125 left; at 300.9 s both figures are 0.
  return {
    elapsedSec,
    remainingSec: Math.max(0, Math.ceil(durationSec - elapsedSec)),
    overSec: Math.max(0, Math.floor(elapsedSec - durationSec)),
  };
}

/** `2:05` left, or `+1:01` over. */
export function stageClockText({ remainingSec, overSec }: StageClock): string {
  return overSec > 0 ? `+${minutesSecondsText(overSec)}` : minutesSecondsText(remainingSec);
}
