/*
 * Checks which lesson is current, how an address and a stored level are resolved, which lessons
 * carry assessment marks, and how packs are found and chosen. The tests share one club config
 * without wave windows of its own, and the expected weeks rest on runs of twelve lessons.
 */
import { expect, test } from 'vitest';
import { aClub, aSession } from '../../../testing/club/club.ts';
import { waveWindowsOf } from '../../assessment/big/assessment-windows.ts';
import { THEME_PACK_IDS } from '../../model/club-constants.ts';
import { cycleAssessmentSessions, lessonMarks } from './lesson-marks.ts';
import { lessonAt, nearestWeekOfLesson } from './lesson-now.ts';
import { packChoices, packFromLetter } from './pack-choices.ts';
import { levelLessons, pageLevelAndLesson } from './page-levels.ts';

const { config } = aClub();
const TODAY = '2026-01-17';

test('the lesson now is that of the next open session, else that of the week', () => {
  const ended = aSession({ ended_at: `${TODAY}T12:00:00.000Z` });
  const later = aSession({ session_date: '2026-03-07', week_number: 9 });
  // The ended session is passed over, and week 9 of the later one beats club week 2.
  expect(lessonAt([ended, later], config, TODAY, 2)).toMatchObject({
    lesson: 'L09',
    from: 'SESSION',
  });
  // Week 14 is the second week of the second run of twelve, hence L02 in season 2.
  expect(lessonAt([ended], config, TODAY, 14)).toMatchObject({
    lesson: 'L02',
    season: 2,
    from: 'WEEK',
  });
  expect(lessonAt([], { ...config, club_season_start_week: 5 }, TODAY, 2)).toBeNull();
});

// A known level in the address beats the stored one. L13 is no lesson, so the level's own lesson
// is used. The name toString is inherited by plain objects and must still count as an unknown
// level.
test.each([
  [{ level: 'WHOLE', lesson: null }, null, 'SHARED L01'],
  [{ level: 'MENTOR', lesson: 'L07' }, 'B2', 'ADV L07'],
  [{ level: 'XYZ', lesson: 'L13' }, 'INT', 'INT L03'],
  [{ level: null, lesson: null }, 'toString', 'B1 L03'],
])('the address %j after level %s opens %s', (address, stored, opened) => {
  const third = { pack: 'SEASON_A', lesson: 'L03' } as const;
  const lessons = levelLessons({ B1: third, B2: third, INT: third, ADV: third }, 'SEASON_A');
  const { level, lesson } = pageLevelAndLesson(address, stored, lessons);
  expect(`${level} ${lesson}`).toBe(opened);
});

test('assessment weeks mark the lessons of the pack that is taught in them', () => {
  const planned = { ...config, wave_windows: waveWindowsOf(config) };
  const sessions = cycleAssessmentSessions(planned, 0, THEME_PACK_IDS);
  expect(
    sessions.map(({ kind, week, pack, lesson }) => `${kind} ${week} ${pack} ${lesson}`),
  ).toEqual([
    'WEEK1 1 SEASON_A L01',
    'BIG 1 SEASON_A L01',
    'BIG 2 SEASON_A L02',
    'BIG 12 SEASON_A L12',
    'BIG 13 SEASON_B L01',
    'BIG 24 SEASON_B L12',
  ]);
  expect(lessonMarks(sessions, 'L01', 'SEASON_A').map(({ kind }) => kind)).toEqual([
    'WEEK1',
    'BIG',
  ]);
  expect(lessonMarks(sessions, 'L02', 'SEASON_B')).toEqual([]);
  // Without stored windows only the first week of the course is listed, and a later cycle has
  // nothing.
  expect(cycleAssessmentSessions(config, 3, THEME_PACK_IDS)).toHaveLength(1);
  expect(cycleAssessmentSessions(config, 25, THEME_PACK_IDS)).toEqual([]);
});

test('a lesson of another pack is looked for in the nearest week, the earlier of two', () => {
  const near = (week: number) =>
    nearestWeekOfLesson(config, 'L03', 'SEASON_B', THEME_PACK_IDS, week);
  // Weeks 15 and 51 both lie 18 away from week 33, so the earlier wins; from week 34 they lie 19
  // and 17 away, so 51 does.
  expect([1, 33, 34].map(near)).toEqual([15, 15, 51]);
  expect(nearestWeekOfLesson(config, 'L03', 'SEASON_B', ['SEASON_A'], 1)).toBeNull();
});

test('a pack that is not written can be seen but not chosen', () => {
  const written = ['SEASON_A', 'SEASON_B'] as const;
  const chosen = [' b ', 'C', 'D', null].map(letter => packFromLetter(letter, written, 'SEASON_A'));
  expect(chosen).toEqual(['SEASON_B', 'SEASON_A', 'SEASON_A', 'SEASON_A']);
  expect(packChoices(written).map(({ sub }) => sub)).toEqual([
    'Market & Home',
    'River & Rain',
    'Not written yet',
  ]);
});
