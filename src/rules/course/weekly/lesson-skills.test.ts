/*
 * Checks the skills derived from words and lessons, and which lesson a team takes in a club week.
 * It runs on the real lexicon and lesson table, so changes to either can alter the results.
 */
import { expect, test } from 'vitest';
import { PHONICS_LEXICON } from '../words/lists/phonics-lexicon.ts';
import { findWord } from '../words/week-words.ts';
import { LESSON_PHONICS } from './lesson-phonics.ts';
import { blendSkillIds, unitSkillIds } from './lesson-skills.ts';
import { lessonRecordFor, unitForWeek } from './lesson-units.ts';

test.each([
  ['ant', ['BLEND_CVC', 'CODA_NT']],
  ['snap', ['BLEND_CCVC']],
  ['three', ['BLEND_CCVC']],
  ['lunch', ['BLEND_CVC', 'CODA_NCH']],
  ['duck', ['BLEND_CVC']],
])('reading “%s” takes %j', (word, skills) => {
  // Two sounds before the first vowel make a CCVC blend, and two or more boxes after the last
  // vowel add a coda. The ck of duck fills one box, so it adds none.
  expect(blendSkillIds(findWord(PHONICS_LEXICON.words, word)!, PHONICS_LEXICON)).toEqual(skills);
});

test('a lesson teaches each skill once, a review none', () => {
  const skillsOf = (unit: string) =>
    unitSkillIds(LESSON_PHONICS.find(lesson => lesson.unit === unit)!, PHONICS_LEXICON);
  expect(skillsOf('G1W1')).toEqual(['PHONEME_s', 'PHONEME_a']);
  // Skills keep the order in which they are first met: snap brings CCVC before ant, a word for the
  // sound boxes, brings the coda.
  expect(skillsOf('G1W3')).toEqual([
    'PHONEME_p',
    'PHONEME_n',
    'BLEND_CVC',
    'BLEND_CCVC',
    'CODA_NT',
  ]);
  expect(skillsOf('G1W4')).toEqual([]);
});

test('a team begins with the introduction, then takes a group of sounds every four weeks', () => {
  expect(unitForWeek(null, 'UGO', 0)).toBeNull();
  expect(unitForWeek(null, 'UGO', 1)).toEqual({ unit: 'INTRO', lesson_number: 1 });
  expect(unitForWeek(null, 'UGO', 5)).toEqual({ unit: 'G1W4', lesson_number: 5 });
  expect(unitForWeek(null, 'ODUM', 2)).toEqual({ unit: 'G4W1', lesson_number: 2 });
  expect(unitForWeek(null, 'ENYI', 2)).toBeNull();
  expect(unitForWeek(null, 'UGO', 30)).toBeNull();
  expect(unitForWeek(null, 'UGO', 25)?.unit).toBe('G6W4');
  // Week 25 does have a unit, G6W4, but the lesson table holds no record for it.
  expect(lessonRecordFor(LESSON_PHONICS, null, 'UGO', 25)).toBeNull();
});
