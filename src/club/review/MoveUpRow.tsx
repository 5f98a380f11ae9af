/*
 * Shows one child in the move-up list, looking up everything about the child in the shared review
 * by student id. While the row has no decision it shows the status, the change of level and, for
 * those allowed to approve, the buttons; afterwards it shows the outcome with its follow-up links.
 * The buttons call approve or decide on the review. For a watched child, approve fills the shared
 * reasonForm signal instead of saving, and that makes this row swap its buttons for the form. A
 * saved decision comes back through the row itself, which then renders the decided state.
 */
import { useEffect, useRef } from 'preact/hooks';
import { MOVE_UP_MARK_TITLES } from '../../rules/club/move-up/move-up-marks.ts';
import type { PromotionRow } from '../../rules/club/move-up/promotions.ts';
import { TO_HEAR_AGAIN_TEXT } from '../../rules/club/move-up/to-hear-again.ts';
import type { PromotionDecision } from '../../rules/model/class-session.ts';
import { groupNameOf } from '../../rules/model/levels.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { ChildName } from '../../ui/ChildName.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { GroupChip } from '../../ui/teams/GroupChip.tsx';
import styles from './MoveUpRow.module.css';
import type { OpenReview } from './open-review.ts';
import { ReasonForm } from './ReasonForm.tsx';

interface MoveUpRowProps {
  review: OpenReview;
  row: PromotionRow;
}

/** A child who may move up: what speaks for it, and the decision or the buttons to take it. */
export function MoveUpRow({ review, row }: MoveUpRowProps) {
  const { student_id, kind, decision } = row;
  const line = review.lineOf(student_id);
  // Sets the wording of the pill and whether Approve is the primary button, but not what Approve
  // does. A row of kind WATCH whose step is SENT counts as ready here, yet approving it still
  // opens the reason form, because review.approve goes by the kind alone.
  const isReady = review.stepOf(student_id) === 'SENT' || kind === 'ELIGIBLE';
  // The child is in its new level by now: the reason would speak for the move after this one.
  const isApproved = decision?.decision === 'APPROVED';
  return (
    <li class={styles.row} data-testid="promo-row" data-kind={kind}>
      <p class={styles.head}>
        <b>
          <ChildName
            child={review.childOf(student_id)!}
            among={review.data.value!.students}
            withCode
          />
        </b>
        {!decision && (
          <StatusPill tone={kind === 'WATCH' ? 'info' : 'good'} data-kind={kind}>
            {MOVE_UP_MARK_TITLES[isReady ? 'ELIGIBLE' : 'WATCH']}
          </StatusPill>
        )}
      </p>
      {!decision && <Step review={review} row={row} />}
      {!decision && review.isToHearAgain(student_id) && (
        <p>{TO_HEAR_AGAIN_TEXT}: no new result yet.</p>
      )}
      {line && (
        <p data-testid="promo-check" data-passed={line.passed}>
          <b>{line.check}</b>
          {line.reason && !isApproved && <span class="muted"> · {line.reason}</span>}
        </p>
      )}
      {decision ? (
        <Decided review={review} decision={decision} />
      ) : (
        session.can('promotion.approve') && <Decide review={review} row={row} isReady={isReady} />
      )}
    </li>
  );
}

/** From which level to which. */
function Step({ review, row: { student_id, target } }: MoveUpRowProps) {
  // Null for a child without a group, so a target then shows as a move from an empty chip. UGO_A1
  // with target UGO_A2 gives two chips with an arrow; ENYI_C with target ENYI_C gives one chip and
  // the reading levels, since the group alone would show no change.
  const group = review.childOf(student_id)?.current_group ?? null;
  return (
    <p class={styles.step}>
      <GroupChip group={group} />
      {target !== group && (
        <>
          → <GroupChip group={target} />
        </>
      )}
      {target === group && target === 'ENYI_C' && <span class="muted">L3 → L4</span>}
    </p>
  );
}

function Decide({ review, row, isReady }: MoveUpRowProps & { isReady: boolean | undefined }) {
  const { student_id, target } = row;
  const approve = useRef<HTMLButtonElement>(null);
  // One signal serves all rows, so at most one form is open: opening it for another child closes
  // this one.
  const form = review.reasonForm.value;
  const isOpen = form?.student_id === student_id;

  // Cancelling takes the focused button away: the keyboard goes on from where the form was opened.
  useEffect(() => {
    // The work is in the cleanup, which runs once isOpen has gone back to false. The buttons are
    // rendered again by then, so the ref points at the new Approve button.
    if (!isOpen) return;
    return () => focusIfLost(approve.current);
  }, [isOpen]);
  // This return has to stay below the hooks, which must run in the same order on each render
  // whether the form is open or not.
  if (isOpen) return <ReasonForm review={review} row={row} form={form} />;

  // Without the null test, a child with neither a target nor a group would count as staying. With
  // MIXED_BC as both target and current group, the button reads “Approve (stays in Intermediate +
  // Advanced)”.
  const stays = target !== null && target === review.childOf(student_id)?.current_group;
  const isSaving = review.isSaving.value;
  return (
    <div class={styles.buttons} role="group" aria-label={`Decide for ${review.nameOf(student_id)}`}>
      {target ? (
        <Button
          ref={approve}
          variant={isReady ? 'primary' : 'plain'}
          disabled={isSaving}
          onClick={() => review.approve(row)}
        >
          {stays ? `Approve (stays in ${groupNameOf(target).full})` : 'Approve'}
        </Button>
      ) : (
        <p class="muted">No class yet: place this child in a class on Edit classes first.</p>
      )}
      <Button disabled={isSaving} onClick={() => void review.decide(row, 'REJECTED')}>
        Reject
      </Button>
      <Button disabled={isSaving} onClick={() => void review.decide(row, 'REASSESS')}>
        Re-assess
      </Button>
    </div>
  );
}

function Decided({ review, decision }: { review: OpenReview; decision: PromotionDecision }) {
  // The card link carries the session chosen on the page, which need not be the one that holds the
  // decision. Sending again is offered only after a rejection, to someone who may approve, and
  // while the child still has a step on the way up.
  const { student_id, reason } = decision;
  const isRejected = decision.decision === 'REJECTED';
  const isApproved = decision.decision === 'APPROVED';
  return (
    <>
      <p data-testid="promo-decision">
        <b>{review.textOf(decision)}</b>
      </p>
      {reason && <p class="muted">Why: {reason}</p>}
      {isApproved && (
        <LinkButton
          href={href('/student/card', {
            id: student_id,
            session: review.chosen.value?.class_session_id,
          })}
        >
          Make a card for the family
        </LinkButton>
      )}
      {isRejected && session.can('promotion.approve') && review.stepOf(student_id) && (
        <Link alone class="tap-link" href={href('/students', { moveup: student_id })}>
          Send {review.nameOf(student_id)} again
        </Link>
      )}
    </>
  );
}
