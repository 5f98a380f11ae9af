/*
 * Checks the codes that pass between a club and its families: references, report codes, the check
 * value, class links and tidied input. Most cases compare a small input with its exact result, so
 * a change to a written format shows up here.
 */
import { expect, test } from 'vitest';
import { spliced } from '../../base/spliced.ts';
import { clampDailyCap } from '../model/device-defaults.ts';
import { classLinkUrl, cleanFirstName, luhnMod32, normaliseHomeCode } from './home-codes.ts';
import {
  formatHomeRef,
  type HomeRefLink,
  homeRefFor,
  parseHomeRef,
  raiseHomeRefMax,
} from './home-refs.ts';
import { dayMaskFor, dayMaskText, encodeReportCode, parseDayMaskText } from './report-codes.ts';

/** Links as words, oldest first: `ada:C03`. */
function links(...issued: string[]): HomeRefLink[] {
  // The index becomes the last digit of the day, so later arguments are issued later; this holds
  // for up to ten links.
  return issued.map((link, i) => {
    const [student_id = '', ref = ''] = link.split(':');
    return { id: `link-${i}`, student_id, ref, issued_at: `2026-01-1${i}T10:00:00.000Z` };
  });
}

// The reversed list shows that the issue time decides, not the order given. An unreadable 'C7'
// counts as 0, so the next one is C01, while C999 leaves no number to give.
test.each<[string, HomeRefLink[], number, string | null]>([
  ['her first reference for good', links('ada:C03', 'ada:C07').reverse(), 0, 'C03'],
  ['the next free one when hers was another child’s first', links('obi:C05', 'ada:C05'), 0, 'C06'],
  ['one after the numbers of deleted children', links('obi:C12'), 20, 'C21'],
  ['C01 in a club without readable references', links('obi:C7'), 0, 'C01'],
  ['none when all are used up', links('obi:C999'), 0, null],
])('Ada gets %s', (_, issued, floor, ref) => {
  expect(homeRefFor('ada', issued, floor)).toBe(ref);
});

test('only references as they are written are read', () => {
  expect([1, 7, 123, 999].map(n => parseHomeRef(formatHomeRef(n)))).toEqual([1, 7, 123, 999]);
  // 'C007' has the right shape but is written back as 'C07', so it is refused.
  expect(['C7', 'C007', 'C00', 'c07', 'C1000', ' C07'].map(parseHomeRef)).toEqual(
    Array(6).fill(null),
  );
});

test('a club remembers the highest reference it gave out', () => {
  expect(raiseHomeRefMax({ home_ref_max: 12 }, 'C09')).toBeNull();
  expect(raiseHomeRefMax({ home_ref_max: 12 }, 'C13')).toEqual({ home_ref_max: 13 });
  expect(raiseHomeRefMax({}, 'C01')).toEqual({ home_ref_max: 1 });
  expect(raiseHomeRefMax({}, 'C7')).toBeNull();
});

test('a week of practice is told in one code', () => {
  // Monday counts 1, Tuesday 2, Thursday 8 and Friday 16: 27 in all, written '0V' in base 32. The
  // check over 0, 3, 0, 7, 0, 27 is 21, written 'N'.
  expect(encodeReportCode({ week: 3, ref: 'C07', days_completed: '1101100' })).toBe('W03-C07-0VN');
  expect(encodeReportCode({ week: 24, ref: 'C123', days_completed: '1111111' })).toMatch(
    /^W24-C123-3Z.$/,
  );
});

// The first case is wrong in all three fields yet names the week: week is checked before
// reference, and reference before days.
test.each([
  [{ week: 25, ref: 'C7', days_completed: '' }, 'week 25'],
  [{ week: 24, ref: 'C7', days_completed: '' }, 'ref C7'],
  [{ week: 24, ref: 'C07', days_completed: '110110' }, 'days 110110'],
])('no code is made for %j', (report, message) => {
  expect(() => encodeReportCode(report)).toThrow(new RangeError(message));
});

test('a wrong character changes the check value', () => {
  const values = [0, 3, 0, 7, 0, 27];
  for (const at of values.keys()) {
    // Adding 5 modulo 32 gives a different value that is still in range, at each place in turn.
    const typo = spliced(values, at, 1, (values[at]! + 5) % 32);
    expect(luhnMod32(typo)).not.toBe(luhnMod32(values));
  }
});

test('days count for a week from the day the link was given', () => {
  const days = ['2026-01-05', '2026-01-07', '2026-01-12'];
  // 12 January is seven days after the start, so it falls outside the week.
  expect(dayMaskText(dayMaskFor('2026-01-05', days))).toBe('1010000');
  // The place in the mask is the weekday, not the days since the link: 5 January is a Monday and
  // comes first, though the link is from a Thursday.
  expect(dayMaskText(dayMaskFor('2026-01-01', ['2026-01-05', '2025-12-31']))).toBe('1000000');
  expect(parseDayMaskText('1010000')).toBe(5);
  expect(parseDayMaskText('10100002')).toBeNull();
});

test('a typed code and a typed name are tidied', () => {
  expect(normaliseHomeCode(' w0o-il 7\t')).toBe('W00117');
  expect(cleanFirstName('  Ada Obi ')).toBe('Ada');
  expect(cleanFirstName('ọ'.repeat(30))).toBe('ọ'.repeat(24));
});

test('the class link replaces the page that the address shows', () => {
  expect(classLinkUrl('https://club.example/app/#/dashboard', 'ABC')).toBe(
    'https://club.example/app/#/home?k=ABC',
  );
});

test('daily practice is held to 10 to 20 minutes', () => {
  // Anything but a real number gives 15, even the text '12'; 12.5 is rounded up to 13.
  expect([undefined, '12', Number.NaN, 3, 45, 12.5].map(clampDailyCap)).toEqual([
    15, 15, 15, 10, 20, 13,
  ]);
});
