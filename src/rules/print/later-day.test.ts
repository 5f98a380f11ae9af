import { expect, test } from 'vitest';
import { heldOn } from '../../testing/club/club-weeks.ts';
import { dayBeforeOnPaper } from './later-day.ts';

const sessionOn = (day: string, children = '') => heldOn(`2026-01-${day}`, children);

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
  const found = toCome.map(session => dayBeforeOnPaper(session, sessions, '2026-01-17'));
  expect(found.map(day => day?.session_date.slice(-2))).toEqual(before);
});
