/*
 * Checks when a club's start date is doubted, when a new club is asked about it, and what the
 * advice says. The cases are set around a day in week 2, with "today" passed in so that they don't
 * depend on the clock.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { startRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { lateStartText, needsStartDate } from './start-date.ts';

/** The Tuesday of week 2. */
const TODAY = '2026-01-13';
const first = sessionOfWeek(2);
const planned = { club_plan: planFromPreset('club_standard_120', null) };
const timeline_run = startRun('club_standard_120', `${first.session_date}T09:00:00.000Z`);

// Check-in marks on the day itself don't end the doubt, but a started run does. An earlier session
// ends it if it was held or is still to come. The week 1 session without marks lies before `TODAY`
// and never began, so it doesn't count.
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

test('a new club is asked for tests only once its first day is certain', () => {
  const isOpen = (marks: Record<string, 'P'>, child = aChild({ last_assessed_at: null })) => {
    const sessions = [sessionOfWeek(1, marks), first];
    return needsStartDate(first, { sessions, students: [child] }, TODAY);
  };
  // The mark `P` in week 1 shows that the club has met, so week 2 is not its first day.
  expect([isOpen({}), isOpen({ ada: 'P' })]).toEqual([true, false]);
  // The date is as doubtful as in the first case, but one assessed child is enough for the club
  // not to be new.
  expect(isOpen({}, aChild({ last_assessed_at: '2026-01-10T10:00:00.000Z' }))).toBe(false);
});

test('a plan that was made for the late day has to be picked again', () => {
  const textOf = (day: ClassSession) => lateStartText(day, [day], TODAY);
  // The preset advice appears only when the stored session of that day has a plan, and that plan
  // isn't the baseline one.
  expect(textOf({ ...first, ...planned })).toContain('pick Week 1: first assessments under Preset');
  expect(textOf(first)).not.toContain('Preset');
});
