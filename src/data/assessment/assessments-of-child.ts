/*
 * Reads one child's assessments by querying the club's records and keeping those that carry the
 * child's id, so both ids must match.
 */
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';

export function assessmentsOfChild(
  { cohort_id, student_id }: Pick<Student, 'cohort_id' | 'student_id'>,
  store: Store = getStore(),
): Promise<Assessment[]> {
  return store.assessments.query({ cohort_id }, record => record.student_id === student_id);
}
