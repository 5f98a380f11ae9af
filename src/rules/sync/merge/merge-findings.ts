import { isText } from '../../../base/fields.ts';
import { cycleNoOf } from '../../assessment/big/assessment-windows.ts';
import { type ReplacedWave, replacedWaves } from '../../assessment/big/wave-results.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { EXTRA_SYNC_TABLES, type RecordLists } from '../cohort-state.ts';
import { canonicalJson, isCanonicallyEqual } from './canonical-json.ts';

const RESULT_LISTS = ['assessments', 'quiz_attempts', 'book_loans', ...EXTRA_SYNC_TABLES] as const;

/** The children with a new or changed assessment or attendance mark. */
export function affectedStudentIds(local: RecordLists, changed: RecordLists): string[] {
  const ids = new Set(changed.assessments.map(assessment => assessment.student_id));
  const sessions = new Map(local.class_sessions.map(held => [held.class_session_id, held]));
  for (const { class_session_id, attendance_records } of changed.class_sessions) {
    const before = sessions.get(class_session_id)?.attendance_records ?? [];
    const marks = new Map(before.map(mark => [mark.student_id, mark]));
    for (const mark of attendance_records) {
      if (!isCanonicallyEqual(marks.get(mark.student_id), mark)) ids.add(mark.student_id);
    }
  }
  return [...ids].sort();
}

/** The children who have results but are not on the children's list. */
export function unknownStudentIds(lists: RecordLists): string[] {
  const known = new Set(lists.students.map(child => child.student_id));
  const results = [
    ...RESULT_LISTS.map(list => lists[list]),
    ...lists.class_sessions.map(session => session.attendance_records),
  ];
  const unknown = new Set<string>();
  for (const records of results) {
    for (const { student_id } of records) {
      if (!known.has(student_id) && isText(student_id)) unknown.add(student_id);
    }
  }
  return [...unknown].sort();
}

/** Big assessments of one child and round that only the merge makes duplicates. */
export function newlyReplacedWaves(
  config: ClubConfig,
  before: readonly Assessment[],
  after: readonly Assessment[],
): ReplacedWave[] {
  const cycleOf = (assessment: Assessment) => cycleNoOf(config, assessment);
  const known = new Set(replacedWaves(before, cycleOf).map(canonicalJson));
  return replacedWaves(after, cycleOf).filter(entry => !known.has(canonicalJson(entry)));
}
