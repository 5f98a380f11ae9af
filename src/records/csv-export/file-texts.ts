/*
 * Gathers the column lists of the export files into one map keyed by file name, and pairs each
 * name with the words used for that file. The set of names is derived from the map's keys, and the
 * table of texts is typed by those names, so a file added to the map without texts does not
 * compile. A description is a plain string or, where it has to name weeks, a function that builds
 * the string from them.
 */
import { COHORT_PROGRESS_COLUMNS } from '../../rules/records/csv/cohort-progress-columns.ts';
import { COHORT_PROGRESS_FILE_NAME } from '../../rules/records/csv/cohort-progress-file.ts';
import type { ColumnText, CsvColumn } from '../../rules/records/csv/csv-file.ts';
import { CSV_COLUMNS } from '../../rules/records/csv/file-set.ts';

/**
 * `satisfies` checks the columns but keeps the exact keys. Annotating the constant as a Record of
 * strings instead would widen ExportFileName to any string, and a missing text would go unnoticed.
 */
export const COLUMNS_BY_FILE = {
  ...CSV_COLUMNS,
  [COHORT_PROGRESS_FILE_NAME]: COHORT_PROGRESS_COLUMNS,
} satisfies Record<string, readonly CsvColumn[]>;

export type ExportFileName = keyof typeof COLUMNS_BY_FILE;

interface FileTexts {
  /** What one row is, and what several are. */
  rows: readonly [one: string, several: string];
  description: ColumnText;
}

export const FILE_TEXTS: Readonly<Record<ExportFileName, FileTexts>> = {
  'students.csv': {
    rows: ['child', 'children'],
    description: 'One row per child on the list, as it is now (the dates do not change it).',
  },
  'assessments.csv': {
    rows: ['assessment', 'assessments'],
    description:
      'One row per assessment in the dates you chose (finished or stopped; not practice).',
  },
  'attendance.csv': {
    rows: ['attendance mark', 'attendance marks'],
    description: 'One row per child per session in the dates you chose.',
  },
  'quiz_attempts.csv': {
    rows: ['quiz answer', 'quiz answers'],
    description:
      'One row per quiz answer or call-on score in the dates you chose (scores only, no recordings).',
  },
  'wave_summary.csv': {
    // A child has one for each cycle.
    rows: ['row', 'rows'],
    // The weeks are joined in the order Object.values gives: values 4, 8 and 12, say, would read
    // "weeks 4, 8, 12".
    description: weeks =>
      `One row per child for each 24 weeks: the three big assessments (weeks ${Object.values(weeks).join(', ')}) side by side, and the change between them. All dates (the dates you chose do not change it).`,
  },
  'sounds_by_child.csv': {
    rows: ['child', 'children'],
    description:
      'Made on Students › Sounds: one row per child shown there, one column per sound, from the results of the current 24 weeks.',
  },
  'cohort_progress.csv': {
    rows: ['row', 'rows'],
    description:
      'One row per child of each entry cohort, then one total row per cohort. Alumni only when ticked. All dates.',
  },
};
