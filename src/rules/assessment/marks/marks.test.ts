/*
 * Checks how a list of marks changes as an adult taps, tags and skips words. Most tests run a row
 * of actions through editMark on one word of a short paragraph and compare the list that comes
 * out. The last two look at what concerns several words: skipping a line and bringing it back, and
 * the order of the list.
 */
import { expect, test } from 'vitest';
import {
  editMark,
  type ItemMark,
  isLineSkipped,
  type MarkAction,
  outcomeAt,
  skipLine,
  unskipLine,
} from './marks.ts';

const TAP: MarkAction = { kind: 'tap' };
const WORDS = ['Obi', 'has', 'a', 'big', 'red', 'bag.'];
/**
 * Covers all six words, as `end` is inclusive.
 */
const FIRST_LINE = { start: 0, end: 5 };

/**
 * Feeds each action the list that the one before it returned, as taps on a screen would. Unless
 * told otherwise it works on index 2, the word “a”, from an empty list.
 */
function afterActions(actions: MarkAction[], marks: ItemMark[] = [], index = 2): ItemMark[] {
  return actions.reduce(
    (current, action) => editMark(current, 'PARAGRAPH', index, WORDS[index]!, action),
    marks,
  );
}

test('taps take a word to wrong, to self-corrected and back to unmarked', () => {
  const outcomes = [1, 2, 3].map(taps => outcomeAt(afterActions(Array(taps).fill(TAP)), 2));
  expect(outcomes).toEqual(['ERROR', 'SELF_CORRECTED', 'CORRECT']);
  expect(afterActions([TAP, TAP, TAP])).toEqual([]);
});

const errorTag = (tag: 'E-cd' | 'E-ep' | 'E-bd'): MarkAction => ({ kind: 'error', tag });
const accent = (tag: 'A-th' | 'A-vw'): MarkAction => ({ kind: 'accent', tag });
const HESITATION: MarkAction = { kind: 'hesitation' };

test.each<[string, MarkAction[], object | null]>([
  [
    'a self-corrected word keeps its error tag',
    [errorTag('E-bd'), TAP],
    { outcome: 'SELF_CORRECTED', error_tags: ['E-bd'] },
  ],
  [
    'an accent makes the word right and drops its errors',
    [errorTag('E-cd'), HESITATION, accent('A-th')],
    { outcome: 'CORRECT', exempt_tags: ['A-th'] },
  ],
  ['the same accent chosen twice leaves no mark', [accent('A-th'), accent('A-th')], null],
  [
    'an error drops the accent and keeps the hesitation',
    [HESITATION, errorTag('E-ep')],
    { outcome: 'ERROR', error_tags: ['E-ep'], hesitation_3s: true },
  ],
  [
    'an accented word that is tapped is wrong without its accent',
    [accent('A-vw'), TAP],
    { outcome: 'ERROR' },
  ],
  [
    'an error tag chosen twice goes; the word stays wrong',
    [errorTag('E-cd'), errorTag('E-cd')],
    { outcome: 'ERROR' },
  ],
  [
    'a hesitation chosen twice leaves the word wrong',
    [HESITATION, HESITATION],
    { outcome: 'ERROR' },
  ],
  [
    'tags stand in their fixed order',
    [errorTag('E-bd'), errorTag('E-cd')],
    { outcome: 'ERROR', error_tags: ['E-cd', 'E-bd'] },
  ],
  ['clearing removes everything', [errorTag('E-cd'), HESITATION, { kind: 'clear' }], null],
])('%s', (_title, actions, expected) => {
  const item = { subtask: 'PARAGRAPH', item_index: 2, token: 'a' };
  // The strict comparison also fails on a key that is present but undefined, so a mark must leave
  // out the tags and the hesitation it doesn't have.
  expect(afterActions(actions)).toStrictEqual(expected ? [{ ...item, ...expected }] : []);
});

test('a skipped line gives back each word as it was marked before', () => {
  const before = afterActions([errorTag('E-ep')]);
  const skipped = skipLine(before, 'PARAGRAPH', WORDS, FIRST_LINE);
  expect(isLineSkipped(skipped, FIRST_LINE)).toBe(true);
  expect(skipped.map(mark => mark.token)).toEqual(WORDS);
  // A second skip must change nothing; otherwise SKIPPED_LINE would be stored as the earlier
  // outcome and the ERROR of word 2 would be lost.
  expect(skipLine(skipped, 'PARAGRAPH', WORDS, FIRST_LINE)).toEqual(skipped);
  expect(afterActions([TAP], skipped)).toEqual(skipped);
  // The five words that had no mark go back to CORRECT and so leave the list, and only the error
  // on word 2 remains.
  expect(unskipLine(skipped, FIRST_LINE)).toStrictEqual(before);
});

test('marks stay in the order of the words', () => {
  // Word 4 is marked before word 1, so a list that was merely added to would read 4, 1.
  const marks = afterActions([TAP], afterActions([TAP], [], 4), 1);
  expect(marks.map(mark => mark.item_index)).toEqual([1, 4]);
});
