/*
 * Pins down which words each kind of game takes from a mixed list, and when a class falls back on
 * the lead lesson's words.
 */
import { expect, test } from 'vitest';
import { wordsOfClass, wordsOfGame } from './game-words.ts';

const WORDS = ['sun', 'hop · hope', 'Ada and Chidi come with brooms.', 'zib'];

test.each([
  ['COPY_MY_VOICE', ['sun', 'hop', 'hope', 'Ada and Chidi come with brooms.']],
  ['JUMP_LEFT_RIGHT', ['hop · hope']],
  ['REAL_OR_ALIEN', ['sun', 'hop', 'hope', 'come', 'with', 'brooms', 'zib']],
  ['BINGO_3X3', ['sun', 'hop', 'hope', 'come', 'with', 'brooms']],
])('%s takes what it can use of another game’s words', (game, words) => {
  // From the line about Ada only `come`, `with` and `brooms` stay single words: capitals and words
  // under four letters drop out.
  expect(wordsOfGame(game, WORDS, ['zib'])).toEqual(words);
});

test('a class plays with its own words, if they suit the game', () => {
  const ofLead = ['feet · fit', 'deep · dip'];
  const wordsOf = (own: readonly string[]) => wordsOfClass('JUMP_LEFT_RIGHT', own, ofLead, []);
  expect(wordsOf(['hat · hut', 'cat'])).toEqual(['hat · hut']);
  // No own word is a pair, so the lead's list steps in whole.
  expect(wordsOf(['pen', 'cat', 'neck'])).toEqual(ofLead);
});
