import { expect, test } from 'vitest';
import { wordsOfClass, wordsOfGame } from './game-words.ts';

const WORDS = ['sun', 'hop · hope', 'Ada and Chidi come with brooms.', 'zib'];

test.each([
  ['COPY_MY_VOICE', ['sun', 'hop', 'hope', 'Ada and Chidi come with brooms.']],
  ['JUMP_LEFT_RIGHT', ['hop · hope']],
  ['REAL_OR_ALIEN', ['sun', 'hop', 'hope', 'come', 'with', 'brooms', 'zib']],
  ['BINGO_3X3', ['sun', 'hop', 'hope', 'come', 'with', 'brooms']],
])('%s takes what it can use of another game’s words', (game, words) => {
  expect(wordsOfGame(game, WORDS, ['zib'])).toEqual(words);
});

test('newcomers jump between words of their own lesson', () => {
  const ofMost = ['feet · fit', 'deep · dip'];
  expect(wordsOfClass('JUMP_LEFT_RIGHT', ['pen', 'nep', 'cat', 'neck'], ofMost, ['nep'])).toEqual([
    'pen · cat',
    'cat · neck',
    'neck · pen',
  ]);
});
