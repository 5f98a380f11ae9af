/*
 * Draws one quiz question and, below it, what the panel passes in: an answer already given, or the
 * form to score one. The form holds no choice of its own. The child comes in as an id and goes out
 * through onChild, and a rating goes through RatingButtons to scoring.save. The result of the save
 * travels back the same way, so that the buttons know whether to keep their marks.
 */
import type { ComponentChildren } from 'preact';
import { type QuizAttempt, RATING_LABELS } from '../../rules/assessment/sounds/quiz-attempt.ts';
import type { QuizItem } from '../../rules/lessons/records/quiz-items.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import { spokenSkillLabel } from '../../rules/planning/companion/call-on-steps.ts';
import type { QuizOrigin } from '../../rules/planning/companion/class-quiz.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import styles from './QuizQuestion.module.css';
import { RatingButtons } from './RatingButtons.tsx';
import { NOTHING_SAVED, type ScorePanelProps } from './score-panel.ts';

/**
 * Being a full record, it has to name every origin, or it does not compile.
 */
const ORIGIN_LABELS: Readonly<Record<QuizOrigin, string>> = {
  TODAY: "Today's lesson",
  EARLIER: 'From an earlier lesson',
  KNOWN_BEFORE: 'Review',
};

interface QuizQuestionProps {
  item: QuizItem;
  number: number;
  origin: QuizOrigin;
  children: ComponentChildren;
}

export function QuizQuestion({ item, number, origin, children }: QuizQuestionProps) {
  return (
    <li class={styles.question} data-testid="quiz-question" data-item={item.quiz_item_id}>
      <p class="row">
        <b class={styles.number}>{number}</b>
        <StatusPill tone={origin === 'TODAY' ? 'info' : 'careful'}>
          {ORIGIN_LABELS[origin]}
        </StatusPill>
        <span class="muted small">{spokenSkillLabel(item.skill_id)}</span>
      </p>
      <div>
        <p class={styles.prompt}>{item.prompt_en}</p>
        <p>
          <span class="muted">Answer:</span> {item.answer_hint}
        </p>
      </div>
      {children}
    </li>
  );
}

interface AnswerLineProps extends Pick<ScorePanelProps, 'students'> {
  answer: QuizAttempt;
}

export function AnswerLine({ answer, students }: AnswerLineProps) {
  // A score can outlast its child in the list of students, and the line then says "A child".
  const child = students.find(({ student_id }) => student_id === answer.student_id);
  return (
    <p class={styles.answered}>
      ✓ {child ? namesAmong(students)(child) : 'A child'} · {RATING_LABELS[answer.rating]}
    </p>
  );
}

interface AnswerFormProps extends Pick<ScorePanelProps, 'students' | 'present' | 'scoring'> {
  item: QuizItem;
  number: number;
  /**
   * Undefined until the question is passed to someone.
   */
  childId: string | undefined;
  onChild: (childId: string) => void;
  onSwap: () => void;
}

export function AnswerForm({
  students,
  item,
  number,
  present,
  childId,
  scoring,
  onChild,
  onSwap,
}: AnswerFormProps) {
  // Looked up among those present: a child marked absent after being chosen is no longer found, so
  // the field goes back to "Choose…" and the ratings are disabled.
  const child = present.find(({ student_id }) => student_id === childId);
  // Names are made unique among all students, not just those present, so a child keeps the same
  // label when a namesake is away.
  const nameOf = namesAmong(students);
  const options = present.map(listed => ({ value: listed.student_id, label: nameOf(listed) }));
  return (
    <>
      <SelectField
        label="Child"
        beside
        value={child?.student_id ?? ''}
        options={[{ value: '', label: 'Choose…' }, ...options]}
        data-testid="quiz-child"
        onValue={onChild}
      />
      <RatingButtons
        // Marks whose save has failed are for one child's answer to one question.
        key={`${item.quiz_item_id} ${childId}`}
        context={`Question ${number}`}
        disabled={scoring.isBusy || !child}
        onRate={async (rating, tags) => {
          // The buttons are disabled without a child, but a tag menu that is already open can
          // still be closed with marks after the child has left the list. False then tells the
          // buttons that nothing was saved, so they keep the marks.
          if (child) return scoring.save(child, { skill_id: item.skill_id, item, rating, tags });
          scoring.tell('Choose the child who answered first.');
          return false;
        }}
        onNothingSaved={() => scoring.tell(NOTHING_SAVED)}
      />
      <div>
        <Button size="small" disabled={scoring.isBusy} data-testid="quiz-swap" onClick={onSwap}>
          Swap this question
        </Button>
      </div>
    </>
  );
}
