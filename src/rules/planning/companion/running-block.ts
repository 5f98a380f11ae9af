import { type TaskDay, taskInPart } from '../../club/run/part-tasks.ts';
import type { SessionTimeline } from '../../club/run/session-timeline.ts';
import type { PlanBlockType } from '../../course/plan/block-types/block-catalogue.ts';
import type { LessonModule } from '../../course/plan/fixed-pacings.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { type RunStatus, runStatus } from '../../course/run/session-clock.ts';
import type { Seat } from '../../model/club-constants.ts';

/** Where a session stands, for one adult. */
export interface RunningBlock extends Pick<RunStatus, 'status' | 'remaining_sec'> {
  /** What the adult does now; null once the session is over. */
  readonly label: string | null;
  readonly scene: LessonModule | null;
  /** The plan's block, under the club's block types; null where a template alone sets the parts. */
  readonly block: PlanBlock | null;
}

export type RunningDay = TaskDay & { readonly timeline: SessionTimeline };

/** A club plan's blocks have no scene of a weekly lesson, but most do the same as one. */
const SCENE_OF_BLOCK: Readonly<Partial<Record<PlanBlockType, LessonModule>>> = {
  silent_signal: 'MOD_WARMUP',
  station_split: 'MOD_PHONICS_BASE',
  storytelling: 'MOD_STORY_ALL',
  tiered_qa: 'MOD_STORY_ALL',
  learning_game: 'MOD_GAME_QUIZ',
};

const OVER = { label: null, scene: null, block: null } as const;

/** Null until the session has been started. */
export function runningBlock(day: RunningDay, seat: Seat, now: string): RunningBlock | null {
  const { run, pacing, blocks } = day.timeline;
  // An adult may end it before its last part, or without ever having started its clock.
  if (day.session.ended_at) return { status: 'FINISHED', remaining_sec: 0, ...OVER };
  if (!run) return null;
  const { status, remaining_sec, current } = runStatus(pacing, run, now);
  const segment = current && pacing.segments[current.index];
  if (!segment) return { status, remaining_sec, ...OVER };
  const block = blocks?.find(({ instance_id }) => instance_id === segment.club_instance) ?? null;
  return {
    status,
    remaining_sec,
    label: taskInPart(day, segment, seat),
    scene: segment.lesson_scene ?? (block && SCENE_OF_BLOCK[block.block_type]) ?? null,
    block,
  };
}
