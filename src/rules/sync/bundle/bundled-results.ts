import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { RunSubtasks } from '../../assessment/placement/placement-state.ts';
import { readWithoutResult, runsReadSince } from '../../assessment/placement/used-forms.ts';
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
