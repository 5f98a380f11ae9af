import { seededRandom, seededShuffle } from '../../../../base/seeded-random.ts';
import { BANDS, type Band } from '../../../model/levels.ts';
import type { GameContent } from '../../lesson/lesson-script.ts';
import { GRID_CELLS, GRID_LINES } from '../tic-tac-toe.ts';
import { tierWords } from '../tier-words.ts';

/** One word for one class. */
export interface TierCard {
  readonly tier: Band;
  readonly text: string;
  /** A made-up word. */
  readonly alien: boolean;
}

/** A card for each class that has words, in the order of the bands. */
export type TierRow = readonly TierCard[];

export interface BingoBoard {
  /** Nine cells, row by row. */
  readonly cells: readonly TierRow[];
  /** The order in which the cells are called. */
  readonly order: readonly number[];
}

type GameWords = Pick<GameContent, 'tiers' | 'alien_words'>;

/** The calls need numbers of their own, or they would follow the cards. */
const CALL_SEED_STEP = 7919;

export function cardCount(ui: Pick<GameContent, 'tiers'>): number {
  return Math.max(1, ...BANDS.map(band => tierWords(ui, band).length));
}

export function tierCards(ui: GameWords, seed: number): TierRow[] {
  return dealRows(ui, seed, cardCount(ui));
}

export function bingoBoard(ui: GameWords, seed: number): BingoBoard {
  return {
    cells: dealRows(ui, seed, GRID_CELLS.length),
    order: seededShuffle(GRID_CELLS, seededRandom(seed + CALL_SEED_STEP)),
  };
}

/** Null when every cell is marked. */
export function nextCall(
  { order }: Pick<BingoBoard, 'order'>,
  marked: readonly number[],
): number | null {
  return order.find(cell => !marked.includes(cell)) ?? null;
}

export function completedLines(marked: readonly number[]): (readonly number[])[] {
  return GRID_LINES.filter(line => line.every(cell => marked.includes(cell)));
}

/** One generator serves the bands in their order; a short list starts over. */
function dealRows(ui: GameWords, seed: number, rows: number): TierRow[] {
  const random = seededRandom(seed);
  const hands = BANDS.map(tier => {
    const words = seededShuffle(tierWords(ui, tier), random);
    return { tier, words };
  }).filter(({ words }) => words.length > 0);
  return Array.from({ length: rows }, (_, row) =>
    hands.map(({ tier, words }) => {
      const text = words[row % words.length] ?? '';
      return { tier, text, alien: ui.alien_words?.includes(text) ?? false };
    }),
  );
}
