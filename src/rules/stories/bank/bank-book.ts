import { compareCodeUnits } from '../../../base/compare.ts';
import type { Stamps } from '../../../base/stamps.ts';
import { COLOUR_BANDS, type ColourBand } from '../../model/club-constants.ts';
import { compareStories, type StoryLevel, type StoryPack } from '../pack/story-pack.ts';

/** One title of paper book that the club lends to children (table `bankBooks`). */
export interface BankBook extends Stamps {
  book_id: string;
  cohort_id: string;
  title: string;
  level_color: ColourBand;
  copies: number;
  /** The story pack that the book was printed from; null for a book added by hand. */
  story_id: string | null;
  /** Kept for its loans, no longer lent. */
  retired: boolean;
  created_at: string;
}

export const BOOK_COLOURS: Readonly<Record<ColourBand, string>> = Object.freeze({
  RED: 'Red',
  YELLOW: 'Yellow',
  GREEN: 'Green',
  BLUE: 'Blue',
  PURPLE: 'Purple',
});

export function colourOfLevel(level: StoryLevel): ColourBand {
  return COLOUR_BANDS[level - 1]!;
}

const byTitle = new Intl.Collator('en');

/** The easiest first, and retired books last. */
export function sortBankBooks(books: readonly BankBook[]): BankBook[] {
  return [...books].sort(
    (a, b) =>
      Number(a.retired) - Number(b.retired) ||
      COLOUR_BANDS.indexOf(a.level_color) - COLOUR_BANDS.indexOf(b.level_color) ||
      byTitle.compare(a.title, b.title) ||
      compareCodeUnits(a.book_id, b.book_id),
  );
}

/** A retired book still stands for its story: it is put back, not added again. */
export function storiesNotInBank(
  stories: readonly StoryPack[],
  books: readonly BankBook[],
): StoryPack[] {
  const inBank = new Set(books.map(book => book.story_id));
  return stories.filter(story => !inBank.has(story.story_id)).sort(compareStories);
}
