import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import type { PlannedLesson } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { startRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { firstClassesText, lateStartText, needsStartDate } from './start-date.ts';

/** The Tuesday of week 2. */
const TODAY = '2026-01-13';
const first = sessionOfWeek(2);
const planned = { club_plan: planFromPreset('club_standard_120', null) };
const timeline_run = startRun('club_standard_120', `${first.session_date}T09:00:00.000Z`);

test.each<[string, ClassSession, ClassSession[], boolean]>([
  ['not made yet', first, [], true],
  ['made', first, [first], true],
  ['checked in', first, [sessionOfWeek(2, { ada: 'P' })], true],
  ['after one that fell out', first, [sessionOfWeek(1), first], true],
  ['in week 1', sessionOfWeek(1), [], false],
  ['under way', first, [{ ...first, timeline_run }], false],
  ['after one that was held', first, [sessionOfWeek(1, { ada: 'P' }), first], false],
  ['after one still to come', sessionOfWeek(3), [first], false],
])('the start date of a club is doubted for a day %s: %#', (_, day, sessions, isDoubted) => {
  expect(lateStartText(day, sessions, TODAY) !== null).toBe(isDoubted);
});

test('with an earlier day that nobody was checked in on, the doubt asks for that day', () => {
  const textOf = (...before: ClassSession[]) => lateStartText(first, [...before, first], TODAY);
  expect(textOf(sessionOfWeek(1))).toContain('Did the club meet on Sat 10 Jan 2026?');
  expect(textOf()).toContain('Is it the club’s first day?');
});

test('a new club is asked for tests only once its first day is certain', () => {
  const isOpen = (before: Partial<ClassSession>, child = aChild({ last_assessed_at: null })) => {
    const sessions = [sessionOfWeek(1, {}, before), first];
    return needsStartDate(first, { sessions, students: [child] }, TODAY);
  };
  const club_plan = planFromPreset('week1_baseline', null);
  expect([isOpen({}), isOpen({ club_plan })]).toEqual([true, true]);
  expect(isOpen({ club_plan, ended_at: '2026-01-10T12:00:00.000Z' })).toBe(false);
  expect(isOpen({}, aChild({ last_assessed_at: '2026-01-10T10:00:00.000Z' }))).toBe(false);
});

test('a plan that was made for the late day has to be picked again', () => {
  const textOf = (day: ClassSession) => lateStartText(day, [day], TODAY);
  expect(textOf({ ...first, ...planned })).toContain('pick Week 1: first assessments under Preset');
  expect(textOf(first)).not.toContain('Preset');
});

test('a club that first took only attendance is told that its first classes would begin in the middle', () => {
  const held = [1, 2, 3].map(week => sessionOfWeek(week, { ada: 'P' }));
  const next = sessionOfWeek(4);
  const textOf = (placedInWeek: number, earlier = held, day = next) => {
    const group_assigned_at = `${saturdayOf(placedInWeek)}T10:00:00.000Z`;
    const ada = aChild({ current_group: 'UGO_A1', group_assigned_at });
    return firstClassesText(day, [...earlier, day], [ada, aChild()]);
  };
  expect(textOf(4)).toContain('first 3 days');
  // The first day is for tests anyway.
  expect(textOf(2)).toBeNull();
  const byPlan = { ...held[2]!, planned_at: '2026-01-22T18:00:00.000Z' };
  expect(textOf(4, [held[0]!, held[1]!, byPlan])).toBeNull();
  // Once the classes have gone on with the lessons, it is too late to ask.
  expect(textOf(4, [...held, sessionOfWeek(5, { ada: 'P' })], sessionOfWeek(6))).toBeNull();
});

test('it is told no more once each class has its picked lesson', () => {
  const held = [1, 2, 3].map(week => sessionOfWeek(week, { ada: 'P' }));
  const group_assigned_at = `${saturdayOf(4)}T10:00:00.000Z`;
  const children = ['sun', 'moon'].map(team_id => aChild({ team_id, group_assigned_at }));
  const first = { pack: 'SEASON_A', lesson: 'L01' } as const;
  const textWith = (moon: PlannedLesson) => {
    const club_plan = aPlan([], {
      lessons: { 'station_split-1@sun': first, 'station_split-1@moon': moon },
    });
    return firstClassesText(sessionOfWeek(4, {}, { club_plan }), held, children);
  };
  expect(textWith({ ...first, lesson: 'L04', suggested: true })).not.toBeNull();
  expect(textWith(first)).toBeNull();
});
