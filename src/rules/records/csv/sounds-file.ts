/*
 * Makes the CSV with one row per child and one column per sound, from a sound matrix that the
 * caller has already computed. The matrix decides which children appear and in what order, and the
 * list of children supplies their records. The sound columns are generated from soundRows when the
 * module loads, and their cells look up the states stored in the row.
 */
import {
  type SoundMatrix,
  soundRows,
  studentColumn,
} from '../../assessment/sounds/sound-matrix.ts';
import { LEVEL_NAMES_NOTE } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { tierOf } from '../../model/tiers.ts';
import { type ChildRow, codeColumn, NAME_COLUMN } from './child-columns.ts';
import { type ColumnOf, type CsvFile, type CsvOptions, column, csvFileOf } from './csv-file.ts';

export const SOUNDS_FILE_NAME = 'sounds_by_child.csv';

interface Row extends ChildRow {
  /**
   * The same number in all rows of one file, as the caller passes it in once.
   */
  cycleNo: number | null;
  /**
   * The child's state by sound, read from the matrix once per row and then shared by all the sound
   * columns.
   */
  states: ReturnType<typeof studentColumn>;
}

/**
 * The state NONE is turned into null, so that a sound without a result has no value instead of a
 * word that looks like one.
 */
export const SOUNDS_FILE_COLUMNS: readonly ColumnOf<Row>[] = [
  codeColumn(
    'Code for the child (see students.csv). One row per child shown on Students › Sounds when the file was made (its track, class and active-only choices), in list order.',
  ),
  NAME_COLUMN,
  column(
    'tier',
    ({ child }) => tierOf(child),
    `Track now: B1, B2, INT, ADV or MENTOR (${LEVEL_NAMES_NOTE}) Empty = no level yet.`,
  ),
  column(
    'cycle_no',
    ({ cycleNo }) => cycleNo,
    'Which block of 24 weeks the results are from (1 = weeks 1–24, 2 = weeks 25–48, and so on). Only results from that block count. Empty = before week 1.',
  ),
  ...soundRows().map(({ sound, group }) =>
    column<Row>(
      `sound_${sound}`,
      ({ states }) => (states.get(sound) === 'NONE' ? null : states.get(sound)),
      `Sound ${sound} (Jolly group ${group}), from the last two results: SECURE = both right; NEEDS_WORK = the last one wrong; SEEN_ONCE = the last one right, but not two in a row yet. Empty = no result in the current 24 weeks. Results come from class quizzes, Placement, Skill checks and big assessments.`,
    ),
  ),
];

/** One row for each child of the matrix whose record is among `children`. */
export function soundsByChildFile(
  matrix: Pick<SoundMatrix, 'students' | 'rows'>,
  children: readonly Student[],
  options: Pick<CsvOptions, 'include_names'>,
  cycleNo: number | null,
): CsvFile {
  const byId = new Map(children.map(child => [child.student_id, child]));
  // An id without a child record gives an empty list, which flatMap drops. Matrix ids a, b, c with
  // the children c and a give rows for a and c, in the order of the matrix.
  const rows = matrix.students.flatMap(id => {
    const child = byId.get(id);
    return child ? [{ child, cycleNo, states: studentColumn(matrix, id) }] : [];
  });
  return csvFileOf(SOUNDS_FILE_NAME, SOUNDS_FILE_COLUMNS, rows, options);
}
