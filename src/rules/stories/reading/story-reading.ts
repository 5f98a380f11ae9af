import { clamp } from '../../../base/clamp.ts';
import type { AnchorCategory, StoryStage } from './story-stages.ts';

/** What the player and the big screen show alike. */
export interface ReadingPlace {
  readonly stage: StoryStage;
  /** From 0; one past the last page are the credits. */
  readonly page: number;
  /** In the order in which they were switched on. */
  readonly anchors: readonly AnchorCategory[];
}

/** Where the reading of a story with the class stands. */
export interface StoryReading extends ReadingPlace {
  /** When each stage was first entered: going back to one goes on with its clock. */
  readonly stageStarts: Readonly<Partial<Record<StoryStage, number>>>;
  /** Which of the three read-throughs the adult has marked. */
  readonly readMode: number;
  readonly whisperStart: number | null;
}

export type ReadingEvent =
  | { readonly type: 'STAGE'; readonly stage: StoryStage }
  | { readonly type: 'TURN'; readonly delta: 1 | -1 }
  | { readonly type: 'TOGGLE_ANCHOR'; readonly category: AnchorCategory }
  | { readonly type: 'READ_MODE'; readonly mode: number }
  | { readonly type: 'WHISPER' }
  /** The big screen has moved on. */
  | { readonly type: 'FOLLOW'; readonly place: ReadingPlace };

export const WHISPER_SEC = 30;

export function startReading(now_ms: number): StoryReading {
  return {
    stage: 'PREVIEW',
    page: 0,
    anchors: [],
    stageStarts: { PREVIEW: now_ms },
    readMode: 0,
    whisperStart: null,
  };
}

export function reduceReading(
  reading: StoryReading,
  event: ReadingEvent,
  { now_ms, pageCount }: { readonly now_ms: number; readonly pageCount: number },
): StoryReading {
  switch (event.type) {
    case 'STAGE':
      return inStage(reading, event.stage, now_ms);
    case 'TURN': {
      const page = clamp(reading.page + event.delta, 0, pageCount);
      return page === reading.page ? reading : { ...reading, page };
    }
    case 'TOGGLE_ANCHOR': {
      const others = reading.anchors.filter(category => category !== event.category);
      const wasOn = others.length < reading.anchors.length;
      return { ...reading, anchors: wasOn ? others : [...others, event.category] };
    }
    case 'READ_MODE':
      return { ...reading, readMode: event.mode };
    case 'WHISPER':
      return { ...reading, whisperStart: now_ms };
    case 'FOLLOW': {
      const { stage, page, anchors } = event.place;
      const place = { page: Math.min(page, pageCount), anchors: [...new Set(anchors)] };
      return { ...inStage(reading, stage, now_ms), ...place };
    }
  }
}

function inStage(reading: StoryReading, stage: StoryStage, now_ms: number): StoryReading {
  return { ...reading, stage, stageStarts: { [stage]: now_ms, ...reading.stageStarts } };
}
