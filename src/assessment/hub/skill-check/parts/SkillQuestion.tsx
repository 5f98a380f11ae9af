/*
 * Draws one question with its prompt, optional text to show, optional answer and two mark buttons.
 * It keeps no state: a press goes up through onMark and comes back as a changed response in work.
 */
import { type ReadonlySignal, useComputed } from '@preact/signals';
import type { PartWork } from '../../../../rules/assessment/skill/part-work.ts';
import { classNames } from '../../../../ui/class-names.ts';
import choice from '../../../runs/parts/QuestionsView.module.css';
import type { QuestionRow } from './question-rows.ts';
import styles from './SkillQuestion.module.css';

interface SkillQuestionProps {
  row: QuestionRow;
  /**
   * Zero-based place in the list, which is also the place of the answer in the responses. Row
   * order and response order must match.
   */
  index: number;
  work: ReadonlySignal<PartWork>;
  onMark: (correct: boolean) => void;
}

export function SkillQuestion({ row, index, work, onMark }: SkillQuestionProps) {
  // Null, for no answer yet, equals neither true nor false, so neither button looks pressed.
  // Pressing the chosen button again sends the same mark and doesn't clear it.
  const mark = useComputed(() => work.value.responses[index] ?? null).value;
  // A row that can't be asked stays in the list with its buttons disabled, so the numbers of the
  // others don't shift.
  const { kind, prompt, show, answer, isAskable } = row;
  return (
    <li class={classNames(styles.question, !isAskable && styles.closed)} data-index={index}>
      <span class="muted">
        {index + 1} · {kind}
      </span>
      <b>{prompt}</b>
      {show && <span class={classNames('kid-text', styles.show)}>{show}</span>}
      {answer && <span>Answer: {answer}</span>}
      {!isAskable && <span>Not asked: the child did not read that far.</span>}
      <fieldset class={choice.choices} aria-label={`Question ${index + 1}`}>
        {[true, false].map(correct => (
          <button
            key={String(correct)}
            type="button"
            class={choice.choice}
            aria-pressed={mark === correct}
            disabled={!isAskable}
            onClick={() => onMark(correct)}
          >
            {correct ? '✓ Right' : '✗ Wrong'}
          </button>
        ))}
      </fieldset>
    </li>
  );
}
