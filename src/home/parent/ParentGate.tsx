/*
 * Asks for the parent PIN or, without one, for the answer to a multiplication, and calls `onPass`
 * when it is right. `ParentGate` only chooses the frame, a card or a dialog; `GateForm` holds the
 * state. A wrong answer starts a new round, which empties the field, draws a new sum and brings
 * the focus back. What opens after the gate is up to the caller.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useMemo, useRef } from 'preact/hooks';
import { PARENT_PIN_LENGTH } from '../../data/home/parent-pin.ts';
import { checkGrownUpAnswer, grownUpQuestion } from '../../rules/home/grown-up-question.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Icon } from '../../ui/Icon.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import styles from './ParentGate.module.css';

interface ParentGateProps {
  hasPin: boolean;
  /** In the page, not in a dialog over it. */
  inline?: boolean;
  /**
   * Awaited before the gate decides. False counts as a wrong answer; a rejection goes to `run` and
   * starts no new round.
   */
  checkPin: (typed: string) => Promise<boolean>;
  onPass: () => void;
  /**
   * Without it the form has no way back, and closing the dialog does nothing.
   */
  onCancel?: () => void;
}

/** Keeps children out, not adults: a forgotten PIN can always be replaced by a sum. */
export function ParentGate(props: ParentGateProps) {
  const title = (
    <span class={styles.title}>
      <Icon name="lock" />
      Parent gate
    </span>
  );
  return props.inline ? (
    <Card title={title} data-testid="parent-gate">
      <GateForm {...props} />
    </Card>
  ) : (
    <Dialog title={title} data-testid="parent-gate" onClose={() => props.onCancel?.()}>
      <GateForm {...props} />
    </Dialog>
  );
}

function GateForm({ hasPin, checkPin, onPass, onCancel }: ParentGateProps) {
  const hasForgotten = useSignal(false);
  const isWrong = useSignal(false);
  const answer = useSignal('');
  /** Each round has a new sum and an empty field with the focus in it. */
  const round = useSignal(0);
  // Kept for the whole round. Typing draws the form again, and without the memo the question would
  // change with each digit.
  const sum = useMemo(() => grownUpQuestion(Math.random), [round.value]);
  const field = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  const { run, isBusy, failure } = useAction();
  // `hasForgotten` is never set back, so after the switch the gate asks sums until it is mounted
  // anew.
  const asksPin = hasPin && !hasForgotten.value;
  // Runs after the first drawing and after each new round, when the field for that round is
  // already in place.
  useEffect(() => field.current?.focus(), [round.value]);

  // `wasWrong` is false when the parent merely switches to a sum, so no error appears. After a
  // first wrong PIN the round goes from 0 to 1, and the alert, keyed by the round, is a new
  // element each time.
  function askAgain(wasWrong: boolean): void {
    isWrong.value = wasWrong;
    answer.value = '';
    round.value += 1;
  }

  async function check(): Promise<void> {
    const isRight = asksPin ? await checkPin(answer.value) : checkGrownUpAnswer(sum, answer.value);
    // The check of a PIN takes a moment, in which the gate may have been closed.
    if (!field.current) return;
    if (isRight) onPass();
    else askAgain(true);
  }

  return (
    <form
      class={styles.form}
      onSubmit={event => {
        // Without this the browser would send the form itself and load the page again.
        event.preventDefault();
        void run('check the PIN', check);
      }}
    >
      <p class="muted">For grown-ups only.</p>
      <div {...(!asksPin && { 'data-testid': 'gate-question', 'data-a': sum.a, 'data-b': sum.b })}>
        <TextField
          // A field that loses its `maxLength` is left with 0 and takes no digit.
          key={asksPin ? 'pin' : 'sum'}
          ref={field}
          label={asksPin ? 'Type your 4-digit parent PIN.' : `What is ${sum.a} × ${sum.b}?`}
          type={asksPin ? 'password' : 'text'}
          maxLength={asksPin ? PARENT_PIN_LENGTH : undefined}
          inputMode="numeric"
          igbo={false}
          autofocus
          data-testid="gate-answer"
          value={answer.value}
          onValue={typed => {
            answer.value = typed;
          }}
        />
      </div>
      {isWrong.value && (
        <Alert key={round.value} tone="alert" data-testid="gate-wrong">
          {asksPin ? 'That PIN is not right. Try again.' : 'Not quite. Try this one.'}
        </Alert>
      )}
      {failure && <Alert tone="alert">{failure}</Alert>}
      <Button type="submit" variant="primary" wide busy={isBusy}>
        Open parent view
      </Button>
      {asksPin && (
        <Button
          variant="quiet"
          wide
          data-testid="gate-forgot"
          onClick={() => {
            hasForgotten.value = true;
            // Throws away the digits typed for the PIN. The changed key replaces the field, and
            // the new round puts the focus into the new one.
            askAgain(false);
          }}
        >
          Forgot the PIN? Answer a sum instead
        </Button>
      )}
      {onCancel && (
        <Button wide onClick={onCancel}>
          Back to play
        </Button>
      )}
    </form>
  );
}
