import { listText } from '../../base/figure-text.ts';
import type { OpenReview } from './open-review.ts';

/** What the adults do in their five minutes. The page has it in the same order. */
export function MeetingOrder({ review }: { review: OpenReview }) {
  const steps = [
    review.review.value!.totals.notes > 0 && 'notes to follow up',
    review.toDo.value!.count > 0 && '“Still to do”',
    '“End session”',
  ].filter(step => step !== false);
  if (steps.length === 1) return null;
  return <p data-testid="review-order">Adults’ meeting, in this order: {listText(steps)}.</p>;
}
