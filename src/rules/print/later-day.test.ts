import { expect, test } from 'vitest';
import { allHere, aSession, marks } from '../../testing/club/club.ts';
import { weekNumberOf } from '../model/club-weeks.ts';
import { dayToComeBefore } from './later-day.ts';

const sessionOn = (day: string, children = '') => {
  const session_date = `2026-01-${day}`;
  return aSession({
    class_session_id: day,
    session_date,
    week_number: weekNumberOf(session_date, '2026-01-05'),
    attendance_records: marks(allHere(children), session_date),
  });
};

test.each([
  ['the same children twice a week', 'abcd', [undefined, '20', '22', '27']],
  ['other children on Thursdays', 'wxyz', [undefined, undefined, '20', '22']],
])('%s: papers come after those of the same children’s day before', (_, onThursday, before) => {
  const held = [
    sessionOn('06', 'abcd'),
    sessionOn('08', onThursday),
    sessionOn('13', 'abcd'),
    sessionOn('15', onThursday),
  ];
  const toCome = ['20', '22', '27', '29'].map(day => sessionOn(day));
  const sessions = [...held, ...toCome];
  const found = toCome.map(session => dayToComeBefore(session, sessions, '2026-01-17'));
  expect(found.map(day => day?.class_session_id)).toEqual(before);
});
