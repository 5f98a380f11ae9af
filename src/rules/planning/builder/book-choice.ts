import { MAIN_FIELD } from '../../course/plan/block-types/block-type-record.ts';
import { blockTypeOf } from '../../course/plan/block-types/block-types.ts';
import type { ClassTimelineRow } from '../../course/plan/classes/timeline-rows.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import { type LessonRef, sameLessonRef } from '../../course/plan/lessons/block-lessons.ts';
import { setBlockValue, setStoryBook } from '../../course/plan/plan-edits.ts';
import { setBlockLesson } from '../../course/plan/plan-lesson-edits.ts';
import { isSharedStory, tellStory } from '../../course/plan/shared-stories.ts';
import { storyBlockBook } from '../../course/story/story-sequence.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { lessonsKeyOf } from './lesson-choices.ts';
import type { PlanDay } from './plan-day.ts';

/** A book of the library, the story of a lesson, or none of its own. */
export type PickedBook =
  | { readonly src: 'LIBRARY'; readonly story_id: string }
  | { readonly src: 'LESSON'; readonly lesson: LessonRef }
  | null;

/** A block whose book is being chosen. */
export interface BookRequest {
  /** An id and not an index: another window may move the block while the picker is open. */
  readonly instance_id: string;
  /** `LESSON`: a picture-book block. `FOLLOW`: the book field of a type that the club made. */
  readonly mode: 'LESSON' | 'FOLLOW';
  readonly picked: PickedBook;
}

/** The book of a picture-book row. */
export function chosenBook(
  block: PlanBlock,
  row: Pick<ClassTimelineRow, 'lesson'>,
  seasonPack: ThemePackId,
): PickedBook {
  const book = storyBlockBook(block);
  if (book.src === 'LIBRARY') return book;
  const pack = row.lesson?.pack ?? seasonPack;
  const lesson = book.lesson ? { pack, lesson: book.lesson } : row.lesson;
  return lesson ? { src: 'LESSON', lesson } : null;
}

export function withPickedBook(
  plan: LessonPlan,
  { instance_id, mode }: BookRequest,
  book: PickedBook,
  classKey: string,
  { config, classes, nextStory }: Pick<PlanDay, 'config' | 'classes' | 'nextStory'>,
): LessonPlan {
  const index = plan.blocks.findIndex(block => block.instance_id === instance_id);
  const block = plan.blocks[index];
  if (!block) return plan;
  if (mode === 'FOLLOW') {
    const value = book?.src === 'LIBRARY' ? book : undefined;
    return setBlockValue(plan, index, MAIN_FIELD, value, blockTypeOf(config, block));
  }
  if (book?.src === 'LIBRARY') return setStoryBook(plan, index, book);
  const withLessonStory = setStoryBook(plan, index, { src: 'LESSON' });
  if (!book) return withLessonStory;
  if (isSharedStory(config, block)) {
    // The next story in turn isn't picked: it follows what is told before that day.
    const isNext = sameLessonRef(book.lesson, nextStory?.lesson);
    const story = isNext ? { ...book.lesson, suggested: true as const } : book.lesson;
    return tellStory(withLessonStory, block, classes, story, config);
  }
  const key = lessonsKeyOf(block, classKey);
  return key ? setBlockLesson(withLessonStory, key, book.lesson) : withLessonStory;
}
