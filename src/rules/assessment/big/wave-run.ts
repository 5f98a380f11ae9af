/*
 * Runs a big assessment as a state machine without side effects: a run and one event go in, and
 * the next state or a refusal text comes out. A table first decides which events the phase
 * accepts, then the event goes to a step that does the work and, where something ends, moves the
 * run on. The placement gate is a smaller run held inside the state, and the timed parts take
 * turns with one shared work field. Applying and checking an event both use the same reducer, so
 * they can't disagree on what is refused.
 */
import type { L1Flag, Wave, WaveFormId } from '../../model/club-constants.ts';
import type { ComprehensionResponse } from '../marks/scoring.ts';
import type { ComprehensionQuestion, PlacementBundle } from '../placement/placement-bundle.ts';
import { newRunState, type PlacementEvent } from '../placement/placement-run.ts';
import { type TimedPartKind, timedPartOf } from './timed-parts.ts';
import { emptyTimedWork } from './timed-results.ts';
import {
  finishTimedPart,
  isFirstRowWrong,
  markLastItem,
  startTimer,
  stopEarly,
  stopTimer,
  toggleItem,
} from './timed-steps.ts';
import { gateFormOf, type WaveForm } from './wave-bundle.ts';
import { questionsAfter } from './wave-phases.ts';
import type { WavePhase, WaveRunContent, WaveRunState } from './wave-state.ts';
import {
  answerAssent,
  answerQuestion,
  endTimedPart,
  finishQuestions,
  remindOfSounds,
  setL1Flags,
  stepGate,
  unlockPassage,
  withTimed,
} from './wave-steps.ts';

/** Times come with the events: the machine reads no clock. */
export type WaveEvent =
  | { type: 'ASSENT'; granted: boolean; at: string }
  | { type: 'INTRO_DONE'; at: string }
  | { type: 'GATE'; event: PlacementEvent }
  | { type: 'TIMER_START'; at: string }
  | { type: 'TOGGLE'; index: number }
  | { type: 'TIMER_STOP'; elapsed_sec: number }
  | { type: 'LAST_ITEM'; index: number }
  | { type: 'EARLY_STOP'; elapsed_sec: number }
  | { type: 'TIMED_DONE' }
  | { type: 'LETTER_NAME_PROMPT' }
  | ({ type: 'COMPREHENSION_ANSWER' } & ComprehensionResponse)
  | { type: 'COMPREHENSION_DONE'; at: string }
  | { type: 'UNLOCK_ORF' }
  | { type: 'SET_L1_FLAGS'; flags: readonly L1Flag[] }
  | { type: 'SET_NOTE'; note: string }
  | { type: 'FINISH' };

type WaveEventType = WaveEvent['type'];

const TIMED_EVENTS = [
  'TIMER_START',
  'TOGGLE',
  'TIMER_STOP',
  'LAST_ITEM',
  'EARLY_STOP',
  'TIMED_DONE',
] as const satisfies readonly WaveEventType[];

/**
 * Looked up before any step runs, so the steps needn't check the phase themselves. An empty list
 * makes a phase final. UNLOCK_ORF is missing from ORF, where the passage is already open, and the
 * letter name reminder belongs to LETTER alone.
 */
export const WAVE_PHASE_EVENTS: Readonly<Record<WavePhase, readonly WaveEventType[]>> = {
  ASSENT: ['ASSENT'],
  INTRO: ['INTRO_DONE'],
  GATE: ['GATE'],
  COMPREHENSION: ['COMPREHENSION_ANSWER', 'COMPREHENSION_DONE'],
  LETTER: [...TIMED_EVENTS, 'LETTER_NAME_PROMPT', 'UNLOCK_ORF'],
  NONWORD: [...TIMED_EVENTS, 'UNLOCK_ORF'],
  ORF: TIMED_EVENTS,
  WRAP_UP: ['UNLOCK_ORF', 'SET_L1_FLAGS', 'SET_NOTE', 'FINISH'],
  DONE: [],
  ABORTED_NO_ASSENT: [],
};

/**
 * Keeps the placement rules but swaps their forms for a single one made from the big form, so the
 * gate and the later parts work from the same form.
 */
export function waveRunContent(placement: PlacementBundle, form: WaveForm): WaveRunContent {
  return { gate: { ...placement, forms: [gateFormOf(form)] }, form };
}

export function newWaveRunState(wave: Wave, form_id: WaveFormId, now: string): WaveRunState {
  // A null result means that the part has not ended yet. The mark that the habits were noted is
  // left out on purpose, so an empty flag list does not yet say that none was heard.
  return {
    wave,
    form_id,
    phase: 'ASSENT',
    gate: newRunState(form_id, now),
    letter: null,
    nonword: null,
    orf: null,
    orf_unlocked: false,
    comprehension: null,
    letter_name_prompts: 0,
    timed: emptyTimedWork(),
    responses: [],
    l1_flags: [],
    note: '',
  };
}

/** The questions that need an answer now. */
export function activeWaveQuestions(
  { form }: WaveRunContent,
  run: WaveRunState,
): ComprehensionQuestion[] {
  // The questions depend on the passage result, so that must be in the run before the phase
  // becomes COMPREHENSION.
  return run.phase === 'COMPREHENSION' ? questionsAfter(form, run.orf) : [];
}

/** True when the adult may be offered to stop this timed part. */
export function waveCanEarlyStop({ form }: WaveRunContent, run: WaveRunState): boolean {
  // The phase is tested first because only LETTER, NONWORD and ORF have a first row to look at.
  return isTimedPhase(run.phase) && isFirstRowWrong(timedPartOf(form, run.phase), run.timed);
}

function isTimedPhase(phase: WavePhase): phase is TimedPartKind {
  return phase === 'LETTER' || phase === 'NONWORD' || phase === 'ORF';
}

/** The state after the event, or the very same state when the event is refused. */
export function applyWaveEvent(
  content: WaveRunContent,
  run: WaveRunState,
  event: WaveEvent,
): WaveRunState {
  const next = waveReducer(content, run, event);
  // An accepted event can also give back the same object when it changes nothing, so identity
  // alone does not prove a refusal.
  return typeof next === 'string' ? run : next;
}

/** The refusal in plain words, or null when the event applies. */
export function checkWaveEvent(
  content: WaveRunContent,
  run: WaveRunState,
  event: WaveEvent,
): string | null {
  const next = waveReducer(content, run, event);
  // An event without effect is no refusal: setting the note to its present text gives null here.
  return typeof next === 'string' ? next : null;
}

/** One step of a big assessment: the next state, or the refusal in plain words. */
export function waveReducer(
  content: WaveRunContent,
  run: WaveRunState,
  event: WaveEvent,
): WaveRunState | string {
  // The steps below and the cast of the phase rely on this check. TOGGLE in WRAP_UP, for example,
  // ends here with "TOGGLE is not allowed in WRAP_UP".
  if (!WAVE_PHASE_EVENTS[run.phase].includes(event.type)) {
    return `${event.type} is not allowed in ${run.phase}`;
  }
  const { form } = content;
  const { timed } = run;
  // Only timed phases accept the events that look at the part.
  const kind = run.phase as TimedPartKind;
  // Runs for every accepted event, also in phases such as ASSENT that have no timed part. The
  // lookup must therefore not throw there; its result is then not used.
  const part = timedPartOf(form, kind);
  switch (event.type) {
    case 'ASSENT':
      return answerAssent(content, run, event);
    case 'INTRO_DONE':
      // The gate hears of the assent only now, with the time at which the introduction ended. The
      // earlier ASSENT event moved just the outer phase.
      return stepGate(content, run, { type: 'ASSENT', granted: true, at: event.at });
    case 'GATE':
      return stepGate(content, run, event.event);
    case 'TIMER_START':
      return withTimed(run, startTimer(timed, event.at));
    case 'TOGGLE':
      return withTimed(run, toggleItem(part, timed, event.index));
    case 'TIMER_STOP':
      return withTimed(run, stopTimer(part, timed, event.elapsed_sec));
    case 'LAST_ITEM':
      return withTimed(run, markLastItem(part, timed, event.index));
    case 'EARLY_STOP':
      // Needs no TIMER_STOP before it, as the event brings its own seconds. Like TIMED_DONE it
      // yields a result and closes the part, while the timed events above only change the work in
      // progress.
      return endTimedPart(content, run, kind, stopEarly(part, timed, event.elapsed_sec));
    case 'TIMED_DONE':
      return endTimedPart(content, run, kind, finishTimedPart(timed));
    case 'LETTER_NAME_PROMPT':
      return remindOfSounds(content, run);
    case 'COMPREHENSION_ANSWER':
      return answerQuestion(content, run, event);
    case 'COMPREHENSION_DONE':
      return finishQuestions(content, run, event.at);
    case 'UNLOCK_ORF':
      return unlockPassage(content, run);
    case 'SET_L1_FLAGS':
      return setL1Flags(run, event.flags);
    case 'SET_NOTE':
      // Returning the run itself keeps an unchanged note from looking like a step to callers that
      // compare objects.
      return event.note === run.note ? run : { ...run, note: event.note };
    case 'FINISH':
      // Flags and note are optional: nothing is checked here, and the run can finish without
      // either.
      return { ...run, phase: 'DONE' };
  }
}
