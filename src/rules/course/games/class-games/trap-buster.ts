/*
 * Makes eight listening rounds out of contrast packs, each with two cards and the index of the one
 * that the teacher says. Pairs come from neighbouring words of a pack, and the answers from a
 * shuffled, balanced list.
 */
import { seededRandom, seededShuffle } from '../../../../base/seeded-random.ts';
import { contrastPacksFor } from '../../words/week-words.ts';
import { type ClassGameContent, focusSounds } from './game-content.ts';

/** Two words that sound alike; the class points to the one that the teacher says. */
export interface TrapBusterRound {
  readonly game: 'TRAP_BUSTER';
  readonly cards: readonly [string, string];
  readonly answer: 0 | 1;
  readonly pack_id: string;
  readonly note: string;
}

/** Words with the week's sounds come first. */
export function trapBusterRounds(
  { pack, catalog: { contrast_packs = [] } }: ClassGameContent,
  seed: number,
): TrapBusterRound[] {
  const pairs = contrastPacksFor(contrast_packs, [], focusSounds(pack)).flatMap(
    ({ id, note, words }) =>
      words.slice(1).map((second, i) => ({ pack_id: id, note, first: words[i]!, second })),
  );
  if (pairs.length === 0) return [];

  const random = seededRandom(seed);
  // Four of each, so neither card position is right more often than the other.
  const answers = seededShuffle<0 | 1>([0, 1, 0, 1, 0, 1, 0, 1], random);
  return answers.map((answer, k) => {
    // With fewer than eight pairs they come round again: of three pairs, round index 3 takes the
    // first once more.
    const { pack_id, note, first, second } = pairs[k % pairs.length]!;
    const cards = random() < 0.5 ? ([second, first] as const) : ([first, second] as const);
    return { game: 'TRAP_BUSTER', cards, answer, pack_id, note };
  });
}

export function trapBusterCue({ cards, answer, note }: TrapBusterRound): string {
  return `Say “${cards[answer]}” (card ${answer + 1}). ${note}`;
}
