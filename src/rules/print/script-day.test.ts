import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { aClass, aClub, aSession } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { scriptDayOf } from './script-day.ts';

test.each([
  { today: '2026-01-21', lesson: 'L03' },
  { today: '2026-01-24', lesson: 'L04' },
])('cards printed on $today are for the next of the week’s two sessions', ({ today, lesson }) => {
  const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L03' } } as const;
  const friday = aSession({
    class_session_id: 'friday',
    session_date: '2026-01-23',
    week_number: 3,
    club_plan: aPlan([aBlock('station_split')], { lessons }),
  });
  const records = { classSessions: [friday, sessionOfWeek(3)], teams: [aClass()], students: [] };
  const asked = { session: null, week: null };
  const day = scriptDayOf(aClub(), records, asked, today, seasonRegistry, SAMPLE_LESSON);
  expect(day.lesson?.lesson).toBe(lesson);
});
