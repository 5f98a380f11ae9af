import { isOneOf } from '../../../base/fields.ts';
import {
  LESSON_CUES,
  LESSON_ENTRIES,
  LESSON_MODULES,
  type LessonCue,
  type LessonEntry,
  type LessonModule,
} from '../../course/plan/fixed-pacings.ts';
import type { PacingSegment } from '../../course/run/pacing.ts';

/** Where the session's timeline stands, as far as the lesson screen cares. */
export interface TimelinePosition {
  /** The index of the current segment. */
  readonly part: number;
  readonly scene: LessonModule | null;
  readonly entry: LessonEntry | null;
  readonly cue: LessonCue | null;
}

interface Segments {
  readonly segments: readonly Pick<PacingSegment, 'lesson_scene' | 'lesson_entry' | 'lesson_cue'>[];
}

interface Progress {
  readonly current: { readonly index: number } | null;
}

/** Null once the session is over. */
export function timelinePositionOf(pacing: Segments, run: Progress): TimelinePosition | null {
  if (!run.current) return null;
  return {
    part: run.current.index,
    scene: lessonSceneOf(pacing, run),
    entry: lessonEntryOf(pacing, run),
    cue: lessonCueOf(pacing, run),
  };
}

/** A segment that names no scene goes on with the scene before it. */
export function lessonSceneOf({ segments }: Segments, { current }: Progress): LessonModule | null {
  if (!current) return null;
  const scenes = segments.slice(0, current.index + 1).map(segment => segment.lesson_scene);
  return scenes.findLast(scene => isOneOf(LESSON_MODULES, scene)) ?? null;
}

export function lessonEntryOf({ segments }: Segments, { current }: Progress): LessonEntry | null {
  const entry = current && segments[current.index]?.lesson_entry;
  return isOneOf(LESSON_ENTRIES, entry) ? entry : null;
}

export function lessonCueOf({ segments }: Segments, { current }: Progress): LessonCue | null {
  const cue = current && segments[current.index]?.lesson_cue;
  return isOneOf(LESSON_CUES, cue) ? cue : null;
}
