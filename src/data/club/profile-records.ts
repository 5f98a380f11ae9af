import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { assessmentHistory } from '../../rules/club/children/assessment-summary.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { getStore } from '../../store/store.ts';

/** What a child's profile shows beside the child itself. */
export interface ProfileRecords {
  /** Finished assessments, newest first. */
  history: Assessment[];
  /** The club's other children. */
  others: Student[];
  teams: Team[];
}

export async function loadProfileRecords(child: Student): Promise<ProfileRecords> {
  const { cohort_id, student_id } = child;
  const store = getStore();
  const [assessments, others, teams] = await Promise.all([
    store.assessments.query({ cohort_id }, record => record.student_id === student_id),
    store.students.query({ cohort_id }, record => record.student_id !== student_id),
    store.teams.query({ cohort_id }),
  ]);
  return {
    history: assessmentHistory(assessments),
    others,
    teams,
  };
}
