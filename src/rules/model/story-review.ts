import type { Seat } from './club-constants.ts';

export const STORY_DECISIONS = ['APPROVED', 'REJECTED'] as const;
export type StoryDecision = (typeof STORY_DECISIONS)[number];

/** An adult's decision on one story. It lies in the club record, and so reaches every device. */
export interface StoryReview {
  readonly status: StoryDecision;
  readonly by_seat: Seat | null;
  readonly at: string;
  /** The fingerprint of the pack as it was reviewed. */
  readonly content_sha256: string;
  /** That of the pack's text: the decision also holds for the same book on other devices. */
  readonly text_sha256?: string;
  /** Why it was rejected. */
  readonly note?: string;
}

/** Decisions by story id. */
export type StoryReviews = Readonly<Record<string, StoryReview>>;
