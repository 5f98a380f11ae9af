/*
 * Deals a board of paired English and Igbo cards and works out its state from the list of picks.
 * No state is kept between picks: shellFlipState replays the list from its start, so the same
 * cards and picks give the same result. Picks hold board positions from 0, while the teacher's cue
 * counts shells from 1.
 */
import { type RandomSource, seededShuffle } from '../../../../base/seeded-random.ts';
import type { PictureWord } from '../boards/picture-words.ts';

/** Twelve shells hide six words, each once in English and once in Igbo. */
export interface ShellsRound {
  readonly game: 'FLIP';
  readonly board: 'SHELLS';
  readonly cards: readonly ShellCard[];
}

export interface ShellCard {
  /**
   * Index of the word in the dealt list; two cards are partners when it is equal.
   */
  readonly pair: number;
  readonly side: 'EN' | 'IG';
  readonly word: PictureWord;
}

export interface ShellFlipState {
  /** Cards whose partner is found, in the order found. */
  readonly matched: readonly number[];
  readonly open: readonly number[];
  /** Two cards lie open that are no pair; the next pick closes them. */
  readonly miss: boolean;
  /**
   * True once matched holds as many entries as there are cards, so a board without cards counts as
   * cleared.
   */
  readonly cleared: boolean;
}

export function shellsRound(words: readonly PictureWord[], random: RandomSource): ShellsRound {
  const cards = words.flatMap((word, pair): ShellCard[] => [
    { pair, side: 'EN', word },
    { pair, side: 'IG', word },
  ]);
  return { game: 'FLIP', board: 'SHELLS', cards: seededShuffle(cards, random) };
}

export function shellFlipState(
  { cards }: Pick<ShellsRound, 'cards'>,
  picks: readonly number[],
): ShellFlipState {
  const matched: number[] = [];
  let open: number[] = [];
  for (const pick of picks) {
    // Two open cards are a miss from the turn before; they close here and the pick becomes the
    // first of a new turn.
    const [first] = open.length === 2 ? [] : open;
    open = first === undefined ? [pick] : [first, pick];
    // With pairs 0, 1, 0 on the first three cards, picks 0, 1 stay open as a miss; picks 0, 2
    // after them give matched [0, 2] and nothing open.
    if (first !== undefined && cards[first]?.pair === cards[pick]?.pair) {
      matched.push(...open);
      open = [];
    }
  }
  return {
    matched,
    open,
    miss: open.length === 2,
    cleared: matched.length === cards.length,
  };
}

export function shellsCue({ cards }: ShellsRound): string {
  return `Children call two shell numbers; flip them (↑ ↓ Enter, or click). Pairs: ${shellPairsText(cards)}.`;
}

/** `3+7 water = mmiri, …` */
function shellPairsText(cards: readonly ShellCard[]): string {
  const pairs = new Map<number, { word: PictureWord; places: number[] }>();
  for (const [i, { pair, word }] of cards.entries()) {
    // Cards are walked in board order, so the lower number comes first: partners at indexes 2 and
    // 6 read 3+7.
    const places = pairs.get(pair)?.places ?? [];
    pairs.set(pair, { word, places: [...places, i + 1] });
  }
  return [...pairs]
    .sort(([a], [b]) => a - b)
    .map(([, { word, places }]) => `${places.join('+')} ${word.en} = ${word.igbo}`)
    .join(', ');
}
