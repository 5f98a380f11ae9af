/*
 * Draws the header of a run: the child, the form and place reached, the save state, and the
 * buttons to stop or to show the card. What it shows follows the run's signals, while the choice
 * to stop is kept locally and ends in a call to the run's own stop. Asking to stop swaps the
 * button for a question, and only its answer stops the run or brings the button back.
 */
import { useComputed, useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import type { PlacementRunState as RunStep } from '../../../base/club-constants.ts';
import { formatDate } from '../../../base/dates.ts';
import { Button } from '../../../ui/Button.tsx';
import { SaveState } from '../../../ui/SaveState.tsx';
import type { Assessment } from '../../engine/placement/assessment-record.ts';
import { FORM_LABELS } from '../../engine/placement/placement-cards.ts';
import { assessmentSaves } from '../save-queue.ts';
import type { OpenRun } from './open-run.ts';
import styles from './RunHeader.module.css';

export const STEP_NAMES: Readonly<Record<RunStep, string>> = {
  S0: 'Start',
  S1: 'Paragraph',
  S2A: 'Story',
  S2B: 'Questions',
  S3A: 'Words',
  S3B: 'Made-up words',
  S4: 'Letter sounds',
  S5: 'Result',
  ABORT_NO_PENALTY: 'Not assessed',
};

interface RunHeaderProps {
  run: OpenRun;
  /** Which card the child reads from; left out between the parts. */
  cardHint: string | undefined;
  onChildView: () => void;
}

/** Who is read to, where the run stands, and the ways out of it. */
export function RunHeader({ run, cardHint, onChildView }: RunHeaderProps) {
  const child = run.child.value;
  // Save state, stop question and card row all depend on this, so they vanish together once the
  // status leaves IN_PROGRESS, even if the question is still open.
  const isOpen = useComputed(() => run.record.value.status === 'IN_PROGRESS').value;
  const place = useComputed(() => placeOf(run.record.value)).value;
  const formId = useComputed(() => run.record.value.form_id).value;
  // Read from the record the run was opened with, not from the signal, so these two do not follow
  // later changes.
  const { source, assessed_on } = run.start.record;
  const isStopping = useSignal(false);
  return (
    <header class={styles.header}>
      <h1 class={styles.name}>{child.display_name}</h1>
      <p class={styles.place}>
        {child.learner_code} · <span data-testid="form-label">{FORM_LABELS[formId]}</span> ·{' '}
        <b data-testid="step-name">{place}</b>
        {source === 'PAPER' && (
          <span data-testid="paper-label"> · Paper, {formatDate(assessed_on)}</span>
        )}
      </p>
      {isOpen && (
        <div class={styles.state}>
          <RunSaveState run={run} />
          {!isStopping.value && (
            <Button
              size="small"
              onClick={() => {
                isStopping.value = true;
              }}
            >
              {run.isStored.value ? 'Stop…' : 'Cancel'}
            </Button>
          )}
        </div>
      )}
      {isOpen && isStopping.value && (
        <StopChoice
          onStop={run.stop}
          onClose={() => {
            isStopping.value = false;
          }}
        />
      )}
      {isOpen && cardHint && (
        <div class={styles.card}>
          <span class="muted" data-testid="card-hint">
            {cardHint}
          </span>
          <Button size="small" onClick={onChildView}>
            Show to child
          </Button>
        </div>
      )}
    </header>
  );
}

/**
 * The status matters only when there is no machine state. S2B gives 'Questions'; a record without
 * a state gives 'Not assessed' for ABORTED_NO_ASSENT and 'Result' for any other status.
 */
function placeOf({ machine_state, status }: Assessment): string {
  if (machine_state) return STEP_NAMES[machine_state.state];
  return status === 'ABORTED_NO_ASSENT' ? 'Not assessed' : 'Result';
}

function RunSaveState({ run }: { run: OpenRun }) {
  const { state } = assessmentSaves;
  // A queue in state 'saved' says nothing about a run that has not been stored yet, so that case
  // shows as 'idle'. The raw queue state still goes out in data-state. The values are inferred as
  // plain strings, hence the cast below.
  const shown = { error: 'failed', saving: 'saving', saved: run.isStored.value ? 'saved' : 'idle' };
  return (
    <SaveState
      state={shown[state] as 'failed' | 'saving' | 'saved' | 'idle'}
      data-testid="save-state"
      data-state={state}
    />
  );
}

interface StopChoiceProps {
  onStop: () => void;
  onClose: () => void;
}

function StopChoice({ onStop, onClose }: StopChoiceProps) {
  const goOn = useRef<HTMLButtonElement>(null);
  // Focus starts on the button that keeps the run going, so pressing Enter straight away does not
  // abandon it. The empty list runs this once per mount, and the header mounts the question anew
  // each time it is opened.
  useEffect(() => goOn.current?.focus(), []);
  return (
    <fieldset class={styles.stop} aria-label="Stop the assessment?">
      <p>Stop and mark as abandoned?</p>
      <Button variant="danger" onClick={onStop}>
        Stop
      </Button>
      <Button ref={goOn} onClick={onClose}>
        No, go on
      </Button>
    </fieldset>
  );
}
