/*
 * Heads a run with the child's name, its place in the assessment and, while the record is
 * `IN_PROGRESS`, the save state, the way to stop and the hint for the printed card. Once the
 * status changes, only the name and the place line remain. Whether the run has been stored yet
 * decides the wording: before that the age stands beside the code, the button says Cancel, and the
 * hint about pausing is left out.
 */
import { useComputed, useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { formatDate, localDate } from '../../base/dates.ts';
import { openSince } from '../../rules/assessment/placement/open-since.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { InlineQuestion } from '../../ui/dialogs/InlineQuestion.tsx';
import styles from './AssessmentHeader.module.css';
import { assessmentSaves } from './assessment-saves.ts';
import type { OpenAssessment } from './open-assessment.ts';
import { PauseHint } from './PauseHint.tsx';
import { QueueSaveState } from './QueueSaveState.tsx';
import { nameInSight } from './result/child-looks-on.ts';

interface AssessmentHeaderProps {
  run: OpenAssessment;
  /** What is read and where the run stands. */
  place: ComponentChildren;
  /** Which card the child reads from; left out between the parts. */
  cardHint: string | undefined;
  /**
   * Reached only from the button beside the card hint, so it needs both an open run and a
   * `cardHint`.
   */
  onChildView: () => void;
}

/** Who is read to, where the run stands, and the ways out of it. */
export function AssessmentHeader({ run, place, cardHint, onChildView }: AssessmentHeaderProps) {
  const child = run.child.value;
  // The component follows the computed result, not the record itself: a new mark that leaves the
  // status alone causes no redraw through this line.
  const isOpen = useComputed(() => run.record.value.status === 'IN_PROGRESS').value;
  const since = useComputed(() => openSince(run.record.value, localDate())).value;
  // Swaps the stop button for the question, so the two never show together. The header stands
  // outside the `Panel` that is keyed by step, so moving on to another step doesn't close an open
  // question.
  const isStopping = useSignal(false);
  return (
    <header class={styles.header}>
      <h1 class={styles.name}>{nameInSight(child, isOpen)}</h1>
      <p class={styles.place}>
        {child.learner_code}
        {/* Another child of that name may have come. */}
        {!run.isStored.value && `, ${child.age_years} years`} · {place}
        {since && <span data-testid="open-since"> · open since {formatDate(since)}</span>}
      </p>
      {isOpen && (
        <div class={styles.state}>
          <QueueSaveState queue={assessmentSaves} isStored={run.isStored} />
          {!isStopping.value && (
            <Button
              size="small"
              onClick={() => {
                // Nothing ends yet: `run.stop` is called only when the question is confirmed.
                isStopping.value = true;
              }}
            >
              {run.isStored.value ? 'Stop…' : 'Cancel'}
            </Button>
          )}
        </div>
      )}
      {isOpen && isStopping.value && (
        <div class={styles.stop}>
          <InlineQuestion
            danger
            label="Stop the assessment?"
            cancel="No, go on"
            confirm="Stop"
            onConfirm={run.stop}
            onClose={() => {
              isStopping.value = false;
            }}
          >
            Stop and mark as abandoned?
            {run.isStored.value && <PauseHint />}
          </InlineQuestion>
        </div>
      )}
      {isOpen && cardHint && (
        <div class={styles.card}>
          {/* The next child has the other form. */}
          <strong data-testid="card-hint">{cardHint}</strong>
          <Button size="small" onClick={onChildView}>
            Show to child
          </Button>
        </div>
      )}
    </header>
  );
}
