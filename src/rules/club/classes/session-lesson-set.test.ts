/*
 * Checks how a class's plan, the lessons it had before and the calendar together make up the
 * lessons of a week. Small helpers build a plan with one chosen lesson and a session that counts
 * as held. setOf then asks for the full set with texts, and levelSlots for the slots alone; one
 * test calls planLessonSet directly to watch its lookups.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aClass, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { LessonSet } from '../../course/calendar/lesson-sets.ts';
import type { CalendarConfig } from '../../course/calendar/lesson-slots.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Team } from '../../model/team.ts';
import { SLOT_KEYS } from '../../model/tracks.ts';
import { planClasses } from './band-rows.ts';
import { lessonsHad } from './lessons-had.ts';
import { levelSlots, planLessonSet, sessionLessonSet } from './session-lesson-set.ts';

/**
 * The team_id is the class key used in the plans below, and the level decides which slot its
 * lessons fill.
 */
const SUNRISE = aClass({ team_id: 'sunrise', level: 'B2' });

/** A plan whose only group part gives one class a lesson. */
function planFor(classKey: string, lesson: NonNullable<LessonPlan['lessons']>[string]): LessonPlan {
  return aPlan([aBlock('station_split')], { lessons: { [`station_split-1@${classKey}`]: lesson } });
}

/**
 * The attendance mark matters: a past session in which nobody took part wouldn't move a class on.
 */
const sessionIn = (week: number, fields: Partial<ClassSession> = {}) =>
  sessionOfWeek(week, { ada: 'P' }, fields);

/**
 * Without a session the lessons are those of the week as a whole, which is the path that
 * levelSlots takes too.
 */
function setOf(
  week: number,
  sessions: readonly ClassSession[],
  teams: readonly Team[],
  session?: ClassSession,
  config: CalendarConfig = null,
): LessonSet {
  return sessionLessonSet(seasonRegistry, { config, sessions }, week, planClasses(teams), session);
}
/**
 * A slot without a lesson joins as an empty string, so its place is still marked by the spaces.
 */
const lessonsOf = ({ slots }: LessonSet) => SLOT_KEYS.map(key => slots[key]?.lesson).join(' ');

test('a class stays on the lesson that its plan gives it, the others follow the calendar', () => {
  const today = sessionIn(3, {
    club_plan: planFor('sunrise', { pack: 'SEASON_A', lesson: 'L05' }),
  });
  const set = setOf(3, [today], [SUNRISE], today);
  // The calendar has L03 in week 3, and only B2, the level of the class, departs from it.
  expect(lessonsOf(set)).toBe('L03 L03 L05 L03 L03');
  expect(set.lessons.B2?.lesson_id).toBe('L05');
});

test('a class with "No lesson" today leaves the other class of its level its own', () => {
  const { lessons, ...plan } = planFor('wednesday', { pack: 'SEASON_A', lesson: 'L05' });
  const today = sessionIn(3, {
    club_plan: { ...plan, lessons: { ...lessons, 'station_split-1@saturday': null } },
  });
  // Saturday comes first and has null, so simply taking the first class of the level would leave
  // B1 without a lesson.
  const teams = ['saturday', 'wednesday'].map(team_id => aClass({ team_id, level: 'B1' }));
  const set = setOf(3, [today], teams, today);
  expect(set.lessons.B1?.lesson_id).toBe('L05');
});

test('a class without a plan today goes on after the last lesson it was taught', () => {
  const last = sessionIn(2, { club_plan: planFor('sunrise', { pack: 'SEASON_A', lesson: 'L04' }) });
  const today = sessionIn(3);
  const set = setOf(3, [last, today], [SUNRISE], today);
  // The calendar would say L03 in week 3, but the class had L04 last and goes on to L05.
  expect(set.slots.B2?.lesson).toBe('L05');
});

test('in a week whose session is still to be made, a class goes on after its last lesson', () => {
  const last = sessionIn(2, { club_plan: planFor('sunrise', { pack: 'SEASON_A', lesson: 'L02' }) });
  // Three weeks have passed since L02, yet the class moves on by one lesson, not by the number of
  // weeks.
  expect(levelSlots({ config: null, sessions: [last] }, 5, planClasses([SUNRISE])).B2?.lesson).toBe(
    'L03',
  );
  // The session of week 2 is later than week 1, so it is left out and the calendar decides.
  expect(levelSlots({ config: null, sessions: [last] }, 1, planClasses([SUNRISE])).B2?.lesson).toBe(
    'L01',
  );
});

test('a lesson of another pack counts as another lesson though its number is the same', () => {
  // No classes are passed below, so the track itself serves as the class key.
  const today = sessionIn(1, { club_plan: planFor('B2', { pack: 'SEASON_B', lesson: 'L01' }) });
  const asked: string[] = [];
  const set = planLessonSet({
    week: seasonRegistry.lessonSetForWeek(null, 1),
    config: null,
    session: today,
    sessions: [today],
    classes: [],
    // Records each lookup and finds nothing, which shows both what is asked for and what a missing
    // text leads to.
    lessonOf: (pack, lesson) => {
      asked.push(`${pack} ${lesson}`);
      return null;
    },
  });
  // The other slots already hold the same pack and lesson and are skipped without a lookup. If
  // only the numbers were compared, B2 would be skipped as well and this list would be empty.
  expect(asked).toEqual(['SEASON_B L01']);
  expect(set.pack).toBe('SEASON_A');
  expect(set.lessons.B2).toBeNull();
});

test('before the course starts only a class whose plan gives it a lesson has one', () => {
  const config = { club_season_start_week: 5 };
  const today = sessionIn(3, {
    club_plan: planFor('sunrise', { pack: 'SEASON_A', lesson: 'L05' }),
  });
  const set = setOf(3, [today], [SUNRISE], today, config);
  // The slots on either side of B2 are empty and leave only spaces, hence the trim.
  expect(lessonsOf(set).trim()).toBe('L05');
});

// Week 3 has the session itself, week 0 lies before it, and in the later ones the class goes on
// from L05.
test.each([0, 3, 4, 13, 30])('in week %i the lessons are the same without the texts', week => {
  const sessions = [
    sessionIn(3, { club_plan: planFor('sunrise', { pack: 'SEASON_A', lesson: 'L05' }) }),
  ];
  const slots = levelSlots({ config: null, sessions }, week, planClasses([SUNRISE]));
  expect(slots).toEqual(setOf(week, sessions, [SUNRISE]).slots);
});

test('a level has had what all its classes were taught, and nothing before the first day', () => {
  const plan = planFor('sunrise', { pack: 'SEASON_A', lesson: 'L05' });
  const lessons = {
    ...plan.lessons,
    'station_split-1@sunset': { pack: 'SEASON_A', lesson: 'L03' },
  } as const;
  const sessions = [sessionIn(2, { club_plan: { ...plan, lessons } }), sessionIn(3)];
  const teams = [SUNRISE, aClass({ team_id: 'sunset', name: 'Sunset', level: 'B2' })];
  const had = (held: readonly ClassSession[], today: string) =>
    Object.values(lessonsHad(aClub(), { sessions: held, students: [], teams }, today));
  expect(had([], '2026-01-10')).toEqual([null, null, null, null]);
  // Both classes are B2; one had L05 and the other L03, so the level as a whole has come only as
  // far as L03.
  expect(had(sessions, '2026-01-18')).toEqual([null, 'L03', null, null]);
});
