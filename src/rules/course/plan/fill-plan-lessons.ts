import type { TypesConfig } from './block-types/block-types.ts';
import type { PlanClass } from './classes/plan-classes.ts';
import { type LessonPlan, type PlanLessons, withPlanVersion } from './lesson-plan.ts';
import { isGroupBlock } from './lessons/block-lessons.ts';
import { asSuggested, type LessonChooser, missingLessonEntries } from './lessons/lesson-entries.ts';
import { isSharedStory, untoldStory, withSharedStories } from './shared-stories.ts';
import { withWaitingLessons } from './shared-turns.ts';

/** Adds the lessons that blocks and classes still lack; a picture book for everybody has one story. */
export function fillPlanLessons(
  plan: LessonPlan,
  classes: readonly PlanClass[],
  lessonFor: LessonChooser,
  config?: TypesConfig,
  day?: { readonly isOver: boolean },
): LessonPlan {
  // The story follows what the classes take.
  const groups = { ...plan, blocks: plan.blocks.filter(isGroupBlock) };
  const given = withEntries(plan, missingLessonEntries(groups, classes, lessonFor));
  const taught = withWaitingLessons(given, classes, config, day);
  const block = plan.blocks.find(each => isSharedStory(config, each));
  const next = block ? lessonFor(null, { plan: taught, block }) : null;
  const told = withSharedStories(taught, classes, asSuggested(next), config);
  const missing = missingLessonEntries(told, classes, (cls, wanted) => {
    const lesson = lessonFor(cls, wanted);
    const isOwnStory = wanted?.block.only && wanted.block.block_type === 'storytelling';
    return cls && lesson && isOwnStory
      ? untoldStory(wanted.plan, wanted.block, cls, lesson)
      : lesson;
  });
  return withEntries(told, missing);
}

function withEntries(plan: LessonPlan, missing: PlanLessons): LessonPlan {
  if (Object.keys(missing).length === 0) return plan;
  return withPlanVersion({ ...plan, lessons: { ...plan.lessons, ...missing } });
}
