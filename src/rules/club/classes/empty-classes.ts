import { isEveryClassSplit } from '../../course/plan/block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from '../../course/plan/block-types/block-types.ts';
import { leftGroupOf, type PlanBlock } from '../../course/plan/lesson-plan.ts';
import {
  type RunnablePlan,
  seatClassesOfBlock,
} from '../../course/plan/lessons/block-lesson-scripts.ts';
import { everySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import { shortLevelName } from '../../model/levels.ts';
import { planClasses } from './band-rows.ts';
import { type ClubChildren, taughtLevels } from './taught-levels.ts';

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
  const taught = taughtLevels(children);
  return taught.size > 0 && !taught.has(leftGroupOf(block));
}

/**
 * What the adults read in place of the built-in task when no class that they would lead in the block has
 * children: lessons and notes are written for a club with every level. A note of the plan's own stays.
 */
export function nobodyYetNotes(
  plan: RunnablePlan,
  block: Pick<PlanBlock, 'instance_id' | 'staff_notes'>,
  children: ClubChildren,
): Partial<Record<Seat, string>> {
  const taught = taughtLevels(children);
  // On the first day nobody is placed yet: there is no other group to help.
  if (taught.size === 0) return {};
  const led = seatClassesOfBlock(
    plan,
    block.instance_id,
    everySlot(null),
    planClasses(children.teams),
  );
  const notes = SEATS.flatMap(seat => {
    const levels = led[seat] ?? [];
    const hasTask = levels.length === 0 || levels.some(level => taught.has(level));
    if (hasTask || block.staff_notes?.[seat]) return [];
    const names = levels.map(shortLevelName).join(' and ');
    return [[seat, `${names}: nobody yet, so help another group.`]];
  });
  return Object.fromEntries(notes);
}
