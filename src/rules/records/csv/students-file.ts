/*
 * Builds the rows and columns of the students CSV, one row per child with active and inactive
 * children alike, sorted by the child's code. Each child is paired with its latest real
 * assessment, looked up in a map made once for the whole list. Most cells come from the child's
 * profile; the reading profile and the date of the last assessment come from that assessment.
 */
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { latestRealByStudent } from '../../assessment/placement/latest-results.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import {
  byCodeOfChild,
  type ChildRow,
  codeColumn,
  NAME_COLUMN,
  statusColumn,
} from './child-columns.ts';
import { type ColumnOf, column, listCell } from './csv-file.ts';

interface Row extends ChildRow {
  /**
   * Undefined for a child without a real assessment, who still gets a row.
   */
  latest: Assessment | undefined;
}

export function studentRows(
  students: readonly Student[],
  assessments: readonly Assessment[],
  _sessions: readonly ClassSession[],
): Row[] {
  const latest = latestRealByStudent(assessments);
  // The map call makes a new array, so the sort leaves the caller's list as it was.
  return students
    .map(child => ({ child, latest: latest.get(child.student_id) }))
    .sort(byCodeOfChild);
}

/**
 * Level and persona have different sources, the profile and the latest assessment, so one can
 * change without the other. An assessment without a computed result leaves persona without a value
 * but still fills last_assessed_on.
 */
export const STUDENT_COLUMNS: readonly ColumnOf<Row>[] = [
  codeColumn('Code for the child (no name), e.g. EN-01-001. Same code in all three files.'),
  NAME_COLUMN,
  column('age_years', ({ child }) => child.age_years, 'Age in years, as entered on the profile.'),
  statusColumn('ACTIVE, or INACTIVE (no longer coming; kept, not deleted).'),
  column(
    'group',
    ({ child }) => child.current_group,
    'Current level code: UGO_A1 = Fundamental 1, UGO_A2 = Fundamental 2, ODUM_B = Intermediate, ENYI_C = Advanced; UGO_A = Fundamental, not split into 1 and 2 yet; MIXED_BC = Intermediate + Advanced (old plan). Empty = no level yet.',
  ),
  column(
    'level',
    ({ child }) => child.current_level,
    'Current reading level L0–L4, or UNASSESSED.',
  ),
  column(
    'persona',
    ({ latest }) => latest?.computed_result?.diagnostic_persona,
    'Reading profile from the latest counted assessment (P0–P5). A teaching aid, not a label.',
  ),
  column(
    'flags',
    ({ child }) => listCell(child.active_flags),
    'Flags on the profile, separated by “;”.',
  ),
  column(
    'last_assessed_on',
    ({ latest }) => latest?.assessed_on,
    'Date of the latest counted assessment (YYYY-MM-DD).',
  ),
  column(
    'consecutive_absences',
    ({ child }) => child.consecutive_absences,
    'Weeks absent in a row, up to now.',
  ),
];
