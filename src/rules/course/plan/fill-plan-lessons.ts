/*
 * Fills the gaps in a plan's lesson entries in a fixed order: group blocks first, then shared
 * stories, then the games and little books of the whole club, then whatever is still missing. Each
 * step builds on the plan from the step before, and the group lessons have to be in place before
 * lessonOfMost can count what the classes take.
 */
import { isOneOf } from '../../../base/fields.ts';
import { forEachTrack, type Track } from '../../model/tracks.ts';
import type { TypesConfig } from './block-types/block-types.ts';
import type { PlanClass } from './classes/plan-classes.ts';
import {
  type LessonPlan,
  type PlanBlock,
  type PlanLessons,
  withPlanVersion,
} from './lesson-plan.ts';
import {
  isGroupBlock,
  type LessonRef,
  sameLessonRef,
  sessionLessonOfClass,
  taughtFirst,
} from './lessons/block-lessons.ts';
import { asSuggested, type LessonChooser, missingLessonEntries } from './lessons/lesson-entries.ts';
import { takenByMost } from './lessons/taken-by-most.ts';
import { withSharedStories } from './shared-stories.ts';

/**
 * Adds the lessons that blocks and classes still lack. A picture book for everybody has one story; the game and the little
 * book that all fold are those of the lesson that most classes take.
 */
export function fillPlanLessons(
  plan: LessonPlan,
  classes: readonly PlanClass[],
  lessonFor: LessonChooser,
  config?: TypesConfig,
): LessonPlan {
  const groups = { ...plan, blocks: plan.blocks.filter(isGroupBlock) };
  const taught = withEntries(plan, missingLessonEntries(groups, classes, lessonFor));
  const story = lessonFor(null);
  const told = withSharedStories(taught, classes, asSuggested(story), config);
  const ofMost = asSuggested(lessonOfMost(taught, classes) ?? story);
  // Object.hasOwn also finds an entry that is null, which means no lesson on purpose, so such a
  // block isn't filled.
  const shared = told.blocks
    .filter(block => followsClasses(block) && !Object.hasOwn(told.lessons ?? {}, block.instance_id))
    .map(({ instance_id }) => [instance_id, ofMost]);
  const played = withEntries(told, Object.fromEntries(shared));
  return withEntries(played, missingLessonEntries(played, classes, lessonFor));
}

function followsClasses({ block_type, only }: PlanBlock): boolean {
  return !only && isOneOf(['learning_game', 'fold_and_bookbank'], block_type);
}

function lessonOfMost(club_plan: LessonPlan, classes: readonly PlanClass[]): LessonRef | null {
  const inTurn = taughtFirst(classes, club_plan);
  const lessonOf = (track: Track) => {
    // A track that no class has falls back to its own name as the key, so every track yields an
    // answer to compare.
    const { key } = inTurn.find(({ level }) => level === track) ?? { key: track };
    return sessionLessonOfClass({ club_plan }, key, track, null);
  };
  return takenByMost(forEachTrack(lessonOf), classes, sameLessonRef);
}

function withEntries(plan: LessonPlan, missing: PlanLessons): LessonPlan {
  // With nothing to add, the same object comes back and its schema_version stays untouched;
  // otherwise the version is worked out again, since lessons need at least 1.6.0.
  if (Object.keys(missing).length === 0) return plan;
  return withPlanVersion({ ...plan, lessons: { ...plan.lessons, ...missing } });
}
