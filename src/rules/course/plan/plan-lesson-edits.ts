/*
 * Changes which lesson a block, or one class in it, shows, and carries that choice on to later
 * blocks that depend on it. The plan's lessons are a map keyed by block id, with the class
 * appended for a single class. Each edit goes through one checked write that returns the same plan
 * object when nothing changes, and callers rely on that identity.
 */
import { withField } from '../../../base/fields.ts';
import { type LessonPlan, type PlanLessons, withPlanVersion } from './lesson-plan.ts';
import {
  blockShowsLesson,
  isPerClassLessonBlock,
  type LessonRef,
  sameLessonRef,
} from './lessons/block-lessons.ts';
import { blockIdOf } from './lessons/lesson-entries.ts';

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
  // A key with a class part finds no block here, so a lesson for one class in a story leaves the
  // questions alone.
  const at = plan.blocks.findIndex(block => block.instance_id === key);
  if (changed === plan || at === -1 || !isSharedStory(plan.blocks[at]!)) return changed;

  const later = plan.blocks.slice(at + 1);
  // Questions belong to the nearest shared story before them, so the run ends at the next one;
  // without one it goes to the end of the plan.
  const nextStory = later.findIndex(isSharedStory);
  return later
    .slice(0, nextStory === -1 ? undefined : nextStory)
    .filter(({ block_type, only }) => block_type === 'tiered_qa' && !only)
    .reduce((result, block) => setLessonEntry(result, block.instance_id, ref), changed);
}

function isSharedStory({ block_type, only }: LessonPlan['blocks'][number]): boolean {
  return block_type === 'storytelling' && !only;
}

function setLessonEntry(
  plan: LessonPlan,
  key: string,
  ref: LessonRef | null | undefined,
): LessonPlan {
  const { blocks, lessons = {} } = plan;
  const block = blocks.find(({ instance_id }) => instance_id === blockIdOf(key));
  if (!block || !blockShowsLesson(block)) return plan;
  const isPerClass = isPerClassLessonBlock(block);
  const classPart = key.slice(block.instance_id.length);
  // A class key needs a block with lessons per class, and a whole-block key one without;
  // storytelling takes both.
  const isAllowed = classPart ? isPerClass : !isPerClass || block.block_type === 'storytelling';
  const old = entryOf(lessons, key);
  if (!isAllowed || sameLessonRef(old, ref)) return plan;

  // Clearing touches this entry alone. Followers are found in the unchanged plan, because they are
  // matched against the old lesson.
  const followers = ref === undefined ? [] : followingLessonKeys(plan, key);
  const changed = [key, ...followers].reduce((map, each) => withField(map, each, ref), lessons);
  const isEmpty = Object.keys(changed).length === 0;
  return withPlanVersion(withField(plan, 'lessons', isEmpty ? undefined : changed));
}

/**
 * A class that moves to another lesson moves in the later blocks that still follow the old one. What
 * it hears in a picture book is another matter, either way.
 */
function followingLessonKeys({ blocks, lessons = {} }: LessonPlan, key: string): string[] {
  const id = blockIdOf(key);
  const old = entryOf(lessons, key);
  const at = blocks.findIndex(({ instance_id }) => instance_id === id);
  const hasOwnLessons = (block: LessonPlan['blocks'][number]) =>
    isPerClassLessonBlock(block) && block.block_type !== 'storytelling';
  // Without an old entry there is nothing to follow.
  if (old === undefined || id === key || !blocks[at] || !hasOwnLessons(blocks[at])) return [];
  return blocks
    .slice(at + 1)
    .filter(hasOwnLessons)
    .map(({ instance_id }) => instance_id + key.slice(id.length))
    .filter(later => sameLessonRef(entryOf(lessons, later), old));
}

function entryOf(lessons: PlanLessons, key: string): PlanLessons[string] | undefined {
  return Object.hasOwn(lessons, key) ? lessons[key] : undefined;
}
