import { isFields, isOneOf, isText } from '../../base/fields.ts';
import { nextStamp } from '../../base/stamps.ts';
import type { Seat } from '../model/club-constants.ts';
import { isSeat } from '../model/seats.ts';
import {
  STORY_DECISIONS,
  type StoryDecision,
  type StoryReview,
  type StoryReviews,
} from '../model/story-review.ts';
import { compareStories, type StoryPack } from './pack/story-pack.ts';

export type ReviewStatus = StoryDecision | 'UNREVIEWED';

export const REVIEW_STATUS_LABELS: Readonly<Record<ReviewStatus, string>> = {
  UNREVIEWED: 'Not reviewed',
  APPROVED: 'Approved',
  REJECTED: 'Rejected',
};

/** Its message is for the reviewer, as it stands. */
export class StoryReviewError extends Error {
  override readonly name = 'StoryReviewError';
}

/** What a decision is about. */
export type ReviewedStory = Pick<StoryPack, 'story_id' | 'content_sha256' | 'text_sha256'>;

/** The decision on this very content, or on another device's copy; any change makes an earlier one lapse. */
export function storyReviewFor(
  pack: ReviewedStory,
  reviews: StoryReviews | undefined,
): StoryReview | null {
  const review = storedReview(reviews, pack.story_id);
  if (!review) return null;
  const { content_sha256, text_sha256 } = review;
  const isCopy = text_sha256 !== undefined && text_sha256 === pack.text_sha256;
  return isCopy || content_sha256 === pack.content_sha256 ? review : null;
}

export function storyReviewStatus(
  pack: ReviewedStory,
  reviews: StoryReviews | undefined,
): ReviewStatus {
  return storyReviewFor(pack, reviews)?.status ?? 'UNREVIEWED';
}

export function setStoryReview(
  reviews: StoryReviews | undefined,
  pack: ReviewedStory,
  status: StoryDecision,
  seat: Seat | null,
  at: string,
  note = '',
): StoryReviews {
  const reason = note.normalize('NFC').trim();
  if (status === 'REJECTED' && reason === '') {
    throw new StoryReviewError('Write one sentence about why this story is rejected.');
  }
  const review: StoryReview = {
    status,
    by_seat: seat,
    // The later decision wins a merge, so an approval from a clock that ran ahead would come back.
    at: nextStamp(at, storedReview(reviews, pack.story_id)?.at),
    content_sha256: pack.content_sha256,
    ...(pack.text_sha256 && { text_sha256: pack.text_sha256 }),
    ...(reason !== '' && { note: reason }),
  };
  return { ...(isFields(reviews) && reviews), [pack.story_id]: review };
}

export function approvedStories(
  packs: readonly StoryPack[],
  reviews: StoryReviews | undefined,
): StoryPack[] {
  return packs.filter(pack => storyReviewStatus(pack, reviews) === 'APPROVED').sort(compareStories);
}

/** The club may have come from another device: neither the map nor its entry is taken on trust. */
function storedReview(reviews: unknown, storyId: string): StoryReview | null {
  const entry = isFields(reviews) && Object.hasOwn(reviews, storyId) ? reviews[storyId] : null;
  if (!isFields(entry)) return null;
  const { status, by_seat, at, content_sha256, text_sha256, note } = entry;
  if (!isOneOf(STORY_DECISIONS, status) || !isText(content_sha256)) return null;
  return {
    status,
    by_seat: isSeat(by_seat) ? by_seat : null,
    at: isText(at) ? at : '',
    content_sha256,
    ...(isText(text_sha256) && { text_sha256 }),
    ...(isText(note) && { note }),
  };
}
