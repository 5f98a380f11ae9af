import type { Wave, WaveFormId } from '../../model/club-constants.ts';
import {
  applyWaveEvent,
  checkWaveEvent,
  newWaveRunState,
  type WaveEvent,
} from '../big/wave-run.ts';
import type { WaveRunContent, WaveRunState } from '../big/wave-state.ts';
import type { PlacementSubtask } from '../marks/marks.ts';
import { enterPartOffRoute, type RouteOverride } from './off-route.ts';
import {
  replayWaveEvents,
  type WaveSectionInput,
  waveSectionEvents,
} from './wave-section-events.ts';

/** Everything typed so far from one big-assessment sheet. */
export interface WavePaperProgress {
  /** Holds the marks of the open section as they are tapped. */
  state: WaveRunState;
  /** Only the placement at the start can leave its route. */
  overrides: readonly RouteOverride[];
  /** One step for each finished section, jump and passage asked for, oldest first. */
  history: readonly WavePaperStep[];
}

/** How things stood before a step, and the boxes that it finished. */
export interface WavePaperStep {
  state: WaveRunState;
  overrides: readonly RouteOverride[];
  /** Null for a jump off the route and for the passage asked for. */
  input: WaveSectionInput | null;
}

/** Without the child's agreement the run is over at once. */
export function newWavePaperProgress(
  content: WaveRunContent,
  round: Wave,
  form_id: WaveFormId,
  agreed: boolean,
  at: string,
): WavePaperProgress {
  const asked = newWaveRunState(round, form_id, at);
  const answered = applyWaveEvent(content, asked, { type: 'ASSENT', granted: agreed, at });
  // Refused when the child did not agree: that run has ended.
  const state = applyWaveEvent(content, answered, { type: 'INTRO_DONE', at });
  return { state, overrides: [], history: [] };
}

/** For marks and answers: the very same progress when nothing changes. */
export function applyWavePaperEvent(
  content: WaveRunContent,
  progress: WavePaperProgress,
  event: WaveEvent,
): WavePaperProgress {
  if (!isLiveEvent(event)) return progress;
  const state = applyWaveEvent(content, progress.state, event);
  return state === progress.state ? progress : { ...progress, state };
}

/** The progress at the next section, or what has to be mended first. */
export function finishWaveSection(
  content: WaveRunContent,
  progress: WavePaperProgress,
  input: WaveSectionInput,
  at: string,
): WavePaperProgress | string {
  const events = waveSectionEvents(content, progress.state, input, at);
  if (typeof events === 'string') return events;
  const state = replayWaveEvents(content, progress.state, events);
  return typeof state === 'string' ? state : withStep(progress, { state }, input);
}

/** Null when the paper can't go on with this part. */
export function enterGateOffRoute(
  progress: WavePaperProgress,
  part: PlacementSubtask,
  at: string,
): WavePaperProgress | null {
  const { state, overrides } = progress;
  const gate = state.phase === 'GATE' ? enterPartOffRoute(state.gate, part, at) : null;
  if (!gate) return null;
  const override = { expected: state.gate.state, entered: gate.state };
  const next = { state: { ...state, gate }, overrides: [...overrides, override] };
  return withStep(progress, next, null);
}

/** The rules spared the child the passage, but the paper has it. */
export function canUnlockPassage(content: WaveRunContent, { state }: WavePaperProgress): boolean {
  return checkWaveEvent(content, state, { type: 'UNLOCK_ORF' }) === null;
}

/** The passage then follows the grids. Null when it was not skipped. */
export function unlockPassage(
  content: WaveRunContent,
  progress: WavePaperProgress,
): WavePaperProgress | null {
  if (!canUnlockPassage(content, progress)) return null;
  const state = applyWaveEvent(content, progress.state, { type: 'UNLOCK_ORF' });
  return withStep(progress, { state }, null);
}

/** Takes the last step back and gives the boxes it had; null at the first section. */
export function undoWaveStep(
  progress: WavePaperProgress,
): { progress: WavePaperProgress; input: WaveSectionInput | null } | null {
  const last = progress.history.at(-1);
  if (!last) return null;
  const { input, ...before } = last;
  return { progress: { ...before, history: progress.history.slice(0, -1) }, input };
}

function isLiveEvent(event: WaveEvent): boolean {
  if (event.type !== 'GATE') {
    return event.type === 'TOGGLE' || event.type === 'COMPREHENSION_ANSWER';
  }
  return ['ITEM', 'SKIP_LINE', 'UNSKIP_LINE'].includes(event.event.type);
}

function withStep(
  { state, overrides, history }: WavePaperProgress,
  next: Partial<WavePaperProgress>,
  input: WaveSectionInput | null,
): WavePaperProgress {
  const step = { state, overrides, input };
  return { state, overrides, ...next, history: [...history, step] };
}
