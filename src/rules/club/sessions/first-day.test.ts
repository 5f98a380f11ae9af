/*
 * Checks which session may become a club's first day, and what happens to the calendar once one
 * does. mayBeFirstDay is asked with one child not yet assessed, and again with an assessed child
 * added. withFirstDay then has to renumber the weeks and adapt mode and plan to the new numbers.
 */
import { expect, test } from 'vitest';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { startRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { mayBeFirstDay, withFirstDay } from './first-day.ts';

/** The Tuesday of week 2. */
const TODAY = '2026-01-13';
const first = sessionOfWeek(2);
const ended_at = `${first.session_date}T11:00:00.000Z`;
const timeline_run = startRun('club_standard_120', `${first.session_date}T09:00:00.000Z`);

// An earlier session stands in the way if a child came to it or if it is still to come. That of
// week 1 is over by TODAY, so with only an absence it doesn't count.
test.each<[string, ClassSession, ClassSession[], boolean]>([
  ['the next one', first, [], true],
  ['with its check-in', sessionOfWeek(2, { ada: 'P' }), [], true],
  ['after one to which nobody came', first, [sessionOfWeek(1, { ada: 'A' })], true],
  ['in week 1', sessionOfWeek(1), [], false],
  ['after one to which a child came', first, [sessionOfWeek(1, { ada: 'P' })], false],
  ['after one still to come', sessionOfWeek(3), [first], false],
  ['under way', { ...first, timeline_run }, [], false],
  ['ended', { ...first, ended_at }, [], false],
])('whether a session may be the first day: %s', (_, day, others, isAsked) => {
  const sessions = [...others, day];
  const students = [aChild()];
  expect(mayBeFirstDay(day, { sessions, students }, TODAY)).toBe(isAsked);
  const placed = aChild({ last_assessed_at: '2026-01-10T10:00:00.000Z' });
  // One child with an assessment shows that the club has begun, which turns even the cases with
  // true to false.
  expect(mayBeFirstDay(day, { sessions, students: [...students, placed] }, TODAY)).toBe(false);
});

test('the weeks count from the first day, which loses the plan of an ordinary one', () => {
  const club_plan = planFromPreset('club_standard_120', null);
  const planned = (week: number) => sessionOfWeek(week, {}, { club_plan });
  const sessions = [sessionOfWeek(2), planned(3), planned(4)];
  const begun = withFirstDay(aClub(), sessions, sessions[1]!);
  expect(begun.club.start_date).toBe('2026-01-19');
  // The session of old week 3 becomes week 1 and loses its plan, and old week 4 becomes week 2 and
  // keeps it. The one before the new start would fall below 1 and is held at 1.
  expect(
    begun.sessions.map(({ week_number, mode, club_plan }) => [week_number, mode, !!club_plan]),
  ).toEqual([
    [1, 'WEEK1_BASELINE', false],
    [1, 'WEEK1_BASELINE', false],
    [2, 'ROUTINE', true],
  ]);
});
