import { listText } from '../../../base/figure-text.ts';
import { isEveryClassSplit } from '../../course/plan/block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from '../../course/plan/block-types/block-types.ts';
import { leftGroupOf, type PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { ClubTier } from '../../model/tiers.ts';
import { TRACK_NAMES, TRACKS } from '../../model/tracks.ts';
import { type ClubChildren, levelsWithoutChildren } from './taught-levels.ts';

/** Most clubs have a level without children for months, and a lesson speaks of all. Null when no level is empty. */
export function noChildrenYet(levels: readonly ClubTier[]): string | null {
  const names = TRACKS.filter(track => levels.includes(track)).map(track => TRACK_NAMES[track]);
  if (names.length === 0) return null;
  return `No children in ${listText(names)} yet: help another group.`;
}

/**
 * In a group round one class works at the big screen. While it has no children, its lesson would only
 * puzzle the others.
 */
export function isNobodyAtScreen(
  config: TypesConfig,
  block: PlanBlock | null,
  children: ClubChildren,
): boolean {
  // A round for one class was added by hand.
  if (block?.block_type !== 'station_split' || block.only) return false;
  if (isEveryClassSplit(blockTypeOf(config, block), block)) return false;
  return levelsWithoutChildren(children).includes(leftGroupOf(block));
}
