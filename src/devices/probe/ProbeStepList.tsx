/*
 * Draws the steps of either half of the probe, by giving the shared step list the probe's own
 * wording.
 */
import type { TransferStep } from '../../rules/devices/packs/transfer-steps.ts';
import { TransferSteps } from '../../ui/devices/TransferSteps.tsx';

/**
 * The keys are also the step ids that the list accepts, so a new step needs its words here before
 * it type-checks.
 */
const LABELS = {
  open: 'Open the helper page as a pop-up',
  handshake: 'The two windows greeted each other by window messages (origins checked)',
  deliver: 'The code reached the helper page',
  post: 'The helper page sent the code to the helper over plain HTTP',
  readback: 'This laptop read the same code back from the helper',
};

/**
 * The detail follows its label after a dash; with a null or empty detail the label stands alone.
 */
export function ProbeStepList({ steps }: { steps: readonly TransferStep<keyof typeof LABELS>[] }) {
  return (
    <TransferSteps
      steps={steps}
      labels={LABELS}
      testid="probe-step"
      words={({ detail }, label) => (
        <>
          {label}
          {detail && (
            <span class="muted" data-testid="probe-detail">
              {' — '}
              {detail}
            </span>
          )}
        </>
      )}
    />
  );
}
