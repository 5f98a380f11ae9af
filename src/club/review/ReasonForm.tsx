/*
 * Edits the reason held in the review's reasonForm signal and sends it with an approval. Typing
 * replaces the draft in the signal, and the new draft comes back as the form prop. A refusal for
 * want of a reason returns the same way, as form.error, while a saved decision or Cancel sets the
 * signal to null and the row drops the form.
 */
import { useEffect, useRef } from 'preact/hooks';
import type { PromotionRow } from '../../rules/club/move-up/promotions.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import styles from './MoveUpRow.module.css';
import type { ReasonForm as Draft, OpenReview } from './open-review.ts';

interface ReasonFormProps {
  review: OpenReview;
  row: PromotionRow;
  form: Draft;
}

/** The lead teacher's reason for a move up, in one sentence. */
export function ReasonForm({ review, row, form }: ReasonFormProps) {
  const field = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  // Runs when the form opens and when the error changes. Typing copies the error along unchanged,
  // so it doesn't trigger this.
  useEffect(() => field.current?.focus(), [form.error]);

  const submit = (event: Event) => {
    // Keeps the browser from sending the form itself and loading a page. For Enter it also stops
    // the key's own effect in the field.
    event.preventDefault();
    void review.decide(row, 'APPROVED', form.reason);
  };
  const submitByEnter = (event: KeyboardEvent) => {
    // While an input method is composing, Enter picks a word and must not send the form.
    if (event.key !== 'Enter' || event.isComposing) return;
    // Still held down from the button that opened this form: nobody has read the reason.
    if (event.repeat) event.preventDefault();
    else submit(event);
  };
  return (
    <form
      class={styles.reason}
      aria-label={`Approve ${review.nameOf(row.student_id)}`}
      onSubmit={submit}
    >
      <TextField
        ref={field}
        label="Why is this child ready now?"
        rows={4}
        maxLength={200}
        value={form.reason}
        onValue={reason => {
          // A new object, because a signal tells its readers only about a new value, not about a
          // change inside the old one.
          review.reasonForm.value = { ...form, reason };
        }}
        error={form.error}
        onKeyDown={submitByEnter}
      />
      <FormActions>
        <Button
          onClick={() => {
            review.reasonForm.value = null;
          }}
        >
          Cancel
        </Button>
        <Button type="submit" variant="primary" disabled={review.isSaving.value}>
          Approve
        </Button>
      </FormActions>
    </form>
  );
}
