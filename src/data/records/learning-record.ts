import type { QuizAttempt } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { notesInSessions } from '../../rules/club/sessions/notes-in-sessions.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore } from '../../store/store.ts';
import { assessmentsOfChild } from '../assessment/assessments-of-child.ts';
import { loadChildSkillRecords } from '../assessment/skill-records.ts';
import { loadClub } from '../load-club.ts';

/** What the learning record shows beside the child itself; sessions and classes are the club's. */
export async function loadLearningRecord(child: Pick<Student, 'cohort_id' | 'student_id'>) {
  const [club, assessments, skills] = await Promise.all([
    loadClub(child.cohort_id, ['classSessions', 'teams']),
    assessmentsOfChild(child),
    loadChildSkillRecords(getStore(), child.cohort_id, child.student_id),
  ]);
  return {
    sessions: club.classSessions,
    teams: club.teams,
    assessments,
    diagnostics: skills.diagnostics,
    plans: skills.next_step_plans,
    observations: notesInSessions(skills.live_observations, club.classSessions),
  };
}

export type LearningRecords = Awaited<ReturnType<typeof loadLearningRecord>>;

/** Apart from the other records, which must not wait: a club gives thousands of scores in a year. */
export function loadClassScores({ cohort_id, student_id }: Student): Promise<QuizAttempt[]> {
  return getStore().quizAttempts.query({ cohort_id, student_id });
}
