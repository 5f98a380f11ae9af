/** A short game for a catch-up group, as its card prints it. */
export interface CatchUpGame {
  readonly id: string;
  readonly name: string;
  readonly steps: readonly string[];
  readonly bring: string;
}

/**
 * Each of the three games below uses all four steps.
 */
export const CATCH_UP_GAME_MAX_STEPS = 4;

export const CATCH_UP_GAMES: readonly CatchUpGame[] = [
  {
    id: 'change-one',
    name: 'Change one letter',
    steps: [
      'Build the first word on this card with bottle caps. Read it together.',
      'Change one cap to make a new word with today’s sound. One child reads it.',
      'Each child changes one cap in turn. The others read the new word.',
      'Keep today’s sound in the word: change only the other caps.',
    ],
    bring: 'The bag of bottle caps.',
  },
  {
    id: 'sound-race',
    name: 'Sound race',
    steps: [
      // A group may have one sound alone.
      'Lay the letter cards or caps of today’s sounds face up, and beside them three letters that the children know, on scraps of paper.',
      'Say one of the sounds. The first child to touch it says it too and keeps the card.',
      'Put the card back and say the next sound.',
      'Stop when every child has kept a card once.',
    ],
    bring: 'Letter cards or bottle caps for today’s sounds.',
  },
  {
    id: 'sound-hunt',
    name: 'Sound hunt',
    steps: [
      'Say one word of this card slowly.',
      'The children clap once when they hear today’s sound.',
      'Ask: is it at the start, in the middle or at the end?',
      'Say the word again all together. Then take the next word.',
    ],
    bring: 'Only this card.',
  },
];

/** A group keeps its game for a week and gets the next one the week after. */
export function catchUpGame(
  sounds: readonly string[],
  games: readonly CatchUpGame[],
  offset: number,
): CatchUpGame | null {
  // Turns the sounds into a fixed starting number, so groups with different sounds can begin the
  // same week at different games. For ai and oa the joined text is ai+oa, whose code points 97,
  // 105, 43, 111 and 97 add up to 453.
  const codePoints = Array.from(sounds.join('+'), letter => letter.codePointAt(0)!);
  const start = codePoints.reduce((sum, code) => sum + code, 0);
  // A NaN or infinite offset counts as 0 and a fraction is rounded down, which keeps the index
  // whole.
  const turns = Number.isFinite(offset) ? Math.floor(offset) : 0;
  // With a start of 453 and three games, week 5 gives 458 % 3 = 2, week 6 gives 0 and week 7 gives
  // 1. A negative remainder counts from the end, so -1 is the last game. An empty list makes the
  // remainder NaN, which at() reads as 0; nothing is there, so the result is null.
  return games.at((start + turns) % games.length) ?? null;
}

export function catchUpGameFor(sounds: readonly string[], week: number): CatchUpGame {
  // The assertion holds because CATCH_UP_GAMES has entries.
  return catchUpGame(sounds, CATCH_UP_GAMES, week)!;
}

export function catchUpGameById(id: string): CatchUpGame | null {
  return CATCH_UP_GAMES.find(game => game.id === id) ?? null;
}
