/*
 * Checks how a text is cut into numbered words and plain pieces, and how the pointer steps over
 * those numbers.
 */
import { expect, test } from 'vitest';
import { pointerTokens, pointerWordCount, stepPointer } from './pointer-tokens.ts';

test.each([
  ['', []],
  ['“Run!” said Ada.', ['“', '0 Run', '!”', ' ', '1 said', ' ', '2 Ada', '.']],
  ['The cat\n\n  sat', ['0 The', ' ', '1 cat', 'BR', 'BR', '  ', '2 sat']],
  [
    "didn't – well-known\u00a01,000",
    ["0 didn't", ' ', '–', ' ', '1 well-known', '\u00a0', '2 1,000'],
  ],
  ['(o\u0323ku\u0323)', ['(', '0 o\u0323ku\u0323', ')']],
])('the words of %j', (text, pieces) => {
  const tokens = pointerTokens(text);
  const written = tokens.map(({ text, word, br }) => {
    if (br) return 'BR';
    return word === null ? text : `${word} ${text}`;
  });
  // Words are written with their number in front. The count below looks for a single digit and a
  // space, so a row may hold at most ten words.
  expect(written).toEqual(pieces);
  expect(tokens.map(token => token.text).join('')).toBe(text);
  expect(pointerWordCount(text)).toBe(pieces.filter(piece => /^\d /.test(piece)).length);
});

// Stepping back from word 0 leads to null, the state before the first word; with no words at all,
// the pointer stays where it was.
test.each([
  [null, 0, 1, null],
  [2, 0, -1, 2],
  [null, 1, 1, 0],
  [0, 1, 1, 'NEXT_STEP'],
  [0, 1, -1, null],
  [null, 3, -1, null],
  [1, 3, 1, 2],
  [2, 3, -1, 1],
])('from word %s of %i, a step of %i leads to %s', (active, count, step, next) => {
  expect(stepPointer(active, count, step)).toBe(next);
});
