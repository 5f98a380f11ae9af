/*
 * Works out the lesson from which the adults read. The settings of the view's block are applied
 * with the class of each seat, and in the picture book and question views the book in use then has
 * its say. A library book isn't opened here: the caller passes it in, or null.
 */
import { isOneOf } from '../../../base/fields.ts';
import { levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import { type SeatClasses, seatClassesOfBlock } from '../../course/plan/classes/seat-classes.ts';
import { withLibraryBook } from '../../course/story/library-lesson.ts';
import { BOOK_MISSING_TEXT, BOOK_NOT_APPROVED_TEXT } from '../../course/story/library-stories.ts';
import type { OpenedStory } from '../../stories/story-entry.ts';
import { approvedStory, bookOfView } from './club-books.ts';
import { type ClubDay, type ClubView, contentOf } from './club-day.ts';

/** The view's lesson as the adults need it: each reads of the class they lead, and of the book that it sees. */
export function adultsLessonOf(
  day: ClubDay,
  shown: ClubView,
  opened: OpenedStory | null,
  staff_mode = day.run.staff_mode,
): LessonScript {
  const { lesson } = contentOf(day, shown, staff_mode, seatClassesOf(day, shown));
  if (shown.view !== 'P2' && shown.view !== 'QA') return lesson;
  const book = bookOfView(day, shown);
  if (book.src === 'LIBRARY') {
    const shownBook = approvedStory(opened, day.config)?.pack ?? null;
    // The reason tells a story that was opened but isn't approved from one that wasn't opened at
    // all.
    const whyNot = opened ? BOOK_NOT_APPROVED_TEXT : BOOK_MISSING_TEXT;
    return withLibraryBook(lesson, shownBook, whyNot);
  }
  // The block's book may come from another lesson than the day's. Only its questions are taken
  // over; the rest stays with the view's own lesson.
  const { tiered_qa } = book.lesson ?? day.dayLesson;
  return { ...lesson, tiered_qa };
}

/** Each adult reads the lesson of a class that has children. */
function seatClassesOf(
  { config, run, records, classes }: ClubDay,
  { block, lessons }: ClubView,
): SeatClasses {
  if (!block) return {};
  const { blocks, staff_mode } = run;
  // The run's blocks and staff mode override those of the plan. The run may have no plan, and
  // spreading null adds nothing.
  const plan = { ...run.plan, blocks, staff_mode, blockTypes: config };
  const empty = levelsWithoutChildren(records);
  const withChildren = classes.filter(({ level }) => !isOneOf(empty, level));
  return seatClassesOfBlock(plan, block.instance_id, lessons, withChildren);
}
