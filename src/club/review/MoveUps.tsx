/*
 * Lists the children whose move up is open or already decided this week, with one MoveUpRow for
 * each. The rows save through the shared review, which then sets its outcome text; this component
 * announces that text in a status paragraph and looks after the keyboard focus. With no rows at
 * all it renders nothing.
 */
import { useEffect, useRef } from 'preact/hooks';
import { session } from '../../shell/session/session.ts';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { mondayAfter } from './decision-text.ts';
import { MoveUpRow } from './MoveUpRow.tsx';
import styles from './MoveUps.module.css';
import type { OpenReview } from './open-review.ts';
import type { StillToDo } from './still-to-do.ts';

interface MoveUpsProps {
  review: OpenReview;
  toDo: StillToDo;
}

/** The week's moves up: first those to decide, then those decided. */
export function MoveUps({ review, toDo: { openMoves, decidedMoves } }: MoveUpsProps) {
  const title = useRef<HTMLHeadingElement>(null);
  const outcome = review.outcome.value;
  const mayApprove = session.can('promotion.approve');

  // A decided row loses its buttons: the keyboard goes on from the top of the list.
  useEffect(() => {
    // The outcome is null until a decision has been saved, so a first look at the list moves no
    // focus.
    if (outcome) focusIfLost(title.current);
  }, [outcome]);

  if (openMoves.length + decidedMoves.length === 0) return null;
  const monday = mondayAfter(review.current.value!.week_number, review.club.start_date);
  return (
    <section class={styles.moves} data-testid="huddle-promotions">
      <h3 ref={title} tabIndex={-1}>
        Move up
      </h3>
      <p role="status" class="visually-hidden">
        {outcome}
      </p>
      {!mayApprove && openMoves.length > 0 && <p>The lead teacher approves moves.</p>}
      <ul class={styles.rows}>
        {openMoves.map(row => (
          <MoveUpRow key={row.student_id} review={review} row={row} />
        ))}
        {decidedMoves.map(row => (
          <MoveUpRow key={`${row.student_id} decided`} review={review} row={row} />
        ))}
      </ul>
      {mayApprove && openMoves.length > 0 && (
        <p class="muted">An approved move starts on Monday {monday}.</p>
      )}
    </section>
  );
}
