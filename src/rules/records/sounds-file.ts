import { type CsvCell, csvText } from '../../base/csv-text.ts';
import { type SoundMatrix, soundRows, studentColumn } from '../assessment/sounds/sound-matrix.ts';
import type { Seat, StaffRole } from '../model/club-constants.ts';
import { LEVEL_NAMES_NOTE } from '../model/levels.ts';
import type { Student } from '../model/student.ts';
import { tierOf } from '../model/tiers.ts';
import type { CsvExportEvent } from './export-audit-hook.ts';

/** A spreadsheet file before it becomes text. */
export interface CsvFile {
  readonly name: string;
  readonly header: readonly string[];
  /** One list of cells a row, in the order of the header. */
  readonly rows: readonly (readonly CsvCell[])[];
}

/** A column as the list of columns explains it. */
export interface CsvColumn {
  readonly column: string;
  readonly meaning: string;
  /** Left out unless the adult asked for the children's names. */
  readonly names_only?: true;
}

/** Calendar days, both included; null has no limit on that side. */
export interface DateRange {
  readonly from: string | null;
  readonly to: string | null;
}

export const SOUNDS_FILE_NAME = 'sounds_by_child.csv';

const SOUND_ROWS = soundRows();

export const SOUNDS_FILE_COLUMNS: readonly CsvColumn[] = [
  {
    column: 'learner_code',
    meaning:
      'Code for the child (see students.csv). One row per child shown on Students › Sounds when the file was made (its track, class and active-only choices), in list order.',
  },
  {
    column: 'display_name',
    meaning: "The child's name. Only when “Include names” is ticked.",
    names_only: true,
  },
  {
    column: 'tier',
    meaning: `Track now: B1, B2, INT, ADV or MENTOR (${LEVEL_NAMES_NOTE}) Empty = no level yet.`,
  },
  {
    column: 'cycle_no',
    meaning:
      'Which block of 24 weeks the results are from (1 = weeks 1–24, 2 = weeks 25–48, and so on). Only results from that block count. Empty = before week 1.',
  },
  ...SOUND_ROWS.map(({ sound, group }) => ({
    column: `sound_${sound}`,
    meaning: `Sound ${sound} (Jolly group ${group}), from the last two results: SECURE = both right; NEEDS_WORK = the last one wrong; SEEN_ONCE = the last one right, but not two in a row yet. Empty = no result in the current 24 weeks. Results come from class quizzes, Placement, Skill checks and big assessments.`,
  })),
];

/** One row for each child of the matrix whose record is among `children`. */
export function soundsByChildFile(
  matrix: Pick<SoundMatrix, 'students' | 'rows'>,
  children: readonly Student[],
  { include_names }: { readonly include_names: boolean },
  cycleNo: number | null,
): CsvFile {
  const byId = new Map(children.map(child => [child.student_id, child]));
  const columns = SOUNDS_FILE_COLUMNS.filter(({ names_only }) => include_names || !names_only);
  return {
    name: SOUNDS_FILE_NAME,
    header: columns.map(({ column }) => column),
    rows: matrix.students.flatMap(id => {
      const child = byId.get(id);
      if (!child) return [];
      const states = studentColumn(matrix, id);
      const sounds = SOUND_ROWS.map(({ sound }) => states.get(sound) ?? 'NONE');
      return [
        [
          child.learner_code,
          ...(include_names ? [child.display_name] : []),
          tierOf(child),
          cycleNo,
          ...sounds.map(state => (state === 'NONE' ? null : state)),
        ],
      ];
    }),
  };
}

export function csvFileText({ header, rows }: CsvFile): string {
  return csvText(header, rows);
}

/** What the activity log keeps of files that leave the device. */
export function csvExportEntry(
  files: readonly CsvFile[],
  { include_names, range }: { readonly include_names: boolean; readonly range: DateRange },
  by: { readonly seat: Seat | null; readonly roles: readonly StaffRole[] },
  at: string,
): CsvExportEvent {
  return {
    kind: 'CSV_EXPORT',
    at,
    by_seat: by.seat,
    by_roles: [...by.roles],
    include_names,
    range: { ...range },
    files: files.map(({ name, rows }) => ({ name, rows: rows.length })),
  };
}
