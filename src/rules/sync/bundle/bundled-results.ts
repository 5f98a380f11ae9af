import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { isPlacementLevel } from '../../assessment/placement/level-counts.ts';
import type { RunSubtasks } from '../../assessment/placement/placement-state.ts';
import { deriveStudentFields } from '../../assessment/placement/student-after-run.ts';
import { readWithoutResult, runsReadSince } from '../../assessment/placement/used-forms.ts';
import { isClassToCheck, moveUpState } from '../../club/move-up/move-up-state.ts';
import { bandOfLevel } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { trackOfGroupCode } from '../../model/tracks.ts';
import type { RecordLists } from '../cohort-state.ts';

type CorrectedList = 'assessments' | 'diagnostics';

/**
 * The results that were taken out of a child's record, or put back since, and the runs that were stopped as it read:
 * all devices then give it another text.
 */
export function listedResults({
  students,
  assessments,
  diagnostics,
}: Pick<RecordLists, 'students' | CorrectedList>): Pick<RecordLists, CorrectedList> {
  const runs = readWithoutResult(assessments);
  const ids = new Set(
    students.flatMap(child => [
      ...(child.removed_results ?? []),
      ...(child.active ? runsReadSince(child, runs).map(run => run.assessment_id) : []),
    ]),
  );
  if (ids.size === 0) return { assessments: [], diagnostics: [] };
  return {
    assessments: assessments.filter(({ assessment_id }) => ids.has(assessment_id)),
    diagnostics: diagnostics.filter(({ id }) => ids.has(id)),
  };
}

/** Whether a check may follow from the child's latest result, as it reads above or below its class. */
export function mayNeedCheck({ active, current_group, current_level }: Student): boolean {
  const track = trackOfGroupCode(current_group);
  const isPlaced = active && track !== null && isPlacementLevel(current_level);
  return isPlaced && bandOfLevel(current_level) !== track;
}

/**
 * The latest results after which a child needs a check, of made-up words or of its skills, or is to be placed again: any
 * adult may test it next.
 */
export function resultsToCheck({
  students,
  assessments,
}: Pick<RecordLists, 'students' | 'assessments'>): Assessment[] {
  const results = groupedBy(assessments, record => record.student_id);
  return students.filter(mayNeedCheck).flatMap(child => {
    const own = results.get(child.student_id) ?? [];
    const state = moveUpState(child, own, []);
    const { basis } = state;
    const isDue = ['RUN_CHECK', 'PLACE_AGAIN'].includes(state.step ?? '') || isClassToCheck(state);
    if (!basis || !isDue) return [];
    const earlier = own.filter(record => record !== basis && isRealAssessment(record));
    if (basis.child_before || earlier.length === 0) return basis;
    // Else it would seem to be the child's first on a device without those before, and the class in doubt.
    return { ...basis, child_before: deriveStudentFields(child, earlier).derived };
  });
}

export function withoutMarks(assessment: Assessment): Assessment {
  return { ...assessment, has_marks: false, subtasks: stripMarks(assessment.subtasks) };
}

export function stripMarks(subtasks: RunSubtasks): RunSubtasks {
  return Object.fromEntries(
    Object.entries(subtasks).map(([name, subtask]) => [
      name,
      subtask?.marks === undefined ? subtask : { ...subtask, marks: [] },
    ]),
  );
}
