/*
 * Says in one line how a story was decided and why, or that nobody has decided yet. `data-status`
 * carries the same state apart from the wording.
 */
import { formatDate, isCalendarDate } from '../../base/dates.ts';
import { seatLabel } from '../../rules/model/seats.ts';
import type { StoryReview } from '../../rules/model/story-review.ts';
import styles from './ReviewStatusLine.module.css';

export function ReviewStatusLine({ review }: { review: StoryReview | null }) {
  return (
    <p
      class={styles.status}
      data-testid="review-status"
      data-status={review?.status ?? 'UNREVIEWED'}
    >
      <b>{review ? decidedText(review) : 'Not reviewed yet — not on the class shelf.'}</b>{' '}
      {review?.note && <span class={styles.why}>Why: {review.note}</span>}
    </p>
  );
}

/**
 * The day is cut from the text of `at`: `2099-01-03T08:00:00.000Z` gives `2099-01-03`, with no
 * change to local time. An invalid day or a missing seat just drops its part of the sentence.
 */
function decidedText({ status, by_seat, at }: StoryReview): string {
  const day = at.slice(0, 10);
  const decision = status === 'APPROVED' ? 'Approved for class' : 'Rejected';
  const by = by_seat ? ` by ${seatLabel(by_seat)}` : '';
  return `${decision}${by}${isCalendarDate(day) ? ` on ${formatDate(day)}` : ''}.`;
}
