import type { TypesConfig } from './block-types/block-types.ts';
import type { PlanClass } from './classes/plan-classes.ts';
import { type LessonPlan, withPlanVersion } from './lesson-plan.ts';
import { asSuggested, type LessonChooser, missingLessonEntries } from './lessons/lesson-entries.ts';
import { untoldStory, withSharedStories } from './shared-stories.ts';

/** Adds the lessons that blocks and classes still lack; a picture book for everybody has one story. */
export function fillPlanLessons(
  plan: LessonPlan,
  classes: readonly PlanClass[],
  lessonFor: LessonChooser,
  config?: TypesConfig,
): LessonPlan {
  const told = withSharedStories(plan, classes, asSuggested(lessonFor(null)), config);
  const missing = missingLessonEntries(told, classes, (cls, wanted) => {
    const lesson = lessonFor(cls, wanted);
    const isOwnStory = wanted?.block.only && wanted.block.block_type === 'storytelling';
    return cls && lesson && isOwnStory
      ? untoldStory(wanted.plan, wanted.block, cls, lesson)
      : lesson;
  });
  if (Object.keys(missing).length === 0) return told;
  return withPlanVersion({ ...told, lessons: { ...told.lessons, ...missing } });
}
