/*
 * Derives from the lists before and after a merge whom it affects, who has results without being
 * on the children’s list, and which big assessments it has turned into duplicates. The functions
 * change none of the lists they are given; mergeBundle calls them once the records are merged and
 * puts their answers in its result.
 */
import { isText } from '../../../base/fields.ts';
import { cycleNoOf } from '../../assessment/big/assessment-windows.ts';
import { type ReplacedWave, replacedWaves } from '../../assessment/big/wave-results.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { EXTRA_SYNC_TABLES, type RecordLists } from '../cohort-state.ts';
import { canonicalJson, isCanonicallyEqual } from './canonical-json.ts';

/**
 * Lists whose records name a child directly. Attendance marks lie inside the sessions and are
 * added separately.
 */
const RESULT_LISTS = ['assessments', 'quiz_attempts', 'book_loans', ...EXTRA_SYNC_TABLES] as const;

/** The children who were changed, or have a new or changed result or attendance mark. */
export function affectedStudentIds(
  before: RecordLists,
  after: RecordLists,
  changed: RecordLists,
): string[] {
  // Other changed records, such as quiz attempts and book loans, do not make a child affected.
  const results = [changed.students, changed.assessments, changed.diagnostics].flat();
  const ids = new Set(results.map(({ student_id }) => student_id));
  // Sessions are taken out of this map as they are met, so what remains was deleted by the merge,
  // and every child marked there is affected.
  const sessionsBefore = new Map(before.class_sessions.map(held => [held.class_session_id, held]));
  for (const session of after.class_sessions) {
    const held = sessionsBefore.get(session.class_session_id);
    for (const id of markedAnew(held, session)) ids.add(id);
    sessionsBefore.delete(session.class_session_id);
  }
  for (const deleted of sessionsBefore.values()) {
    for (const { student_id } of deleted.attendance_records) ids.add(student_id);
  }
  return [...ids].sort();
}

/** The children whose mark came, went or changed. */
function markedAnew(before: ClassSession | undefined, after: ClassSession): Iterable<string> {
  // One and the same object cannot have other marks, which saves comparing them.
  if (before === after) return [];
  // Starts with all old marks, drops the equal ones and sets the new or different ones. A mark
  // that is gone afterwards stays in the map and so counts too. With P for ada before, and P for
  // ada and A for obi after, only obi is left.
  const marks = new Map(before?.attendance_records.map(mark => [mark.student_id, mark]));
  for (const mark of after.attendance_records) {
    if (isCanonicallyEqual(marks.get(mark.student_id), mark)) marks.delete(mark.student_id);
    else marks.set(mark.student_id, mark);
  }
  return marks.keys();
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
      // A received record is checked for its own id but not for the child’s, so an unusable
      // student_id is skipped here.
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
  // Compared as text, since the entries of the two calls are different objects. A third assessment
  // in a round already doubled gives another entry and is reported.
  const known = new Set(replacedWaves(before, cycleOf).map(canonicalJson));
  return replacedWaves(after, cycleOf).filter(entry => !known.has(canonicalJson(entry)));
}
