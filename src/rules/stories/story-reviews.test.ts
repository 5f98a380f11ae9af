/*
 * Checks how decisions about stories are stored, read back and used to choose what the class sees.
 * Much of it feeds in maps that the types would not allow, since a club's data can come from
 * another device.
 */
import { expect, test } from 'vitest';
import { aStoryPack } from '../../testing/stories/stories.ts';
import type { StoryReviews } from '../model/story-review.ts';
import {
  approvedStories,
  StoryReviewError,
  setStoryReview,
  storyReviewFor,
  storyReviewStatus,
} from './story-reviews.ts';

const AT = '2026-03-07T09:00:00.000Z';
const pack = aStoryPack();
const { content_sha256 } = pack;

test('a decision holds for the content that was reviewed, and a new one replaces it whole', () => {
  const rejected = setStoryReview(undefined, pack, 'REJECTED', 'T2', AT, '  Too sad. ');
  const approved = setStoryReview(rejected, pack, 'APPROVED', null, '2026-03-08T09:00:00.000Z');
  expect(rejected).toEqual({
    'market-day': { status: 'REJECTED', by_seat: 'T2', at: AT, content_sha256, note: 'Too sad.' },
  });
  // The second decision came without a note. Its entry is built afresh, not merged into the old
  // one, so the reason for the rejection must not linger beside the approval.
  expect(approved['market-day']).not.toHaveProperty('note');
  expect(storyReviewStatus(pack, approved)).toBe('APPROVED');
  expect(storyReviewStatus({ ...pack, content_sha256: 'b'.repeat(64) }, approved)).toBe(
    'UNREVIEWED',
  );
});

test('a rejection needs a reason', () => {
  expect(() => setStoryReview({}, pack, 'REJECTED', 'T1', AT, '  ')).toThrow(StoryReviewError);
});

test('a rejection is later than the approval it replaces, also when that clock ran ahead', () => {
  const approved = setStoryReview({}, pack, 'APPROVED', 'T1', '2031-01-01T00:00:00.000Z');
  const rejected = setStoryReview(approved, pack, 'REJECTED', 'T2', AT, 'Too sad.');
  // AT lies years before the stored approval, so the new stamp becomes one millisecond after that
  // approval.
  expect(rejected['market-day']?.at).toBe('2031-01-01T00:00:00.001Z');
});

// The story id `constructor` is also a name that every plain object inherits, so `{}` passes only
// if the lookup asks for own keys.
test.each([
  [null],
  ['APPROVED'],
  [[{ status: 'APPROVED', content_sha256 }]],
  [{}],
  [{ constructor: null }],
  [{ constructor: { status: 'FINE', content_sha256 } }],
])('%j from another device approves nothing, and can be decided over', received => {
  const odd = aStoryPack({ story_id: 'constructor' });
  const reviews = received as unknown as StoryReviews;
  expect(storyReviewStatus(odd, reviews)).toBe('UNREVIEWED');
  // A string or an array must not be spread into the new map, or its indexes would turn up as
  // keys.
  expect(Object.keys(setStoryReview(reviews, odd, 'APPROVED', 'T1', AT))).toEqual(['constructor']);
});

test('a rejection with damaged details stays a rejection', () => {
  const entry = { status: 'REJECTED', content_sha256, by_seat: 'T9', at: 5, note: {} };
  // Status and content hash are enough to keep a decision; the unknown seat becomes null, the
  // numeric time an empty text, and the note is dropped.
  expect(storyReviewFor(pack, { 'market-day': entry } as unknown as StoryReviews)).toEqual({
    status: 'REJECTED',
    content_sha256,
    by_seat: null,
    at: '',
  });
});

test('the class gets approved stories only, the easiest first', () => {
  const packs = [
    aStoryPack({ story_id: 'ant', title: 'Ant', reading_level: 2 }),
    aStoryPack({ story_id: 'yam', title: 'Yam' }),
    aStoryPack({ story_id: 'bus', title: 'bus' }),
  ];
  const reviews = packs.reduce<StoryReviews>(
    (all, one) => setStoryReview(all, one, 'APPROVED', 'T1', AT),
    {},
  );
  // `pack` has no entry in `reviews` and must be missing from the shelf. That `bus` precedes `Yam`
  // shows that capitals don't count, and `Ant` comes last for its level.
  const shelf = approvedStories([pack, ...packs], reviews);
  expect(shelf.map(({ title }) => title)).toEqual(['bus', 'Yam', 'Ant']);
});
