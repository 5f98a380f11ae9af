/*
 * Checks which practice words a group gets, in what order, and how its game changes from week to
 * week. The first case feeds a small hand-made word list to the picker, while the second goes
 * through the real lexicon by way of a track and a lesson.
 */
import { expect, test } from 'vitest';
import { CATCH_UP_GAMES, catchUpGame, catchUpGameFor } from './catch-up-games.ts';
import { catchUpWords, catchUpWordsFor } from './catch-up-words.ts';

const word = (text: string, sounds: string, tricky = false) => ({
  word: text,
  sounds: sounds.split(' '),
  tricky,
});

// The ai queue is aim, rain, train and the oa queue is oak, goat, so taking turns gives the order
// below. The word her is listed with oa on purpose: only its spelling can keep it out.
test('practice words take the sounds in turn, three letters first, without er, ir and ur', () => {
  const words = [
    word('train', 't r ai n'),
    word('aim', 'ai m'),
    word('rain', 'r ai n'),
    word('goat', 'g oa t'),
    word('oak', 'oa ck'),
    word('said', 's ai d', true),
    word('her', 'h oa'),
  ];
  expect(catchUpWords(['ai', 'oa'], words)).toEqual(['aim', 'oak', 'rain', 'goat', 'train']);
  expect(catchUpWords(['ai', 'oa'], words, 3)).toEqual(['aim', 'oak', 'rain']);
});

test('a mixed group practises words that its lowest track can sound out', () => {
  const words = catchUpWordsFor(['s'], ['INT', 'B1'], 'L02');
  expect(words.length).toBeGreaterThan(0);
  expect(words.filter(text => !/^[satipn]+$/.test(text))).toEqual([]);
  expect(catchUpWordsFor(['ai', 'oa'], ['INT'], 'L01')).toHaveLength(6);
});

test('a group plays one game all week and the next one the week after', () => {
  const games = [5, 6, 7].map(week => catchUpGameFor(['ai', 'oa'], week));
  expect(new Set(games).size).toBe(3);
  // Three games repeat after three weeks, so week 8 matches week 5.
  expect(catchUpGameFor(['ai', 'oa'], 8)).toBe(games[0]);
  // A large negative offset must still land on a game.
  expect(catchUpGame(['ai'], CATCH_UP_GAMES, -500)).not.toBeNull();
  expect(catchUpGame(['ai'], [], 1)).toBeNull();
});
