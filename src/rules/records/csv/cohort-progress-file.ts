/*
 * Builds the cohort progress file and the log entry for its export. childRows picks and sorts the
 * children and gathers what is known of them; cohortProgressFile groups those rows by cohort and
 * puts the totals after them. The finished rows are plain lists of cells, so the number of
 * children travels beside them for cohortProgressEntry to use.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { latestCompletedSkillCheck } from '../../assessment/skill/skill-check-choice.ts';
import { isSkillCheckResult } from '../../assessment/skill/skill-check-result.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { enrollmentOf, entryCohortOf } from '../../model/enrollment.ts';
import type { Student } from '../../model/student.ts';
import { cycleRoundsByStudent } from '../cycle-rounds.ts';
import { ALL_DATES } from '../date-range.ts';
import type { CsvExportEvent } from '../export-audit-hook.ts';
import { byCodeOfChild } from './child-columns.ts';
import {
  type ChildProgressRow,
  COHORT_PROGRESS_COLUMNS,
  type CohortTotalRow,
} from './cohort-progress-columns.ts';
import { type CsvFile, csvFileOf } from './csv-file.ts';
import { csvExportEntry, type Exporter } from './export-entry.ts';
import { levelProgress } from './level-progress.ts';

export const COHORT_PROGRESS_FILE_NAME = 'cohort_progress.csv';

export interface CohortProgressSource {
  readonly students: readonly Student[];
  readonly assessments: readonly Assessment[];
  readonly diagnostics?: readonly SkillCheck[];
  readonly config: ClubConfig;
}

export interface CohortProgressOptions {
  readonly include_names: boolean;
  readonly include_alumni: boolean;
  /**
   * The day, as YYYY-MM-DD, that decides whether a child's 6 or 12 months have passed.
   */
  readonly today: string;
}

export interface CohortProgressFile extends CsvFile<typeof COHORT_PROGRESS_FILE_NAME> {
  /** How many rows are children; the totals follow them. */
  readonly children: number;
}

/** Each child from the day it joined, then one total for each quarter in which children joined. */
export function cohortProgressFile(
  club: CohortProgressSource,
  options: CohortProgressOptions,
): CohortProgressFile {
  const children = childRows(club, options);
  // Inside the callback, children means those of one cohort and hides the full list outside. The
  // full list is sorted by cohort already, and the totals come out in the same order.
  const totals = [...groupedBy(children, row => row.entry_cohort)].map(
    ([entry_cohort, children]): CohortTotalRow => ({ row_type: 'COHORT', entry_cohort, children }),
  );
  const rows = [...children, ...totals];
  return {
    ...csvFileOf(COHORT_PROGRESS_FILE_NAME, COHORT_PROGRESS_COLUMNS, rows, options),
    children: children.length,
  };
}

/** The activity log counts the children in the file, without the totals. */
export function cohortProgressEntry(
  { name, children }: CohortProgressFile,
  { include_names }: CohortProgressOptions,
  by: Exporter,
  at: string,
): CsvExportEvent {
  // csvExportEntry would count all rows of a file, totals included, so it gets no files and the
  // list is put in afterwards. The range is ALL_DATES because the options of this file have no
  // range.
  const event = csvExportEntry([], { include_names, range: ALL_DATES }, by, at);
  return { ...event, files: [{ name, rows: children }] };
}

function childRows(
  { students, assessments, diagnostics = [], config }: CohortProgressSource,
  { include_alumni, today }: CohortProgressOptions,
): ChildProgressRow[] {
  const assessmentsOf = groupedBy(assessments, record => record.student_id);
  const cyclesOf = cycleRoundsByStudent(config, assessments);
  // Checks without computed figures go out before the latest is chosen, so that one of them can't
  // be picked over an older check that has figures.
  const checksOf = groupedBy(
    diagnostics.filter(check => isSkillCheckResult(check) && check.computed),
    check => check.student_id,
  );
  // Filter and map make a new array, so the sort leaves the club's own list alone. Within a cohort
  // the order is by learner code. Taking the last cycle as the latest relies on
  // cycleRoundsByStudent listing them from old to new.
  return students
    .filter(child => include_alumni || enrollmentOf(child) !== 'ALUMNI')
    .map((child): ChildProgressRow => {
      const id = child.student_id;
      return {
        row_type: 'CHILD',
        child,
        entry_cohort: entryCohortOf(child),
        levels: levelProgress(child, assessmentsOf.get(id) ?? [], today),
        cycle: cyclesOf.get(id)?.at(-1),
        check: latestCompletedSkillCheck(checksOf.get(id) ?? [], id),
      };
    })
    .sort((a, b) => compareCodeUnits(a.entry_cohort, b.entry_cohort) || byCodeOfChild(a, b));
}
