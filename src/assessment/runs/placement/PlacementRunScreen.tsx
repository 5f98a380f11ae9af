/*
 * Draws one placement run from the run object passed in. While its record has a machine state and
 * the run has a machine, the part for that state is shown, along with a card for the child if the
 * state has a subtask; otherwise the end of the run is shown. The place line subscribes to the
 * record by itself, apart from the screen around it.
 */
import { useComputed } from '@preact/signals';
import { formatDate } from '../../../base/dates.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import {
  cardHint,
  cardLineTokens,
  FORM_LABELS,
} from '../../../rules/assessment/placement/placement-cards.ts';
import { formOf, subtaskOfState } from '../../../rules/assessment/placement/placement-run.ts';
import type { PlacementStep } from '../../../rules/model/club-constants.ts';
import { AssessmentScreen, type ChildCard } from '../AssessmentScreen.tsx';
import { RunBanner } from '../run-list/RunBanner.tsx';
import { EndOfRun } from './EndOfRun.tsx';
import { PartOfRun } from './PartOfRun.tsx';
import type { PlacementRun } from './placement-run.ts';

export const STEP_NAMES: Readonly<Record<PlacementStep, string>> = {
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

/** Draws itself again only when the run moves on; each tap is drawn by the part that is open. */
export function PlacementRunScreen({ run }: { run: PlacementRun }) {
  // A computed value notifies only when its result differs, so a new record with the same state
  // causes no redraw here. No machine state gives undefined, which becomes 'over' below.
  const step = useComputed(() => run.record.value.machine_state?.state).value;
  const several = run.several.value;
  return (
    <>
      {several && <RunBanner {...several} onStop={run.forgetOthers} />}
      <AssessmentScreen
        run={run}
        step={step ?? 'over'}
        place={<PlaceOfRun run={run} />}
        card={step && childCard(run, step)}
      >
        {step && run.machine ? (
          <PartOfRun step={step} run={run} machine={run.machine} />
        ) : (
          <EndOfRun run={run} />
        )}
      </AssessmentScreen>
    </>
  );
}

function PlaceOfRun({ run }: { run: PlacementRun }) {
  const form = useComputed(() => FORM_LABELS[run.record.value.form_id]);
  const step = useComputed(() => stepNameOf(run.record.value));
  const { source, assessed_on } = run.start.record;
  return (
    <>
      <span data-testid="form-label">{form}</span> · <b data-testid="step-name">{step}</b>
      {source === 'PAPER' && (
        <span data-testid="paper-label"> · Paper, {formatDate(assessed_on)}</span>
      )}
    </>
  );
}

/**
 * The machine state decides first: S3A gives 'Words' whatever the status. Without one,
 * ABORTED_NO_ASSENT gives 'Not assessed' and any other status 'Result'.
 */
function stepNameOf({ machine_state, status }: Assessment): string {
  if (machine_state) return STEP_NAMES[machine_state.state];
  return status === 'ABORTED_NO_ASSENT' ? 'Not assessed' : 'Result';
}

/**
 * Peeks at the record because this runs while the screen is drawn: reading the value would
 * subscribe the screen to every record change.
 */
function childCard({ start, record }: PlacementRun, step: PlacementStep): ChildCard | undefined {
  const subtask = subtaskOfState(step);
  if (!subtask) return undefined;
  const { form_id } = record.peek();
  return {
    hint: cardHint(form_id, subtask),
    subtask,
    lines: cardLineTokens(formOf(start.bundle, form_id), subtask),
  };
}
