/*
 * Covers day counting, which works in UTC, and the local date, which follows the time zone of the
 * device.
 */
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest';
import { dateOfDay, dayNumberOf, formatDate, localDate } from './dates.ts';

describe('calendar dates', () => {
  it('a date survives being counted in days, also in a leap year and before 1970', () => {
    // 1969-12-31 is day -1, and 0999 needs its leading zero put back.
    for (const date of ['2024-02-29', '2026-03-09', '1969-12-31', '0999-01-01']) {
      expect(dateOfDay(dayNumberOf(date))).toBe(date);
    }
  });

  // An engine may roll 29 February 2026 over to 1 March; the changed day of the month gives it
  // away.
  it.each([
    ['2026-2-3', 'not a YYYY-MM-DD date: 2026-2-3'],
    ['2026-02-29', 'no such date: 2026-02-29'],
    ['2026-13-01', 'no such date: 2026-13-01'],
  ])('%s is refused', (text, message) => {
    expect(() => dayNumberOf(text)).toThrow(new RangeError(message));
  });

  it('people read a date as day, month and year', () => {
    expect(formatDate('2026-03-07')).toBe('7 Mar 2026');
    expect(formatDate('2026-13-07')).toBe('7 ? 2026');
  });
});

describe('in Lagos, an hour ahead of UTC', () => {
  beforeAll(() => {
    vi.stubEnv('TZ', 'Africa/Lagos');
  });
  afterAll(() => {
    vi.unstubAllEnvs();
  });

  it('just after midnight it is already the new day', () => {
    // 23:30 UTC is 00:30 in Lagos.
    expect(localDate(new Date('2026-03-08T23:30:00Z'))).toBe('2026-03-09');
  });
});
