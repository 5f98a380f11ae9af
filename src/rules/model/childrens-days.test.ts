import { expect, test } from 'vitest';
import { aSession, marks } from '../../testing/club/club.ts';
import { daysOfTheseChildren, daysTheyCameTo } from './childrens-days.ts';

/** Tuesdays and Thursdays in turn, from 6 January 2026. */
const DATES = ['06', '08', '13', '15', '20'].map(day => `2026-01-${day}`);

test.each([
  ['little ones on Tuesdays, older children on Thursdays', ['abcd', 'wxyz', 'abcd', 'wxyz'], '31'],
  ['a little sister who came along once', ['abcd', 'wxyza', 'abcd', 'wxyz'], '31'],
  ['the same children twice a week', ['abcd', 'abcd', 'abcd', 'abcd'], '4321'],
  ['one class that comes twice, and one on each day', ['abcde', 'abxyz', 'abcde', 'abxyz'], '4321'],
  [
    'one extra day, to which only those came who are often away',
    ['abcde', 'de', 'abc', ''],
    '4321',
  ],
  ['a Thursday without a check-in', ['abcd', '', 'abcd', ''], '4321'],
])('%s: these days count before a Tuesday', (_, here, expected) => {
  const days = here.map((children, i) => {
    const present = Object.fromEntries([...children].map(child => [child, 'P' as const]));
    const attendance_records = marks(present, DATES[i]!);
    const fields = { class_session_id: `${i + 1}`, session_date: DATES[i]!, attendance_records };
    return aSession(fields);
  });
  const tuesday = aSession({ session_date: DATES[4]! });
  const counted = daysOfTheseChildren(tuesday, days.reverse());
  expect(counted.map(day => day.class_session_id).join('')).toBe(expected);
});

test('a holiday’s children who come with the others on the next day have had its lesson', () => {
  const held = ['abcd', 'wxyz', 'abcd', 'abcwxyz'].map((children, i) => {
    const present = Object.fromEntries([...children].map(child => [child, 'P' as const]));
    const attendance_records = marks(present, DATES[i]!);
    return aSession({ class_session_id: `${i + 1}`, session_date: DATES[i]!, attendance_records });
  });
  const days = daysTheyCameTo(aSession({ session_date: DATES[4]! }), held.reverse());
  expect(days.map(day => day.class_session_id).join('')).toBe('431');
});

test('two extra Sundays, weeks apart, are no day of other children, though the same one came to both', () => {
  const days = [
    ['2026-01-11', 'ef'],
    ['2026-01-24', 'abcd'],
    ['2026-01-31', 'abcd'],
    ['2026-02-07', 'abcd'],
    ['2026-02-15', 'abe'],
  ].map(([session_date = '', here = '']) => {
    const present = Object.fromEntries([...here].map(child => [child, 'P' as const]));
    return aSession({ session_date, attendance_records: marks(present, session_date) });
  });
  const [sunday, ...earlier] = days.reverse();
  expect(daysOfTheseChildren(sunday!, earlier)).toEqual(earlier);
});
