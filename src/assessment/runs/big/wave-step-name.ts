/*
 * Names the step and the round of a big assessment for display. A record that still has its
 * machine state is named from the phase, or at a gate from the gate's own state. Without that
 * state only the status is left to tell an ended one from one not assessed.
 */
import { heldWaveLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import type { WavePhase, WaveRunState } from '../../../rules/assessment/big/wave-state.ts';
import { TIMED_PART_LABELS } from '../../../rules/assessment/big/wave-texts.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { SUBTASK_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import { subtaskOfState } from '../../../rules/assessment/placement/placement-run.ts';
import type { PlacementStep } from '../../../rules/model/club-constants.ts';

/**
 * The timed parts bring their own labels. GATE is left out of the type because its name depends on
 * the gate's state.
 */
const PHASE_NAMES: Readonly<Record<Exclude<WavePhase, 'GATE'>, string>> = {
  ASSENT: 'Start',
  INTRO: 'Welcome',
  COMPREHENSION: 'Questions',
  ...TIMED_PART_LABELS,
  WRAP_UP: 'Finish',
  DONE: 'Summary',
  ABORTED_NO_ASSENT: 'Not assessed',
};

const GATE_NAMES: Partial<Record<PlacementStep, string>> = {
  S0: 'Start',
  S2B: 'Questions',
  S5: 'Placement done',
  ABORT_NO_PENALTY: 'Not assessed',
};

export function waveStepName({ wave_machine_state: run, status }: Assessment): string {
  if (run) return stepOfRun(run);
  return status === 'ABORTED_NO_ASSENT' ? 'Not assessed' : 'Summary';
}

function stepOfRun({ phase, gate }: WaveRunState): string {
  if (phase !== 'GATE') return PHASE_NAMES[phase];
  const part = subtaskOfState(gate.state);
  // A subtask's label comes first, then the gate's own name. A state with neither gives an empty
  // text.
  return part ? SUBTASK_LABELS[part] : (GATE_NAMES[gate.state] ?? '');
}

export function waveRoundName(record: Assessment): string {
  // The running state is asked before the stored result.
  const wave = record.wave_machine_state?.wave ?? record.wave?.wave;
  // One that was broken off keeps no round.
  return wave ? heldWaveLabel({ ...record, wave: { wave } }) : 'Big assessment';
}
