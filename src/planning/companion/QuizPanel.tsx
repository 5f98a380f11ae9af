/*
 * Runs the end-of-class quiz of one group: it settles which questions are asked, shows each with
 * its answer or a form, and counts the scores. The questions come from the page's signal, else
 * from local storage, and are fitted to the lesson's bank. Changes to them go through keep, which
 * updates both places. Answers are not held here: they are looked up by question id in the
 * attempts, so a saved score turns its form into a line by itself.
 */
import { type Signal, useSignal } from '@preact/signals';
import type { LessonRecord } from '../../rules/lessons/records/lesson-record.ts';
import { bankItems } from '../../rules/lessons/records/quiz-sets.ts';
import type { PhonicsTeam } from '../../rules/model/club-constants.ts';
import {
  type ClassQuiz,
  type ClassQuizBank,
  QUIZ_SIZES,
  quizAnswers,
  quizInForce,
  quizMixText,
  quizOrigin,
  withAsked,
  withNewQuestions,
  withSwappedQuestion,
} from '../../rules/planning/companion/class-quiz.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { NobodyPresent } from './NobodyPresent.tsx';
import styles from './QuizPanel.module.css';
import { AnswerForm, AnswerLine, QuizQuestion } from './QuizQuestion.tsx';
import type { ScorePanelProps } from './score-panel.ts';
import { storedQuiz } from './stored-quiz.ts';
import { TEAM_LABELS } from './team-labels.ts';

interface QuizChoices {
  /** A copy of what local storage keeps, for a phone on which that can't be written. */
  readonly quizzes: Readonly<Partial<Record<string, ClassQuiz>>>;
  /** The child that each question was passed to. */
  readonly childIds: Readonly<Partial<Record<string, string>>>;
}

/** Held by the page, so that they outlast a look at the other tab. */
export function useQuizChoices(): Signal<QuizChoices> {
  // One signal serves all groups, so a change has to carry over the parts it does not touch.
  return useSignal<QuizChoices>({ quizzes: {}, childIds: {} });
}

interface QuizPanelProps extends ScorePanelProps {
  choices: Signal<QuizChoices>;
  team: PhonicsTeam;
  /** Whom the quiz is for: the team, or a level with a lesson of its own. */
  group: string;
  /** Null in a week without a lesson. */
  bank: ClassQuizBank | null;
  /**
   * Further lessons in whose banks a question may be found when it is not in this week's.
   */
  lessons: readonly LessonRecord[];
  /** There an adult can let the big screen cheer. */
  onLessonScreen: boolean;
  /** The questions that children of the level have answered. */
  asked?: readonly string[];
}

export function QuizPanel(props: QuizPanelProps) {
  const { sessionId, present, attempts, scoring, choices, team, students } = props;
  const { group, bank, lessons, onLessonScreen, asked = [] } = props;
  if (!bank) {
    return (
      <Card title="End-of-class quiz" data-testid="quiz">
        <p>No quiz questions: there is no lesson pack for {TEAM_LABELS[team]} this week.</p>
      </Card>
    );
  }
  const { quizzes, childIds } = choices.value;
  const stored = storedQuiz(sessionId, group);
  // The page's copy goes first, as it is newer where storage could not be written.
  const quiz = quizInForce(bank, quizzes[group] ?? stored.read());
  const answers = quizAnswers(attempts);
  // The ids to show can differ from those of the kept quiz, since questions already asked or
  // answered play a part. A swap therefore looks up its place in quiz.ids and does not use the
  // index in the list.
  const ids = withAsked(quiz.ids, asked, answers);
  // A question that was asked may come from another lesson than this week's, so ids are looked up
  // in all the banks together.
  const known = [bank, ...lessons].flatMap(({ quiz_bank }) => quiz_bank);
  const items = bankItems({ quiz_bank: known }, ids);
  const scored = ids.filter(id => answers.has(id)).length;
  // After the first answer, or while one is being saved, size and set can't change: at 1 of 5
  // scored, new questions could drop the one that was answered.
  const isFixed = scored > 0 || scoring.isBusy;

  // Null means that the bank had nothing else to offer. The quiz then stays as it is and the adult
  // is told.
  const keep = (next: ClassQuiz | null) => {
    if (!next) return scoring.tell('No other question of this kind in the lesson pack.');
    // The other groups' quizzes and the chosen children are copied along, because the signal's
    // value is replaced as a whole.
    choices.value = { childIds, quizzes: { ...quizzes, [group]: next } };
    stored.write(JSON.stringify(next));
  };
  const progress = (
    <b data-testid="quiz-progress">
      {scored} of {items.length} scored
    </b>
  );

  return (
    <Card title="End-of-class quiz" actions={progress} data-testid="quiz">
      <p class="muted small">
        {quizMixText(items.map(item => quizOrigin(bank, item)))} Pass the question to one child
        {onLessonScreen && '; the big screen only cheers, it never shows who answered'}. A letter or
        word to read? Write it large on paper.
      </p>
      {present.length === 0 && <NobodyPresent {...props} />}
      <div class="row">
        {QUIZ_SIZES.map(size => (
          <ToggleChip
            key={size}
            pressed={size === quiz.n}
            disabled={isFixed}
            onValue={isNew => isNew && keep(withNewQuestions(bank, quiz, size))}
          >
            {size} questions
          </ToggleChip>
        ))}
        <Button
          icon="refresh"
          disabled={isFixed}
          data-testid="quiz-new"
          onClick={() => keep(withNewQuestions(bank, quiz))}
        >
          New questions
        </Button>
      </div>
      <ol class={styles.questions}>
        {items.map((item, index) => {
          // Rows are keyed by place, while the answer and the child are found by question id. A
          // question that is swapped in therefore does not inherit the child of the one before it.
          const id = item.quiz_item_id;
          const answer = answers.get(id);
          return (
            <QuizQuestion
              key={index}
              item={item}
              number={index + 1}
              origin={quizOrigin(bank, item)}
            >
              {answer ? (
                <AnswerLine answer={answer} students={students} />
              ) : (
                <AnswerForm
                  item={item}
                  number={index + 1}
                  students={students}
                  present={present}
                  childId={childIds[id]}
                  scoring={scoring}
                  onChild={childId => {
                    // A new object is needed for the signal to notice. The entry stays when the
                    // question is answered, but is not read while an answer shows.
                    choices.value = { quizzes, childIds: { ...childIds, [id]: childId } };
                  }}
                  onSwap={() => keep(withSwappedQuestion(bank, quiz, quiz.ids.indexOf(id)))}
                />
              )}
            </QuizQuestion>
          );
        })}
      </ol>
    </Card>
  );
}
