import { expect, test } from 'vitest';
import { missionCardKey } from '../../../rules/course/cards/mission-cards.ts';
import {
  cardSpellingWords,
  spellingWordLabel,
} from '../../../rules/course/cards/partner-dictation.ts';
import { lineWordCounts } from '../../../rules/course/cards/word-marks.ts';
import { cardSideLine } from '../../../testing/course/season-lessons.ts';
import { SEASON_A_MISSION_CARDS } from './mission-cards.ts';
import { SEASON_A_MISSION_SHEETS } from './mission-sheets.ts';

const card = (key: string) =>
  SEASON_A_MISSION_CARDS.find(({ track, number }) => missionCardKey(track, number) === key)!;

test.each([
  ['INT-1A', ['stop — st', 'spoon — sp', 'star — st']],
  ['INT-4A', ['stone — o-e', 'cute — u-e', 'hope — o-e']],
  ['INT-10A', ['stone — o-e', 'try — y', 'grow — ow']],
  ['ADV-2A', []],
  ['ADV-3A', ['any', 'many', 'more']],
])('the back of %s dictates its words', (key, words) => {
  expect(cardSpellingWords(card(key)).map(spellingWordLabel)).toEqual(words);
});

const SIDES: readonly (readonly [string, string, string])[] = [
  ['INT-1A', 'STEPS 4, SLIDE 6, PASSAGE 5, QUESTIONS 5', 'ANSWERS 5, NOTE'],
  ['INT-2A', 'STEPS 4, WARMUP 6, SLIDE 6, PASSAGE 7', 'ANSWERS 3, NOTE'],
  ['INT-3A', 'STEPS 4, WARMUP 6, MAGIC_E 6, WORDS 5, SENTENCES 4', 'ANSWERS 4, NOTE, NOTE'],
  ['INT-4A', 'STEPS 4, WARMUP 6, MAGIC_E 8, WORDS 5, SENTENCES 4', 'ANSWERS 4, NOTE, NOTE'],
  ['INT-5A', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, WORDS 10', 'ANSWERS 3, NOTE, NOTE'],
  ['INT-6A', 'STEPS 4, WARMUP 6, SLIDE 8, MIND_MAP 4', 'ANSWERS 2, NOTE, NOTE'],
  ['INT-7A', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, WORDS 8', 'ANSWERS 2, NOTE'],
  ['INT-8A', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, COLUMNS 3', 'ANSWERS 3, NOTE, NOTE'],
  ['INT-9A', 'STEPS 4, WARMUP 6, WORDS 6, PASSAGE 7', 'ANSWERS 3, NOTE'],
  ['INT-10A', 'STEPS 4, WARMUP 6, MIND_MAP 4, WORDS 8', 'ANSWERS 4, NOTE'],
  ['INT-11A', 'STEPS 4, WARMUP 6, BINGO 16', 'WORDS 28, NOTE'],
  ['ADV-2A', 'STEPS 4, ACTION, SENTENCES 4', 'ANSWERS 4, NOTE'],
  ['ADV-3A', 'STEPS 4, ACTION, SENTENCES 5', 'ANSWERS 5, NOTE'],
  ['ADV-4A', 'STEPS 4, ACTION, SENTENCES 4, NOTE', 'ANSWERS 4, NOTE'],
  ['ADV-5A', 'STEPS 4, ACTION, SENTENCES 3, SENTENCES 2', 'ANSWERS 3, ANSWERS 2, NOTE'],
  ['ADV-6A', 'STEPS 5, PASSAGE 3, SENTENCES 1', 'ANSWERS 4, ANSWERS 1, NOTE'],
  [
    'ADV-7A',
    'STEPS 4, ACTION, SENTENCES 3, WORDS 3, SENTENCES 3, WORDS 3',
    'ANSWERS 3, ANSWERS 3, NOTE',
  ],
  ['ADV-8A', 'STEPS 4, ACTION, WORDS 4, SENTENCES 4', 'ANSWERS 4, NOTE'],
  ['ADV-9A', 'STEPS 4, COLUMNS 2, WORDS 8, PASSAGE 5', 'ANSWERS 4, ANSWERS 3'],
  ['ADV-10A', 'STEPS 4, TABLE 3, TABLE 3, WORDS 5, NOTE', 'ANSWERS 3, ANSWERS 3, ANSWERS 5, NOTE'],
];

test.each(SIDES)('%s has its task in front and its answers behind', (key, front, back) => {
  expect(cardSideLine(card(key).front)).toBe(front);
  expect(cardSideLine(card(key).back)).toBe(back);
});

test('the reading record counts the words up to the end of each line', () => {
  const [record] = SEASON_A_MISSION_SHEETS;
  if (record?.id !== 'FLUENCY_RECORD') throw new Error('the reading record comes first');
  expect(lineWordCounts(record.passage.lines)).toEqual([13, 23, 33, 44, 51, 59, 70, 79, 93, 106]);
});
