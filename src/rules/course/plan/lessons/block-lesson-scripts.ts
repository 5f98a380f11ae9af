import { SEATS, type Seat } from '../../../model/club-constants.ts';
import type { ClubTier } from '../../../model/tiers.ts';
import { TRACKS } from '../../../model/tracks.ts';
import type { LessonScript } from '../../lesson/lesson-script.ts';
import { isEveryClassBlock } from '../block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from '../block-types/block-types.ts';
import { classTimelines } from '../classes/class-timelines.ts';
import { PLAN_CLASSES, type PlanClass } from '../classes/plan-classes.ts';
import { CURRENT_PLAN_VERSION, DEFAULT_START_CLOCK, type LessonPlan } from '../lesson-plan.ts';
import { isPerClassLessonBlock, leadingClassKey, lessonRefOfBlock } from './block-lessons.ts';
import { type LessonLookup, type LessonsBySlot, withChosenLesson } from './lessons-by-slot.ts';

/** The classes that each adult seat leads in a block. */
export type SeatClasses = Readonly<Partial<Record<Seat, readonly ClubTier[]>>>;

/** A plan, or the part of one that a running session keeps, with the club's block types. */
export type RunnablePlan = Partial<LessonPlan> &
  Pick<LessonPlan, 'blocks' | 'staff_mode'> & { readonly blockTypes?: TypesConfig };

/** The lessons that a block uses: the plan's choices over the week's lessons. */
export function blockLessonsByTrack(
  plan: Pick<LessonPlan, 'blocks' | 'lessons'>,
  instanceId: string,
  lessons: LessonsBySlot,
  lessonOf: LessonLookup,
  classes: readonly PlanClass[] = PLAN_CLASSES,
): LessonsBySlot {
  const block = plan.blocks.find(({ instance_id }) => instance_id === instanceId);
  if (!block) return lessons;
  const chosenFor = (key: string, level: ClubTier): LessonScript | null => {
    const ref = lessonRefOfBlock(plan, block, key, level);
    return (ref && lessonOf(ref.pack, ref.lesson)) ?? null;
  };
  if (!isPerClassLessonBlock(block)) {
    // A plan that nobody has kept names no lesson: there it is that of the whole club.
    const chosen = chosenFor('', 'B1') ?? (block.only ? null : lessons.WHOLE);
    return chosen ? withChosenLesson(lessons, block, chosen) : lessons;
  }
  const result = { ...lessons };
  for (const track of TRACKS) {
    const chosen = chosenFor(leadingClassKey(plan, block, classes, track), track);
    if (!chosen) continue;
    result[track] = chosen;
    // Everybody hears one story: the one that the youngest are given.
    if (track === 'B1' && block.block_type === 'storytelling') result.WHOLE = chosen;
  }
  return result;
}

/** Nobody leads a class of his own while the whole club is together. */
export function seatClassesOfBlock(
  plan: RunnablePlan,
  instanceId: string,
  lessons: LessonsBySlot,
  classes: readonly PlanClass[] = PLAN_CLASSES,
): SeatClasses {
  const { blockTypes, ...fields } = plan;
  const index = plan.blocks.findIndex(({ instance_id }) => instance_id === instanceId);
  const block = plan.blocks[index];
  if (!block) return {};
  const { block_type } = block;
  if (isEveryClassBlock(blockTypeOf(blockTypes, block), { block_type })) return {};

  const whole: LessonPlan = {
    schema_version: CURRENT_PLAN_VERSION,
    schedule_name: '',
    lesson: null,
    start_clock: DEFAULT_START_CLOCK,
    target_total_min: 0,
    preset_id: null,
    ...fields,
  };
  const timelines = classTimelines(whole, lessons, { classes, blockTypes });
  const rows = classes
    .flatMap(({ key, level }) => (timelines.get(key) ?? []).map(row => ({ ...row, level })))
    .filter(row => row.block_index === index)
    .sort((a, b) => (a.half ?? 0) - (b.half ?? 0));
  const led = SEATS.map(seat => {
    const levels = rows.filter(({ who }) => who === seat).map(({ level }) => level);
    return [seat, [...new Set(levels)]] as const;
  });
  return Object.fromEntries(led.filter(([, levels]) => levels.length > 0));
}
