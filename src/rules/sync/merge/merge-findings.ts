import { isText } from '../../../base/fields.ts';
import { cycleNoOf } from '../../assessment/big/assessment-windows.ts';
import { type ReplacedWave, replacedWaves } from '../../assessment/big/wave-results.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { AttendanceRecord } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { EXTRA_SYNC_TABLES, type RecordLists } from '../cohort-state.ts';
import { canonicalJson, isCanonicallyEqual } from './canonical-json.ts';

const RESULT_LISTS = ['assessments', 'quiz_attempts', 'book_loans', ...EXTRA_SYNC_TABLES] as const;

/** The children who were changed, or have a new or changed result or attendance mark. */
export function affectedStudentIds(
  before: RecordLists,
  after: RecordLists,
  changed: RecordLists,
): string[] {
  const results = [changed.students, changed.assessments, changed.diagnostics].flat();
  const ids = new Set(results.map(({ student_id }) => student_id));
  const marks = marksOf(before);
  for (const [key, mark] of marksOf(after)) {
    if (!isCanonicallyEqual(marks.get(key), mark)) ids.add(mark.student_id);
    marks.delete(key);
  }
  // Those of a deleted session.
  for (const { student_id } of marks.values()) ids.add(student_id);
  return [...ids].sort();
}

function marksOf({ class_sessions }: RecordLists): Map<string, AttendanceRecord> {
  return new Map(
    class_sessions.flatMap(({ class_session_id, attendance_records }) =>
      attendance_records.map(mark => [`${class_session_id} ${mark.student_id}`, mark] as const),
    ),
  );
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
