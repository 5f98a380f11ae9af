import { withField } from '../../../base/fields.ts';
import type { TypesConfig } from './block-types/block-types.ts';
import type { PlanClass } from './classes/plan-classes.ts';
import { type LessonPlan, type PlanLessons, withPlanVersion } from './lesson-plan.ts';
import {
  blockShowsLesson,
  isPerClassLessonBlock,
  type LessonRef,
  sameLessonRef,
} from './lessons/block-lessons.ts';
import { blockIdOf, type LessonChooser, missingLessonEntries } from './lessons/lesson-entries.ts';
import { withSharedStories } from './shared-stories.ts';

/**
 * Gives a block, or one class in it, another lesson; nothing given clears the choice. The questions
 * after a story follow the story.
 */
export function setBlockLesson(
  plan: LessonPlan,
  key: string,
  ref: LessonRef | null | undefined,
): LessonPlan {
  const changed = setLessonEntry(plan, key, ref);
  const at = plan.blocks.findIndex(block => block.instance_id === key);
  const isSharedStory = ({ block_type, only }: LessonPlan['blocks'][number]) =>
    block_type === 'storytelling' && !only;
  if (changed === plan || at === -1 || !isSharedStory(plan.blocks[at]!)) return changed;

  const later = plan.blocks.slice(at + 1);
  const nextStory = later.findIndex(isSharedStory);
  return later
    .slice(0, nextStory === -1 ? undefined : nextStory)
    .filter(({ block_type, only }) => block_type === 'tiered_qa' && !only)
    .reduce((result, block) => setLessonEntry(result, block.instance_id, ref), changed);
}

/** Adds the lessons that blocks and classes still lack; a picture book for everybody has one story. */
export function fillPlanLessons(
  plan: LessonPlan,
  classes: readonly PlanClass[],
  lessonFor: LessonChooser,
  config?: TypesConfig,
): LessonPlan {
  const told = withSharedStories(plan, classes, lessonFor(null), config);
  const missing = missingLessonEntries(told, classes, lessonFor);
  if (Object.keys(missing).length === 0) return told;
  return withPlanVersion({ ...told, lessons: { ...told.lessons, ...missing } });
}

function setLessonEntry(
  plan: LessonPlan,
  key: string,
  ref: LessonRef | null | undefined,
): LessonPlan {
  const { blocks, lessons = {} } = plan;
  const at = blocks.findIndex(block => block.instance_id === blockIdOf(key));
  const block = blocks[at];
  if (!block || !blockShowsLesson(block)) return plan;
  const isPerClass = isPerClassLessonBlock(block);
  const classPart = key.slice(block.instance_id.length);
  const isAllowed = classPart ? isPerClass : !isPerClass || block.block_type === 'storytelling';
  const old = entryOf(lessons, key);
  if (!isAllowed || sameLessonRef(old, ref)) return plan;

  let changed = withField(lessons, key, ref);
  // A class that moves to another lesson moves in the blocks that still followed the old one. What
  // it hears in a picture book is another matter, either way.
  if (classPart && old && ref !== undefined && block.block_type !== 'storytelling') {
    for (const later of blocks.slice(at + 1)) {
      const laterKey = later.instance_id + classPart;
      const follows = isPerClassLessonBlock(later) && later.block_type !== 'storytelling';
      if (follows && sameLessonRef(entryOf(lessons, laterKey), old)) {
        changed = withField(changed, laterKey, ref);
      }
    }
  }
  const isEmpty = Object.keys(changed).length === 0;
  return withPlanVersion(withField(plan, 'lessons', isEmpty ? undefined : changed));
}

function entryOf(lessons: PlanLessons, key: string): LessonRef | null | undefined {
  return Object.hasOwn(lessons, key) ? lessons[key] : undefined;
}
