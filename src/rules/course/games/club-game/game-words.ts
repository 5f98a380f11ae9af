import type { GameContent } from '../../lesson/lesson-script.ts';

type Words = Pick<GameContent, 'tiers' | 'alien_words'>;

/** Between the two words of a pair. */
const PAIR_SIGN = ' · ';

/**
 * The words that a game can use: made-up ones belong to one game only. Another is about pairs and a third about whole
 * lines, whose words the others take one by one.
 */
export function wordsOfGame(
  game_id: string,
  words: readonly string[],
  madeUp: readonly string[] = [],
): string[] {
  if (game_id === 'JUMP_LEFT_RIGHT') return words.filter(word => word.includes(PAIR_SIGN));
  const readable = words.flatMap(word => word.split(PAIR_SIGN));
  const single = [
    ...new Set(game_id === 'COPY_MY_VOICE' ? readable : readable.flatMap(wordsOfLine)),
  ];
  return game_id === 'REAL_OR_ALIEN' ? single : single.filter(word => !madeUp.includes(word));
}

/** What a class plays with: its own words, and only where none suit the game those of the lesson that brought it. */
export function wordsOfClass(
  game_id: string,
  own: readonly string[],
  ofLead: readonly string[],
  madeUp: readonly string[],
): string[] {
  const fitting = wordsOfGame(game_id, own, madeUp);
  return fitting.length > 0 ? fitting : wordsOfGame(game_id, ofLead, madeUp);
}

/** Without names, and without the little words that every line has. */
function wordsOfLine(line: string): readonly string[] {
  return line.includes(' ') ? (line.match(/\b[a-z]{4,}\b/g) ?? []) : [line];
}

export function hasWordsFor(game_id: string, { tiers, alien_words = [] }: Words): boolean {
  if (game_id === 'REAL_OR_ALIEN') return alien_words.length > 0;
  const lists = [tiers.B1, tiers.B2, tiers.INT_ADV];
  return (
    game_id !== 'JUMP_LEFT_RIGHT' || lists.every(list => wordsOfGame(game_id, list).length > 0)
  );
}
