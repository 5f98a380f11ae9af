/*
 * Checks how word parts become letter caps: which face each cap gets, which caps are joined, and
 * when a magic e builds a bridge. The faces helper turns the groups into short text, so that a
 * whole word can be compared as one string.
 */
import { expect, test } from 'vitest';
import { letterCapGroups, letterFace } from './letter-caps.ts';
import type { CapMarks } from './pattern-words.ts';

/** The caps as text: V vowel, C consonant, S silent; joined caps stand together. */
const faces = (parts: string[], marks?: CapMarks) =>
  letterCapGroups(parts, marks)
    .groups.map(({ tokens, linked }) =>
      tokens.map(({ face }) => face.charAt(0).toUpperCase()).join(linked ? '' : '+'),
    )
    .join(' ');

test('a magic e has a bridge from its vowel to the e', () => {
  const { groups, bridge } = letterCapGroups(['c', 'a', 'k', 'e'], { magic_e: { vowel: 1, e: 3 } });
  expect(bridge).toEqual({ from: 1, to: 3 });
  expect(groups.map(group => group.tokens[0]?.magic)).toEqual([null, 'long', null, 'e']);
});

// Silent marks count parts, not groups: the blank part makes no group, yet index 1 still means c.
// Both letters of qu count as consonants, and "c k" splits into two groups.
test.each([
  [['k', 'n', 'ee'], { silent: [0] }, 'S C VV'],
  [['qu', 'i', 'z'], {}, 'CC V C'],
  [['c k'], {}, 'C C'],
  [['igh'], { silent: [0] }, 'S+S+S'],
  [[' ', 'c', 'a', 't'], { silent: [1] }, 'S V C'],
  [['ọ', 'ṅ', '7'], {}, 'V C O'],
])('the caps of %j are %s', (parts, marks, expected) => {
  expect(faces(parts, marks)).toBe(expected);
});

// In turn: two letters in the vowel's place, two in the e's, the e before the vowel, and an index
// past the last part.
test.each([
  [['c', 'ch', 'k', 'e'], { vowel: 1, e: 3 }],
  [['c', 'a', 'k', 'ed'], { vowel: 1, e: 3 }],
  [['c', 'a', 'k', 'e'], { vowel: 3, e: 1 }],
  [['c', 'a', 'k', 'e'], { vowel: 1, e: 4 }],
])('the parts %j have no magic e at %j', (parts, magic_e) => {
  const { groups, bridge } = letterCapGroups(parts, { magic_e });
  expect(bridge).toBeNull();
  expect(groups.flatMap(group => group.tokens).every(token => token.magic === null)).toBe(true);
});

test('several letters have no face of their own', () => {
  expect(letterFace('ch')).toBe('other');
});
