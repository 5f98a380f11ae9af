/*
 * Makes the three boards of a flip game from picture words and from words that the class can read.
 * One seeded random source serves the shuffle and the boards, so the order of the calls is part of
 * what a seed yields. Fewer than six picture words give no rounds at all.
 */
import { seededRandom, seededShuffle } from '../../../../base/seeded-random.ts';
import { decodableWords } from '../../words/week-words.ts';
import { TIC_TAC_TOE_CUE, type TicTacToeRound, ticTacToeRound } from '../tic-tac-toe.ts';
import { type ClassGameContent, focusSounds, soundsUpTo, takeCyclic } from './game-content.ts';
import { type ShellsRound, shellsCue, shellsRound } from './shell-flip.ts';

export type FlipRound = ShellsRound | TicTacToeRound;

const PAIRS = 6;

/** Shells, tic-tac-toe with this week's words, shells; without such words shells all along. */
export function flipRounds(content: ClassGameContent, seed: number): FlipRound[] {
  const { picture_words } = content.boards;
  if (picture_words.length < PAIRS) return [];

  const random = seededRandom(seed);
  const words = seededShuffle(picture_words, random);
  // Board 0 takes words 0 to 5 and board 1 words 6 to 11. A list of ten wraps, so board 1 then
  // ends with words 0 and 1 again.
  const shells = (board: number) => shellsRound(takeCyclic(words, PAIRS, board * PAIRS), random);
  const texts = ticTacToeWords(content);

  // The middle board draws first.
  const middle = texts.length > 0 ? ticTacToeRound(texts, random) : shells(2);
  const first = shells(0);
  const last = shells(1);
  return [first, middle, last];
}

export function flipCue(round: FlipRound): string {
  return round.board === 'SHELLS' ? shellsCue(round) : TIC_TAC_TOE_CUE;
}

/** Nine texts that the class can read, those with the week's sounds first. */
function ticTacToeWords({ pack, catalog }: ClassGameContent): string[] {
  const focus = focusSounds(pack);
  const known = new Set(soundsUpTo(focus));
  const words = decodableWords(catalog.words ?? [], known, focus).map(({ word }) => word);
  const graphemes = (catalog.phonemes ?? [])
    .filter(({ id }) => known.has(id))
    .map(({ grapheme }) => grapheme);
  // The set drops a grapheme that is also a word. Fewer than nine texts repeat to fill the board.
  return takeCyclic([...new Set([...words, ...graphemes])], 9);
}
