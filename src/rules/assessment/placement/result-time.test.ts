/*
 * Checks how a reading gets its time when the laptop's clock may be wrong. Sessions with children
 * present can move a clock forward, known results push a new one past them, and a comparison with
 * stored stamps decides whether the clock is in doubt at all.
 */
import { expect, test } from 'vitest';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aChild, aSession } from '../../../testing/club/club.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { isClockInDoubt, resultTimes, timeAfterResults, timeBySessions } from './result-time.ts';

const EMPTY_BATTERY = '2015-01-01T10:10:00.000Z';

const session = (class_session_id: string, session_date: string, status?: 'P' | 'A') =>
  aSession({
    class_session_id,
    session_date,
    attendance_records: status
      ? ([{ student_id: 'ada', status }] as unknown as ClassSession['attendance_records'])
      : [],
  });
const SESSIONS = [
  session('first', '2026-01-10', 'P'),
  session('today', '2026-01-24', 'P'),
  session('nobody-came', '2026-01-31', 'A'),
  session('planned', '2026-02-07'),
];

// A null in the fourth column means that the time stays as it was. The clock of 2015 is put on 24
// January, the last day with a child present, and keeps its 10:10; 'first' is not of that day, so
// 'today' replaces it. 21 January is three days behind, within the seven allowed.
test.each([
  ['years behind', EMPTY_BATTERY, 'first', '2026-01-24T10:10:00.000Z', 'today'],
  ['years behind, without a session', EMPTY_BATTERY, null, '2026-01-24T10:10:00.000Z', null],
  ['right', '2026-01-24T10:10:00.000Z', 'today', '2026-01-24T10:10:00.000Z', 'today'],
  ['right, and Saturday was marked early', '2026-01-21T10:10:00.000Z', null, null, null],
  ['ahead', '2031-01-21T10:10:00.000Z', 'today', null, 'today'],
])('with a clock that is %s a child reads on the day of its session', (_, now, asked, at, id) => {
  const time = timeBySessions({ now, class_session_id: asked }, SESSIONS);
  expect(time).toEqual({ now: at ?? now, class_session_id: id });
});

test('a session of a clock that was ahead takes no results from the one that is open today', () => {
  const sessions = [...SESSIONS, session('of-april', '2026-04-18', 'P')];
  const at = { now: '2026-02-07T10:10:00.000Z', class_session_id: 'planned' };
  // The April session lies 70 days ahead, but 'planned' is open on the clock's own day, and that
  // stops the shift.
  expect(timeBySessions(at, sessions)).toEqual(at);
});

test('a new result is later than all that count, also than one from a clock that was ahead', () => {
  const ahead = aPlacementRun('L1', { completed_at: '2031-01-17T09:05:00.000Z' });
  const child = aChild({ last_assessed_at: '2026-01-17T09:05:00.000Z' });
  const at = { now: EMPTY_BATTERY, class_session_id: null };
  const after = (own: Parameters<typeof resultTimes>[1]) =>
    timeAfterResults(at, resultTimes(child, own)).now;
  expect(after([])).toBe('2026-01-17T09:05:00.001Z');
  expect(after([ahead])).toBe('2031-01-17T09:05:00.001Z');
  // An abandoned run no longer counts, so the new time follows last_assessed_at again, by one
  // millisecond.
  expect(after([{ ...ahead, status: 'ABANDONED' }])).toBe('2026-01-17T09:05:00.001Z');
});

test('records of this week leave the clock alone', () => {
  const stamps = ['2026-01-17T09:05:00.000Z'];
  // 12 January plus seven days is 19 January, still later than the stamp of 17 January.
  expect(isClockInDoubt('2026-01-12T09:00:00.000Z', stamps)).toBe(false);
  expect(isClockInDoubt(EMPTY_BATTERY, stamps)).toBe(true);
});
