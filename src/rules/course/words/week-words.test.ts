/*
 * Checks how words are read into sound boxes, and how words and packs are chosen for a week or a
 * child. The small word bank at the top is read with the real phonemes and is out of alphabetical
 * order, so the expected lists also show which order is kept.
 */
import { expect, test } from 'vitest';
import { CONTRAST_PACKS } from './lists/contrast-packs.ts';
import { PHONEMES } from './phonemes.ts';
import { phonicsWeek } from './phonics-weeks.ts';
import {
  bankWordReader,
  contrastPacksFor,
  findWord,
  trickyParts,
  wordsForWeek,
} from './week-words.ts';

const read = bankWordReader(PHONEMES);
const words = [
  read('dog', 'd o g'),
  read('at', 'a t'),
  read('pin', 'p i n'),
  read('oo', 'oo'),
  read('sat', 's a t'),
  read('tap', 't a p'),
];
const week = (number: number) => phonicsWeek({ start_week: 1, start_jolly_group: 1 }, number);
const wordsIn = (number: number) => wordsForWeek({ words }, week(number)).map(({ word }) => word);

test('a word is cut into boxes, and a spelling of two sounds has to name its sound', () => {
  expect(read('cat', 'c a t')).toEqual({
    word: 'cat',
    phoneme_boxes: ['c', 'a', 't'],
    phoneme_ids: ['c_k', 'a', 't'],
    blending_mode: 'SUCCESSIVE',
  });
  // The first box decides: `s` is not a bouncy sound, the `c_k` of `cat` is.
  expect(read('sun', 's u n').blending_mode).toBe('CONTINUOUS');
  expect(read('book', ' b  oo/oo_short k ')).toMatchObject({
    phoneme_boxes: ['b', 'oo', 'k'],
    phoneme_ids: ['b', 'oo_short', 'c_k'],
  });
  // `oo` has more than one sound and names none, so its id is empty. No week below offers it.
  expect(read('oo', 'oo')).toMatchObject({ phoneme_ids: [''], blending_mode: 'SUCCESSIVE' });
});

test('a week offers the words that its children can read, those with the new sounds first', () => {
  expect(wordsIn(1)).toEqual([]);
  expect(wordsIn(2)).toEqual(['at', 'sat']);
  // `pin` and `tap` hold a new sound and move to the front; within both groups the order of the
  // bank stays.
  expect(wordsIn(3)).toEqual(['pin', 'tap', 'at', 'sat']);
  expect(wordsIn(4)).toEqual(['at', 'pin', 'sat', 'tap']);
  expect(wordsForWeek({ words }, phonicsWeek(null, 4))).toEqual([]);
});

test('a word is found whatever its capitals and spaces', () => {
  expect(findWord(words, ' Sat ')?.word).toBe('sat');
  expect(findWord(words, 'sit')).toBeNull();
});

test('the tricky letters of a word stand together', () => {
  expect(trickyParts({ word: 'said', tricky_indices: [1, 2] })).toEqual([
    { text: 's', tricky: false },
    { text: 'ai', tricky: true },
    { text: 'd', tricky: false },
  ]);
});

test('the packs for a child come first: by the tags marked, then by the sounds', () => {
  const ids = contrastPacksFor(CONTRAST_PACKS, ['E-bd'], ['ee']).map(pack => pack.id);
  // The tag brings the first two packs, the sound `ee` the third, and the rest follow. A pack that
  // matches twice is still listed once, which keeps the count at 11.
  expect(ids.slice(0, 4)).toEqual(['bad-dad', 'big-dig', 'seat-sit', 'thin-tin']);
  expect(ids).toHaveLength(11);
  expect(contrastPacksFor(CONTRAST_PACKS, [])).toEqual(CONTRAST_PACKS);
});
