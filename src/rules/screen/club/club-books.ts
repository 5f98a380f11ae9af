import { questionCardChips } from '../../club/classes/band-rows.ts';
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import { typedBlockScreen } from '../../course/plan/block-types/typed-block-screen.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { LessonStory } from '../../course/story/library-stories.ts';
import {
  libraryStoryQuestions,
  libraryStoryToLessonStory,
  PICTURE_BOOK_LABEL,
  withoutGlosses,
} from '../../course/story/library-stories.ts';
import {
  type QuestionDeck,
  questionCardDeck,
  storyLessonOfPlan,
} from '../../course/story/story-questions.ts';
import {
  libraryStoryId,
  storyBlockBefore,
  storyBlockBook,
} from '../../course/story/story-sequence.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { type OpenedStory, storyImageUrl } from '../../stories/story-entry.ts';
import { storyReviewStatus } from '../../stories/story-reviews.ts';
import { type ClubDay, type ClubView, lessonsOfBlock } from './club-day.ts';
import type { StageSlot } from './stage-slot.ts';

/** The library story that a view shows or asks about. */
export function wantedStoryId(day: ClubDay, shown: ClubView): string | null {
  const block = shown.view === 'QA' ? storyBlockOf(day, shown) : shown.block;
  if (!block) return null;
  const typed = typedBlockScreen(day.config, block);
  if (typed?.kind === 'BOOK') return typed.book.src === 'LIBRARY' ? typed.book.story_id : null;
  return libraryStoryId(block);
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
  const chips = questionCardChips(day.records.teams);
  const { qa } = shown.content;
  if (wantedStoryId(day, shown) === null)
    return questionCardDeck(storyLessonOf(day, shown), qa, chips);
  if (!book) return { story_title: PICTURE_BOOK_LABEL, cover: null, cards: [] };
  return libraryStoryQuestions(lessonStoryOf(book), book.pack, qa, chips);
}

function lessonStoryOf(book: OpenedStory): LessonStory {
  return libraryStoryToLessonStory(book.pack, name => storyImageUrl(book, name));
}

/** The block whose story the questions are about. */
function storyBlockOf({ run }: ClubDay, { block, isInPlace }: ClubView): PlanBlock | null {
  return isInPlace ? block : storyBlockBefore(run.blocks, block?.instance_id);
}

function storyLessonOf(day: ClubDay, shown: ClubView): LessonScript {
  const { weekLesson, pack, run } = day;
  const block = storyBlockOf(day, shown);
  // Without blocks the book is that of the whole class, which need not be the week's lesson.
  const told = lessonsOfBlock(day, block).WHOLE ?? weekLesson;
  if (!block) return storyLessonOfPlan(told, run.blocks, pack.lessons);
  const book = storyBlockBook(block);
  const named = book.src === 'LESSON' ? book.lesson : undefined;
  return pack.lessons.find(({ lesson_id }) => lesson_id === named) ?? told;
}
