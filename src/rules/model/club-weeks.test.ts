/*
 * Pins down how dates turn into club weeks and which seat assesses in each of them. Sundays and
 * Mondays are both tried, because the two dates are taken back to their Mondays before the weeks
 * between them are counted.
 */
import { describe, expect, it } from 'vitest';
import { dayKindOf, dutySeatOfWeek, mondayOfWeek, weekNumberOf } from './club-weeks.ts';

describe('club weeks', () => {
  it.each([
    ['2026-03-08', 0],
    ['2026-03-09', 1],
    ['2026-03-15', 1],
    ['2026-03-16', 2],
    ['2026-02-22', -2],
  ])('in a club that started on Monday 9 March 2026, %s is week %i', (date, week) => {
    expect(weekNumberOf(date, '2026-03-09')).toBe(week);
  });

  it('a club that starts on a Thursday counts from the Monday before', () => {
    expect(mondayOfWeek(1, '2026-03-12')).toBe('2026-03-09');
    // Week 53 begins 52 * 7 = 364 days after the Monday of week 1.
    expect(mondayOfWeek(53, '2026-03-12')).toBe('2027-03-08');
    expect(weekNumberOf('2026-03-10', '2026-03-12')).toBe(1);
  });

  it('clubs meet on Friday or Saturday', () => {
    expect(['2026-03-13', '2026-03-14', '2026-03-15'].map(dayKindOf)).toEqual([
      'FRI',
      'SAT',
      'OTHER',
    ]);
  });
});

describe('who assesses', () => {
  it('everybody in week 1, then one adult after the other', () => {
    expect(dutySeatOfWeek(1)).toEqual({ kind: 'BASELINE' });
    // (week - 2) % 3 gives 0, 1, 2 and 0 again, so week 5 starts the round anew.
    const seats = [2, 3, 4, 5].map(week => dutySeatOfWeek(week));
    expect(seats).toMatchObject([{ seat: 'T3' }, { seat: 'T1' }, { seat: 'T2' }, { seat: 'T3' }]);
  });

  it('a seat chosen for one week stands in for the rotation', () => {
    const chosen = { 5: 'T2' } as const;
    expect(dutySeatOfWeek(5, chosen)).toEqual({ kind: 'SINGLE', seat: 'T2', overridden: true });
    // The choice for week 5 doesn't shift the round: (6 - 2) % 3 = 1 still gives T1.
    expect(dutySeatOfWeek(6, chosen)).toEqual({ kind: 'SINGLE', seat: 'T1', overridden: false });
  });

  it('no seat is on duty before the club starts', () => {
    expect(() => dutySeatOfWeek(0)).toThrow('week must be an integer >= 1: 0');
    expect(() => dutySeatOfWeek(2.5)).toThrow(RangeError);
  });
});
