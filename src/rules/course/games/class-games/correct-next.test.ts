/*
 * Checks how a word is swapped inside a sentence and what counts as a whole word.
 */
import { expect, test } from 'vitest';
import { applyWordSwap, wordCore } from './correct-next.ts';

// The swap keeps capitals and punctuation; in the last row "Ani" is no match for "a".
test.each([
  { text: 'We swim in the river.', swap: ['river', 'sun'], words: 'We swim in the sun.' },
  { text: 'Hens run.', swap: ['hens', 'pens'], words: 'Pens run.' },
  { text: '“Sit!” she said.', swap: ['sit', 'seat'], words: '“Seat!” she said.' },
  { text: 'Ani ate a ripe mango.', swap: ['a', 'an'], words: 'Ani ate an ripe mango.' },
] as const)('"$text" becomes "$words"', ({ text, swap, words }) => {
  expect(applyWordSwap(text, swap)?.words.join(' ')).toBe(words);
});

test('a word is found only as a whole word', () => {
  // "chicken" contains "hen", but whole cores are compared.
  expect(applyWordSwap('The chicken ran.', ['hen', 'pen'])).toBeNull();
  expect(wordCore('Big,')).toBe('big');
});
