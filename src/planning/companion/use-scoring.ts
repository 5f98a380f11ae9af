/*
 * Keeps the state of scoring for one lesson: the last saved attempt, a message and the running
 * action. `save` and `undo` go through the same `action`, store the change first and then patch
 * the shown records before they are read again. A save clears the message and an undo clears the
 * saved score, so `ScoreNews` can tell which of them came last.
 */
import { useSignal } from '@preact/signals';
import {
  type CompanionData,
  deleteQuizAttempt,
  saveQuizAttempt,
} from '../../data/planning/quiz-attempts.ts';
import { type QuizAttempt, RATING_LABELS } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Score } from '../../rules/planning/companion/build-quiz-attempt.ts';
import { spokenSkillLabel } from '../../rules/planning/companion/call-on-steps.ts';
import type { PageRecords } from '../../shell/use-records.ts';
import { useAction } from '../../ui/use-action.ts';

/** What differs from one score of a lesson to the next. */
export type Rating = Pick<Score, 'skill_id' | 'item' | 'rating' | 'tags'>;

export type Scoring = ReturnType<typeof useScoring>;

/** Saves scores one at a time, so that a double tap gives one, and takes the last one back. */
export function useScoring(
  club: Cohort,
  records: PageRecords<CompanionData>,
  lesson: Omit<Score, keyof Rating>,
) {
  const action = useAction();
  const saved = useSignal<{ attempt: QuizAttempt; text: string } | null>(null);
  const message = useSignal<string | null>(null);

  /** Before the records are read again: that read may be slow or fail, and a question would stay open. */
  async function show(change: (attempts: readonly QuizAttempt[]) => QuizAttempt[]): Promise<void> {
    // Just `attempts` is replaced; the other lists keep their identity, so memos that depend on
    // them are not worked out again.
    await records.change(async shown => ({ ...shown, attempts: change(shown.attempts) }));
    void records.read();
  }

  /** False when nothing was saved. */
  async function save(child: Student, rating: Rating): Promise<boolean> {
    // Stays false when the action does not run or the store call throws, and turns true before the
    // shown list is patched.
    let isSaved = false;
    await action.run(null, async () => {
      // The records must have been read before a score can be saved.
      const shown = records.value!;
      const attempt = await saveQuizAttempt(club, { ...lesson, ...rating }, child, shown);
      isSaved = true;
      saved.value = { attempt, text: scoreText(namesAmong(shown.students)(child), rating) };
      message.value = null;
      // Taking out the same id first replaces an attempt that is already listed instead of showing
      // it twice.
      await show(attempts => [...without(attempts, attempt), attempt]);
    });
    return isSaved;
  }

  const undo = () =>
    action.run(null, async () => {
      // One step back is all there is: after an undo nothing is remembered, and another one does
      // nothing.
      if (!saved.value) return;
      const { attempt, text } = saved.value;
      await deleteQuizAttempt(attempt.attempt_id);
      // Cleared after the deletion, so that a failed one leaves the score in place for another
      // try.
      saved.value = null;
      message.value = `Removed: ${text}.`;
      await show(attempts => without(attempts, attempt));
    });

  return {
    save,
    undo,
    tell: (text: string | null) => {
      message.value = text;
    },
    savedText: saved.value?.text ?? null,
    message: message.value,
    isBusy: action.isBusy,
    failure: action.failure,
  };
}

/**
 * Tags follow in brackets, as in "(slow, guessed)", and without tags there are no brackets.
 */
function scoreText(name: string, { skill_id, rating, tags }: Omit<Rating, 'item'>): string {
  const text = [name, spokenSkillLabel(skill_id), RATING_LABELS[rating]].join(' · ');
  return tags.length > 0 ? `${text} (${tags.join(', ')})` : text;
}

function without(attempts: readonly QuizAttempt[], { attempt_id }: QuizAttempt): QuizAttempt[] {
  return attempts.filter(attempt => attempt.attempt_id !== attempt_id);
}
