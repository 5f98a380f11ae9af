import type { Phoneme } from '../../course/words/phonemes.ts';
import type { LetterStroke } from './stroke-path.ts';

/** The row of every letter, in order. A letter that the table lacks is left out. */
export function letterStrokesFor(
  graphemes: readonly string[],
  table: readonly LetterStroke[],
): LetterStroke[] {
  return [...graphemes.join('')].flatMap(letter => table.find(row => row.letter === letter) ?? []);
}

/** What is written together in one step of a lesson: the spellings of two new sounds at a time. */
export function writingGroups(
  soundIds: readonly string[],
  phonemes: readonly Pick<Phoneme, 'id' | 'grapheme'>[],
  table: readonly LetterStroke[],
): string[][] {
  const spellingsOf = (id: string) =>
    phonemes.find(phoneme => phoneme.id === id)?.grapheme.split(/\s+/) ?? [];
  const canWrite = (spelling: string) =>
    spelling !== '' && letterStrokesFor([spelling], table).length === [...spelling].length;

  const groups: string[][] = [];
  for (let first = 0; first < soundIds.length; first += 2) {
    const spellings = soundIds.slice(first, first + 2).flatMap(spellingsOf);
    groups.push([...new Set(spellings.filter(canWrite))]);
  }
  return groups.filter(group => group.length > 0);
}

export interface LetterLine {
  readonly letters: readonly { readonly row: LetterStroke; readonly x: number }[];
  /** Where each group begins and ends. */
  readonly spans: readonly { readonly from: number; readonly to: number }[];
  readonly width: number;
}

/** Lays groups of letters along a line: those of one sound close together, the sounds apart. */
export function letterLine(
  groups: readonly (readonly LetterStroke[])[],
  gaps: { readonly letter: number; readonly group: number },
): LetterLine {
  const letters: { row: LetterStroke; x: number }[] = [];
  let x = 0;
  const spans = groups.map((rows, group) => {
    if (group > 0) x += gaps.group;
    const from = x;
    for (const [index, row] of rows.entries()) {
      if (index > 0) x += gaps.letter;
      letters.push({ row, x });
      x += row.width;
    }
    return { from, to: x };
  });
  return { letters, spans, width: x };
}
