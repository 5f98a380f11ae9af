import { expect, test } from 'vitest';
import { allHere, aSession, marks } from '../../testing/club/club.ts';
import { planFromPreset } from '../course/plan/plan-from-preset.ts';
import { daysTaughtUnplanned } from './paper-days.ts';

test.each([
  ['other children', 'xyz', ['2026-01-13']],
  ['the same children', 'abc', []],
])(
  'a Tuesday that only a phone checked in, and a planned Thursday with %s since',
  (_, onThursday, expected) => {
    const dayOf = (day: string, children: string, isPlanned = true) =>
      aSession({
        class_session_id: day,
        session_date: day,
        attendance_records: marks(allHere(children), day),
        ...(isPlanned && { club_plan: planFromPreset('club_standard_120', null) }),
      });
    const sessions = [
      dayOf('2026-01-06', 'abc'),
      dayOf('2026-01-08', onThursday),
      dayOf('2026-01-13', 'abc', false),
      dayOf('2026-01-15', onThursday),
    ];
    const days = daysTaughtUnplanned(sessions, '2026-01-19');
    expect(days.map(day => day.session_date)).toEqual(expected);
  },
);
