import { type RandomSource, seededShuffle } from '../../../base/seeded-random.ts';
import { politeOrder } from './polite-order.ts';

/** The class reads a square to take it; then Dez, the club's tortoise, takes one. */
export interface TicTacToeRound {
  readonly game: 'FLIP';
  readonly board: 'TIC_TAC_TOE';
  readonly cells: readonly string[];
  /** The order in which Dez likes the squares. */
  readonly dez_order: readonly number[];
}

type Player = 'CLASS' | 'DEZ';

export interface TicTacToeState {
  readonly owners: readonly (Player | null)[];
  readonly outcome: 'PLAYING' | 'CLASS_LINE' | 'DEZ_LINE' | 'FULL';
  readonly line: readonly number[] | null;
}

export const GRID_CELLS: readonly number[] = [0, 1, 2, 3, 4, 5, 6, 7, 8];

/** Rows, columns and diagonals of a grid of three by three. */
export const GRID_LINES: readonly (readonly number[])[] = [
  [0, 1, 2],
  [3, 4, 5],
  [6, 7, 8],
  [0, 3, 6],
  [1, 4, 7],
  [2, 5, 8],
  [0, 4, 8],
  [2, 4, 6],
];

export function ticTacToeRound(texts: readonly string[], random: RandomSource): TicTacToeRound {
  const cells = politeOrder(seededShuffle(texts, random), GRID_LINES, String);
  const dez_order = seededShuffle(GRID_CELLS, random);
  return { game: 'FLIP', board: 'TIC_TAC_TOE', cells, dez_order };
}

/** Dez never blocks the class, and makes a line only when every free square would. */
export function ticTacToeState(
  { dez_order }: Pick<TicTacToeRound, 'dez_order'>,
  picks: readonly number[],
): TicTacToeState {
  const owners: (Player | null)[] = GRID_CELLS.map(() => null);
  const lineAfter = (player: Player, cell: number) =>
    GRID_LINES.find(line => line.every(other => other === cell || owners[other] === player));

  for (const pick of picks) {
    const classLine = lineAfter('CLASS', pick);
    owners[pick] = 'CLASS';
    if (classLine) return { owners, outcome: 'CLASS_LINE', line: classLine };

    const free = dez_order.filter(cell => owners[cell] === null);
    const dezCell = free.find(cell => !lineAfter('DEZ', cell)) ?? free[0];
    if (dezCell === undefined) return { owners, outcome: 'FULL', line: null };
    const dezLine = lineAfter('DEZ', dezCell);
    owners[dezCell] = 'DEZ';
    if (dezLine) return { owners, outcome: 'DEZ_LINE', line: dezLine };
  }
  return { owners, outcome: 'PLAYING', line: null };
}

export const TIC_TAC_TOE_CUE =
  'A child calls a number; the class reads the word together; flip it for the class (↑ ↓ Enter, or click). Then Dez takes a square.';
