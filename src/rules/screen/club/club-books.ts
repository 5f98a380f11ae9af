/*
 * Finds the book that a view is about and turns it into a slot for the stage or a deck of question
 * cards. A book comes from a lesson or from the library. For the library the id goes out first,
 * and the opened story comes back as an argument, null until it is there. Neither the slot nor the
 * deck checks approval, so a caller has to put the story through approvedStory before.
 */
import { type BlockBook, bookOfBlock } from '../../club/classes/session-blocks.ts';
import { PICTURE_BOOK_LABEL } from '../../course/story/class-title.ts';
import type { LessonStory } from '../../course/story/library-stories.ts';
import {
  libraryStoryQuestions,
  libraryStoryToLessonStory,
  withoutGlosses,
} from '../../course/story/library-stories.ts';
import { type QuestionDeck, questionCardDeck } from '../../course/story/story-questions.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { type OpenedStory, storyImageUrl } from '../../stories/story-entry.ts';
import { storyReviewStatus } from '../../stories/story-reviews.ts';
import { askedGroups, type ClubDay, type ClubView } from './club-day.ts';
import type { StageSlot } from './stage-slot.ts';

/** The library story that a view shows or asks about. */
export function wantedStoryId(day: ClubDay, shown: ClubView): string | null {
  const book = bookOfView(day, shown);
  // Null for a book of a lesson, which needs no opening.
  return book.src === 'LIBRARY' ? book.story_id : null;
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
  // Only an explicit false hides the glosses; a block without the setting keeps them.
  const hidesIgbo = view === 'P2' && block?.content?.igbo_gloss === false;
  return { kind: 'STORY', story: hidesIgbo ? withoutGlosses(story) : story };
}

export function questionDeckOf(
  day: ClubDay,
  shown: ClubView,
  book: OpenedStory | null,
): QuestionDeck {
  const chips = askedGroups(day);
  const { qa } = shown.content;
  const asked = bookOfView(day, shown);
  // Where the block's book has no lesson, the day's lesson is asked about, the same fallback as in
  // adultsLessonOf, so that screen and adults agree.
  if (asked.src === 'LESSON') return questionCardDeck(asked.lesson ?? day.dayLesson, qa, chips);
  // Without a book the deck has a general title and no cards, so nothing of the story shows.
  if (!book) return { story_title: PICTURE_BOOK_LABEL, cover: null, cards: [] };
  return libraryStoryQuestions(lessonStoryOf(book), book.pack, qa, chips);
}

function lessonStoryOf(book: OpenedStory): LessonStory {
  return libraryStoryToLessonStory(book.pack, name => storyImageUrl(book, name));
}
