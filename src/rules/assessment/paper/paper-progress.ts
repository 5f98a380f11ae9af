import type { PlacementSubtask } from '../marks/marks.ts';
import type { AssessmentFormId, PlacementBundle } from '../placement/placement-bundle.ts';
import { applyRunEvent, newRunState, type PlacementEvent } from '../placement/placement-run.ts';
import type { PlacementRunState } from '../placement/placement-state.ts';
import { enterPartOffRoute, type RouteOverride } from './off-route.ts';
import { type PaperPartInput, paperPartEvents, replayEvents } from './part-events.ts';

/** Everything typed so far from one placement sheet. */
export interface PaperProgress {
  /** Holds the marks of the open part as they are tapped. */
  machine: PlacementRunState;
  overrides: readonly RouteOverride[];
  /** One step for each finished part and each jump, oldest first. */
  history: readonly PaperStep[];
}

/** How things stood before a step, and the boxes that it finished. */
export interface PaperStep {
  machine: PlacementRunState;
  overrides: readonly RouteOverride[];
  /** Null for a jump off the route. */
  input: PaperPartInput | null;
}

/** Without the child's agreement the run is over at once. */
export function newPaperProgress(
  bundle: PlacementBundle,
  form_id: AssessmentFormId,
  agreed: boolean,
  at: string,
): PaperProgress {
  const machine = applyRunEvent(bundle, newRunState(form_id, at), {
    type: 'ASSENT',
    granted: agreed,
    at,
  });
  return { machine, overrides: [], history: [] };
}

/** For taps on the grid and answers: the very same progress when nothing changes. */
export function applyPaperEvent(
  bundle: PlacementBundle,
  progress: PaperProgress,
  event: PlacementEvent,
): PaperProgress {
  const machine = applyRunEvent(bundle, progress.machine, event);
  return machine === progress.machine ? progress : { ...progress, machine };
}

/** The progress at the next part, or what has to be mended first. */
export function finishPaperPart(
  bundle: PlacementBundle,
  progress: PaperProgress,
  input: PaperPartInput,
  at: string,
): PaperProgress | string {
  const events = paperPartEvents(bundle, progress.machine, input, at);
  if (typeof events === 'string') return events;
  const machine = replayEvents(bundle, progress.machine, events);
  return typeof machine === 'string' ? machine : withStep(progress, { machine }, input);
}

/** Null when the paper can't go on with this part. */
export function enterOffRoute(
  progress: PaperProgress,
  part: PlacementSubtask,
  at: string,
): PaperProgress | null {
  const machine = enterPartOffRoute(progress.machine, part, at);
  if (!machine) return null;
  const override = { expected: progress.machine.state, entered: machine.state };
  return withStep(progress, { machine, overrides: [...progress.overrides, override] }, null);
}

/** Takes the last step back and gives the boxes it had; null at the first part. */
export function undoPaperStep(
  progress: PaperProgress,
): { progress: PaperProgress; input: PaperPartInput | null } | null {
  const last = progress.history.at(-1);
  if (!last) return null;
  const { input, ...before } = last;
  return { progress: { ...before, history: progress.history.slice(0, -1) }, input };
}

function withStep(
  { machine, overrides, history }: PaperProgress,
  next: Partial<PaperProgress>,
  input: PaperPartInput | null,
): PaperProgress {
  const step = { machine, overrides, input };
  return { machine, overrides, ...next, history: [...history, step] };
}
