/*
 * Runs the season strip of one class through splitSessions, classSlotFor and seasonLessonStrip,
 * with today on the Saturday of the given week. The tests build their sessions with weeks, where
 * the calendar sets the lesson, or with giving, where a plan does, and compare short lines such as
 * `L03 DONE 15`. They cover skipped and repeated lessons, days that fell out, and classes ahead of
 * or behind the calendar.
 */
import { expect, test } from 'vitest';
import { aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { LessonRef } from '../../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { LESSON_IDS } from '../../model/lesson-ids.ts';
import { classSlotFor } from '../classes/class-lessons.ts';
import { seasonLessonStrip } from './season-strip.ts';
import { dayOfColumn, nextColumnOf, splitSessions } from './session-split.ts';

/** On the Saturday of `week`; each lesson but the later ones with its state and its weeks. */
function strip(week: number, all: ClassSession[], settings: Partial<ClubConfig> = {}): string[] {
  const { config, start_date } = aClub();
  const facts = { config: { ...config, ...settings }, sessions: all };
  const team = aClass();
  const sessions = splitSessions(all, saturdayOf(week), start_date);
  const now = classSlotFor(facts, team, dayOfColumn(nextColumnOf(sessions)));
  const lessons = seasonLessonStrip({ facts, team, week, now, sessions });
  // Checked before LATER is filtered out, so even a test that expects an empty list proves that
  // all twelve lessons are there.
  expect(lessons).toHaveLength(12);
  return lessons
    .filter(({ state }) => state !== 'LATER')
    .map(({ lesson, state, sessions }) =>
      [lesson, state, ...sessions.map(session => session.week_number)].join(' '),
    );
}

const weeks = (...numbers: number[]) => numbers.map(week => sessionOfWeek(week, { ada: 'P' }));
const giving = (week: number, lesson: LessonRef) => {
  const lessons = { 'station_split-1@class-1': lesson };
  return sessionOfWeek(
    week,
    { ada: 'P' },
    { club_plan: aPlan([aBlock('station_split')], { lessons }) },
  );
};

test('the lessons of this season are done, skipped, current or planned; last season’s don’t count', () => {
  // Week 13 opens the season, so the missing week 14 leaves L02 skipped. Week 16 is today and
  // still coming, and a current lesson lists only sessions that already taught it, so L04 has no
  // week.
  expect(strip(16, weeks(11, 12, 13, 15, 16, 17))).toEqual([
    'L01 DONE 13',
    'L02 SKIPPED',
    'L03 DONE 15',
    'L04 NOW',
    'L05 PLANNED 17',
  ]);
});

test('a class goes on from the lesson that a plan gave it, or takes it again', () => {
  const L03 = { pack: 'SEASON_A', lesson: 'L03' } as const;
  const sessions = [...weeks(1), giving(2, L03)];
  const before = ['L01 DONE 1', 'L02 SKIPPED'];
  expect(strip(3, sessions)).toEqual([...before, 'L03 DONE 2', 'L04 NOW']);
  expect(strip(3, [...sessions, giving(3, L03)])).toEqual([...before, 'L03 NOW_AGAIN 2']);
});

test('a lesson of a day that fell out was not taught', () => {
  const sessions = [giving(2, { pack: 'SEASON_A', lesson: 'L03' }), sessionOfWeek(3)];
  // Week 3 has no marks, so L04 is still due in week 4. The slice drops L01 and L02, both skipped.
  expect(strip(4, sessions).slice(2)).toEqual(['L03 DONE 2', 'L04 NOW']);
});

test('after a repeated lesson the season runs into week 13, and nothing counts as skipped', () => {
  const club_lesson_jumps = [{ week: 5, season: 1, lesson_no: 4 }];
  const lessons = strip(13, weeks(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12), { club_lesson_jumps });
  // Week 5 repeats L04, so week 12 has L11 and L12 falls to week 13. The filter removes the done
  // lessons with a single week; in `5 4` the newest week stands first.
  expect(lessons.filter(line => !/DONE \d+$/.test(line))).toEqual(['L04 DONE 5 4', 'L12 NOW']);
  expect(lessons).toHaveLength(12);
});

test('a class that finishes last season late has not had this season’s last lesson', () => {
  const late = giving(13, { pack: 'SEASON_A', lesson: 'L12' });
  const sessions = [late, giving(14, { pack: 'SEASON_B', lesson: 'L01' })];
  expect(strip(15, sessions)).toEqual(['L01 DONE 14', 'L02 NOW']);
});

test('a class that holidays put behind the calendar stays in its own season, each time anew', () => {
  const season = (pack: ThemePackId, from: number) =>
    LESSON_IDS.map((lesson, i) => giving(from + i, { pack, lesson }));
  const first = season('SEASON_A', 1);
  const behind = strip(20, first.slice(0, 11));
  expect(behind).toHaveLength(12);
  expect([behind[0], behind[10], behind[11]]).toEqual(['L01 DONE 1', 'L11 DONE 11', 'L12 NOW']);

  const year = [...first, ...season('SEASON_B', 20), ...season('SEASON_C', 32)];
  const second = giving(50, { pack: 'SEASON_A', lesson: 'L01' });
  // Seasons B and C lie between, so the lessons of weeks 1 to 12 no longer count and only week 50
  // does.
  expect(strip(51, [...year, second])).toEqual(['L01 DONE 50', 'L02 NOW']);
});

test('a class that the calendar has caught up with begins its season anew', () => {
  // In the calendar's weeks of Season C it was still in B.
  const before = [25, 26, 27].map((week, i) =>
    giving(week, { pack: 'SEASON_B', lesson: LESSON_IDS[i]! }),
  );
  const now = giving(28, { pack: 'SEASON_C', lesson: 'L01' });
  // Were B's lessons taken for C's, this would be `L01 NOW_AGAIN 25`.
  expect(strip(28, [...before, now])).toEqual(['L01 NOW']);
});

test.each([
  { place: 'ahead of the calendar', pack: 'SEASON_B', taughtIn: 11, week: 13 },
  { place: 'a whole year behind', pack: 'SEASON_A', taughtIn: 2, week: 38 },
] as const)('a class $place has had its lessons of the season', ({ pack, taughtIn, week }) => {
  // In both rows the calendar's current season has the pack of the lesson, but the session lies
  // outside that season, so it is found only by the pack that the class had.
  const sessions = [giving(taughtIn, { pack, lesson: 'L01' })];
  expect(strip(week, sessions)).toEqual([`L01 DONE ${taughtIn}`, 'L02 NOW']);
});

test('before the course starts every lesson is still to come', () => {
  // Week 3 lies before the start in week 5 and has no lesson slot, so the sessions already held do
  // not count.
  expect(strip(3, weeks(1, 2), { club_season_start_week: 5 })).toEqual([]);
});
