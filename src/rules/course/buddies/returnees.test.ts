/*
 * Checks who counts as back after a week away, and how an adult's mark overrules attendance. Short
 * strings of club days are turned into sessions, the last of which is today, and the same list
 * serves as the history. The tests on marks also rely on object identity: a change that has no
 * effect must return the very session it was given.
 */
import { expect, test } from 'vitest';
import { aSession, marks } from '../../../testing/club/club.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import { returneeStatus, sessionReturnees, setReturneeMark } from './returnees.ts';

/**
 * Club days by week, such as `5P 6A 7P`: Ada is here (P), away (A) or not on the list (o); on a day
 * with `-` nobody was checked in.
 */
function daysOf(days: string): ClassSession[] {
  // The last character is the mark and the rest is the week, so `5P` is week 5. The date comes
  // from the position in the string, which keeps the days in order but allows nine at most.
  return days.split(' ').map((day, i) =>
    aSession({
      class_session_id: `day-${i}`,
      week_number: Number(day.slice(0, -1)),
      session_date: `2026-02-0${i + 1}`,
      attendance_records: recordsOf(day.slice(-1)),
    }),
  );
}

function recordsOf(mark: string): AttendanceRecord[] {
  if (mark === '-') return [];
  // Obi is present on every day with marks, so a day with `o` counts as checked in although Ada
  // has no record.
  return marks({ obi: 'P', ...((mark === 'P' || mark === 'A') && { ada: mark }) });
}

// The week before is the latest earlier week with a check-in, not simply the week number minus
// one: in `4P 5A 8P` week 5 is compared with week 8. A present mark on any day of that week, or
// earlier this week, is enough not to count as back.
test.each([
  ['was away last week', '5P 6A 7P', true],
  ['was here earlier this week', '5P 6A 7P 7P', false],
  ['came on one day of last week', '5P 6A 6P 7P', false],
  ['was away before a holiday', '4P 5A 8P', true],
  ['was here before a holiday', '5P 8P', false],
  ['is new to the club', '6o 7P', false],
  ['was not on the list last week', '5P 6o 7P', true],
  ['was here before a day on which nobody was checked in', '5P 6- 7P', false],
  ['is away today', '5P 6A 7A', false],
])('a child who %s (%s) counts as back: %s', (_, days, back) => {
  const sessions = daysOf(days);
  const today = sessions.at(-1)!;
  expect(returneeStatus('ada', today, sessions).returnee).toBe(back);
  // The sessions are reversed to show that the answer does not depend on their order.
  expect(sessionReturnees(today, [...sessions].reverse())).toEqual(back ? ['ada'] : []);
});

test('an adult overrules attendance, and only what differs from it is kept', () => {
  const sessions = daysOf('5P 6A 7P');
  const today = sessions.at(-1)!;
  const stamp = { now: '2026-02-21T10:00:00.000Z', device_id: 'phone' };
  // Attendance already says that Ada is back, so agreeing with it stores nothing.
  expect(setReturneeMark(today, 'ada', true, sessions, stamp)).toBe(today);

  const overruled = setReturneeMark(today, 'ada', false, sessions, stamp);
  // Obi's record comes first, so index 1 is Ada.
  expect(overruled.attendance_records[1]).toMatchObject({
    returnee: false,
    updated_at: stamp.now,
    updated_by_device: 'phone',
  });
  expect(returneeStatus('ada', overruled, sessions)).toEqual({
    returnee: false,
    auto: true,
    manual: true,
  });
  expect(sessionReturnees(overruled, sessions)).toEqual([]);

  const back = setReturneeMark(overruled, 'ada', true, sessions, stamp);
  // Going back to what attendance says removes the answer instead of storing `true`, so later
  // corrections of attendance count again.
  expect(back.attendance_records[1]).not.toHaveProperty('returnee');
  // Between two devices the later mark wins, also when both came in the same moment.
  expect(back.attendance_records[1]!.updated_at > stamp.now).toBe(true);
});

test('the mark of a child who turns out to be away means nothing', () => {
  const sessions = daysOf('5P 6A');
  const [, today] = sessions;
  // Puts a mark on every record of today, including Ada's, whose status is A.
  const marked = {
    ...today!,
    attendance_records: today!.attendance_records.map(record => ({ ...record, returnee: true })),
  };
  expect(returneeStatus('ada', marked, sessions).returnee).toBe(false);
  const stamp = { now: '', device_id: '' };
  // Only a present child can be marked, so the session comes back before the stamp is used.
  expect(setReturneeMark(marked, 'ada', false, sessions, stamp)).toBe(marked);
});
