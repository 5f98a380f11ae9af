/*
 * Checks which earlier day `dayBeforeOnPaper` names for a session, since papers left over from
 * that day come first. One table covers clubs that meet twice a week, the other a past Saturday on
 * paper with or without word of who came.
 */
import { expect, test } from 'vitest';
import { marks } from '../../testing/club/club.ts';
import { heldOn, saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { planFromPreset } from '../course/plan/plan-from-preset.ts';
import { dayBeforeOnPaper } from './later-day.ts';

/**
 * Without a second argument no children are named, as for the days still to come.
 */
const sessionOn = (day: string, children = '') => heldOn(`2026-01-${day}`, children);

// With other children on Thursdays, the 27th looks back to the 20th, not to the 22nd. The 20th
// finds nothing: no day to come precedes it, and the held days are told.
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

test.each([
  ['nobody has told yet who came', '2026-01-24', []],
  ['a phone has told it in a session of its own', undefined, ['second']],
])('in a club on paper, of last Saturday %s', (_, before, ofPhone) => {
  const club_plan = planFromPreset('club_standard_120', null);
  const typedIn = (week: number, id: string) =>
    sessionOfWeek(
      week,
      {},
      {
        class_session_id: id,
        attendance_records: marks({ ada: 'P' }, saturdayOf(week + 1)),
      },
    );
  const next = sessionOfWeek(4);
  const sessions = [
    typedIn(1, 'w1'),
    typedIn(2, 'w2'),
    sessionOfWeek(3, {}, { club_plan }),
    ...ofPhone.map(id => typedIn(3, id)),
    next,
  ];
  // The 24th lies before today, so it is found as an untold day, not as one to come. Once the
  // phone's session tells it, nothing is left open.
  expect(dayBeforeOnPaper(next, sessions, '2026-01-29')?.session_date).toBe(before);
});
