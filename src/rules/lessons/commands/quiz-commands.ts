/*
 * Chooses the quiz items, shows one of them and marks the answer. While the quiz is on show, the
 * lesson's step is also the index of the item, so a new set has to start at step 0 and showing an
 * item is a move to its index.
 */
import { withChanges } from '../../../base/fields.ts';
import { bankItems, type QuizSet, quizItemsOf } from '../records/quiz-sets.ts';
import { enterScene, type LessonScreenState } from '../state/lesson-state.ts';
import { type CommandHandlers, takeOver } from './command-handler.ts';
import { moveTo } from './move-commands.ts';

export const QUIZ_COMMANDS = {
  QUIZ_SET(state, { quiz_item_ids }, { content: { pack } }) {
    const item_ids = pack ? bankItems(pack, quiz_item_ids).map(item => item.quiz_item_id) : [];
    if (item_ids.length === 0) return state;
    // The order counts: the same items in another order are a new set. Asking again for the set in
    // use keeps the quiz as it is but still restarts it.
    const isInUse = state.quiz.item_ids?.join() === item_ids.join();
    return startQuizSet(state, isInUse ? state.quiz : { ...state.quiz, item_ids });
  },

  QUIZ_REDRAW: state =>
    startQuizSet(state, { ...state.quiz, seed: state.quiz.seed + 1, item_ids: null }),

  QUIZ_SHOW(state, { index }, situation) {
    // Indexes count from 0, so a set of 5 items takes 0 to 4.
    if (index >= quizItemsOf(situation.content.pack, state.quiz).length) return state;
    const shown = showsQuiz(state)
      ? state
      : takeOver(enterScene({ ...state, game: null }, 'MOD_GAME_QUIZ'), situation);
    return withChanges(moveTo(shown, index), { dark: false });
  },

  // Feedback is dropped unless a quiz item is the lit step.
  FEEDBACK: (state, { feedback }, { lit }) =>
    lit?.kind === 'QUIZ' ? withChanges(state, { feedback }) : state,
} satisfies Partial<CommandHandlers>;

function showsQuiz({ scene, game }: LessonScreenState): boolean {
  return scene === 'MOD_GAME_QUIZ' && game === null;
}

function startQuizSet(state: LessonScreenState, quiz: QuizSet): LessonScreenState {
  // In another scene the step counts that scene's own steps, so it stays where it is.
  return withChanges(state, { quiz, step: showsQuiz(state) ? 0 : state.step, feedback: null });
}
