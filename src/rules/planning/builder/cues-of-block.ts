/*
 * Works out the cue cards of one block while a plan is still being made. The block's lessons are
 * gathered by slot, without the levels that have no children, and rewritten if a game or a library
 * book was picked. They then go with the plan and its classes to blockCueCards, which makes the
 * cards.
 */
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import { lessonWithGame } from '../../course/plan/lessons/applied-game.ts';
import { blockLessonsByTrack } from '../../course/plan/lessons/block-lesson-scripts.ts';
import {
  type LessonsBySlot,
  withoutEmptyLevels,
} from '../../course/plan/lessons/lessons-by-slot.ts';
import { type AdultCueCard, blockCueCards } from '../../course/run/adult-cue-cards.ts';
import { withLibraryBook } from '../../course/story/library-lesson.ts';
import { BOOK_MISSING_TEXT, BOOK_NOT_APPROVED_TEXT } from '../../course/story/library-stories.ts';
import { libraryStoryId } from '../../course/story/story-sequence.ts';
import { forEachSlotKey } from '../../model/tracks.ts';
import { storyReviewStatus } from '../../stories/story-reviews.ts';
import type { BookLookup } from './class-row.ts';
import type { PlanDay } from './plan-day.ts';

/** What each adult of a session does in a block, as the phones will say it on the day. */
export function cuesOfBlock(
  day: PlanDay,
  plan: LessonPlan,
  block: PlanBlock,
  bookOf: BookLookup,
): readonly AdultCueCard[] {
  const { empty, classes } = day.options;
  // The same empty levels are left out of the lessons below, so that classes and lessons stay in
  // step.
  const taught = classes.filter(({ level }) => !empty.includes(level));
  const lessons = lessonsForCues(day, plan, block, bookOf);
  const planned = { ...plan, blockTypes: day.config };
  return blockCueCards(lessons, planned, block.instance_id, taught)?.cards ?? [];
}

/** The lessons that the adults follow, with the game or the library book that somebody picked. */
function lessonsForCues(
  day: PlanDay,
  plan: LessonPlan,
  block: PlanBlock,
  bookOf: BookLookup,
): LessonsBySlot {
  const { lessonOf, classes, empty } = day.options;
  const lessons = withoutEmptyLevels(
    blockLessonsByTrack(plan, block.instance_id, day.lessons, lessonOf, classes),
    empty,
  );
  const picked = pickedFor(day, block, bookOf);
  if (!picked) return lessons;
  // Classes at one lesson still share it.
  const changed = new Map<LessonScript | null, LessonScript | null>(
    Object.values(lessons).map(lesson => [lesson, lesson && picked(lesson)]),
  );
  // Slots that held one script get one changed script, not two equal copies. A slot without a
  // lesson stays null.
  return forEachSlotKey(slot => changed.get(lessons[slot]) ?? null);
}

/**
 * Null means that nothing was picked, and the lessons then stay as they are. A game is looked at
 * first, so a block with a game never gets as far as its book.
 */
function pickedFor(
  day: PlanDay,
  block: PlanBlock,
  bookOf: BookLookup,
): ((lesson: LessonScript) => LessonScript) | null {
  const game = block.content?.game;
  if (game) {
    // Classes may be at lessons of different seasons, so the season is looked up for each lesson.
    const seasonOf = (lesson: LessonScript) => day.seasonOfLesson(lesson) ?? day.season;
    return lesson => lessonWithGame(lesson, game, seasonOf(lesson).lessons);
  }
  const storyId = libraryStoryId(block, day.config);
  if (!storyId) return null;
  const book = bookOf(storyId);
  const isApproved = book && storyReviewStatus(book, day.config.story_reviews) === 'APPROVED';
  const whyNot = book ? BOOK_NOT_APPROVED_TEXT : BOOK_MISSING_TEXT;
  // An unapproved book is withheld just like a missing one; only the reason differs.
  return lesson => withLibraryBook(lesson, isApproved ? book : null, whyNot);
}
