/*
 * Checks on which days a club is told that it lacks a session, around holidays and around its
 * first meeting.
 */
import { expect, test } from 'vitest';
import { lacksSessionToday } from './missing-session.ts';

const on = (session_date: string) => ({ session_date, created_at: '' });

test('after its holidays a club lacks a session on its own weekday, also if the next is planned', () => {
  const sessions = [on('2026-12-02'), on('2026-12-09'), on('2026-12-16'), on('2027-01-20')];
  // On the 13th the last session is 28 days back and was on a Wednesday, like that day; the 20th
  // is a Wednesday too, but has its session.
  const lacks = (day: string) => lacksSessionToday(sessions, day, '2026-10-05');
  const [wednesday, saturday, planned] = ['2027-01-13', '2027-01-16', '2027-01-20'];
  expect([wednesday, saturday, planned].map(lacks)).toEqual([true, false, false]);
});

test('a Saturday lacks no session before the first Sunday of a club, nor after its holidays', () => {
  const saturday = '2026-03-14';
  const lacks = (...days: string[]) =>
    lacksSessionToday(
      days.map(day => on(day)),
      saturday,
      '2026-01-05',
    );
  expect(lacks('2026-03-15')).toBe(false);
  // The only past session is a Sunday 34 days back, so Saturday is no day of this club.
  expect(lacks('2026-02-08', '2026-03-15')).toBe(false);
  expect(lacks()).toBe(true);
  expect(lacks('2026-03-07')).toBe(true);
  expect(lacks('2026-02-07', '2026-03-21')).toBe(true);
  expect(lacks(saturday)).toBe(false);
});
