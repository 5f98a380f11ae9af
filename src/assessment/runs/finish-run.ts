import { messageOf } from '../../base/message-of.ts';
import {
  type AssessedChild,
  childAfter,
  giveResult,
} from '../../data/assessment/child-assessments.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { latestRealByStudent } from '../../rules/assessment/placement/latest-results.ts';
import type { Student } from '../../rules/model/student.ts';
import { assessmentSaves } from './assessment-saves.ts';

/**
 * Brings the child up to date with a finished assessment, once that is stored. Fails with a sentence
 * to show.
 */
export function finishRun(record: Assessment): Promise<Student> {
  return assessmentSaves.onceStored(record, 'result', () => giveResult(record));
}

/**
 * For a finished assessment that is opened again: the device may have been locked or switched off
 * after the result was stored and before the child was.
 */
export async function catchUpWithResult(
  record: Assessment,
  { child, assessments }: AssessedChild,
): Promise<{ child: Student; saveError: string | null }> {
  const others = assessments.filter(other => other.assessment_id !== record.assessment_id);
  const all = [...others, record];
  const isLatest = latestRealByStudent(all).get(child.student_id) === record;
  const isBehind = isLatest && childAfter(record, { child, assessments: all }).changed;
  if (!isBehind) return { child, saveError: null };
  try {
    return { child: await finishRun(record), saveError: null };
  } catch (error) {
    return { child, saveError: messageOf(error) };
  }
}
