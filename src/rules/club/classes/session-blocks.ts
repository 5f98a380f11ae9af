import { isOneOf } from '../../../base/fields.ts';
import type { LessonSet } from '../../course/calendar/lesson-sets.ts';
import type { CalendarConfig } from '../../course/calendar/lesson-slots.ts';
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import type { WrittenPack } from '../../course/lesson/season-pack.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import { sameLessonForEveryClass } from '../../course/plan/block-types/block-type-effects.ts';
import type { TypesConfig } from '../../course/plan/block-types/block-types.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import { blockLessonsByTrack } from '../../course/plan/lessons/block-lesson-scripts.ts';
import { type LessonRef, taughtFirst } from '../../course/plan/lessons/block-lessons.ts';
import { blockIdOf } from '../../course/plan/lessons/lesson-entries.ts';
import {
  everySlot,
  firstLesson,
  type LessonsBySlot,
} from '../../course/plan/lessons/lessons-by-slot.ts';
import { storyLessonOfPlan } from '../../course/story/story-questions.ts';
import { libraryStoryId, storyBlockBefore } from '../../course/story/story-sequence.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Track } from '../../model/tracks.ts';
import { plannedLesson } from './group-rounds.ts';
import { planLessonSet } from './session-lesson-set.ts';
import { scriptOfMost, withComingLessons, withSessionLessons } from './session-lessons.ts';

/*
 * What each block of a session takes from the lessons: the lessons of its classes, its book, and the
 * book that its questions are about. The schedule builder, the big screen, the prompts and the script
 * cards all ask here.
 */

/** A session's plan with what it teaches. */
export interface TaughtPlan {
  readonly config: CalendarConfig & TypesConfig;
  readonly seasons: SeasonRegistry;
  readonly classes: readonly PlanClass[];
  /** Null on a day without any lesson, which shows the sample lesson. */
  readonly set: LessonSet | null;
  /** What the whole club takes together: the lesson of the next story, or the sample lesson. */
  readonly dayLesson: LessonScript;
  /** The season of that lesson. */
  readonly pack: WrittenPack;
  /** Null where a template alone sets the blocks. */
  readonly plan: LessonPlan | null;
  /** The lesson of each class, and for everybody that of the next story. */
  readonly lessons: LessonsBySlot;
  /** The class whose story is told, where the plan has one for each. */
  readonly teller?: Track | null;
}

export type BlockBook =
  | { readonly src: 'LESSON'; readonly lesson: LessonScript | null }
  | { readonly src: 'LIBRARY'; readonly story_id: string };

export function taughtPlanOf(
  {
    seasons,
    config,
    session,
    sessions,
    classes: listed,
    plan,
    teller = null,
    today,
  }: Pick<TaughtPlan, 'seasons' | 'config' | 'classes' | 'plan' | 'teller'> & {
    readonly session: ClassSession;
    readonly sessions: readonly ClassSession[];
    readonly today: string;
  },
  sampleLesson: LessonScript,
): TaughtPlan {
  const week = session.week_number;
  const classes = taughtFirst(listed, plan);
  const earlier = sessions.filter(({ session_date }) => session_date < session.session_date);
  const facts = withComingLessons({ config, sessions: earlier }, classes, today);
  const lessons = planLessonSet({
    ...facts,
    week: seasons.lessonSetForWeek(config, week),
    session,
    classes,
    lessonOf: seasons.lessonOf,
  });
  const set = firstLesson(lessons.lessons) ? lessons : null;
  const dayLesson = (set && firstLesson(set.lessons)) ?? sampleLesson;
  const pack = seasons.seasonOfLesson(dayLesson) ?? seasons.seasonForWeek(config, week);
  return {
    config,
    seasons,
    classes,
    set,
    dayLesson,
    pack,
    plan: set ? plan && withSessionLessons(plan, facts, listed, session) : storedBooksOf(session),
    lessons: set?.lessons ?? everySlot(dayLesson),
    teller,
  };
}

/** Before the course starts a plan says which book is told; the sample lesson has all else. */
function storedBooksOf({ club_plan: plan }: ClassSession): LessonPlan | null {
  if (!plan) return null;
  const books = plan.blocks.filter(({ block_type: type }) =>
    isOneOf(['storytelling', 'tiered_qa'], type),
  );
  const entries = Object.entries(plan.lessons ?? {}).filter(([key]) =>
    books.some(({ instance_id }) => instance_id === blockIdOf(key)),
  );
  return { ...plan, lessons: Object.fromEntries(entries) };
}

/** The lesson that the day as a whole is named after: that of most classes. */
export function lessonOfDay({ seasons, classes, set, pack, dayLesson }: TaughtPlan): LessonRef {
  const lesson = (set && scriptOfMost(set.lessons, classes)) ?? dayLesson;
  return { pack: (seasons.seasonOfLesson(lesson) ?? pack).pack, lesson: lesson.lesson_id };
}

/** The lesson of each class in a block; without a block, that of the day. */
export function lessonsOfBlock(taught: TaughtPlan, block: PlanBlock | null): LessonsBySlot {
  const { config, seasons, classes, plan, teller, lessons: usual } = taught;
  if (!block) return usual;
  const planned = plan
    ? blockLessonsByTrack(plan, block.instance_id, usual, seasons.lessonOf, classes)
    : usual;
  const lessons = sameLessonForEveryClass(config, block, planned);
  const told =
    teller && block.block_type === 'storytelling' && plannedLesson(taught, block, teller)
      ? lessons[teller]
      : null;
  return told ? { ...lessons, WHOLE: told } : lessons;
}

/** What a picture-book block reads, or what the questions of a later block are about. */
export function bookOfBlock(
  taught: TaughtPlan,
  blocks: readonly PlanBlock[],
  block: PlanBlock | null,
): BlockBook {
  const asks = block?.block_type === 'tiered_qa';
  const told = asks ? storyBlockBefore(blocks, block.instance_id, taught.config) : block;
  const storyId = told && libraryStoryId(told, taught.config);
  if (storyId) return { src: 'LIBRARY', story_id: storyId };

  const lesson = lessonsOfBlock(taught, told).WHOLE ?? firstLesson(taught.lessons);
  const season = lesson && taught.seasons.seasonOfLesson(lesson);
  if (!season) return { src: 'LESSON', lesson };
  return {
    src: 'LESSON',
    lesson: storyLessonOfPlan(lesson, told ? [told] : blocks, season.lessons),
  };
}
