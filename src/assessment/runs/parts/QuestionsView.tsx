/*
 * Shows a story's questions one by one and collects a judgement and a language for each. A tap
 * goes from a choice button to the view, which keeps the pick and hands it to the caller once it
 * makes a complete answer. The caller stores it and passes it back in the responses, and only that
 * lets the adult go on. The position and the picks live here; what counts as answered is decided
 * by the responses alone.
 */
import { useLayoutEffect, useRef, useState } from 'preact/hooks';
import type { ComprehensionResponse } from '../../../rules/assessment/marks/scoring.ts';
import type { ComprehensionQuestion } from '../../../rules/assessment/placement/placement-bundle.ts';
import {
  type AnswerPick,
  answerFromPick,
  answerIn,
  judgedAnswer,
  RESPONSE_LANGS,
} from '../../../rules/assessment/run-view/answers.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { NEIGHBOURS_COUNT } from '../../../ui/buttons/double-press.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { PartBar } from './PartBar.tsx';
import styles from './QuestionsView.module.css';
import { useOverdue } from './use-overdue.ts';

/**
 * The caller owns the stored answers: one that is reported but does not come back in the responses
 * leaves the way on disabled.
 */
interface QuestionsViewProps {
  questions: readonly ComprehensionQuestion[];
  /** The answers stored so far. */
  responses: readonly ComprehensionResponse[];
  /** After this many seconds the adult is reminded of "No answer". */
  softSec: number;
  /** Questions that the child did not read far enough for. */
  locked?: readonly ComprehensionQuestion[];
  /** Called as soon as an answer is complete, and again when it changes. */
  onAnswer: (questionId: string, answer: Omit<ComprehensionResponse, 'q_id'>) => void;
  /**
   * Within reach only on the last question, once each of the questions has a stored answer. Locked
   * questions do not count.
   */
  onDone: () => void;
}

/**
 * For a question with neither a pick nor a stored answer: null in both halves leaves all its
 * buttons unpressed.
 */
const NO_PICK: AnswerPick = { is_correct: null, response_lang: null };

/** The questions about a story, one at a time. */
export function QuestionsView(props: QuestionsViewProps) {
  const { questions, responses, softSec, locked = [], onAnswer, onDone } = props;
  // Keyed by question for quick lookup. If a question has two responses, the later one counts.
  const answers = new Map(responses.map(response => [response.q_id, response]));
  const isAnswered = (question: ComprehensionQuestion) => answers.has(question.q_id);
  // Worked out once, when the view is first drawn. Answers that arrive later don't move the adult
  // on; only the buttons in the bar do.
  const [position, setPosition] = useState(() => firstOpen(questions, isAnswered));
  // Holds what was tapped here, also when it is not yet a complete answer and so was not reported.
  // It goes when the view is removed.
  const [picks, setPicks] = useState<ReadonlyMap<string, AnswerPick>>(new Map());

  // Undefined when there are no questions, as the position is then -1. The hooks below must still
  // run in each draw, so the way out comes after them and they read the id with a question mark.
  const question = questions[position];
  const isOverdue = useOverdue(question?.q_id, softSec);
  const card = useRef<HTMLElement>(null);
  // "Next question" can't keep the focus: it waits for the answer to this one.
  useLayoutEffect(() => card.current?.focus({ preventScroll: true }), [question?.q_id]);
  if (!question) return null;
  const { q_id } = question;
  // The pick made here goes first, since it can be newer than the stored answer. A question
  // answered earlier shows its stored answer until it is tapped again.
  const pick = picks.get(q_id) ?? answers.get(q_id) ?? NO_PICK;
  const choose = (next: AnswerPick) => {
    // A new map, since a state that keeps the same object is not drawn again.
    setPicks(new Map(picks).set(q_id, next));
    // Gives nothing while the pick is incomplete: the tap is then seen on the buttons but not
    // reported. A later change to a complete pick is reported again under the same id.
    const answer = answerFromPick(next);
    if (answer) onAnswer(q_id, answer);
  };
  // With 3 questions, position 2 is the last: its button asks for an answer to all 3, while the
  // one at positions 0 and 1 asks only for the answer in sight.
  const isLast = position === questions.length - 1;
  return (
    <>
      <p class="muted" data-testid="question-progress">
        Question {position + 1} of {questions.length} · answered{' '}
        {questions.filter(isAnswered).length}
      </p>
      <Card
        ref={card}
        {...NEIGHBOURS_COUNT}
        tabIndex={-1}
        data-testid="question"
        data-overdue={isOverdue}
      >
        <p class="muted">
          {question.type === 'LITERAL' ? 'In the story' : 'Think about it'} · ask in English first
        </p>
        <h2 class={styles.prompt}>{question.en_prompt}</h2>
        <p>
          Igbo support:{' '}
          <span class="igbo-dots" lang="ig">
            {question.ig_support_prompt}
          </span>
        </p>
        <p data-testid="expected">
          Accept answers like: <b>{question.expected_concepts.join(' · ')}</b>
        </p>
        {isOverdue && (
          <p class={styles.overdue} data-testid="soft-limit">
            {softSec} s — if the child has no answer, choose “No answer”.
          </p>
        )}
        <AnswerButtons pick={pick} onPick={choose} />
      </Card>
      {locked.length > 0 && (
        <Card tone="sunk" title="Not asked" data-testid="locked-questions">
          <p>The child did not read far enough for these.</p>
          <ul>
            {locked.map(({ q_id: id, en_prompt }) => (
              <li key={id}>{en_prompt}</li>
            ))}
          </ul>
        </Card>
      )}
      <PartBar
        actions={
          isLast ? (
            <Button variant="primary" disabled={!questions.every(isAnswered)} onClick={onDone}>
              Questions done
            </Button>
          ) : (
            <Button
              variant="primary"
              disabled={!isAnswered(question)}
              onClick={() => setPosition(position + 1)}
            >
              Next question
            </Button>
          )
        }
      >
        <Button disabled={position === 0} onClick={() => setPosition(position - 1)}>
          Back
        </Button>
      </PartBar>
    </>
  );
}

/** A run that is opened again goes on at the first question without an answer. */
function firstOpen(
  questions: readonly ComprehensionQuestion[],
  isAnswered: (question: ComprehensionQuestion) => boolean,
): number {
  // Of 4 questions with the first two answered, this gives 2, the third one. A gap is found first:
  // with only the first and third answered it gives 1.
  const open = questions.findIndex(question => !isAnswered(question));
  // With all 4 answered it gives 3, so the adult lands where the part can be finished. With no
  // questions it gives -1, and nothing is drawn.
  return open < 0 ? questions.length - 1 : open;
}

interface AnswerButtonsProps {
  pick: AnswerPick;
  /**
   * Gets the whole next pick, not just the half that was tapped.
   */
  onPick: (pick: AnswerPick) => void;
}

function AnswerButtons({ pick, onPick }: AnswerButtonsProps) {
  // The judgement is compared with true and with false, not tested for truth: null must press
  // neither button, and not pass for wrong.
  const { is_correct, response_lang } = pick;
  return (
    <>
      <fieldset class={styles.choices} aria-label="Right or wrong">
        <ChoiceButton
          pressed={is_correct === true}
          onClick={() => onPick(judgedAnswer(pick, true))}
        >
          ✓ Right
        </ChoiceButton>
        <ChoiceButton
          pressed={is_correct === false}
          onClick={() => onPick(judgedAnswer(pick, false))}
        >
          ✗ Wrong
        </ChoiceButton>
      </fieldset>
      <fieldset class={styles.choices}>
        <legend class={styles.legend}>Answered in</legend>
        {RESPONSE_LANGS.map(({ value, label }) => (
          <ChoiceButton
            key={value}
            pressed={response_lang === value}
            onClick={() => onPick(answerIn(pick, value))}
          >
            {label}
          </ChoiceButton>
        ))}
      </fieldset>
    </>
  );
}

interface ChoiceButtonProps {
  pressed: boolean;
  onClick: () => void;
  children: string;
}

/**
 * Keeps no state of its own. It looks pressed only when the pick that comes down says so.
 */
function ChoiceButton({ pressed, onClick, children }: ChoiceButtonProps) {
  return (
    <button type="button" class={styles.choice} aria-pressed={pressed} onClick={onClick}>
      {children}
    </button>
  );
}
