/*
 * Closes the open part of a placement run and moves the run to its next state. A finishing step
 * takes the marks and answers gathered in `run.work`, writes them under `run.subtasks` with
 * withResult, and picks the next state from the scoring rules. The change of state then goes
 * through enterRunState, which empties `work`, so a result has to be built before the run moves
 * on. Steps give back a new run and leave the given one as it was; a step that cannot be taken
 * gives a refusal text instead.
 */
import type { PlacementStep } from '../../model/club-constants.ts';
import { comprehensionScore, earlyStopTriggered, storyScore } from '../marks/scoring.ts';
import type { OpenPart, PlacementRunState, RunSubtasks, RunWork } from './placement-state.ts';
import type { ScoringRules } from './scoring-rules.ts';

// How a part ends: its result is written and the child goes on to the next part or the result.

type Step = PlacementRunState | string;
type RunPatch = Partial<
  Pick<PlacementRunState, 'verbal_assent_granted' | 'assigned_level' | 'flags'>
>;

/**
 * A refusal is an end of its own: the run gets the status ABORTED_NO_ASSENT and no level. The
 * answer itself is recorded either way.
 */
export function answerAssent({ run }: OpenPart, granted: boolean, at: string): Step {
  return enterRunState(run, granted ? 'S1' : 'ABORT_NO_PENALTY', at, {
    verbal_assent_granted: granted,
  });
}

export function finishParagraph(
  part: OpenPart,
  event: { fluent: boolean; halting: boolean; at: string },
): Step {
  const { run, rules, errors } = part;
  const { fluent, halting, at } = event;
  // An error count equal to the maximum still passes, but `halting` fails the paragraph even when
  // `fluent` is also true.
  const hasPassed = errors <= rules.paragraph_max_true_errors_for_pass && fluent && !halting;
  const next = hasPassed ? 'S2A' : 'S3A';
  return enterRunState(withResult(run, { paragraph: paragraphResult(part, event) }), next, at);
}

/** Only then the child is asked the questions. */
function hasPassedStory(rules: ScoringRules, errors: number, fluent: boolean): boolean {
  return errors <= rules.story_max_true_errors_for_pass && fluent;
}

export function finishStory(part: OpenPart, event: { fluent: boolean; at: string }): Step {
  const { run, rules, questions } = part;
  const { fluent, at } = event;
  const { marks, story_elapsed_seconds: seconds, story_bracket: bracket } = run.work;
  // A child who used the whole time limit has seconds but no bracket yet, because stopStory leaves
  // it null until placeBracket is called.
  if (seconds === null || bracket === null) return 'stop the timer and place the bracket first';
  const { correct_words, true_errors, cwpm } = storyScore(marks, bracket, seconds);
  const read = withResult(run, {
    story_orf: {
      attempted: true,
      elapsed_seconds: seconds,
      last_word_read_index: bracket,
      correct_words,
      true_errors,
      cwpm,
      fluent,
      marks,
    },
  });
  // The level is L3 even with a failed story, and `comprehension` then stays unwritten because no
  // question was asked.
  if (!hasPassedStory(rules, true_errors, fluent)) {
    return enterRunState(read, 'S5', at, { assigned_level: 'L3' });
  }
  // With no active question S2B would have nothing to ask, so an empty comprehension result is
  // written and the run ends at L4 at once.
  if (questions.length > 0) return enterRunState(read, 'S2B', at);
  const comprehension = { ...comprehensionScore([]), responses: [] };
  return enterRunState(withResult(read, { comprehension }), 'S5', at, { assigned_level: 'L4' });
}

export function finishComprehension({ run, questions }: OpenPart, at: string): Step {
  const { responses } = run.work;
  // Comparing the lengths is enough, since withAnswer keeps one answer per active question. The
  // score does not change the level: it is L4 here in any case.
  if (responses.length !== questions.length) return 'every active question needs an answer';
  const comprehension = { ...comprehensionScore(responses), responses };
  return enterRunState(withResult(run, { comprehension }), 'S5', at, { assigned_level: 'L4' });
}

export function finishRealWords(part: OpenPart, at: string): Step {
  const { run, rules, correct } = part;
  const next = correct >= rules.real_words_min_for_nonword_check ? 'S3B' : 'S4';
  return enterRunState(withResult(run, { real_words: realWordsResult(part, false) }), next, at);
}

export function finishNonwords({ run, rules, correct }: OpenPart, at: string): Step {
  const read = withResult(run, { nonwords: { correct_count: correct, marks: run.work.marks } });
  // Reads what finishRealWords stored earlier; without that result the count is 0.
  const realWords = run.subtasks.real_words?.correct_count ?? 0;
  // One threshold opens the made-up words, another gives L2. If they were 2 and 4, a child with 3
  // real words would get here and still go on to S4, with the nonword result kept.
  if (realWords < rules.real_words_min_for_L2) return enterRunState(read, 'S4', at);
  const readsFromMemory = correct < rules.nonwords_min_for_decoding_pass;
  // The nonword count decides only the flag, not the level. The patch replaces `run.flags` as a
  // whole, so an empty list clears it.
  return enterRunState(read, 'S5', at, {
    assigned_level: 'L2',
    flags: readsFromMemory ? ['FLAG_ROTE_MEMORIZER'] : [],
  });
}

export function finishLetters(part: OpenPart, at: string, stoppedEarly = false): Step {
  const { run, rules, correct } = part;
  const letter_sounds = {
    // Letters without a mark count as right, but after an early stop they were not asked.
    correct_count: stoppedEarly ? 0 : correct,
    letter_name_prompt_used: run.work.letter_name_prompts > 0,
    early_stop_triggered: stoppedEarly,
    marks: run.work.marks,
  };
  const knowsLetters = !stoppedEarly && correct >= rules.letters_min_for_L1;
  return enterRunState(withResult(run, { letter_sounds }), 'S5', at, {
    assigned_level: knowsLetters ? 'L1' : 'L0',
  });
}

/** Spares a child who gets the whole first row wrong the rest of the part. */
export function stepDown(part: OpenPart, at: string): Step {
  // Where the child goes depends on the part: letters end the run at L0, real words skip the
  // made-up ones and go to S4, and a paragraph goes to S3A. A further subtask with an early stop
  // would need its own branch, as the last case is written as a paragraph.
  const { run, form, subtask } = part;
  if (!earlyStopTriggered(form, subtask, run.work.marks)) return 'early stop is not triggered';
  if (subtask === 'LETTER') return finishLetters(part, at, true);
  if (subtask === 'REAL_WORD') {
    return enterRunState(withResult(run, { real_words: realWordsResult(part, true) }), 'S4', at);
  }
  const paragraph = paragraphResult(part, { fluent: false, halting: false }, true);
  return enterRunState(withResult(run, { paragraph }), 'S3A', at);
}

function paragraphResult(
  { run, errors }: OpenPart,
  { fluent, halting }: { fluent: boolean; halting: boolean },
  stoppedEarly = false,
): RunSubtasks['paragraph'] {
  return {
    attempted: true,
    true_errors: errors,
    fluent_sentence_reading: fluent,
    halting,
    early_stop_triggered: stoppedEarly,
    marks: run.work.marks,
  };
}

function realWordsResult({ run, correct }: OpenPart, stoppedEarly: boolean) {
  return { correct_count: correct, early_stop_triggered: stoppedEarly, marks: run.work.marks };
}

function withResult(run: PlacementRunState, result: RunSubtasks): PlacementRunState {
  // Results of other parts stay; a second result for the same part replaces the first.
  return { ...run, subtasks: { ...run.subtasks, ...result } };
}

/**
 * `run.state` is still the state being left, so its section is closed here. A run in S1 since
 * 10:00 that enters S3A at 10:04 gets S1 from 10:00 to 10:04, and `state_started_at` becomes
 * 10:04.
 */
function enterRunState(
  run: PlacementRunState,
  next: PlacementStep,
  at: string,
  patch: RunPatch = {},
): PlacementRunState {
  // No later step closes an end state, so it gets its own section of zero length now.
  const isEnd = next === 'S5' || next === 'ABORT_NO_PENALTY';
  return {
    ...run,
    ...patch,
    state: next,
    path: [...run.path, next],
    status: statusOf(next),
    state_started_at: at,
    section_timestamps: {
      ...run.section_timestamps,
      [run.state]: { start: run.state_started_at, end: at },
      ...(isEnd && { [next]: { start: at, end: at } }),
    },
    work: emptyWork(),
  };
}

function statusOf(state: PlacementStep): PlacementRunState['status'] {
  if (state === 'S5') return 'COMPLETED';
  return state === 'ABORT_NO_PENALTY' ? 'ABORTED_NO_ASSENT' : 'IN_PROGRESS';
}

/**
 * Null means not yet set. A 0 would not do for the bracket, where it is the index of the first
 * word.
 */
export function emptyWork(): RunWork {
  return {
    marks: [],
    letter_name_prompts: 0,
    story_started_at: null,
    story_elapsed_seconds: null,
    story_bracket: null,
    responses: [],
  };
}
