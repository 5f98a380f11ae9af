import { groupedBy } from '../../../base/grouped-by.ts';
import { inWeekRange, type WeekRange } from '../../course/calendar/club-cycles.ts';
import { JOLLY_GROUPS, normaliseSoundId } from '../../course/words/phonemes.ts';
import { compareEvidence, type SoundEvidenceItem } from './sound-evidence.ts';

/** How a child stands with a sound, by its last two answers. */
export const SOUND_CELL_STATES = ['SECURE', 'NEEDS_WORK', 'SEEN_ONCE', 'NONE'] as const;
export type SoundCellState = (typeof SOUND_CELL_STATES)[number];

export const SOUND_CELL_TEXT: Readonly<Record<SoundCellState, string>> = {
  SECURE: 'Secure',
  NEEDS_WORK: 'Needs work',
  SEEN_ONCE: 'Seen once',
  NONE: 'No result',
};

export interface SoundRow {
  readonly sound: string;
  /** The teaching group, 1 to 7. */
  readonly group: number;
}

export interface SoundMatrixRow extends SoundRow {
  /** One for each child, in the order of the matrix's `students`. */
  readonly cells: readonly SoundCellState[];
  /** How many children need work on the sound. */
  readonly needsWork: number;
  /** The row's place in teaching order. */
  readonly order: number;
}

export interface SoundMatrix {
  readonly students: readonly string[];
  readonly rows: readonly SoundMatrixRow[];
  readonly hasEvidence: boolean;
}

export type SoundRowOrder = 'JOLLY' | 'NEEDS_WORK';

/** Each sound once, with the group that teaches it first. */
export function soundRows(groups: readonly (readonly string[])[] = JOLLY_GROUPS): SoundRow[] {
  const groupOfSound = new Map<string, number>();
  for (const [index, ids] of groups.entries()) {
    for (const sound of ids.map(normaliseSoundId)) {
      if (!groupOfSound.has(sound)) groupOfSound.set(sound, index + 1);
    }
  }
  return [...groupOfSound].map(([sound, group]) => ({ sound, group }));
}

/** One right answer after a wrong one is not yet secure. */
export function cellState(items: readonly SoundEvidenceItem[]): SoundCellState {
  const [last, before] = [...items].sort(compareEvidence).reverse();
  if (!last) return 'NONE';
  if (!last.correct) return 'NEEDS_WORK';
  return before?.correct ? 'SECURE' : 'SEEN_ONCE';
}

export function soundMatrix(
  evidence: readonly SoundEvidenceItem[],
  studentIds: readonly string[],
  rows: readonly SoundRow[],
  range: WeekRange | null,
): SoundMatrix {
  const children = new Set(studentIds);
  const sounds = new Set(rows.map(({ sound }) => sound));
  const kept = evidence.filter(
    item =>
      children.has(item.student_id) && sounds.has(item.sound) && inWeekRange(item.week, range),
  );
  const bySound = groupedBy(kept, ({ sound }) => sound);
  return {
    students: studentIds,
    rows: rows.map((row, order) => {
      const byChild = groupedBy(bySound.get(row.sound) ?? [], ({ student_id }) => student_id);
      const cells = studentIds.map(id => {
        const items = byChild.get(id);
        return items ? cellState(items) : 'NONE';
      });
      const needsWork = cells.filter(cell => cell === 'NEEDS_WORK').length;
      return { ...row, cells, needsWork, order };
    }),
    hasEvidence: kept.length > 0,
  };
}

export function sortSoundRows(
  rows: readonly SoundMatrixRow[],
  order: SoundRowOrder,
): SoundMatrixRow[] {
  return [...rows].sort(
    (a, b) => (order === 'JOLLY' ? 0 : b.needsWork - a.needsWork) || a.order - b.order,
  );
}

/** The sounds to work on, first the one that most children need. */
export function needsWorkSounds(rows: readonly SoundMatrixRow[]): SoundMatrixRow[] {
  return sortSoundRows(rows, 'NEEDS_WORK').filter(row => row.needsWork > 0);
}

/** One child's sounds; empty for a child who isn't in the matrix. */
export function studentColumn(
  { students, rows }: Pick<SoundMatrix, 'students' | 'rows'>,
  studentId: string,
): Map<string, SoundCellState> {
  const column = students.indexOf(studentId);
  return new Map(
    rows.flatMap(({ sound, cells }): [string, SoundCellState][] => {
      const cell = cells[column];
      return cell ? [[sound, cell]] : [];
    }),
  );
}

export function soundRowNote(sound: string): string | null {
  return sound === 'oo'
    ? 'oo (long) and oo (short) together: a letter card cannot tell them apart.'
    : null;
}
