/*
 * A state machine for one placement: it takes a run and an event and gives the next state or a
 * refusal in words. `placementReducer` first checks that the event fits the state, then has
 * `openPart` gather the form, items, counts and questions, and hands these to the step for that
 * event. `applyRunEvent` and `checkRunEvent` both run this reducer and differ in which half of the
 * answer they give. Nothing is kept between calls, so the same run and events lead to the same
 * state.
 */
import type { PlacementStep } from '../../model/club-constants.ts';
import {
  type LineRange,
  type MarkAction,
  type PlacementSubtask,
  subtaskTokens,
} from '../marks/marks.ts';
import { countMarks, earlyStopTriggered, type ResponseLang } from '../marks/scoring.ts';
import {
  answerAssent,
  emptyWork,
  finishComprehension,
  finishLetters,
  finishNonwords,
  finishParagraph,
  finishRealWords,
  finishStory,
  stepDown,
} from './finishing-steps.ts';
import {
  answerQuestion,
  markItem,
  markLine,
  noteLetterName,
  placeBracket,
  startStory,
  stopStory,
} from './marking-steps.ts';
import type {
  AssessmentFormId,
  ComprehensionQuestion,
  PlacementBundle,
  PlacementForm,
} from './placement-bundle.ts';
import type { OpenPart, PlacementRunState } from './placement-state.ts';

/** Times come with the events (`at`, an ISO instant): the machine reads no clock. */
export type PlacementEvent =
  | { type: 'ASSENT'; granted: boolean; at: string }
  | { type: 'ITEM'; index: number; action: MarkAction }
  | { type: 'SKIP_LINE'; line: LineRange }
  | { type: 'UNSKIP_LINE'; line: LineRange }
  | { type: 'LETTER_NAME'; index?: number }
  | { type: 'STEP_DOWN'; at: string }
  | { type: 'PARAGRAPH_DONE'; fluent: boolean; halting: boolean; at: string }
  | { type: 'STORY_START'; at: string }
  | { type: 'STORY_STOP'; elapsed_seconds: number }
  | { type: 'STORY_BRACKET'; index: number }
  | { type: 'STORY_DONE'; fluent: boolean; at: string }
  | {
      type: 'COMPREHENSION_ANSWER';
      q_id: string;
      is_correct: boolean;
      response_lang: ResponseLang;
    }
  | { type: 'COMPREHENSION_DONE'; at: string }
  | { type: 'REAL_WORDS_DONE'; at: string }
  | { type: 'NONWORDS_DONE'; at: string }
  | { type: 'LETTERS_DONE'; at: string };

/**
 * The parts with items to mark; assent in `S0` and the questions in `S2B` have none.
 */
const MARKED_STATES: readonly PlacementStep[] = ['S1', 'S2A', 'S3A', 'S3B', 'S4'];

/**
 * The first gate for every event. Being keyed by all event types, it fails to compile when a new
 * type is not listed. An early stop exists for the paragraph, the real words and the letters, but
 * not for the story or the made-up words.
 */
export const PLACEMENT_EVENT_STATES: Record<PlacementEvent['type'], readonly PlacementStep[]> = {
  ASSENT: ['S0'],
  ITEM: MARKED_STATES,
  SKIP_LINE: MARKED_STATES,
  UNSKIP_LINE: MARKED_STATES,
  LETTER_NAME: ['S4'],
  STEP_DOWN: ['S1', 'S3A', 'S4'],
  PARAGRAPH_DONE: ['S1'],
  STORY_START: ['S2A'],
  STORY_STOP: ['S2A'],
  STORY_BRACKET: ['S2A'],
  STORY_DONE: ['S2A'],
  COMPREHENSION_ANSWER: ['S2B'],
  COMPREHENSION_DONE: ['S2B'],
  REAL_WORDS_DONE: ['S3A'],
  NONWORDS_DONE: ['S3B'],
  LETTERS_DONE: ['S4'],
};

/**
 * States without an entry have no items: `S0`, `S2B` and the ends.
 */
export const SUBTASK_OF_STATE: Partial<Record<PlacementStep, PlacementSubtask>> = {
  S1: 'PARAGRAPH',
  S2A: 'STORY',
  S3A: 'REAL_WORD',
  S3B: 'NONWORD',
  S4: 'LETTER',
};

const MAX_QUESTIONS = 5;

/**
 * `S0` is already on the path, and `at` counts as its start. No level and no flags are set until
 * the run has earned them.
 */
export function newRunState(form_id: AssessmentFormId, at: string): PlacementRunState {
  return {
    form_id,
    state: 'S0',
    path: ['S0'],
    status: 'IN_PROGRESS',
    verbal_assent_granted: false,
    state_started_at: at,
    section_timestamps: {},
    subtasks: {},
    assigned_level: null,
    flags: [],
    work: emptyWork(),
  };
}

export function formOf(bundle: PlacementBundle, form_id: string): PlacementForm {
  const form = bundle.forms.find(candidate => candidate.form_id === form_id);
  // An unknown form is thrown and not returned as a refusal, so `applyRunEvent` and
  // `checkRunEvent` can throw too.
  if (!form) throw new Error(`form ${form_id} is not in bundle ${bundle.bundle_id}`);
  return form;
}

export function subtaskOfState(state: PlacementStep): PlacementSubtask | undefined {
  return SUBTASK_OF_STATE[state];
}

/** True when the adult may be offered to stop this part and go on to an easier one. */
export function earlyStopDue(bundle: PlacementBundle, run: PlacementRunState): boolean {
  const subtask = subtaskOfState(run.state);
  if (!subtask) return false;
  // Judged by the marks of the open part alone; marks of finished parts lie in `run.subtasks`.
  return earlyStopTriggered(formOf(bundle, run.form_id), subtask, run.work.marks);
}

/**
 * A question opens once its word has been read, that word included. The cut to five comes after
 * the filter, so locked questions do not use up places. In the tests a last word of 31 opens three
 * questions of `FORM_A`, and a last word of 4 opens none.
 */
export function unlockedQuestions(
  form: PlacementForm,
  lastWordIndex: number,
): ComprehensionQuestion[] {
  return form.story_orf.comprehension_questions
    .filter(question => question.unlock_after_word_index <= lastWordIndex)
    .slice(0, MAX_QUESTIONS);
}

export function activeQuestions(
  bundle: PlacementBundle,
  run: PlacementRunState,
): ComprehensionQuestion[] {
  const story = run.subtasks.story_orf;
  // Outside `S2B` no question is active, even when the story has been read and stored.
  if (run.state !== 'S2B' || !story) return [];
  return unlockedQuestions(formOf(bundle, run.form_id), story.last_word_read_index);
}

/** The state after the event, or the very same state when the event is refused. */
export function applyRunEvent(
  bundle: PlacementBundle,
  run: PlacementRunState,
  event: PlacementEvent,
): PlacementRunState {
  const next = placementReducer(bundle, run, event);
  // Gives back the same object on a refusal, so a caller can compare with `===` to see whether
  // anything happened.
  return typeof next === 'string' ? run : next;
}

/** The refusal in plain words, or null when the event applies. */
export function checkRunEvent(
  bundle: PlacementBundle,
  run: PlacementRunState,
  event: PlacementEvent,
): string | null {
  const next = placementReducer(bundle, run, event);
  return typeof next === 'string' ? next : null;
}

/** One step of a placement: the next state, or the refusal in plain words. */
export function placementReducer(
  bundle: PlacementBundle,
  run: PlacementRunState,
  event: PlacementEvent,
): PlacementRunState | string {
  // Comes before `openPart`, so the steps below can rely on being in a state that fits their
  // event.
  if (!PLACEMENT_EVENT_STATES[event.type].includes(run.state)) {
    return `${event.type} is not allowed in ${run.state}`;
  }
  const part = openPart(bundle, run);
  // There is no default case: a new event type without a step here leaves a path without a return
  // value, which the compiler reports.
  switch (event.type) {
    case 'ASSENT':
      return answerAssent(part, event.granted, event.at);
    case 'ITEM':
      return markItem(part, event.index, event.action);
    case 'SKIP_LINE':
      return markLine(part, event.line, true);
    case 'UNSKIP_LINE':
      return markLine(part, event.line, false);
    case 'LETTER_NAME':
      return noteLetterName(part, event.index);
    case 'STEP_DOWN':
      return stepDown(part, event.at);
    case 'PARAGRAPH_DONE':
      return finishParagraph(part, event);
    case 'STORY_START':
      return startStory(part, event.at);
    case 'STORY_STOP':
      return stopStory(part, event.elapsed_seconds);
    case 'STORY_BRACKET':
      return placeBracket(part, event.index);
    case 'STORY_DONE':
      return finishStory(part, event);
    case 'COMPREHENSION_ANSWER':
      return answerQuestion(part, event);
    case 'COMPREHENSION_DONE':
      return finishComprehension(part, event.at);
    case 'REAL_WORDS_DONE':
      return finishRealWords(part, event.at);
    case 'NONWORDS_DONE':
      return finishNonwords(part, event.at);
    case 'LETTERS_DONE':
      return finishLetters(part, event.at);
  }
}

function openPart(bundle: PlacementBundle, run: PlacementRunState): OpenPart {
  const form = formOf(bundle, run.form_id);
  // `S0` and `S2B` have no subtask. The paragraph stands in to fill the fields, so `items` and the
  // counts mean nothing to the steps of those two states.
  const subtask = subtaskOfState(run.state) ?? 'PARAGRAPH';
  const items = subtaskTokens(form, subtask);
  // Counted afresh from the marks for each event, so there is no stored total that could drift
  // from them.
  const { error_count: errors, correct_count: correct } = countMarks(run.work.marks, items.length);
  // The stored story comes first, then the bracket of a story still open, then -1 for no word
  // read. Thanks to the bracket the questions are known before the story is closed, when it must
  // be clear whether there are any to ask.
  const lastWord = run.subtasks.story_orf?.last_word_read_index ?? run.work.story_bracket ?? -1;
  const questions = unlockedQuestions(form, lastWord);
  return { run, form, rules: bundle.scoring_rules, subtask, items, errors, correct, questions };
}
