import {
  LEFT_GROUP_SCREENS,
  type LeftGroup,
  type PlanBlockType,
} from '../../course/plan/block-types/block-catalogue.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { Pacing, PacingSegment } from '../../course/run/pacing.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { shortLevelName } from '../../model/levels.ts';
import type { LiveObservation } from './observations.ts';

/** A block of the session's plan as class notes see it. */
export interface SessionBlock {
  /** Its place among all segments of the pacing, as the session clock counts them. */
  readonly segment: number;
  readonly instance_id: string | null;
  readonly block_type: PlanBlockType;
  /** The group at the big screen; only in a group split. */
  readonly left_group: LeftGroup | null;
  /** 1 for the first group split, 2 for the next; null for other blocks. */
  readonly round: number | null;
  readonly label: string;
}

export const OBSERVATION_BLOCK_LABELS: Readonly<Record<PlanBlockType, string>> = {
  silent_signal: 'Silent signal',
  station_split: 'Station',
  break: 'Break',
  storytelling: 'Storytelling',
  buddy_reading: 'Reading buddies',
  tiered_qa: 'Story questions',
  learning_game: 'Class game',
  fold_and_bookbank: 'Fold & take home',
  custom_card: 'Custom card',
  one_to_one_tests: 'One-to-one tests',
  typed: 'Your block',
};

/** The part of its session that a note was taken in, as far as the session still has it. */
export function blockOfNote(
  { session_id, block_instance_id, block_type }: LiveObservation,
  sessions: readonly ClassSession[],
): PlanBlock | undefined {
  const session = sessions.find(({ class_session_id }) => class_session_id === session_id);
  const blocks = session?.timeline_run?.pacing?.blocks ?? session?.club_plan?.blocks;
  return blocks?.find(
    block => block.instance_id === block_instance_id && block.block_type === block_type,
  );
}

/** `nameOf` says what the club calls a block, where its own name for it is known. */
export function sessionBlocks(
  pacing: Pick<Pacing, 'segments'>,
  nameOf: (type: PlanBlockType, instanceId: string | null) => string | null = () => null,
): SessionBlock[] {
  let rounds = 0;
  return pacing.segments.flatMap((segment, index) => {
    const block_type = segment.club_block;
    if (!block_type) return [];
    const round = block_type === 'station_split' ? ++rounds : null;
    const left_group = round === null ? null : leftGroupOf(segment);
    const instance_id = segment.club_instance ?? null;
    const name = nameOf(block_type, instance_id) ?? OBSERVATION_BLOCK_LABELS[block_type];
    return {
      segment: index,
      instance_id,
      block_type,
      left_group,
      round,
      label: labelOf(name, round, left_group),
    };
  });
}

function leftGroupOf({ club_screen }: PacingSegment): LeftGroup | null {
  if (club_screen === LEFT_GROUP_SCREENS.B1) return 'B1';
  return club_screen === LEFT_GROUP_SCREENS.B2 ? 'B2' : null;
}

function labelOf(name: string, round: number | null, group: LeftGroup | null): string {
  if (round === null) return name;
  return `${name} R${round}${group ? ` · ${shortLevelName(group)}` : ''}`;
}

export function blockAtSegment(
  blocks: readonly SessionBlock[],
  segment: number | null,
): SessionBlock | null {
  return blocks.find(block => block.segment === segment) ?? null;
}

/** Names a block in the choice that a device keeps. */
export function blockKey({ instance_id, segment }: SessionBlock): string {
  return instance_id ?? `seg:${segment}`;
}

/** The block that an adult chose; the fallback when there is none or it left the plan. */
export function findBlock(
  blocks: readonly SessionBlock[],
  fallback: SessionBlock | null,
  key: string | null,
): SessionBlock | null {
  return blocks.find(block => blockKey(block) === key) ?? fallback;
}
