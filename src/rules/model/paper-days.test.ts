/*
 * Checks which past days count as taught without a plan. A day that was checked in counts unless a
 * planned day of the same children came later. A day of which nobody has told counts if the club's
 * recent registers were mostly typed in late, judged by weekday where there are enough of them.
 */
import { expect, test } from 'vitest';
import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import { allHere, aSession, marks } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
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
    // The date passed as today lies after all four sessions, since only earlier days are looked
    // at.
    const days = daysTaughtUnplanned(sessions, '2026-01-19');
    expect(days.map(day => day.session_date)).toEqual(expected);
  },
);

test.each([
  ['that evening', 0, []],
  ['a day later', 1, ['w4']],
])(
  'a Saturday of which nobody has told yet, where the registers are typed in %s',
  (_, daysLater, expected) => {
    const held = [1, 2, 3].map(week => {
      const session = sessionOfWeek(week, { ada: 'P' });
      const typedIn = dateOfDay(dayNumberOf(session.session_date) + daysLater);
      // Without a zone the time is read as local, like the end of the day with which the marks are
      // compared.
      const updated_at = new Date(`${typedIn}T20:00:00`).toISOString();
      const attendance_records = session.attendance_records.map(mark => ({ ...mark, updated_at }));
      const club_plan = planFromPreset('club_standard_120', null);
      return { ...session, attendance_records, club_plan };
    });
    // Typed in a day later, 3 of 3 registers were told late, so w4 was held on paper; typed in at
    // 20:00 the same day, none were.
    const days = daysTaughtUnplanned([...held, sessionOfWeek(4)], '2026-02-05');
    expect(days.map(day => day.class_session_id)).toEqual(expected);
  },
);

test('with the laptop at the club on Saturdays, only a Wednesday of which nobody has told was taught from paper', () => {
  const dayOf = (session_date: string, markedOn?: string) =>
    aSession({
      class_session_id: session_date,
      session_date,
      attendance_records: markedOn ? marks({ ada: 'P' }, markedOn) : [],
      ...(markedOn && { club_plan: planFromPreset('club_standard_120', null) }),
    });
  const sessions = [
    dayOf('2026-01-14', '2026-01-15'),
    dayOf('2026-01-17', '2026-01-17'),
    dayOf('2026-01-21', '2026-01-22'),
    dayOf('2026-01-24', '2026-01-24'),
    dayOf('2026-01-28'),
    dayOf('2026-01-31'),
  ];
  const days = daysTaughtUnplanned(sessions, '2026-02-02');
  // Two registers are enough to judge a weekday by itself: 2 of 2 Wednesdays were told late, 0 of
  // 2 Saturdays. Taken together, 2 of 4 would reach the half that is needed, and 31 January would
  // count as well.
  expect(days.map(day => day.session_date)).toEqual(['2026-01-28']);
});
