/*
 * Lists the quiz questions on the phone and puts the pressed one on the big screen. The quiz saved
 * on this phone is preferred if it fits the lesson; otherwise the screen's own set is listed. When
 * the listed set is not the one on the screen, it is sent ahead of the question.
 */
import { LESSON_RECORDS } from '../../../content/lessons/lesson-records.ts';
import type { ControlsProps } from '../../../lessons/controls/controls-props.ts';
import { storedQuiz } from '../../../planning/companion/stored-quiz.ts';
import type { LessonStatus } from '../../../rules/lessons/messages/lesson-status.ts';
import { bankItems } from '../../../rules/lessons/records/quiz-sets.ts';
import styles from './LessonRemotePanel.module.css';

interface QuizListProps extends ControlsProps {
  sessionId: string | null;
}

/** The big screen asks the questions that this phone has drawn under "Scores". */
export function QuizList({ status, send, disabled, sessionId }: QuizListProps) {
  const questions = status ? questionsOf(status, sessionId) : [];
  if (!status || questions.length === 0) {
    return <p class="muted">No quiz questions: there is no lesson pack on the big screen.</p>;
  }
  const ids = questions.map(({ id }) => id);
  // Compared as text, so the order counts too: the same questions in another order are a different
  // set, and an index would point to the wrong one.
  const isOnScreen = JSON.stringify(ids) === JSON.stringify(status.quiz_item_ids);
  // Null when no question can be marked: step is a question's index only in the quiz scene and
  // with the same set.
  const shownAt = isOnScreen && status.scene === 'MOD_GAME_QUIZ' ? status.step : null;

  function show(index: number): void {
    // Has to go before QUIZ_SHOW, whose index refers to this list.
    if (!isOnScreen) send({ type: 'QUIZ_SET', quiz_item_ids: ids });
    send({ type: 'QUIZ_SHOW', index });
  }

  return (
    <ol class={styles.quiz}>
      {questions.map(({ prompt }, index) => (
        <li key={index}>
          <button
            type="button"
            // A class game has steps of its own in the quiz's place.
            aria-pressed={index === shownAt && !status.game}
            disabled={disabled}
            onClick={() => show(index)}
          >
            <b>Question {index + 1}</b> {prompt}
          </button>
        </li>
      ))}
    </ol>
  );
}

function questionsOf(status: LessonStatus, sessionId: string | null) {
  const record = LESSON_RECORDS.find(({ unit }) => unit === status.unit);
  const itemsOf = (ids: readonly string[]) => (record ? bankItems(record, ids) : []);
  // No session, no saved quiz and a quiz without ids all end as an empty list.
  const saved = (sessionId && storedQuiz(sessionId, status.team).read()?.ids) || [];
  // All or nothing: if three ids are saved and the lesson's bank knows two of them, the saved quiz
  // is dropped. Without a lesson record nothing matches either.
  const fitsLesson = saved.length > 0 && itemsOf(saved).length === saved.length;
  // An id that the bank does not know is shown as its own prompt.
  return (fitsLesson ? saved : status.quiz_item_ids).map(id => ({
    id,
    prompt: itemsOf([id])[0]?.prompt_en ?? id,
  }));
}
