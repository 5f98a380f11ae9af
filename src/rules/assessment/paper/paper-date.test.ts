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
  expect(likelyPaperDate(child, '2026-01-26', sessions)).toBe(date);
});
