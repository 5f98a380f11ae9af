/*
 * Checks where a letter lands in a text, where the caret stands afterwards, and which texts count
 * as having a dotted vowel.
 */
import { describe, expect, test } from 'vitest';
import { hasIgboDot, insertAtCaret } from './insert-at-caret.ts';

describe('a letter goes where the caret is', () => {
  test.each([
    ['at the end', 'Ad', 2, 2, 'ọ', 'Adọ', 3],
    ['over the selected letters', 'abcd', 1, 3, 'ị', 'aịd', 2],
    ['at the end when the caret is not known', 'Ad', null, null, 'ọ', 'Adọ', 3],
    ['at the end when the caret lies outside', 'Ad', 9, 1, 'ọ', 'Adọ', 3],
    ['and an o with a loose dot before it becomes one letter', 'Ao\u0323b', 3, 3, 'ụ', 'Aọụb', 3],
  ])('%s', (_, value, start, end, letter, expected, caret) => {
    // The caret counts composed letters: in the last row 3 stays 3, as the o and its loose dot
    // become one.
    expect(insertAtCaret(value, start, end, letter)).toEqual({ value: expected, caret });
  });
});

test('only ị, ọ and ụ need room below the line', () => {
  expect(['Ọkụkọ', 'Chio\u0323ma', 'Ịfe'].map(hasIgboDot)).toEqual([true, true, true]);
  expect(['ṅ', 'A red boat', ''].map(hasIgboDot)).toEqual([false, false, false]);
});
