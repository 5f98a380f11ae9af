/*
 * Lets a reviewer approve or reject a story and shows the result in the head of the card. A
 * rejection goes through a small form for its reason, an approval is saved at one press. Both run
 * through decide, which closes the form and places the focus only after a successful save. The
 * status itself is a prop, so the buttons change when the parent passes a new one.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import type { StoryDecision } from '../../rules/model/story-review.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import {
  REVIEW_STATUS_LABELS,
  type ReviewStatus,
  StoryReviewError,
} from '../../rules/stories/story-reviews.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { useAction } from '../../ui/use-action.ts';
import { FocusedFailure } from '../FocusedFailure.tsx';
import { saveStoryReview } from './story-decisions.ts';

interface DecisionCardProps {
  pack: StoryPack;
  status: ReviewStatus;
  /** Says which sessions lose their picture book by a rejection. */
  planned: string | null;
}

export function DecisionCard({ pack, status, planned }: DecisionCardProps) {
  const isRejecting = useKeptSignal('rejecting', false);
  const reason = useKeptSignal('reason', '');
  const { run, isBusy, failure, clearFailure } = useAction();
  const card = useRef<HTMLElement>(null);
  // The element behind this is drawn even while unreviewed, only empty. So it can take the focus,
  // and screen readers know the status region before its text changes.
  const outcome = useRef<HTMLSpanElement>(null);

  // Saves one decision. If the save fails, closeForm is not reached, so the form stays open with
  // the typed reason and the failure appears above it.
  async function decide(decision: StoryDecision) {
    const club = session.cohort;
    if (!club) return;
    // A reason typed for a rejection and left in the form must not go along with an approval.
    const why = decision === 'REJECTED' ? reason.value : undefined;
    await run(null, async () => {
      await saveStoryReview(club, pack, decision, why).catch(error => {
        // A StoryReviewError is passed on in its own words; any other error gets "Could not save:"
        // in front.
        const isForReviewer = error instanceof StoryReviewError;
        throw isForReviewer ? error : new Error(`Could not save: ${messageOf(error)}`);
      });
      closeForm();
    });
  }

  // Serves both Cancel and a finished save, so either way the next rejection starts with an empty
  // reason and no old failure.
  function closeForm() {
    isRejecting.value = false;
    reason.value = '';
    clearFailure();
    const { activeElement, body } = document;
    // The link to the reading is drawn before the save has ended, and may have the focus already.
    const isOnLink = activeElement instanceof HTMLAnchorElement;
    // A pressed button that leaves the page drops the focus to the body. In that case, or with the
    // focus still in this card, it goes to the outcome; if the user is already elsewhere, it stays
    // there.
    const hasMovedOn =
      isOnLink || (activeElement !== body && !card.current?.contains(activeElement));
    // Not to a button: a second Enter would undo the decision.
    if (!hasMovedOn) outcome.current?.focus({ preventScroll: true });
  }

  // The status line is a whole book further up.
  const decided = (
    <span ref={outcome} tabIndex={-1} role="status">
      {status !== 'UNREVIEWED' && (
        <StatusPill tone={status === 'APPROVED' ? 'good' : 'alert'}>
          {REVIEW_STATUS_LABELS[status]}
        </StatusPill>
      )}
    </span>
  );

  // An unreviewed story offers both decisions, an approved one rejection and the way to class, a
  // rejected one approval alone. So the decision in force can't be made a second time.
  return (
    <Card ref={card} title="Your decision" actions={decided}>
      {failure && <FocusedFailure text={failure} />}
      {isRejecting.value ? (
        <RejectForm
          planned={planned}
          reason={reason.value}
          isSaving={isBusy}
          onReason={text => (reason.value = text)}
          onReject={() => decide('REJECTED')}
          onCancel={closeForm}
        />
      ) : (
        <FormActions>
          {status !== 'APPROVED' && (
            <Button
              variant="primary"
              disabled={isBusy}
              data-testid="review-approve"
              onClick={() => decide('APPROVED')}
            >
              Approve for class
            </Button>
          )}
          {status !== 'REJECTED' && (
            <Button disabled={isBusy} onClick={() => (isRejecting.value = true)}>
              Reject
            </Button>
          )}
          {status === 'APPROVED' && (
            <LinkButton variant="sun" href={href('/story', { id: pack.story_id })}>
              Read it with the class →
            </LinkButton>
          )}
        </FormActions>
      )}
    </Card>
  );
}

interface RejectFormProps {
  planned: string | null;
  reason: string;
  isSaving: boolean;
  onReason: (text: string) => void;
  onReject: () => void;
  onCancel: () => void;
}

/**
 * Holds no state of its own: the reason lives in DecisionCard and comes back through onReason at
 * every change.
 */
function RejectForm(props: RejectFormProps) {
  const { planned, reason, isSaving, onReason, onReject, onCancel } = props;
  const field = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  // The form is mounted anew each time "Reject" is pressed, so running once is enough to put the
  // cursor in the field at every opening.
  useLayoutEffect(() => field.current?.focus(), []);
  // Both buttons wait while saving, so the form can't be cancelled or sent twice in the middle of
  // it.
  return (
    <div class="form">
      {planned && <p>{planned}</p>}
      <TextField
        ref={field}
        label="Why is this story not right for class? (one sentence)"
        rows={2}
        value={reason}
        onValue={onReason}
      />
      <FormActions>
        <Button disabled={isSaving} onClick={onCancel}>
          Cancel
        </Button>
        <Button variant="danger" disabled={isSaving} onClick={onReject}>
          Reject this story
        </Button>
      </FormActions>
    </div>
  );
}
