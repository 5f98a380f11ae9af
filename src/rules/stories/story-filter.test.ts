/*
 * Checks the shelf's search, counts, sources and paging on two stories that differ in level,
 * source and review status, so that each filter can single one out.
 */
import { expect, test } from 'vitest';
import { aStoryPack } from '../../testing/stories/stories.ts';
import {
  DEFAULT_STORY_FILTER,
  filterStories,
  pageOf,
  reviewCounts,
  type StoryFilter,
  sourcesPresent,
} from './story-filter.ts';
import { setStoryReview } from './story-reviews.ts';

const okra = aStoryPack({ story_id: 'okra', title: 'Grace and the okra', reading_level: 2 });
const yam = aStoryPack({
  story_id: 'yam',
  title: 'Yam',
  authors: ['Ọkụ'],
  source_platform: 'BLOOM',
});
const reviews = setStoryReview({}, okra, 'APPROVED', 'T1', '2026-03-07T09:00:00.000Z');

// Each row changes a few fields of the default filter. The query `oku emeka` has to match across
// fields: `oku` is yam's author without its marks, and `emeka`, being in neither title nor author,
// must come from the illustrators.
test.each<[Partial<StoryFilter>, string[]]>([
  [{ query: '  ' }, ['yam', 'okra']],
  [{ query: 'Gráce  OKR' }, ['okra']],
  [{ query: 'Grace peanut' }, []],
  [{ query: 'oku emeka' }, ['yam']],
  [{ level: 2 }, ['okra']],
  [{ source: 'BLOOM' }, ['yam']],
  [{ status: 'UNREVIEWED' }, ['yam']],
  [{ status: 'APPROVED', level: 1 }, []],
])('the filter %j', (filter, ids) => {
  const found = filterStories([okra, yam], reviews, { ...DEFAULT_STORY_FILTER, ...filter });
  expect(found.map(pack => pack.story_id)).toEqual(ids);
});

test('the shelf knows its counts and its sources', () => {
  expect(reviewCounts([okra, yam], reviews)).toEqual({
    total: 2,
    UNREVIEWED: 1,
    APPROVED: 1,
    REJECTED: 0,
  });
  expect(sourcesPresent([okra, yam])).toEqual(['BLOOM', 'CUSTOM']);
});

// With 24 stories to a page, the 25th stands alone on page 2, at index 24 but place 25.
test.each([
  [25, 2, { page: 2, pages: 2, first: 25, last: 25, items: [24] }],
  [25, 7, { page: 2 }],
  [25, 0, { page: 1, first: 1, last: 24 }],
  [25, Number.NaN, { page: 1 }],
  [0, 1, { page: 1, pages: 1, first: 0, last: 0, total: 0 }],
])('of %i stories, page %d', (count, page, shown) => {
  expect(pageOf([...Array(count).keys()], page)).toMatchObject(shown);
});
