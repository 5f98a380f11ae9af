import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { aChild, aClass, aClub, aSession } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { classLines } from './class-lines.ts';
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

test('cards printed the evening after a move up was approved name the class of the next Saturday', () => {
  const f2 = aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' });
  const moving = aChild({
    team_id: 'class-1',
    current_group: 'UGO_A2',
    last_assessed_at: '2026-01-17T10:00:00.000Z',
    group_assigned_at: '2026-01-19T00:00:00.000Z',
  });
  const session = aSession({
    session_date: '2026-01-24',
    club_plan: aPlan([aBlock('station_split')]),
  });
  const records = { classSessions: [session], teams: [aClass(), f2], students: [moving] };
  const asked = { session: session.class_session_id, week: null };
  const day = scriptDayOf(aClub(), records, asked, '2026-01-17', seasonRegistry, SAMPLE_LESSON);
  expect(classLines(day.club!.records)).toEqual([{ name: 'Comets (square)', children: 'Ada' }]);
});
