/*
 * Checks which word is lit at a given second, and how braces split a word into marked and plain
 * parts.
 */
import { expect, it } from 'vitest';
import { litWord, wordParts } from './song-page.ts';

// The word at 1.2 is lit from 1.16, 0.04 early, until 2.1, which is 0.9 after it.
it.each([
  [0.95, undefined],
  [0.96, 1],
  [1.15, 1],
  [1.16, 1.2],
  [2.09, 1.2],
  [2.11, undefined],
  [5.89, 5],
  [5.91, undefined],
])('at %f s the lit word is that of %s', (t, at) => {
  expect(litWord([{ at: 1 }, { at: 1.2 }, { at: 5 }], t)?.at).toBe(at);
});

it('a word can have two marks', () => {
  expect(wordParts('{c}li{ck}!')).toEqual([
    { text: 'c', isMarked: true },
    { text: 'li', isMarked: false },
    { text: 'ck', isMarked: true },
    { text: '!', isMarked: false },
  ]);
});
