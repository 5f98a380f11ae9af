/*
 * Checks how one session is picked from a list for a given date, and which day is proposed for a
 * new one. The lists are deliberately out of order, and `toBe` asks for the very object from the
 * list. Dates and creation times are compared as plain strings, which is why 'a' and 'b' can serve
 * as times.
 */
import { describe, expect, test } from 'vitest';
import {
  currentSession,
  nextOpenSession,
  suggestedSessionDate,
  todaysSession,
} from './session-days.ts';

const on = (session_date: string, created_at = '', ended_at?: string) => ({
  session_date,
  created_at,
  ...(ended_at && { ended_at }),
});

describe('the session that is meant', () => {
  const lastWeek = on('2026-03-07', 'a', 'ended');
  const tomorrow = on('2026-03-15', 'b');
  const nextWeek = on('2026-03-21', 'c');
  const sessions = [nextWeek, lastWeek, tomorrow];

  test('between two club days, the last one is current and the coming one is next', () => {
    // An ended session can still be current: 7 March is the latest day up to the 14th. Only the
    // search for the next one looks at `ended_at`.
    expect(currentSession(sessions, '2026-03-14')).toBe(lastWeek);
    expect(nextOpenSession(sessions, '2026-03-14')).toBe(tomorrow);
  });

  test('before the first club day, the first one is current', () => {
    // With nothing up to the date, the earliest coming day is taken.
    expect(currentSession(sessions, '2026-01-01')).toBe(lastWeek);
    expect(currentSession([], '2026-01-01')).toBeNull();
  });

  test('of two on one day the later made counts; only the day itself asks for the first made', () => {
    const first = on('2026-03-14', '08:00');
    const second = on('2026-03-14', '09:00');
    // The later one stands first here and last in the next line, so its place in the list can't be
    // what decides.
    expect(currentSession([second, first], '2026-03-14')).toBe(second);
    expect(nextOpenSession([first, second], '2026-03-14')).toBe(second);
    expect(todaysSession([second, first], '2026-03-14')).toBe(first);
  });

  test('an ended session is never next', () => {
    const today = on('2026-03-14', 'a', 'ended');
    expect(nextOpenSession([today, nextWeek], '2026-03-14')).toBe(nextWeek);
  });
});

describe('the day proposed for a new session', () => {
  test('is a Saturday for a club without recent sessions, not before its first week', () => {
    // 11 March 2026 is a Wednesday, so the Saturday after it is the 14th.
    expect(suggestedSessionDate([], '2026-03-11', '2026-01-05')).toBe('2026-03-14');
    // The search starts at the Monday of the club's first week, 23 March, as that is later than
    // today.
    expect(suggestedSessionDate([], '2026-03-11', '2026-03-23')).toBe('2026-03-28');
  });

  test('follows the weekdays of the last two weeks and skips taken days', () => {
    const friday = on('2026-03-06');
    const saturday = on('2026-03-07');
    const today = '2026-03-14';
    // The recent days are a Friday and a Saturday, and today is a free Saturday, so the search
    // ends at once.
    expect(suggestedSessionDate([friday, saturday], today, '2026-01-05')).toBe(today);
    // With today taken, the next day that fits is Friday the 20th.
    expect(suggestedSessionDate([friday, saturday, on(today)], today, '2026-01-05')).toBe(
      '2026-03-20',
    );
  });
});
