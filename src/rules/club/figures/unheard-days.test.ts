/*
 * Checks when a gap between two sessions means that days were held on another device, judged by
 * the lessons the class took before and after it.
 */
import { expect, test } from 'vitest';
import { aClass } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { hasUnheardDaysBetween } from './unheard-days.ts';

/**
 * The part after the @ has to be the id of the class that aClass makes, or no lesson would be
 * found for it.
 */
const taught = (week: number, lesson: LessonId) => {
  const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A', lesson } } as const;
  return sessionOfWeek(week, {}, { club_plan: aPlan([aBlock('station_split')], { lessons }) });
};

// After L04 the next lesson is L05, so L11 or L06 after a gap shows days held elsewhere, while L05
// or L04 again does not. From week 4 to week 5 there is no week between, so the skipped lesson
// does not count.
test.each([
  ['six Saturdays on the other device', [taught(4, 'L04'), taught(11, 'L11')], true],
  ['one Saturday there', [taught(3, 'L03'), taught(4, 'L04'), taught(6, 'L06')], true],
  ['a whole term there', [taught(1, 'L01'), taught(13, 'L12')], true],
  ['holidays', [taught(4, 'L04'), taught(11, 'L05'), taught(12, 'L06')], false],
  ['a lesson taken again after holidays', [taught(4, 'L04'), taught(11, 'L04')], false],
  ['a lesson left out from one week to the next', [taught(4, 'L04'), taught(5, 'L06')], false],
  ['days without a plan', [sessionOfWeek(1), sessionOfWeek(5)], false],
])('weeks between the sessions: %s', (_, sessions, isUnheard) => {
  expect(hasUnheardDaysBetween(sessions, [aClass()])).toBe(isUnheard);
});
