/*
 * Takes a book's level from a set sentence in its credits, or else estimates it from the words per
 * page.
 */
import { STORY_LEVELS, type StoryLevel, type StoryPack } from '../pack/story-pack.ts';

export type BookLevel = Required<Pick<StoryPack, 'reading_level' | 'level_source'>>;

/** Of levels 1 to 4; more is level 5. */
const MOST_WORDS_PER_PAGE = [8, 20, 40, 70];

export function estimateLevel(wordsPerPage: number): StoryLevel {
  // The limits are inclusive: 20 words give index 1, so level 2. Above 70 the index is -1, which
  // finds no level and falls back to 5.
  return STORY_LEVELS[MOST_WORDS_PER_PAGE.findIndex(most => wordsPerPage <= most)] ?? 5;
}

export function readingLevelOf(creditText: string, wordsPerPage: number): BookLevel {
  const stated = /\bThis is a Level ([1-5]) book\b/i.exec(creditText)?.[1];
  return stated
    ? { reading_level: Number(stated) as StoryLevel, level_source: 'PUBLISHER' }
    : { reading_level: estimateLevel(wordsPerPage), level_source: 'ESTIMATED' };
}
