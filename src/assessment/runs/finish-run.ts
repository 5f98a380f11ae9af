import { updateStudent } from '../../data/club/students.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { latestRealByStudent } from '../../rules/assessment/placement/latest-results.ts';
import { deriveStudentAfterRun } from '../../rules/assessment/placement/student-after-run.ts';
import type { Student } from '../../rules/model/student.ts';
import { ChildGoneError } from '../../store/errors.ts';
import { getStore } from '../../store/store.ts';
import { assessmentSaves } from './save-queue.ts';

export function assessmentsOfChild({
  cohort_id,
  student_id,
}: Pick<Student, 'cohort_id' | 'student_id'>): Promise<Assessment[]> {
  return getStore().assessments.query({ cohort_id }, record => record.student_id === student_id);
}

/**
 * Brings the child up to date with a finished assessment, once that is stored. Fails with a sentence
 * to show.
 */
export async function finishRun(record: Assessment): Promise<Student> {
  await assessmentSaves.flush();
  return giveResult(record);
}

/** The same for a record that the store has. */
export async function giveResult(record: Assessment): Promise<Student> {
  const assessments = await assessmentsOfChild(record);
  const child = await updateStudent(
    record.student_id,
    stored => afterRun(stored, assessments, record).student,
  );
  if (child) return child;
  // The child was deleted during the run: nothing of the run may stay.
  await getStore().assessments.delete(record.assessment_id);
  throw new ChildGoneError();
}

/**
 * For a finished assessment that is opened again: the device may have been locked or switched off
 * after the result was stored and before the child was. `assessments` are the child's, as stored.
 */
export async function catchUpWithResult(
  child: Student,
  assessments: readonly Assessment[],
  record: Assessment,
): Promise<{ child: Student; saveError: string | null }> {
  const others = assessments.filter(other => other.assessment_id !== record.assessment_id);
  const all = [...others, record];
  const isLatest = latestRealByStudent(all).get(child.student_id) === record;
  if (!isLatest || !afterRun(child, all, record).changed) return { child, saveError: null };
  try {
    return { child: await finishRun(record), saveError: null };
  } catch (error) {
    return { child, saveError: messageOf(error) };
  }
}

function afterRun(child: Student, assessments: readonly Assessment[], record: Assessment) {
  const at = record.completed_at ?? record.entered_at;
  return deriveStudentAfterRun(child, assessments, record, at);
}

export function messageOf(error: unknown): string {
  return error instanceof Error ? error.message : String(error);
}
