/*
 * Lists the questions with two choices each, the verdict and the language of the answer. A pick
 * may be half made, so picks are kept here by `q_id`, and only complete answers are passed on
 * through `onAnswer`. The submit button calls `onFinish`, which may return a message about what is
 * still to be mended.
 */
import type { ComprehensionResponse } from '../../../../rules/assessment/marks/scoring.ts';
import type { ComprehensionQuestion } from '../../../../rules/assessment/placement/placement-bundle.ts';
import {
  type AnswerPick,
  answerFromPick,
  answerIn,
  judgedAnswer,
  RESPONSE_LANGS,
} from '../../../../rules/assessment/run-view/answers.ts';
import { useKeptSignal } from '../../../../shell/session/use-kept.ts';
import { NEIGHBOURS_COUNT } from '../../../../ui/buttons/double-press.ts';
import { RadioGroup } from '../../../../ui/fields/RadioGroup.tsx';
import { PaperBoxes } from './PaperBoxes.tsx';
import styles from './PaperQuestions.module.css';

interface PaperQuestionsProps {
  questions: readonly ComprehensionQuestion[];
  /** The answers to start from. */
  responses: readonly ComprehensionResponse[];
  /** Called as soon as an answer is complete, and again when it changes. */
  onAnswer: (answer: ComprehensionResponse) => void;
  onFinish: () => string | null;
  'data-testid'?: string;
}

/**
 * Shown for a question that has no entry in the map yet: neither choice is made.
 */
const NO_PICK: AnswerPick = { is_correct: null, response_lang: null };

/** All questions that the child was asked, one under another as on the paper. */
export function PaperQuestions(props: PaperQuestionsProps) {
  const { questions, responses, onAnswer, onFinish } = props;
  const testid = props['data-testid'] ?? 'paper-question';
  // Earlier responses fill the map at the start, so answers given before show as picked when the
  // part is drawn again.
  const picks = useKeptSignal<ReadonlyMap<string, AnswerPick>>(
    'answers',
    new Map(responses.map(response => [response.q_id, response])),
  );
  const choose = (q_id: string, pick: AnswerPick) => {
    // The map is copied because a signal only notifies when it gets another value; a `set` on the
    // old map would draw nothing again.
    picks.value = new Map(picks.value).set(q_id, pick);
    // A pick that is still half made gives no answer. It stays in `picks` and the run hears
    // nothing of it.
    const answer = answerFromPick(pick);
    if (answer) onAnswer({ q_id, ...answer });
  };
  return (
    <PaperBoxes label="Questions" onDone={onFinish}>
      <ol class={styles.questions} {...NEIGHBOURS_COUNT}>
        {questions.map(({ q_id, en_prompt, expected_concepts }) => {
          const pick = picks.value.get(q_id) ?? NO_PICK;
          return (
            <li key={q_id} data-testid={testid}>
              <p class={styles.prompt}>{en_prompt}</p>
              <p class="muted small">Accept: {expected_concepts.join(' · ')}</p>
              <AnswerChoices pick={pick} onPick={next => choose(q_id, next)} />
            </li>
          );
        })}
      </ol>
    </PaperBoxes>
  );
}

interface AnswerChoicesProps {
  pick: AnswerPick;
  onPick: (pick: AnswerPick) => void;
}

function AnswerChoices({ pick, onPick }: AnswerChoicesProps) {
  const { is_correct, response_lang } = pick;
  // Without an answer there is nothing to call right or wrong. With 'NONE' and `is_correct` false
  // neither button is lit, while the same false with a real language lights Wrong.
  const isJudged = is_correct !== null && response_lang !== 'NONE';
  return (
    <div class={styles.choices}>
      <RadioGroup
        label="Right or wrong"
        labelHidden
        segments
        value={isJudged ? (is_correct ? 'right' : 'wrong') : null}
        onValue={verdict => onPick(judgedAnswer(pick, verdict === 'right'))}
        options={[
          { value: 'right', label: 'Right' },
          { value: 'wrong', label: 'Wrong' },
        ]}
      />
      <RadioGroup
        label="Language"
        labelHidden
        segments
        value={response_lang}
        onValue={lang => onPick(answerIn(pick, lang))}
        options={RESPONSE_LANGS}
      />
    </div>
  );
}
