/*
 * Pins down the month arithmetic at its edges: partly filled weeks, the turn of the year and
 * addresses that name no month.
 */
import { expect, test } from 'vitest';
import { parseMonth, shiftMonth, weekOf, weeksOfMonth } from './month-calendar.ts';

test('a month is laid out in weeks from Monday, blank where another month begins', () => {
  const weeks = weeksOfMonth('2026-03');
  // 1 March 2026 is a Sunday: six blanks and 31 days need 37 places, so six rows.
  expect(weeks).toHaveLength(6);
  expect(weeks[0]).toEqual([null, null, null, null, null, null, '2026-03-01']);
  expect(weeks[5]).toEqual(['2026-03-30', '2026-03-31', null, null, null, null, null]);
  // 28 days from a Monday fill four rows exactly.
  expect(weeksOfMonth('2027-02').flat()).not.toContain(null);
});

test('moving by months passes the turn of the year both ways', () => {
  expect(shiftMonth('2026-01', -1)).toBe('2025-12');
  expect(shiftMonth('2025-12', 1)).toBe('2026-01');
  expect(shiftMonth('2026-05', -17)).toBe('2024-12');
});

test('a week reaches over the end of a month', () => {
  // That Sunday closes its week, which began in February.
  expect(weekOf('2026-03-01').at(0)).toBe('2026-02-23');
  expect(weekOf('2026-03-01').at(-1)).toBe('2026-03-01');
});

test('an address that names no month shows none', () => {
  expect(['2026-03', '2026-13', '2026-3', 'march', '', null].map(parseMonth)).toEqual([
    '2026-03',
    null,
    null,
    null,
    null,
    null,
  ]);
});
