/*
 * Lists the scores that still carry the id of a session that is gone, and lets them be taken out.
 * It picks them by session id from the loaded records and hands them to ChildScores with the child
 * and a remove action. Closing replaces the route with the child's record.
 */
import { type CompanionData, deleteQuizAttempt } from '../../data/planning/quiz-attempts.ts';
import type { QuizAttempt } from '../../rules/assessment/sounds/quiz-attempt.ts';
import type { Student } from '../../rules/model/student.ts';
import { replaceRoute } from '../../shell/routing/router.ts';
import type { PageRecords } from '../../shell/use-records.ts';
import { useAction } from '../../ui/use-action.ts';
import { ChildScores } from './ChildScores.tsx';

interface LeftOverScoresProps {
  sessionId: string;
  child: Student;
  data: CompanionData;
  records: PageRecords<CompanionData>;
}

/** Scores outlast a deleted session. The child's record leads here to take out one that is wrong. */
export function LeftOverScores({ sessionId, child, data, records }: LeftOverScoresProps) {
  const { run, isBusy, failure } = useAction();
  const remove = (score: QuizAttempt) =>
    run(null, async () => {
      await deleteQuizAttempt(score.attempt_id);
      // Runs after the delete has resolved, so a delete that fails leaves the score on the page
      // and its failure goes to useAction.
      await records.change(async shown => ({
        ...shown,
        attempts: shown.attempts.filter(({ attempt_id }) => attempt_id !== score.attempt_id),
      }));
    });
  return (
    <ChildScores
      isSessionGone
      child={child}
      students={data.students}
      attempts={data.attempts.filter(score => score.class_session_id === sessionId)}
      scoring={{ remove, isBusy, failure }}
      onClose={() => replaceRoute('/student/record', { id: child.student_id })}
    />
  );
}
