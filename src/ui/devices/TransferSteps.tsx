/*
 * Draws the steps of a transfer as an ordered list, each with a mark picked by its status and
 * words made from the step and its label. The list is a polite live region, so a screen reader can
 * tell of progress without breaking into other speech.
 */
import type { ComponentChildren } from 'preact';
import {
  STEP_MARKS,
  stepText,
  type TransferStep,
} from '../../rules/devices/packs/transfer-steps.ts';
import styles from './TransferSteps.module.css';

interface TransferStepsProps<Id extends string> {
  steps: readonly TransferStep<Id>[];
  labels: Readonly<Record<Id, string>>;
  /** Of each step; the list gets its plural. */
  testid: string;
  /**
   * Replaces the default wording, for callers that need markup in a step.
   */
  words?: (step: TransferStep<Id>, label: string) => ComponentChildren;
}

/** How far a transfer has come, and where it stopped. */
export function TransferSteps<Id extends string>(props: TransferStepsProps<Id>) {
  const { steps, labels, testid, words = stepText } = props;
  return (
    <ol class={styles.steps} aria-live="polite" data-testid={`${testid}s`}>
      {steps.map(step => (
        <li key={step.id} data-testid={testid} data-step={step.id} data-status={step.status}>
          <span class={styles.mark}>{STEP_MARKS[step.status]}</span>{' '}
          <span>{words(step, labels[step.id])}</span>
        </li>
      ))}
    </ol>
  );
}
