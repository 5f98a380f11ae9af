/*
 * Checks that the map follows what the classes were taught and not the calendar alone. Each case
 * records one taught lesson, moves today some weeks on, and compares the lesson and season that
 * lessonMap opens on.
 */
import { expect, test } from 'vitest';
import { aClass, aClub } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { lessonMap } from './lesson-map.ts';

test('after a week without a session the lesson now is the one that the class takes next', () => {
  const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L04' } } as const;
  // The plan ties lesson L04 to the first block of class-1, and the session of week 4 carries that
  // plan, so this is the lesson counted as taught.
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  const taught = sessionOfWeek(4, { ada: 'P' }, { club_plan });
  // Builds the map on the Saturday of a week, with a session for that week beside the taught one.
  // The season is optional and stands for the letter in the address.
  const mapOn = (week: number, season = '') =>
    lessonMap({
      club: aClub(),
      sessions: [taught, sessionOfWeek(week)],
      students: [],
      teams: [aClass()],
      today: saturdayOf(week),
      query: new URLSearchParams(season && { season }),
      storedLevel: null,
    });
  // L04 was taught in week 4 and week 5 has no session. In week 6 the class therefore takes L05,
  // although nowWeek has moved on to 6.
  expect(mapOn(6)).toMatchObject({ lesson: 'L05', lessonsNow: { B1: 'L05' }, nowWeek: 6 });
  // The class is still in season A, so level B1 has no lesson now when season B is shown.
  expect(mapOn(6, 'B').lessonsNow.B1).toBeNull();
});

// The settings are laid over the club's config. The second case puts the course start at week 20,
// which is later than the week 14 that the test looks from.
test.each([
  ['after holidays', {}],
  ['when the course is put off', { club_season_start_week: 20 }],
])('%s the map opens on the season that the classes are still in', (_, settings) => {
  // L10 leaves two of a season's twelve lessons to take. Counting by the calendar alone, week 14
  // would already lie past the twelfth.
  const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L10' } } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  const taught = sessionOfWeek(10, { ada: 'P' }, { club_plan });
  const map = lessonMap({
    club: aClub({ config: { ...aClub().config, ...settings } }),
    sessions: [taught],
    students: [],
    teams: [aClass()],
    today: saturdayOf(14),
    query: new URLSearchParams(),
    storedLevel: null,
  });
  // Both packs are checked: currentPack is where the classes are, and pack is what opens when the
  // address names no season.
  expect(map).toMatchObject({ pack: 'SEASON_A', currentPack: 'SEASON_A', lesson: 'L11' });
  expect(map.lessonsNow.B1).toBe('L11');
});
