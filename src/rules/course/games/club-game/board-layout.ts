import { BAND_SHAPES, type Band, type BandShape } from '../../../model/levels.ts';
import type { TierCard, TierRow } from './club-game-cards.ts';

/** The shape that stands for each class on the board, with its name for screen readers. */
export const TIER_MARKS: Readonly<
  Record<Band, { readonly shape: BandShape; readonly label: string }>
> = {
  B1: { shape: BAND_SHAPES.B1, label: 'circle' },
  B2: { shape: BAND_SHAPES.B2, label: 'square' },
  INT: { shape: BAND_SHAPES.INT, label: 'triangle' },
  ADV: { shape: BAND_SHAPES.ADV, label: 'diamond' },
};

export const SPIN_MS = 1000;

export interface SpinStep {
  readonly cell: number;
  readonly at_ms: number;
}

const NARROW_LETTERS = "iljtfrI.,!?'·:;";

/** The columns and rows of a board with so many cells. */
export function gridShape(cells: number): { readonly cols: number; readonly rows: number } {
  const count = Math.max(1, Math.trunc(cells));
  const cols = count > 8 ? 3 : [1, 2, 3, 2, 3, 3, 4, 4][count - 1]!;
  return { cols, rows: Math.ceil(count / cols) };
}

/** Neighbouring cells show words of different classes; the offset shifts them from game to game. */
export function cardForCell(cards: TierRow, cell: number, cols: number, offset: number): TierCard {
  return cards[((cell % cols) + Math.floor(cell / cols) + offset) % cards.length]!;
}

/**
 * The same cards, changed about within a class so that no two cells show one word, as far as the classes
 * have enough words: two classes may read from one list, and a short list starts over.
 */
export function withoutRepeats(
  cells: readonly TierRow[],
  cols: number,
  offset: number,
): readonly TierRow[] {
  const rows = cells.map(row => [...row]);
  const faceOf = (cell: number) => cardForCell(rows[cell]!, cell, cols, offset);
  const shown = () => rows.map((_, cell) => faceOf(cell).text);
  for (const cell of rows.keys()) {
    const card = faceOf(cell);
    const texts = shown();
    if (texts.indexOf(card.text) === texts.lastIndexOf(card.text)) continue;
    const at = rows[cell]!.indexOf(card);
    const other = rows.find(row => row[at] && !texts.includes(row[at].text));
    if (other) [rows[cell]![at], other[at]] = [other[at]!, card];
  }
  return rows;
}

/** A light that runs through the free cells, slows down and stops on the chosen one. */
export function spinPath(cell: number, marked: readonly number[], cells = 9): SpinStep[] {
  const free = Array.from({ length: cells }, (_, i) => i).filter(i => !marked.includes(i));
  const place = free.indexOf(cell);
  if (place < 0 || free.length === 1) return [{ cell, at_ms: 0 }];

  // At least ten steps, and so many more that the last one falls on the chosen cell.
  const more = (((place - 9) % free.length) + free.length) % free.length;
  const steps = 10 + more;
  return Array.from({ length: steps }, (_, step) => ({
    cell: free[step % free.length]!,
    at_ms: Math.round(SPIN_MS * (step / (steps - 1)) ** 2),
  }));
}

/** About how wide a text is drawn, in em; a phrase breaks into lines at its blanks. */
export function wordWidth(text: string): { readonly width_em: number; readonly phrase: boolean } {
  const words = text.trim().split(/\s+/);
  const widest = Math.max(1, ...words.map(widthOf));
  return { width_em: Math.round(widest * 100) / 100, phrase: words.length > 1 };
}

function widthOf(word: string): number {
  return Array.from(word).reduce((width, letter) => width + letterWidth(letter) + 0.04, 0);
}

function letterWidth(letter: string): number {
  if (NARROW_LETTERS.includes(letter)) return 0.32;
  if ('mwMW'.includes(letter)) return 0.86;
  return /[A-Z]/.test(letter) ? 0.68 : 0.58;
}
