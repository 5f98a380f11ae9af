/*
 * Narrows the stories down to those an adult asks for, in shelf order, and cuts such a list into
 * numbered pages. Review status is worked out from the reviews on each call, not stored with the
 * story, so the filter and the counts agree when given the same reviews.
 */
import { clamp } from '../../base/clamp.ts';
import { searchKey } from '../../base/search-key.ts';
import type { StoryReviews } from '../model/story-review.ts';
import {
  compareStories,
  SOURCE_PLATFORMS,
  type SourcePlatform,
  type StoryLevel,
  type StoryPack,
} from './pack/story-pack.ts';
import { type ReviewStatus, storyReviewStatus } from './story-reviews.ts';

/** Null lets every story through. */
export interface StoryFilter {
  readonly query: string;
  readonly level: StoryLevel | null;
  readonly source: SourcePlatform | null;
  readonly status: ReviewStatus | null;
}

export const DEFAULT_STORY_FILTER: StoryFilter = Object.freeze({
  query: '',
  level: null,
  source: null,
  status: null,
});

export interface ShelfPage<Item> {
  readonly items: readonly Item[];
  readonly page: number;
  readonly pages: number;
  readonly total: number;
  /** Places in the whole list, from 1; both 0 when it is empty. */
  readonly first: number;
  readonly last: number;
}

const SHELF_PAGE_SIZE = 24;

export function filterStories(
  packs: readonly StoryPack[],
  reviews: StoryReviews | undefined,
  { query, level, source, status }: StoryFilter,
): StoryPack[] {
  // `match` gives null for a blank query; the empty list then lets every story through.
  const words = searchKey(query).match(/\S+/g) ?? [];
  const passes = (pack: StoryPack) =>
    (level === null || pack.reading_level === level) &&
    (source === null || pack.source_platform === source) &&
    (status === null || storyReviewStatus(pack, reviews) === status) &&
    (words.length === 0 || holdsAll(pack, words));
  // `filter` makes a new array, so sorting leaves the caller's list as it was.
  return packs.filter(passes).sort(compareStories);
}

function holdsAll({ title, authors, illustrators }: StoryPack, words: readonly string[]): boolean {
  // Words may match in different fields and inside longer words: `okr` finds okra.
  const text = searchKey([title, ...authors, ...illustrators].join(' '));
  return words.every(word => text.includes(word));
}

export function reviewCounts(
  packs: readonly StoryPack[],
  reviews: StoryReviews | undefined,
): Record<'total' | ReviewStatus, number> {
  const counts = { total: packs.length, UNREVIEWED: 0, APPROVED: 0, REJECTED: 0 };
  for (const pack of packs) counts[storyReviewStatus(pack, reviews)] += 1;
  return counts;
}

export function sourcesPresent(packs: readonly StoryPack[]): SourcePlatform[] {
  // The result follows the order of SOURCE_PLATFORMS, without duplicates, whatever the order of
  // the stories.
  return SOURCE_PLATFORMS.filter(source => packs.some(pack => pack.source_platform === source));
}

export function pageOf<Item>(
  all: readonly Item[],
  wanted: number,
  size = SHELF_PAGE_SIZE,
): ShelfPage<Item> {
  // An empty list still has one page, which keeps the range for `clamp` valid.
  const pages = Math.max(1, Math.ceil(all.length / size));
  // A number that is not finite leads to page 1, others to the nearest existing page: of 25
  // stories, page 7 becomes 2, `before` is 24, and both `first` and `last` are 25.
  const page = clamp(Number.isFinite(wanted) ? Math.floor(wanted) : 1, 1, pages);
  const before = (page - 1) * size;
  const items = all.slice(before, before + size);
  const first = items.length === 0 ? 0 : before + 1;
  return { items, page, pages, total: all.length, first, last: before + items.length };
}
