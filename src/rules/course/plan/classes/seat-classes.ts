/*
 * Finds which class levels T1, T2 and T3 each lead in one block of a plan. It fills a partial plan
 * up to a whole one, has classTimelines work out the rows of every class, and keeps those of the
 * wanted block. The rows are then grouped by the seat that leads them. An unknown block, or one
 * that all classes share, gives an empty result before any timeline is built.
 */
import { SEATS, type Seat } from '../../../model/club-constants.ts';
import type { ClubTier } from '../../../model/tiers.ts';
import { isEveryClassBlock } from '../block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from '../block-types/block-types.ts';
import { CURRENT_PLAN_VERSION, DEFAULT_START_CLOCK, type LessonPlan } from '../lesson-plan.ts';
import type { LessonsBySlot } from '../lessons/lessons-by-slot.ts';
import { classTimelines } from './class-timelines.ts';
import { PLAN_CLASSES, type PlanClass } from './plan-classes.ts';

/** The classes that each adult seat leads in a block. */
export type SeatClasses = Readonly<Partial<Record<Seat, readonly ClubTier[]>>>;

/** A plan, or the part of one that a running session keeps, with the club's block types. */
export type RunnablePlan = Partial<LessonPlan> &
  Pick<LessonPlan, 'blocks' | 'staff_mode'> & { readonly blockTypes?: TypesConfig };

/** Nobody leads a class of his own while the whole club is together. */
export function seatClassesOfBlock(
  plan: RunnablePlan,
  instanceId: string,
  lessons: LessonsBySlot,
  classes: readonly PlanClass[] = PLAN_CLASSES,
): SeatClasses {
  // The block types go to classTimelines as an option, so they are kept out of the plan's own
  // fields.
  const { blockTypes, ...fields } = plan;
  const index = plan.blocks.findIndex(({ instance_id }) => instance_id === instanceId);
  const block = plan.blocks[index];
  // An id that isn't in the plan gives index -1, hence no block.
  if (!block) return {};
  const { block_type } = block;
  if (isEveryClassBlock(blockTypeOf(blockTypes, block), { block_type })) return {};

  // These values only fill gaps: the spread comes last, so whatever the given plan holds replaces
  // them.
  const whole: LessonPlan = {
    schema_version: CURRENT_PLAN_VERSION,
    schedule_name: '',
    lesson: null,
    start_clock: DEFAULT_START_CLOCK,
    target_total_min: 0,
    preset_id: null,
    ...fields,
  };
  // The timelines cover the whole plan, as rows are matched to the block by its index further
  // down.
  const timelines = classTimelines(whole, lessons, { classes, blockTypes });
  // Each row takes on the level of its class, because the result names levels, not class keys.
  // Sorting by half puts the group that a seat leads first at the front: T3 with INT in half 1 and
  // ADV in half 2 gets INT, then ADV.
  const rows = classes
    .flatMap(({ key, level }) => (timelines.get(key) ?? []).map(row => ({ ...row, level })))
    .filter(row => row.block_index === index)
    .sort((a, b) => (a.half ?? 0) - (b.half ?? 0));
  const led = SEATS.map(seat => {
    const levels = rows.filter(({ who }) => who === seat).map(({ level }) => level);
    // Two classes of one level, or both halves of the same class, would name the level twice; the
    // set keeps its first place.
    return [seat, [...new Set(levels)]] as const;
  });
  // A seat that leads nobody has no key at all, so callers never meet an empty list.
  return Object.fromEntries(led.filter(([, levels]) => levels.length > 0));
}
