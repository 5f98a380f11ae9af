/*
 * Checks that codes are written and read by the same rules, and that near misses give null.
 */
import { expect, it } from 'vitest';
import { lessonCode, packLessonCode, parseLessonCode } from './lesson-codes.ts';

it('a lesson code reads back as the lesson it was written for', () => {
  // A mentor's lesson carries the code of ADV, so it would read back with the level ADV.
  expect(lessonCode('SEASON_B', 'MENTOR', 'L07')).toBe('SB-ADV-L07');
  expect(parseLessonCode(' sa-f1-l03 ')).toEqual({ pack: 'SEASON_A', level: 'B1', lesson: 'L03' });
  expect(parseLessonCode(packLessonCode('SEASON_A', 'L12'))).toEqual({
    pack: 'SEASON_A',
    level: null,
    lesson: 'L12',
  });
});

it.each(['SA-F3-L01', 'SD-L01', 'SA-F1-L13', 'SA-F1-L00', 'SA-L1', ''])(
  '"%s" is no lesson code',
  text => {
    expect(parseLessonCode(text)).toBeNull();
  },
);
