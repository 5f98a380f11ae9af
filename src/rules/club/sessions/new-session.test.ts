/*
 * Checks which dates a new session may have and which seat assesses in it, through the rotation of
 * the weeks and a choice that overrides it.
 */
import { expect, test } from 'vitest';
import { aClub, aSession } from '../../../testing/club/club.ts';
import { checkSessionDate, newClassSession, weekDutySeat } from './new-session.ts';

/**
 * The start is a Wednesday, yet week 1 begins on Monday the 6th: the table below accepts that day
 * and refuses Sunday the 5th.
 */
const club = aClub({ start_date: '2025-01-08' });

const sessionOn = (session_date: string, fields = {}) =>
  newClassSession({
    class_session_id: 'session-9',
    cohort: club,
    session_date,
    now: '2025-01-01T08:00:00.000Z',
    device_id: 'device-1',
    ...fields,
  });

const dutiesOn = (date: string, fields = {}) => {
  const { T1, T2, T3 } = sessionOn(date, fields).teacher_roles;
  return [T1, T2, T3].map(role => role.station_duty);
};

test.each([
  ['2025-01-06', null],
  ['2025-01-05', 'BEFORE_WEEK1'],
  ['2025-02-30', 'INVALID'],
  ['2025-01-18', 'DUPLICATE'],
])('a session on %s is answered with %s', (date, code) => {
  const sessions = [aSession({ session_date: '2025-01-18' })];
  expect(checkSessionDate(date, club.start_date, sessions)).toBe(code);
});

test('two adults assess in week 1, then one seat a week in turn', () => {
  expect(dutiesOn('2025-01-11')).toEqual(['ASSESSOR', 'ASSESSOR', 'ZONE_A']);
  // The chosen seat has no effect in week 1, where the rotation names no single seat.
  expect(dutiesOn('2025-01-11', { duty_seat: 'T3' })).toEqual(['ASSESSOR', 'ASSESSOR', 'ZONE_A']);
  expect(dutiesOn('2025-01-18')).toEqual(['ZONE_A', 'ZONE_B', 'ASSESSOR']);
  expect(dutiesOn('2025-01-25')).toEqual(['ASSESSOR', 'ZONE_A', 'ZONE_B']);
  // The two seats that don't assess take ZONE_A and ZONE_B in seat order, here T1 and T3.
  expect(dutiesOn('2025-01-25', { duty_seat: 'T2' })).toEqual(['ZONE_A', 'ASSESSOR', 'ZONE_B']);
});

test('the first session of a week decides who assesses for the whole week', () => {
  // Both dates fall in week 3, whose rotation gives T1; the session that comes first in the list
  // has T2, so the result is marked as overridden.
  const first = sessionOn('2025-01-24', { duty_seat: 'T2' });
  expect(weekDutySeat(3, [first, sessionOn('2025-01-25')])).toEqual({
    kind: 'SINGLE',
    seat: 'T2',
    overridden: true,
  });
  expect(weekDutySeat(3, [])).toEqual({ kind: 'SINGLE', seat: 'T1', overridden: false });
  expect(weekDutySeat(1, [sessionOn('2025-01-11')])).toEqual({ kind: 'BASELINE' });
});

test('a session before the first week is refused', () => {
  expect(() => sessionOn('2025-01-05')).toThrow('session date is before week 1: 2025-01-05');
});
