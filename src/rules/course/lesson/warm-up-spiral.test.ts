/*
 * Checks the warm-up row from the planned sounds to what adults read, against the real spiral
 * table rather than a made-up one. A change to the lesson outline, the red-alert pairs or the
 * picking order can therefore change the expected cards here. Most cases lean on `L03`, whose
 * spiral is a, t, j, then n, ie, then ng.
 */
import { expect, test } from 'vitest';
import type { LessonId } from '../../model/lesson-ids.ts';
import { phonemeCardLabel } from '../board/sound-cards.ts';
import { TRICKY_FAMILIES } from '../words/lists/tricky-words.ts';
import { PHONEMES } from '../words/phonemes.ts';
import {
  cardOwners,
  spiralBadge,
  spiralCardsOf,
  spiralFlashcards,
  spiralOfLesson,
  warmUpCards,
} from './warm-up-spiral.ts';

// An empty text stands for an empty part of the plan. Early lessons have too little to review, so
// today's sounds fill the row: all six in `L01`, four in `L02`, one from `L03` on.
test.each<[LessonId, string, string, string]>([
  ['L01', '', '', 's a t ai j oa'],
  ['L02', '', 's ai', 'i p ie ee'],
  ['L03', 'a t j', 'n ie', 'ng'],
  ['L09', 'a n oa', 'o ue', 'ai'],
])('the warm-up of %s reviews %j, %j from last week and %j from today', (lesson, ...parts) => {
  const plan = spiralOfLesson(lesson);
  const shown = [plan?.historical, plan?.last_week, plan?.today];
  expect(shown.map(sounds => sounds?.join(' '))).toEqual(parts);
});

test('from the third lesson on the badge reads 3+2+1 and marks what the plan added', () => {
  // Dots go by position: 0 to 2 are older, 3 and 4 last week's, 5 today's, and the word at 6 lies
  // past the spiral.
  const cards = [...spiralCardsOf('L05'), 'the'];
  expect(spiralBadge('L05', cards)).toEqual({
    label: 'Spiral 3+2+1',
    dots: ['HISTORICAL', 'HISTORICAL', 'HISTORICAL', 'LAST_WEEK', 'LAST_WEEK', 'TODAY', 'EXTRA'],
  });
});

test('the show day has no spiral: it shows its own cards, which no class owns', () => {
  expect(spiralFlashcards('L12', ['s', 'a'])).toEqual(['s', 'a']);
  expect(spiralBadge('L12', ['s'])).toBeNull();
  expect(cardOwners('L12', ['s'], { extras: [{ track: 'B1', sounds: ['s'] }] })).toEqual([[]]);
});

test('the plan can drop and add cards, and nothing comes twice', () => {
  const signal = { remove: ['a', 'zz'], add: ['t', 'm'], review: ['m', 'd'] };
  // `c_k` goes because the spiral replaces the lesson's own sound cards, while the word stays.
  // Removing `zz` changes nothing, `t` is there already, and `m` comes in once although both lists
  // name it.
  expect(spiralFlashcards('L03', ['c_k', 'the'], signal)).toEqual('t j n ie ng the m d'.split(' '));
  expect(spiralFlashcards('L03', ['c_k', 'the'], { spiral: false })).toEqual(['c_k', 'the']);
});

test('tricky words of a family stand together while the sound cards stay, even the card i', () => {
  const own = { spiral: false };
  const cards = ['was', 'i', 'he', 'what', 'I', 'she'];
  // The sound card `i` keeps its second place, and the five words fill the other places in family
  // order.
  expect(spiralFlashcards('L07', cards, own, TRICKY_FAMILIES)).toEqual([
    'was',
    'i',
    'what',
    'he',
    'she',
    'I',
  ]);
});

test('a card belongs to the class it was chosen for and to every class that adds it', () => {
  const extras = [{ track: 'B2', sounds: ['n'] }];
  // The table chose `n` for B1 and the extras add B2. Without the spiral, ownership follows the
  // sounds taught in `L03` itself, so `n` has no owner there.
  expect(cardOwners('L03', ['n', 'ng', 'the'], { extras })).toEqual([['B1', 'B2'], ['B2'], []]);
  expect(cardOwners('L03', ['c_k', 'n'], { spiral: false })).toEqual([['B1'], []]);
});

test('the adults read which cards are only for the older class', () => {
  expect(warmUpCards('L04', ['h', 'r'], PHONEMES)).toEqual({
    cards: ['n', 's', 'oa', 'c k', 'z', 'oo (long)'],
    note: 'F2 cards (oa, z, oo (long)): younger children just do the action, no need to say the sound.',
  });
  expect(phonemeCardLabel('th_voiced', PHONEMES)).toBe('th (voiced)');
  // The older class is at another lesson, of which the younger one knows a sound.
  expect(warmUpCards('L04', ['h', 'r'], PHONEMES, null, null, ['z', 'w', 's'])).toEqual({
    cards: ['n', 's', 'oa', 'c k', 'z', 'oo (long)', 'w'],
    note: 'F2 cards (oa, z, oo (long), w): younger children just do the action, no need to say the sound.',
  });
});
