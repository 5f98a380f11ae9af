/*
 * Checks the attendance bars, the summary and the comparison of Fridays with Saturdays on a small
 * club whose children differ in when they were added and whether they are active. The expected
 * rolls depend on those dates, so changing a child's created_at changes the figures.
 */
import { expect, test } from 'vitest';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import {
  attendanceBars,
  attendanceSummary,
  fridaySaturdayGap,
  fridaySaturdayGapText,
} from './attendance-figures.ts';

const children = [
  aChild({ student_id: 'ada', created_at: '2026-01-01T12:00:00' }),
  aChild({ student_id: 'obi', created_at: '2026-02-01T12:00:00' }),
  aChild({ student_id: 'paused', active: false }),
];

/**
 * Nine days, one more than fits in the bars. The paused child is marked present on each, yet must
 * count neither as present nor on the roll.
 */
const days = ['02', '03', '04', '05', '06', '07', '08', '09', '10'].map(day =>
  aSession({
    class_session_id: day,
    session_date: `2026-01-${day}`,
    attendance_records: marks({ ada: day === '10' ? 'A' : 'P', paused: 'P' }),
  }),
);
const coming = aSession({ class_session_id: 'next', session_date: '2026-01-31' });

test('the bars show the last sessions and, as the last one, the session to come', () => {
  const unmarked = aSession({ session_date: '2026-01-11' });
  // The sessions are passed out of order on purpose. With one to come, seven places remain for
  // past days, so 02 and 03 drop out, and the unmarked 11 January is no bar.
  const withNext = attendanceBars([coming, unmarked, ...days], children, '2026-01-20');
  expect(withNext.map(bar => bar.class_session_id).join(' ')).toBe('04 05 06 07 08 09 10 next');
  expect(withNext.at(-2)).toMatchObject({ present: 0, roll: 1, next: false });
  // Obi is on this roll but not on the one before: the coming session counts every active child,
  // while 10 January precedes his record.
  expect(withNext.at(-1)).toMatchObject({ present: null, roll: 2, next: true });
  expect(attendanceBars(days, children, '2026-01-20')).toHaveLength(8);
});

test('a child who came before its record was made is on that day’s roll', () => {
  const session = aSession({ attendance_records: marks({ obi: 'P' }) });
  expect(attendanceSummary([session], children, '2026-01-20')).toEqual({
    rate: 50,
    last: { present: 1, roll: 2 },
    missed: 0,
    spark: [1],
  });
  // Without sessions there is no rate, which is not the same as a rate of 0.
  expect(attendanceSummary([], children, '2026-01-20')).toMatchObject({ rate: null, last: null });
});

test('Fridays and Saturdays are compared when they differ clearly', () => {
  const bar = (day_kind: 'FRI' | 'SAT', present: number | null, roll = 25) => ({
    ...attendanceBars(days, children, '2026-01-20')[0]!,
    day_kind,
    present,
    roll,
    next: present === null,
  });
  // A difference of 2 is too small to mention; the 18 and 22 below differ by 4.
  expect(fridaySaturdayGap([bar('FRI', 20), bar('SAT', 22)])).toBeNull();
  expect(fridaySaturdayGap([bar('FRI', 20)])).toBeNull();
  const gap = fridaySaturdayGap([bar('FRI', 18), bar('SAT', 22), bar('SAT', null)]);
  expect(gap && fridaySaturdayGapText(gap)).toBe(
    'Fridays are lower than Saturdays (18 vs 22 on average).',
  );
  // The little ones come on Fridays, the others on Saturdays.
  expect(fridaySaturdayGap([bar('FRI', 18, 20), bar('SAT', 4, 5)])).toBeNull();
});
