import { clamp } from '../../base/clamp.ts';
import type { StoryStage } from '../stories/reading/story-stages.ts';

export type StoryScreenAction =
  { type: 'turn'; delta: 1 | -1 } | { type: 'stage'; stage: StoryStage };

const KEYS = new Map<string, StoryScreenAction>([
  ['ArrowLeft', { type: 'turn', delta: -1 }],
  ['PageUp', { type: 'turn', delta: -1 }],
  ['ArrowRight', { type: 'turn', delta: 1 }],
  ['PageDown', { type: 'turn', delta: 1 }],
  ['1', { type: 'stage', stage: 'PREVIEW' }],
  ['2', { type: 'stage', stage: 'VIEW' }],
  ['3', { type: 'stage', stage: 'REVIEW' }],
]);

/** What a pressed key (`event.key`, also a presenter's page keys) does on the story screen. */
export function storyScreenKey(key: string): StoryScreenAction | null {
  return KEYS.get(key) ?? null;
}

/** The page after turning, held inside the story. */
export function clampPage(page: number, delta: number, count: number): number {
  return count <= 0 ? 0 : clamp(page + delta, 0, count - 1);
}
