/*
 * Checks the helpers around mission cards: reading and finding card numbers, the order of cards,
 * the words for partner dictation, and the marks and counts for printed words. Most cases are
 * small tables of input and expected result. The dictation cases also depend on the real course
 * outline, so a change to its patterns or tricky words can break them.
 */
import { expect, test } from 'vitest';
import { aMissionCard } from '../../../testing/course/mission-cards.ts';
import {
  type CardBlock,
  cardLessonCode,
  findMissionCard,
  type MissionCard,
  missionCardKey,
  parseCardNumber,
  seasonOfCardNumber,
  sortMissionCards,
} from './mission-cards.ts';
import { cardSpellingWords, spellingWordLabel } from './partner-dictation.ts';
import { glueRuns, lineWordCounts, magicESplit } from './word-marks.ts';

// Hash, spaces and case do not matter. A number is either one or two digits and an A, or a B or C
// and two digits, so B1, 1B and A01 are refused. A leading zero is kept: 01A does not become 1A.
test.each([
  ['#1a', '1A'],
  [' # b03 ', 'B03'],
  ['C11', 'C11'],
  ['01A', '01A'],
  ['B1', null],
  ['1B', null],
  ['A01', null],
  ['#123A', null],
  ['FOUR_SQUARE', null],
  ['Our own books', null],
])('the card reference %j reads as %j', (reference, number) => {
  expect(parseCardNumber(reference)).toBe(number);
});

test('a card is found by its track and number and belongs to the pack that its number names', () => {
  const cards = [aMissionCard('INT', '1A', 'L01'), aMissionCard('ADV', 'C11', 'L11')];
  // toBe asks for the very same object, not a copy.
  expect(findMissionCard(cards, 'INT', '#1a')).toBe(cards[0]);
  // The number exists, but on the other track.
  expect(findMissionCard(cards, 'ADV', '#1a')).toBeNull();
  expect(findMissionCard(cards, 'ADV', ' #c11')).toBe(cards[1]);
  expect(['c07', 'B01', '10A'].map(seasonOfCardNumber)).toEqual([
    'SEASON_C',
    'SEASON_B',
    'SEASON_A',
  ]);
  expect(cardLessonCode(aMissionCard('ADV', 'B06', 'L06'))).toBe('SB-ADV-L06');
});

// L11 comes after L03, which sorting the numbers as text would get wrong. Within L03, INT goes
// before ADV.
test('cards lie in lesson order, Intermediate first', () => {
  const cards = [
    aMissionCard('ADV', '3A', 'L03'),
    aMissionCard('INT', '11A', 'L11'),
    aMissionCard('INT', '3A', 'L03'),
    aMissionCard('ADV', '2A', 'L02'),
  ];
  const keys = sortMissionCards(cards).map(({ track, number }) => missionCardKey(track, number));
  expect(keys).toEqual(['ADV-2A', 'INT-3A', 'ADV-3A', 'INT-11A']);
});

/**
 * Builds a block whose words have no glued letters.
 */
const slide = (text: string): CardBlock => ({
  kind: 'SLIDE',
  words: text.split(' ').map(word => ({ word, glue: [] })),
});
const warmUp = (text: string): CardBlock => ({ kind: 'WARMUP', words: text.split(' ') });

// The first text completes the test's title. Three words are expected at most, taking turns among
// the lesson's patterns: with st and sp, the third word goes back to st. In L04 no word is left
// for e_e, so o_e gets a second one.
test.each<[string, MissionCard, string[]]>([
  [
    'practise the lesson’s new blends',
    aMissionCard('INT', '1A', 'L01', [slide('stop star stick spoon speak spot')]),
    ['stop — st', 'spoon — sp', 'star — st'],
  ],
  [
    'leave out names and spellings that an accent changes',
    aMissionCard('INT', '4A', 'L04', [warmUp('Ada here there they cute stone hope home')]),
    ['stone — o-e', 'cute — u-e', 'hope — o-e'],
  ],
  [
    'come from older lessons when the lesson has no new spelling',
    aMissionCard('INT', '10A', 'L10', [warmUp('stone try grow')]),
    ['stone — o-e', 'try — y', 'grow — ow'],
  ],
  [
    'are tricky words on an Advanced card',
    aMissionCard('ADV', '3A', 'L03'),
    ['any', 'many', 'more'],
  ],
  ['are missing where there are no tricky words', aMissionCard('ADV', '2A', 'L02'), []],
])('the words that partners dictate %s', (_, card, labels) => {
  expect(cardSpellingWords(card).map(spellingWordLabel)).toEqual(labels);
});

// The glued parts must be found from left to right: in stamp, mp comes after st, so the order mp,
// st gives undefined, as does an empty part. A word without glue is one plain run.
test('glued letters are found in their order', () => {
  const runs = (word: string, ...glue: string[]) =>
    glueRuns({ word, glue })?.map(({ text, glue: isGlued }) => (isGlued ? `[${text}]` : text));
  expect(runs('ground', 'gr', 'nd')).toEqual(['[gr]', 'ou', '[nd]']);
  expect(runs('stamp', 'mp', 'st')).toBeUndefined();
  expect(runs('cloth', '')).toBeUndefined();
  expect(runs('cat')).toEqual(['cat']);
});

test('a magic e needs a vowel, one letter and the e', () => {
  expect(magicESplit('smile')).toEqual({ before: 'sm', vowel: 'i', middle: 'l', e: 'e' });
  // cap has no final e, and in tree no letter stands between the vowel and the e.
  expect([magicESplit('cap'), magicESplit('tree')]).toEqual([null, null]);
  expect(magicESplit('these')?.before).toBe('th');
});

test('a lone dash is no word of a reading passage', () => {
  // The counts run on from line to line: 3 words, then 4 more make 7, with the dash left out.
  expect(lineWordCounts(['Ada ran home.', '“Look, Obi” – she sang.'])).toEqual([3, 7]);
});
