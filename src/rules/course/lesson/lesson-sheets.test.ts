/*
 * Pins how a lesson script is cut down to one class's sheet and how the sheets of a set combine
 * into one warm-up. The first two cases read the sample lesson; the last builds small sets to
 * compare classes on the same and on different lessons.
 */
import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../../content/seasons/sample-lesson.ts';
import { aLesson } from '../../../testing/course/lessons.ts';
import type { LessonSet } from '../calendar/lesson-sets.ts';
import {
  classLessonSheet,
  extraSpiralSounds,
  lessonSetSheets,
  lessonSetSpiralCards,
} from './lesson-sheets.ts';
import { spiralCardsOf } from './warm-up-spiral.ts';

test('a mentor class works from the Advanced sheet with its two cards', () => {
  const sheet = classLessonSheet('SEASON_A', SAMPLE_LESSON, 'MENTOR');
  expect(sheet).toMatchObject({ level: 'ADV', left: null, minibook: null, buddy_reading: null });
  expect(sheet.missions.map(({ screen, card_id }) => `${screen} ${card_id}`)).toEqual([
    'P3 #1B',
    'P4 #2B',
  ]);
  // An upper class has A3 in both halves, so the adult does not depend on the screen.
  expect(sheet.prompts.map(({ adult }) => adult)).toEqual(['A3', 'A3']);
  expect(sheet.game.words).toContain('spoon');
});

test('F2 is in the offline corner first and at the big screen second', () => {
  const sheet = classLessonSheet('SEASON_A', SAMPLE_LESSON, 'B2');
  expect(sheet.left?.screen).toBe('P4');
  // The adult changes with the panel: A2 while the other group has the big screen, A1 once B2 has
  // it.
  expect(sheet.prompts.map(({ screen, adult }) => `${screen} ${adult}`)).toEqual([
    'P3 A2',
    'P4 A1',
  ]);
  expect(sheet.buddy_reading).toBe('Sample book 2');
  expect(sheet.missions).toEqual([]);
});

test('a class on another lesson brings its new sounds into the shared warm-up', () => {
  const L03 = aLesson({ lesson_id: 'L03' });
  // Only B2's lesson varies; B1 stays on L03 and, as the lowest track, supplies the base cards.
  const set = (b2: typeof L03): LessonSet => ({
    week: 3,
    pack: 'SEASON_A',
    slots: { WHOLE: null, B1: null, B2: null, INT: null, ADV: null },
    lessons: { WHOLE: L03, B1: L03, B2: b2, INT: null, ADV: null },
  });
  const ahead = set(aLesson({ lesson_id: 'L05' }));
  expect(lessonSetSpiralCards(ahead)).toEqual([...spiralCardsOf('L03'), 'y', 'x', 'ch']);
  expect(extraSpiralSounds(lessonSetSheets(ahead))).toEqual(['y', 'x', 'ch']);
  // With both classes on L03 nothing is added to its own cards.
  expect(lessonSetSpiralCards(set(L03))).toEqual(spiralCardsOf('L03'));
});
