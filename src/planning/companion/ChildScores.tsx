import { useMemo } from 'preact/hooks';
import { type QuizAttempt, RATING_LABELS } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import type { Student } from '../../rules/model/student.ts';
import { spokenSkillLabel } from '../../rules/planning/companion/call-on-steps.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './ChildScores.module.css';
import type { ScorePanelProps } from './score-panel.ts';

interface ChildScoresProps extends Pick<ScorePanelProps, 'students' | 'attempts' | 'scoring'> {
  child: Student;
  onClose: () => void;
}

/** A child's scores of one session, the latest first: one that was another child's is taken out here. */
export function ChildScores({ child, students, attempts, scoring, onClose }: ChildScoresProps) {
  // A score that is taken out keeps its place, or a second tap would take out the next.
  const listed = useMemo(
    () => attempts.filter(({ student_id }) => student_id === child.student_id).reverse(),
    [child.student_id],
  );
  const isStanding = (score: QuizAttempt) =>
    attempts.some(({ attempt_id }) => attempt_id === score.attempt_id);
  return (
    <Dialog
      title={`Scores of ${namesAmong(students)(child)}`}
      data-testid="child-scores"
      onClose={onClose}
    >
      <p>
        {listed.length > 0
          ? 'Take out a score that is wrong. Then close this and give the right one.'
          : 'No scores in this session.'}
      </p>
      {scoring.failure && <Alert tone="alert">{scoring.failure}</Alert>}
      <ul class={styles.scores}>
        {listed.map(score => (
          <li key={score.attempt_id}>
            <span>
              {spokenSkillLabel(score.skill_id)} · <b>{RATING_LABELS[score.rating]}</b>
            </span>
            {isStanding(score) ? (
              <Button size="small" disabled={scoring.isBusy} onClick={() => scoring.remove(score)}>
                Take it out
              </Button>
            ) : (
              <span ref={focusIfLost} role="status" tabIndex={-1}>
                Taken out
              </span>
            )}
          </li>
        ))}
      </ul>
    </Dialog>
  );
}
