/*
 * Builds the printable sheet from a finished report: the weeks, the levels today, the common
 * difficulties and, if there were rounds, the big assessments. Each section gets the whole report
 * spread into its props and picks its own part. The columns pair a label with a function that
 * reads one value from a row, and nothing is counted here. Empty sections keep their heading and
 * say so in words, except the big assessments, which are left out.
 */
import { formatDate, localDate } from '../../base/dates.ts';
import { PLACEMENT_LEVELS } from '../../rules/model/club-constants.ts';
import { LEVEL_LABELS } from '../../rules/model/student.ts';
import { groupNowLabel, TAG_MEANINGS } from '../../rules/records/report/report-texts.ts';
import {
  REPORT_LEVEL_KEYS,
  type SummaryReport,
  type SummaryWeekRow,
} from '../../rules/records/report/summary-report.ts';
import { Sheet, SheetNote, SheetSection } from '../sheet/Sheet.tsx';
import { type SheetColumn, SheetTable } from '../sheet/SheetTable.tsx';
import { BigAssessmentTables } from './BigAssessmentTables.tsx';

/**
 * The order matters in two places: the totals belong to the last three columns, and the report's
 * test reads the first six cells by place.
 */
const WEEK_COLUMNS: readonly SheetColumn<SummaryWeekRow>[] = [
  { label: 'Week', cell: row => row.week },
  { label: 'Starts', cell: row => formatDate(row.starts) },
  { label: 'On the list', cell: row => row.on_list },
  { label: 'Marked', cell: row => row.marked },
  { label: 'Came', cell: row => row.attendance },
  ...REPORT_LEVEL_KEYS.map(level => ({
    label: level === 'UNASSESSED' ? LEVEL_LABELS[level] : level,
    title: LEVEL_LABELS[level],
    // One column for each level key. The heading is the short key with the full label as its
    // tooltip, except for UNASSESSED, which shows its label outright.
    cell: (row: SummaryWeekRow) => row.levels[level],
  })),
  { label: 'Assessments', cell: row => row.assessments },
  { label: 'Moved up', cell: row => row.moved_up },
  {
    label: 'Spaced review',
    title: 'Quiz answers on skills taught 7 or more days earlier, answered without help',
    // The tooltip is lost on paper, so the note under the table explains this column again.
    cell: row => row.spaced_review,
  },
];

/** On paper a heading has no tooltip. */
const LEVEL_KEY = PLACEMENT_LEVELS.map(level => LEVEL_LABELS[level].replace(' ·', '')).join(', ');

/**
 * The dates in the heading are those the report was made for, while “Made on” takes the day on
 * which the sheet is drawn.
 */
export function ReportSheet({ clubName, report }: { clubName: string; report: SummaryReport }) {
  return (
    <Sheet data-testid="report">
      <p>
        <b>{clubName}</b> · {formatDate(report.from)} to {formatDate(report.to)}
      </p>
      <Weeks {...report} />
      <Levels {...report} />
      <Difficulties {...report} />
      {report.waves.length > 0 && <BigAssessmentTables {...report} />}
      <SheetNote>
        A cell with 1 or 2 children shows “{'<3'}”. Made on {formatDate(localDate())}.
      </SheetNote>
    </Sheet>
  );
}

/**
 * The totals are a bare list in the order of the last three columns: assessments, moved up, spaced
 * review. A new column among these needs its total at the same place. Counts of children get none,
 * as the same child can appear in many weeks.
 */
function Weeks({ weeks, totals }: SummaryReport) {
  return (
    <SheetSection title="Week by week">
      {weeks.length === 0 ? (
        <p>No weeks in these dates.</p>
      ) : (
        <>
          <SheetTable
            label="Week by week"
            data-testid="report-weeks"
            figures
            columns={WEEK_COLUMNS}
            rows={weeks}
            totals={[totals.assessments, totals.moved_up, totals.spaced_review]}
          />
          <SheetNote>
            On the list: children added by the end of the week who are still coming, or were marked
            that week. Marked: children marked present or absent at least once that week. Came: of
            those marked, how many came at least once. Levels: each child's level from their latest
            assessment by the end of the week ({LEVEL_KEY}). Spaced review: of the quiz answers on
            skills taught 7 or more days earlier, how many were answered without help.
          </SheetNote>
        </>
      )}
    </SheetSection>
  );
}

/**
 * An empty list gets a sentence instead of a table that has only headings.
 */
function Levels({ teams_now }: SummaryReport) {
  return (
    <SheetSection title="Levels today">
      {teams_now.length === 0 ? (
        <p>No children on the list.</p>
      ) : (
        <SheetTable
          label="Levels today"
          data-testid="report-teams"
          figures
          columns={[
            { label: 'Level', cell: row => groupNowLabel(row.group) },
            { label: 'Children', cell: row => row.children },
          ]}
          rows={teams_now}
        />
      )}
    </SheetSection>
  );
}

/**
 * Tags are shown by their meaning from TAG_MEANINGS, so a reader outside the club doesn't meet the
 * bare tag.
 */
function Difficulties({ common_tags }: SummaryReport) {
  return (
    <SheetSection title="Common difficulties in these dates">
      {common_tags.length === 0 ? (
        <p>None recorded.</p>
      ) : (
        <SheetTable
          label="Common difficulties"
          data-testid="report-tags"
          figures
          columns={[
            { label: 'Marked in assessments', cell: row => TAG_MEANINGS[row.tag] },
            { label: 'Children', cell: row => row.children },
          ]}
          rows={common_tags}
        />
      )}
    </SheetSection>
  );
}
