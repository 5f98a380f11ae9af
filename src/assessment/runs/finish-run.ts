import type { Student } from '../../club/rules/student.ts';
import type { Assessment } from '../engine/placement/assessment-record.ts';

/**
 * Brings the child up to date with a finished assessment, once that is stored: for every run page, at
 * the end of a run and when a finished record is opened again. Null when the child was deleted.
 */
export async function finishRun(_record: Assessment): Promise<Student | null> {
  throw new Error('not written yet');
}
