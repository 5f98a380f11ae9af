/*
 * Makes the rows and columns of the CSV file of placement assessments. assessmentRows picks the
 * ended records in a range of dates, joins each to its child, marks those that a later big
 * assessment replaces, and sorts them. ASSESSMENT_COLUMNS then says how each cell is read from
 * such a row and explains the column in words. Row links the two: what a cell needs beyond its own
 * record has to be worked out before and stored there.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { replacedBigAssessmentIds } from '../../assessment/big/wave-results.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { resultFlags } from '../../assessment/placement/placement-result.ts';
import { sessionCode } from '../../course/calendar/club-cycles.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { seatLabelOrNull } from '../../model/seats.ts';
import type { Student } from '../../model/student.ts';
import { type DateRange, inDateRange } from '../date-range.ts';
import {
  byCodeOfChild,
  type ChildRow,
  codeColumn,
  NAME_COLUMN,
  withChildren,
} from './child-columns.ts';
import { type ColumnOf, column, listCell } from './csv-file.ts';
import { PART_COLUMNS, REACHED_COLUMNS, TAG_COLUMNS } from './run-columns.ts';

/**
 * A column sees one row at a time, so whatever depends on other records must be a field here.
 */
interface Row extends ChildRow {
  record: Assessment;
  /**
   * Set for all rows, but the `wave_replaced` column shows it only for big assessments and stays
   * empty for the others.
   */
  isReplaced: boolean;
}

/**
 * The given list is not reordered, because the sort works on the new array that `map` makes.
 */
export function assessmentRows(
  { assessments, config }: { assessments: readonly Assessment[]; config: ClubConfig },
  childrenById: ReadonlyMap<string, Student>,
  range: DateRange,
): Row[] {
  // Over all dates: the record that replaces one may lie outside the range.
  const replaced = replacedBigAssessmentIds(config, assessments);
  // Assessments that were broken off or refused stay in, as only those in progress and practice
  // records are dropped. Whoever counts results from the file therefore needs the `counted`
  // column.
  const ended = assessments.filter(
    record =>
      record.status !== 'IN_PROGRESS' &&
      !record.is_irr_practice &&
      inDateRange(record.assessed_on, range),
  );
  // Sorts by date, then by the child's code, then by time of entry. The id comes last, so that two
  // records alike in all the rest still have a fixed order and the same records give the same
  // file, whatever order they came in.
  return withChildren(ended, childrenById)
    .map(row => ({ ...row, isReplaced: replaced.has(row.record.assessment_id) }))
    .sort(
      (a, b) =>
        compareCodeUnits(a.record.assessed_on, b.record.assessed_on) ||
        byCodeOfChild(a, b) ||
        compareCodeUnits(a.record.entered_at, b.record.entered_at) ||
        compareCodeUnits(a.record.assessment_id, b.record.assessment_id),
    );
}

/**
 * The cells follow the order of this list. An assessment that was not finished may have no
 * computed_result, so the columns read from it use `?.` or `&&` and give an empty value instead of
 * failing. Steps are joined into one cell: S0, S1, S5 becomes S0>S1>S5. The text for `wave` is a
 * function because the session codes it names depend on the weeks of the rounds. In
 * `wave_replaced` null differs from false: null means no big assessment, false means one that
 * still counts as the latest of its round.
 */
export const ASSESSMENT_COLUMNS: readonly ColumnOf<Row>[] = [
  column(
    'assessment_id',
    ({ record }) => record.assessment_id,
    'Unique id of the assessment (to find duplicates).',
  ),
  codeColumn(),
  NAME_COLUMN,
  column(
    'assessed_on',
    ({ record }) => record.assessed_on,
    'Date of the assessment (for paper records, the date on the paper).',
  ),
  column(
    'week_number',
    ({ record }) => record.week_number,
    'Club week (week 1 starts on the club start date).',
  ),
  column(
    'source',
    ({ record }) => record.source,
    'APP (on a device) or PAPER (typed in from a paper record sheet).',
  ),
  column(
    'status',
    ({ record }) => record.status,
    'COMPLETED, ABORTED_NO_ASSENT (the child said no) or ABANDONED (not finished).',
  ),
  column(
    'counted',
    ({ record }) => isRealAssessment(record),
    'TRUE if the assessment counts for levels (completed).',
  ),
  column('form_id', ({ record }) => record.form_id, 'Which test form: FORM_A or FORM_B.'),
  column(
    'assessor_seat',
    ({ record }) => seatLabelOrNull(record.assessor_seat),
    'Which teacher seat assessed: A1, A2 or A3.',
  ),
  column(
    'duration_sec',
    ({ record }) => record.duration_sec,
    'Seconds the assessment took (empty if not finished).',
  ),
  column(
    'path',
    ({ record }) => record.path.join('>'),
    'The steps taken, in order, separated by “>” (e.g. S0>S1>S3A>S5).',
  ),
  ...REACHED_COLUMNS,
  ...PART_COLUMNS,
  ...TAG_COLUMNS,
  column(
    'has_item_detail',
    ({ record }) => record.has_marks,
    'TRUE if every tap is on this device; FALSE if only the summary came by QR code.',
  ),
  column(
    'level',
    ({ record }) => record.computed_result?.assigned_level,
    'Reading level from this assessment, L0–L4 (empty if not finished).',
  ),
  column(
    'recommended_group',
    ({ record }) => record.computed_result?.recommended_group,
    'Level the app suggested from the reading level: UGO_A = Fundamental (L0, L1 → Fundamental 1; L2 → Fundamental 2), ODUM_B = Intermediate (L3), ENYI_C = Advanced (L4).',
  ),
  column(
    'override_group',
    ({ record }) => record.computed_result?.teacher_override_group,
    'Level the lead teacher chose instead, same codes (empty = kept the suggestion).',
  ),
  column(
    'persona',
    ({ record }) => record.computed_result?.diagnostic_persona,
    'Reading profile from this assessment (P0–P5). A teaching aid, not a label.',
  ),
  column(
    'flags',
    ({ record }) => listCell(record.computed_result && resultFlags(record.computed_result)),
    'Flags from this assessment, separated by “;”.',
  ),
  column(
    'promotion_eligible',
    ({ record }) => record.computed_result?.promotion_eligible,
    'TRUE if the scores reach the next level (then the 30-second made-up word check, then the lead teacher decides).',
  ),
  column(
    'wave',
    ({ record }) => record.wave?.wave,
    weeks =>
      `Big assessment: BASELINE (${sessionCode(weeks.BASELINE)}), MIDLINE (${sessionCode(weeks.MIDLINE)}) or ENDLINE (${sessionCode(weeks.ENDLINE)}) of a 24-session cycle. Empty for the usual 4-weekly check.`,
  ),
  column(
    'wave_replaced',
    ({ record, isReplaced }) => (record.wave ? isReplaced : null),
    'TRUE if the child has a later finished big assessment for the same round in the same cycle (Baseline, Midline or Endline; e.g. tested on two phones); that later one counts and this one is kept but not used.',
  ),
];
