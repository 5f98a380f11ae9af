/*
 * Pins which day is proposed for a sheet while some class days have no register: the latest recent
 * one on which the child was present or may have been.
 */
import { expect, test } from 'vitest';
import { aSession, marks } from '../../../testing/club/club.ts';
import { likelyPaperDate } from './paper-date.ts';

const sessions = [
  aSession({ session_date: '2026-01-17', attendance_records: marks({ ada: 'P', obi: 'P' }) }),
  aSession({
    class_session_id: 'not-marked-yet',
    session_date: '2026-01-24',
    // Ada's family has sent word on Friday.
    attendance_records: marks({ ada: 'A' }, '2026-01-23'),
  }),
];

test.each([
  ['obi', '2026-01-24'],
  ['new', '2026-01-24'],
  ['ada', '2026-01-17'],
])('before anybody has typed in who came, the sheet of %s is of %s', (child, date) => {
  // Marks sent in on the 23rd do not check in the 24th, so that day stays open for obi and the new
  // child. Ada's A rules it out and leaves her the 17th.
  expect(likelyPaperDate(child, '2026-01-26', sessions)).toBe(date);
});

test('a day without a register is none of those who come on another weekday', () => {
  const tuesday = aSession({
    session_date: '2026-01-20',
    attendance_records: marks({ ada: 'P' }, '2026-01-20'),
  });
  const thursday = aSession({ class_session_id: 'thursday', session_date: '2026-01-22' });
  const dateOf = (child: string) => likelyPaperDate(child, '2026-01-23', [tuesday, thursday]);
  expect([dateOf('ada'), dateOf('new')]).toEqual(['2026-01-20', '2026-01-22']);
});

test('a make-up day without a register may be the day on which any child read', () => {
  // Ada's Saturday, the 17th, is 16 days back and so no candidate, but it still tells her weekday.
  // This week has no Saturday session, so the Friday counts.
  const friday = aSession({
    class_session_id: 'friday',
    session_date: '2026-01-30',
    week_number: sessions[0]!.week_number + 2,
  });
  expect(likelyPaperDate('ada', '2026-02-02', [sessions[0]!, friday])).toBe('2026-01-30');
});
