import { type LessonScript, screenOf } from '../../course/lesson/lesson-script.ts';
import { sameLessonForEveryClass } from '../../course/plan/block-types/block-type-effects.ts';
import {
  type PlanClass,
  rowKeysOfBlock,
  setWhoLeads,
  type WhoLeads,
  whoFor,
} from '../../course/plan/classes/plan-classes.ts';
import type { ClassTimelineRow } from '../../course/plan/classes/timeline-rows.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import { sameLessonRef } from '../../course/plan/lessons/block-lessons.ts';
import {
  everySlot,
  firstLessonTrack,
  type LessonsBySlot,
  withChosenLesson,
  withoutEmptyLevels,
} from '../../course/plan/lessons/lessons-by-slot.ts';
import { doneKeyOfRow, isBlockDoneForClass } from '../../course/run/finished-blocks.ts';
import { libraryStoryLine } from '../../course/story/library-lines.ts';
import {
  isStoryBlock,
  libraryStoryId,
  storyBlockBefore,
  storyBlockBook,
} from '../../course/story/story-sequence.ts';
import type { StoryPack } from '../../stories/pack/story-pack.ts';
import { storyReviewStatus } from '../../stories/story-reviews.ts';
import type { PlanDay } from './plan-day.ts';

/* What one row of a class's plan says. */

const BOOK_NOT_HERE = 'A book from the Stories library that is not on this device';

/** Undefined while the device's books are being read; null for a book that it doesn't have. */
export type BookLookup = (storyId: string) => StoryPack | null | undefined;

export function blockOfRow(plan: LessonPlan, row: ClassTimelineRow): PlanBlock | undefined {
  return row.block_index === null ? undefined : plan.blocks[row.block_index];
}

export function isRowDone(
  { session }: PlanDay,
  plan: LessonPlan,
  row: ClassTimelineRow,
  cls: PlanClass,
): boolean {
  const { id, track } = doneKeyOfRow(plan.blocks, row, cls.key);
  return session !== null && isBlockDoneForClass(session, id, track, cls.level);
}

/** Whether story questions follow a picture book, and not other questions. */
export function isAfterPictureBook(
  { config }: PlanDay,
  plan: LessonPlan,
  rows: readonly ClassTimelineRow[],
  row: ClassTimelineRow,
): boolean {
  const isAsking = (block?: PlanBlock) => block?.block_type === 'tiered_qa';
  if (!isAsking(blockOfRow(plan, row))) return false;
  const before = rows
    .slice(0, rows.indexOf(row))
    .map(each => blockOfRow(plan, each))
    .findLast(block => block && (isAsking(block) || isStoryBlock(config, block)));
  return before !== undefined && !isAsking(before);
}

/** The line under a row's title. */
export function rowSubLine(
  day: PlanDay,
  plan: LessonPlan,
  row: ClassTimelineRow,
  bookOf: BookLookup,
): string {
  const block = blockOfRow(plan, row);
  if (!block) return row.where;
  if (block.block_type === 'tiered_qa') return questionsLine(day, plan, row, block, bookOf);
  const storyId = libraryStoryId(block, day.config);
  if (!storyId) return row.what;
  const book = bookOf(storyId);
  if (book === undefined) return '';
  if (!book) return BOOK_NOT_HERE;
  return storyReviewStatus(book, day.config.story_reviews) === 'APPROVED'
    ? libraryStoryLine(book.title, book.pages.length)
    : `“${book.title}” is not approved for class: the big screen leaves it out`;
}

/** Whether the row reads a book of the library or asks about one. Its lesson then says nothing of it. */
export function isOfLibraryBook(
  { config }: PlanDay,
  plan: LessonPlan,
  row: ClassTimelineRow,
): boolean {
  const block = blockOfRow(plan, row);
  const isAsking = block?.block_type === 'tiered_qa';
  const told = isAsking ? storyBlockBefore(plan.blocks, block.instance_id, config) : block;
  return !!told && libraryStoryId(told, config) !== null;
}

/** Whether the whole club hears the story that is next, and no other that somebody picked. */
export function tellsNextStory(
  { nextStory }: PlanDay,
  block: PlanBlock,
  row: ClassTimelineRow,
): boolean {
  const book = storyBlockBook(block);
  const isOwn = block.block_type === 'storytelling' && book.src === 'LESSON' && !book.lesson;
  return isOwn && row.whole && nextStory !== null && sameLessonRef(row.lesson, nextStory.lesson);
}

/** The lessons behind a row: its own where the plan chose one, else the day's. */
export function rowLessons(day: PlanDay, block: PlanBlock, row: ClassTimelineRow): LessonsBySlot {
  if (block.block_type === 'silent_signal') {
    const lessons = withoutEmptyLevels(day.lessons, day.options.empty);
    const warmUp = lessons[firstLessonTrack(lessons)];
    if (warmUp) return everySlot(warmUp);
  }
  const usual = day.lessons;
  // Groups that stay together have one lesson, which no row can pick.
  return row.lesson_set && row.lesson !== undefined
    ? withChosenLesson(usual, block, scriptOfRow(day, row))
    : sameLessonForEveryClass(day.config, block, usual);
}

/** For both halves of a group split, where they are one row. */
export function chooseLead(
  plan: LessonPlan,
  cls: PlanClass,
  row: ClassTimelineRow,
  who: WhoLeads,
): LessonPlan {
  const block = blockOfRow(plan, row);
  const keys = block && !row.half ? rowKeysOfBlock(block, cls.level) : [row.key];
  return keys.reduce((changed, key) => withLead(changed, cls, { ...row, key }, who), plan);
}

/** The usual lead is not stored, so that the row follows a later change of the adults. */
function withLead(
  plan: LessonPlan,
  { key, level }: PlanClass,
  row: ClassTimelineRow,
  who: WhoLeads,
): LessonPlan {
  if (!row.class_block && who === row.default_who) {
    const cleared = setWhoLeads(plan, key, row.key, null, level);
    // A template may name a lead for the whole level, which would take over.
    if ((whoFor(cleared.who, row.key, key, level) ?? who) === who) return cleared;
  }
  return setWhoLeads(plan, key, row.key, who, level);
}

function questionsLine(
  day: PlanDay,
  plan: LessonPlan,
  row: ClassTimelineRow,
  block: PlanBlock,
  bookOf: BookLookup,
): string {
  const before = storyBlockBefore(plan.blocks, block.instance_id, day.config);
  const book = storyBlockBook(before, day.config);
  if (book.src === 'LIBRARY') {
    const found = bookOf(book.story_id);
    if (found === undefined) return '';
    return found ? `From “${found.title}”` : BOOK_NOT_HERE;
  }
  if (book.lesson) {
    const named = day.options.lessonOf(row.lesson?.pack ?? day.season.pack, book.lesson);
    return `From “${named?.tiered_qa.story_title ?? book.lesson}”`;
  }
  const lesson = scriptOfRow(day, row);
  const title = lesson && screenOf(lesson, 'P2')?.big_screen_ui.story?.title;
  return title ? `From “${title}”` : row.what;
}

function scriptOfRow(day: PlanDay, { lesson }: ClassTimelineRow): LessonScript | null {
  return (lesson && day.options.lessonOf(lesson.pack, lesson.lesson)) ?? null;
}
