/*
 * Turns the stored marks of a story into the figures beside it. Until both the bracket and the
 * elapsed seconds are known, the errors are the sole figure and the rest stay null.
 */
import { storyScore } from '../marks/scoring.ts';
import type { PlacementForm } from '../placement/placement-bundle.ts';
import { unlockedQuestions } from '../placement/placement-run.ts';
import type { RunWork } from '../placement/placement-state.ts';

/** The figures beside a story in progress; all but the errors wait for the last word read. */
export interface LiveStoryStats {
  errors: number;
  cwpm: number | null;
  words: number | null;
  questions: number | null;
}

export function liveStoryStats(form: PlacementForm, work: RunWork): LiveStoryStats {
  const { marks, story_bracket: bracket, story_elapsed_seconds: seconds } = work;
  if (bracket === null || seconds === null) {
    // Without a bracket the marks are scored up to the last token; the 1 second just fills the
    // argument, since the speed is dropped.
    const lastWord = form.story_orf.tokens.length - 1;
    const { true_errors: errors } = storyScore(marks, lastWord, 1);
    return { errors, cwpm: null, words: null, questions: null };
  }
  const { true_errors: errors, cwpm, words_attempted: words } = storyScore(marks, bracket, seconds);
  return { errors, cwpm, words, questions: unlockedQuestions(form, bracket).length };
}
