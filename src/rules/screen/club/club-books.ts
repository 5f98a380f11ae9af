import { withoutEmptyShapes, withoutTableUse } from '../../club/classes/one-table.ts';
import { notesBesideOneClass } from '../../club/classes/part-of-one-class.ts';
import { type BlockBook, bookOfBlock } from '../../club/classes/session-blocks.ts';
import { isClubShow } from '../../club/classes/show-families.ts';
import {
  haveOwnBooks,
  withoutOwnBooks,
  withoutStorytellers,
} from '../../club/classes/storytellers.ts';
import { levelsOfOneChild, levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import {
  type LessonScript,
  type ScriptAdult,
  screenOf,
} from '../../course/lesson/lesson-script.ts';
import { isShowDay, isStorytellersWeek } from '../../course/lesson/lesson-stages.ts';
import { lessonWithUsualGame } from '../../course/plan/lessons/applied-game.ts';
import { twoAdultLesson } from '../../course/plan/lessons/applied-lesson.ts';
import type { AppliedBlock } from '../../course/plan/lessons/setting-effects.ts';
import { NO_A3_MARKER } from '../../course/plan/staff-note-texts.ts';
import { oneAdultLesson } from '../../course/run/one-adult.ts';
import { ADULT_SEATS } from '../../course/run/script-adults.ts';
import { withLibraryBook } from '../../course/story/library-lesson.ts';
import type { LessonStory } from '../../course/story/library-stories.ts';
import {
  BOOK_MISSING_TEXT,
  BOOK_NOT_APPROVED_TEXT,
  libraryStoryQuestions,
  libraryStoryToLessonStory,
  PICTURE_BOOK_LABEL,
  withoutGlosses,
} from '../../course/story/library-stories.ts';
import { type QuestionDeck, questionCardDeck } from '../../course/story/story-questions.ts';
import { fieldBook, isStoryBlock } from '../../course/story/story-sequence.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { type OpenedStory, storyImageUrl } from '../../stories/story-entry.ts';
import { storyReviewStatus } from '../../stories/story-reviews.ts';
import { othersDuringShow, taskBesideShow } from './beside-show.ts';
import {
  askedInView,
  blockOfStop,
  type ClubDay,
  type ClubView,
  levelsNotInView,
} from './club-day.ts';
import { withoutIdleClasses, withoutMentors } from './idle-classes.ts';
import { withLittleOnes } from './little-ones.ts';
import { withOtherLessons } from './other-lessons.ts';
import type { StageSlot } from './stage-slot.ts';
import { withTasks } from './view-tasks.ts';

/** The library story that a view shows or asks about, or that the adults are told of. */
export function wantedStoryId(day: ClubDay, shown: ClubView): string | null {
  const book = bookOfView(day, shown);
  if (book.src === 'LIBRARY') return book.story_id;
  return (shown.block && fieldBook(day.config, shown.block)?.story_id) ?? null;
}

export function bookOfView(day: ClubDay, { block }: Pick<ClubView, 'block'>): BlockBook {
  return bookOfBlock(day.taught, day.run.blocks, block);
}

/** A plan may name any story: only one that the club has approved, as it is now, is projected. */
export function approvedStory(
  opened: OpenedStory | null,
  { story_reviews }: ClubConfig,
): OpenedStory | null {
  return opened && storyReviewStatus(opened.pack, story_reviews) === 'APPROVED' ? opened : null;
}

/** A library book; a quiet card while it opens, and when it is missing or not approved. */
export function librarySlotOf({ view, block }: ClubView, book: OpenedStory | null): StageSlot {
  if (!book) return { kind: 'CARD', card: { title: PICTURE_BOOK_LABEL, lines: [] }, quiet: true };
  const story = lessonStoryOf(book);
  const hidesIgbo = view === 'P2' && block?.content?.igbo_gloss === false;
  return { kind: 'STORY', story: hidesIgbo ? withoutGlosses(story) : story };
}

export function questionDeckOf(
  day: ClubDay,
  shown: ClubView,
  book: OpenedStory | null,
): QuestionDeck {
  const chips = askedInView(day, shown);
  const { qa } = shown.content;
  const asked = bookOfView(day, shown);
  if (asked.src === 'LESSON') return questionCardDeck(asked.lesson ?? day.dayLesson, qa, chips);
  if (!book) return { story_title: PICTURE_BOOK_LABEL, cover: null, cards: [] };
  return libraryStoryQuestions(lessonStoryOf(book), book.pack, qa, chips);
}

/** The view's lesson as the adults need it: their words are about the book that the class sees. */
export function adultsLessonOf(
  day: ClubDay,
  shown: ClubView,
  opened: OpenedStory | null,
  content = shown.content,
): LessonScript {
  const lesson = lessonOfBook(day, shown, opened, content);
  const shared = day.isAlone
    ? oneAdultLesson(lesson, {
        empty: levelsWithoutChildren(shown.children),
        noted: shown.block,
        ofOne: levelsOfOneChild(shown.children, day.session),
        duringShow: othersDuringShow(day, shown),
      })
    : lesson;
  return withLittleOnes(day, shown, shared);
}

function lessonOfBook(
  day: ClubDay,
  shown: ClubView,
  opened: OpenedStory | null,
  content: AppliedBlock,
): LessonScript {
  const given = withStorytellers(day, shown, content.lesson);
  if (shown.view !== 'P2' && shown.view !== 'QA') {
    const lesson = withoutFamilies(day, shown, given);
    if (shown.oneClass && shown.view === 'P6') return forOneClass(day, shown, lesson);
    const told = withoutMentors(day, shown, withTaskBesideShow(day, shown, lesson));
    return withoutIdleClasses(day, shown, withOtherLessons(day, shown, told));
  }
  const told = withToldBook(day, shown, opened, given);
  if (shown.oneClass) return forOneClass(day, shown, told);
  const others = levelsNotInView(shown);
  return withTasks(told, shown.view, task => withoutTableUse(task, others));
}

function withToldBook(
  day: ClubDay,
  shown: ClubView,
  opened: OpenedStory | null,
  lesson: LessonScript,
): LessonScript {
  const book = bookOfView(day, shown);
  if (book.src === 'LIBRARY') {
    const shownBook = approvedStory(opened, day.config)?.pack ?? null;
    const whyNot = opened ? BOOK_NOT_APPROVED_TEXT : BOOK_MISSING_TEXT;
    return withLibraryBook(lesson, shownBook, whyNot);
  }
  const { tiered_qa } = book.lesson ?? day.dayLesson;
  return { ...lesson, tiered_qa };
}

/**
 * The show's game can come again: on a day without new lessons, or for a class that is behind. Nobody has invited the
 * families then.
 */
function withoutFamilies(
  { taught }: ClubDay,
  { view, block, lessons, atScreen }: ClubView,
  lesson: LessonScript,
): LessonScript {
  const isOfShow = view === 'P6' && isShowDay(lessons.WHOLE?.lesson_id);
  if (!isOfShow || block?.staff_notes || isClubShow(taught.lessons, taught.classes)) return lesson;
  const usual = lessonWithUsualGame(lesson, atScreen.season.lessons);
  return screenOf(lesson, view)?.teacher_actions.A3 === '' ? twoAdultLesson(usual) : usual;
}

/** The adults read nothing about the classes that do something else meanwhile. */
function forOneClass(
  { run, records }: ClubDay,
  shown: ClubView,
  lesson: LessonScript,
): LessonScript {
  const others = levelsNotInView(shown);
  const beside = notesBesideOneClass(shown.block, records, run.staff_mode);
  return withTasks(
    lesson,
    shown.view,
    (task, adult) => beside[ADULT_SEATS[adult]] ?? withoutEmptyShapes(task, others),
  );
}

/** They have their turn after the picture book of their lesson. Its warm-up can come with another book. */
function withStorytellers(day: ClubDay, shown: ClubView, lesson: LessonScript): LessonScript {
  if (shown.view === 'P1' && !hasStorytellers(day)) return withoutStorytellers(lesson);
  return hasAuthors(day, shown) ? lesson : withoutOwnBooks(lesson);
}

function hasStorytellers(day: ClubDay): boolean {
  return day.run.stops.some(stop => {
    const block = blockOfStop(day.run, stop);
    if (stop.view !== 'P2' && !(block && isStoryBlock(day.config, block))) return false;
    const book = bookOfView(day, { block });
    return book.src === 'LESSON' && isStorytellersWeek(book.lesson?.lesson_id);
  });
}

function hasAuthors({ taught }: ClubDay, shown: ClubView): boolean {
  return !levelsNotInView(shown).includes('ADV') && haveOwnBooks(taught.lessons.ADV?.lesson_id);
}

/** A class that has no show to watch while it waits for its own has a task. */
function withTaskBesideShow(day: ClubDay, shown: ClubView, lesson: LessonScript): LessonScript {
  const waiting = taskBesideShow(day, shown);
  if (!waiting) return lesson;
  const { level, task, things, forChildren } = waiting;
  const taskOf = (text: string, adult: ScriptAdult) => {
    const [, ...takenOver] = text.split(NO_A3_MARKER);
    return adult === 'A2' ? [task, ...takenOver].join(NO_A3_MARKER) : text;
  };
  return withTasks(lesson, shown.view, taskOf, { [level]: forChildren }, things);
}

function lessonStoryOf(book: OpenedStory): LessonStory {
  return libraryStoryToLessonStory(book.pack, name => storyImageUrl(book, name));
}
