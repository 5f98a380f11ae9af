/*
 * Shows one child's scores in a dialog and lets each be taken out. The rows are fixed when the
 * dialog opens for a child, while the live attempts decide whether a row still offers its button
 * or reads as taken out. A removal goes through the shared scoring object and shows here once the
 * attempts change.
 */
import { useMemo } from 'preact/hooks';
import {
  effectiveRating,
  type QuizAttempt,
  RATING_LABELS,
} from '../../rules/assessment/sounds/quiz-attempt.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import type { Student } from '../../rules/model/student.ts';
import { spokenSkillLabel } from '../../rules/planning/companion/call-on-steps.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './ChildScores.module.css';
import type { ScorePanelProps } from './score-panel.ts';
import type { Scoring } from './use-scoring.ts';

interface ChildScoresProps extends Pick<ScorePanelProps, 'students' | 'attempts'> {
  child: Student;
  scoring: Pick<Scoring, 'remove' | 'isBusy' | 'failure'>;
  /** No score can be given in it any more. */
  isSessionGone?: boolean;
  onClose: () => void;
}

/** A child's scores of one session, the latest first: one that was another child's is taken out here. */
export function ChildScores(props: ChildScoresProps) {
  // Filtering makes a new array, so reversing it leaves the caller's attempts in order. Attempts
  // 1, 2, 3 are listed as 3, 2, 1, which is latest first only if they arrive oldest first. A score
  // added while the dialog is open does not appear.
  const { child, students, attempts, scoring, isSessionGone, onClose } = props;
  // A score that is taken out keeps its place, or a second tap would take out the next.
  const listed = useMemo(
    () => attempts.filter(({ student_id }) => student_id === child.student_id).reverse(),
    [child.student_id],
  );
  // Compares ids against the current attempts: if 2 disappears from 1, 2, 3, its row stays in the
  // middle and changes to "Taken out". When a removal fails and the attempts stay the same, the
  // button remains.
  const isStanding = (score: QuizAttempt) =>
    attempts.some(({ attempt_id }) => attempt_id === score.attempt_id);
  // The button just pressed vanishes with its removal, so the text replacing it has a tabIndex of
  // -1, which lets code move focus there.
  return (
    <Dialog
      title={`Scores of ${namesAmong(students)(child)}`}
      data-testid="child-scores"
      onClose={onClose}
    >
      <p>
        {listed.length === 0
          ? 'No scores in this session.'
          : isSessionGone
            ? 'Take out a score that is wrong. The session is not on this device any more, so the right one can’t be given.'
            : 'Take out a score that is wrong. Then close this and give the right one.'}
      </p>
      {scoring.failure && <Alert tone="alert">{scoring.failure}</Alert>}
      <ul class={styles.scores}>
        {listed.map(score => (
          <li key={score.attempt_id}>
            <span>
              {spokenSkillLabel(score.skill_id)} · <b>{RATING_LABELS[effectiveRating(score)]}</b>
              {effectiveRating(score) !== score.rating && (
                <small class="muted"> (“{RATING_LABELS[score.rating]}” for an accent only)</small>
              )}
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
