/*
 * Checks how the lessons of one week are worked out per track, grouped, and matched with their
 * scripts. The tests move a single track by a jump and compare it with the whole class.
 */
import { expect, it } from 'vitest';
import type { LessonScript } from '../lesson/lesson-script.ts';
import {
  buildLessonSet,
  isSplitWeek,
  lessonForTier,
  lessonGroups,
  lessonGroupsLine,
  lessonOfTier,
  trackSlots,
  tracksTeaching,
} from './lesson-sets.ts';

/**
 * In week 5 the whole class is at lesson 5, while this jump puts B1 at lesson 4.
 */
const oneBehind = { club_track_lesson_jumps: { B1: [{ week: 5, season: 1, lesson_no: 4 }] } };

it('in most weeks everybody takes the same lesson', () => {
  const slots = trackSlots(null, 5);
  expect(isSplitWeek(slots)).toBe(false);
  expect(lessonGroupsLine(slots, 'SEASON_A')).toBeNull();
  expect(lessonGroups(slots)).toEqual([
    { lesson: 'L05', tracks: ['WHOLE', 'B1', 'B2', 'INT', 'ADV'] },
  ]);
});

it('a class that is one lesson behind splits the week', () => {
  const slots = trackSlots(oneBehind, 5);
  // Groups appear in the order of their first slot key, so the group of the whole class leads.
  expect(lessonGroups(slots)).toEqual([
    { lesson: 'L05', tracks: ['WHOLE', 'B2', 'INT', 'ADV'] },
    { lesson: 'L04', tracks: ['B1'] },
  ]);
  expect(lessonGroupsLine(slots, 'SEASON_A')).toBe(
    'SA-F1-L04 · SA-F2-L05 · SA-INT-L05 · SA-ADV-L05',
  );
  expect([lessonOfTier(slots, 'B1'), lessonOfTier(slots, null)]).toEqual(['L04', 'L05']);
});

it('the same lesson a season later is another lesson', () => {
  const slots = trackSlots(
    { club_track_lesson_jumps: { ADV: [{ week: 5, season: 2, lesson_no: 5 }] } },
    5,
  );
  // The running numbers differ, 16 against 4, so the week is split. `tracksTeaching` compares only
  // the lesson id and therefore still lists ADV.
  expect(isSplitWeek(slots)).toBe(true);
  expect(tracksTeaching(slots, 'L05')).toEqual(['WHOLE', 'B1', 'B2', 'INT', 'ADV']);
});

it('every class gets the script of its own lesson, all from one pack', () => {
  const script = (pack: string, lesson: string) => `${pack} ${lesson}` as unknown as LessonScript;
  const set = buildLessonSet(oneBehind, 5, 'SEASON_B', script);
  expect(set.lessons).toEqual({
    WHOLE: 'SEASON_B L05',
    B1: 'SEASON_B L04',
    B2: 'SEASON_B L05',
    INT: 'SEASON_B L05',
    ADV: 'SEASON_B L05',
  });
  expect(lessonForTier(set, 'MENTOR')).toBe('SEASON_B L05');
  // Week 0 is before the course, so there is no slot and no script is looked up.
  expect(buildLessonSet(null, 0, 'SEASON_A', script).lessons.WHOLE).toBeNull();
});
