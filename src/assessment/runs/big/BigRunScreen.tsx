/*
 * Frames a big assessment both while it runs and after it has ended. Phase and gate step are read
 * through computed signals, so a mark that changes neither leaves this component alone. The same
 * pair decides which panel is open, the name of the step handed to the frame and what the child's
 * card displays.
 */
import { useComputed } from '@preact/signals';
import {
  waveCardHint,
  waveCardKindFor,
  waveCardLines,
} from '../../../rules/assessment/big/wave-cards.ts';
import type { WavePhase, WaveRunContent } from '../../../rules/assessment/big/wave-state.ts';
import { FORM_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import { subtaskOfState } from '../../../rules/assessment/placement/placement-run.ts';
import type { PlacementStep } from '../../../rules/model/club-constants.ts';
import { AssessmentScreen, type ChildCard } from '../AssessmentScreen.tsx';
import type { BigRun } from './big-run.ts';
import { EndOfBigRun } from './EndOfBigRun.tsx';
import { PanelOfRun } from './PanelOfRun.tsx';
import { waveRoundName, waveStepName } from './wave-step-name.ts';

/** Draws itself again only when the run moves on; each tap is drawn by the part that is open. */
export function BigRunScreen({ run }: { run: BigRun }) {
  const phase = useComputed(() => run.record.value.wave_machine_state?.phase).value;
  const gateStep = useComputed(() => run.record.value.wave_machine_state?.gate.state).value;
  const { progress } = run;
  // All three have to be present. A record without machine state gives undefined for phase and
  // gate step, and the end of the run is shown instead.
  const isOpen = progress && phase && gateStep;
  return (
    <AssessmentScreen
      run={run}
      step={isOpen ? `${phase} ${gateStep}` : 'over'}
      place={<PlaceOfRun run={run} />}
      card={isOpen ? childCard(progress.content.value, phase, gateStep) : undefined}
    >
      {isOpen ? (
        <PanelOfRun run={run} progress={progress} phase={phase} gateStep={gateStep} />
      ) : (
        <EndOfBigRun run={run} />
      )}
    </AssessmentScreen>
  );
}

function PlaceOfRun({ run }: { run: BigRun }) {
  // The three signals go into the markup unread, so a new name changes its own text without
  // drawing the component again.
  const round = useComputed(() => waveRoundName(run.record.value));
  const form = useComputed(() => FORM_LABELS[run.record.value.form_id]);
  const step = useComputed(() => waveStepName(run.record.value));
  return (
    <>
      <span data-testid="wave-label">{round}</span> · <span data-testid="form-label">{form}</span> ·{' '}
      <b data-testid="step-name">{step}</b>
    </>
  );
}

function childCard(
  { form }: WaveRunContent,
  phase: WavePhase,
  gateStep: PlacementStep,
): ChildCard | undefined {
  const kind = waveCardKindFor(phase, gateStep);
  if (!kind) return undefined;
  // In the gate the subtask comes from the gate step, with the phase as fallback. Other phases
  // stand for themselves: ORF gives "ORF", whatever the gate step is.
  return {
    hint: waveCardHint(form.form_id, kind),
    subtask: (phase === 'GATE' && subtaskOfState(gateStep)) || phase,
    lines: waveCardLines(form, kind).map(({ cells }) => cells.map(({ token }) => token)),
  };
}
