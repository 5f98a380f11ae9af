import { groupedBy } from '../../../base/grouped-by.ts';
import { withLatestWave } from '../../assessment/big/latest-wave.ts';
import { withSkillCheck } from '../../assessment/notes/skill-checked.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { hasNewestResult, isFromRemoved } from '../../assessment/placement/newest-result.ts';
import {
  deriveStudentFields,
  regroupByResults,
  withDerived,
} from '../../assessment/placement/student-after-run.ts';
import { absentCatchUpChanges, withCatchUpFlag } from '../../assessment/queue/absent-catch-up.ts';
import { recomputeAbsenceStreaks, recountAbsences } from '../../club/sessions/attendance.ts';
import type { Student } from '../../model/student.ts';
import type { RecordLists } from '../cohort-state.ts';

/**
 * The named children with the level, flags, first group and weeks absent that follow from their
 * results and attendance. Every device works these out alike, so the children keep their stamps.
 */
export function refreshDerivedChildren(
  { students, assessments, diagnostics, class_sessions }: RecordLists,
  ids: ReadonlySet<string>,
  /** On a phone that follows the laptop: its list, which may count weeks whose sessions it leaves out. */
  list: RecordLists | null,
): Student[] {
  const results = groupedBy(assessments, record => record.student_id);
  const checks = groupedBy(diagnostics, check => check.student_id);
  const children = students
    .filter(({ student_id }) => ids.has(student_id))
    .map(child => {
      const assessed = withResults(child, results.get(child.student_id) ?? [], list !== null);
      return (checks.get(child.student_id) ?? []).reduce(withSkillCheck, assessed);
    });
  const recounted = list
    ? recountAbsences(children, class_sessions, list)
    : recomputeAbsenceStreaks(children, class_sessions);
  return replaceChildren(children, recounted);
}

/** The children whose catch-up flag does not follow from the merged queues and results. */
export function refreshCatchUpFlags({
  students,
  assessments,
  class_sessions,
}: Pick<RecordLists, 'students' | 'assessments' | 'class_sessions'>): Student[] {
  const flags = absentCatchUpChanges(students, class_sessions, assessments);
  return students
    .filter(child => flags.has(child.student_id))
    .map(child => ({ ...child, active_flags: flags.get(child.student_id)! }));
}

export function replaceChildren(
  children: readonly Student[],
  changed: readonly Student[],
): Student[] {
  const byId = new Map(changed.map(child => [child.student_id, child]));
  return children.map(child => byId.get(child.student_id) ?? child);
}

/** A device that lacks the result which the child's level came from leaves the level alone. */
function withResults(
  child: Student,
  results: readonly Assessment[],
  isFollowing: boolean,
): Student {
  if (results.length === 0) return child;
  let known = withLatestWave(child, results);
  if (hasNewestResult(child, results)) {
    const { derived, changed } = deriveStudentFields(known, results);
    const isNews = derived.last_assessed_at !== child.last_assessed_at;
    if (changed) known = withDerived(known, derived);
    // The laptop, which has not heard of the result yet, still has the child on its list.
    if (isNews) known = { ...known, active_flags: withCatchUpFlag(known.active_flags, false) };
  }
  // The laptop has heard of more results, and of what a lead teacher has said since.
  const isKnown =
    isFollowing && known.current_group && !isFromRemoved(known.group_assigned_at, results);
  return isKnown ? known : regroupByResults(known, results);
}
