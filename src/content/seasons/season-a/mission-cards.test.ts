/*
 * Pins down two results worked out from the season's card and sheet data: the words that the back
 * of a mission card dictates, and the running word totals of the reading record. The expected
 * values are written out by hand, so rewording a card or the reading passage can fail these tests
 * although no code has changed.
 */
import { expect, test } from 'vitest';
import { missionCardKey } from '../../../rules/course/cards/mission-cards.ts';
import {
  cardSpellingWords,
  spellingWordLabel,
} from '../../../rules/course/cards/partner-dictation.ts';
import { lineWordCounts } from '../../../rules/course/cards/word-marks.ts';
import { SEASON_A_MISSION_CARDS } from './mission-cards.ts';
import { SEASON_A_MISSION_SHEETS } from './mission-sheets.ts';

/**
 * The key joins track and number, as in INT-4A, because a number alone is not unique: both tracks
 * have a 4A. The exclamation mark only quiets the type checker; a mistyped key still passes
 * undefined on to cardSpellingWords.
 */
const card = (key: string) =>
  SEASON_A_MISSION_CARDS.find(({ track, number }) => missionCardKey(track, number) === key)!;

// The rows cover different outcomes: glued letters (stop — st), magic e (stone — o-e), spellings
// met again in a warm-up (10A), a card that dictates nothing (ADV-2A), and words with no pattern
// after them. The three words of ADV-3A do not stand in that card's own text, so look beyond the
// card when this row fails.
test.each([
  ['INT-1A', ['stop — st', 'spoon — sp', 'star — st']],
  ['INT-4A', ['stone — o-e', 'cute — u-e', 'hope — o-e']],
  ['INT-10A', ['stone — o-e', 'try — y', 'grow — ow']],
  ['ADV-2A', []],
  ['ADV-3A', ['any', 'many', 'more']],
])('the back of %s dictates its words', (key, words) => {
  // toEqual compares order and length as well as the words, so the same three words in another
  // order fail, and ADV-2A passes only with an empty list.
  expect(cardSpellingWords(card(key)).map(spellingWordLabel)).toEqual(words);
});

// Running totals let a partner read off how far a child came in the minute without counting from
// the top.
test('the reading record counts the words up to the end of each line', () => {
  // Takes the first sheet by position, so the reading record has to stay at the head of the list.
  const [record] = SEASON_A_MISSION_SHEETS;
  // Stops with a clear message when the list is empty or starts with another sheet. The check also
  // narrows the type, which is what makes passage readable on the next line.
  if (record?.id !== 'FLUENCY_RECORD') throw new Error('the reading record comes first');
  expect(lineWordCounts(record.passage.lines)).toEqual([13, 23, 33, 44, 51, 59, 70, 79, 93, 106]);
});
