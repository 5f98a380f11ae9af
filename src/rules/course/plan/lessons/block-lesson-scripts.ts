import type { ClubTier } from '../../../model/tiers.ts';
import { TRACKS } from '../../../model/tracks.ts';
import type { LessonScript } from '../../lesson/lesson-script.ts';
import { PLAN_CLASSES, type PlanClass } from '../classes/plan-classes.ts';
import type { LessonPlan } from '../lesson-plan.ts';
import { isPerClassLessonBlock, leadingClassKey, lessonRefOfBlock } from './block-lessons.ts';
import { type LessonLookup, type LessonsBySlot, withChosenLesson } from './lessons-by-slot.ts';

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
