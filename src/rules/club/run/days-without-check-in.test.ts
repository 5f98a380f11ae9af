/*
 * Checks which past days the planner still asks about because nothing tells whether the club met.
 * Each test lays out a few weeks of sessions and looks back from a later one. `daysWithoutCheckIn`
 * covers days with lessons planned, `dayToMarkFirst` a day without a plan that passes its lessons
 * on. A later day on which the club met settles those before it, except where it went by leftover
 * papers or belongs to other children.
 */
import { expect, test } from 'vitest';
import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { allHere, marks } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { daysWithoutCheckIn, dayToMarkFirst } from './days-without-check-in.ts';

/**
 * Even an empty `lessons` object makes a day count as one with lessons; without it this plan,
 * which has no blocks, would not show that.
 */
const club_plan = aPlan([], { lessons: {} });
/**
 * The stamps belong to weeks 2 and 3, so a case has to put “checked in” second and “fallen out”
 * third.
 */
const KINDS: Readonly<Record<string, Partial<ClassSession>>> = {
  planned: { club_plan },
  'first assessments': { club_plan: planFromPreset('week1_baseline', null) },
  'never planned': {},
  'checked in': { club_plan, attendance_records: marks({ ada: 'P' }, saturdayOf(2)) },
  // "Everyone else absent" has the stamp of a year before.
  'fallen out': {
    club_plan,
    attendance_records: marks({ ada: 'A' }, saturdayOf(3).replace('2026', '2025')),
  },
  ended: { club_plan, ended_at: '2026-01-31T12:00:00.000Z' },
};

// In the second case week 2 has met and settles week 1, which leaves week 3. In the last, the
// fallen-out week 3 is neither named itself nor settles week 2.
test.each([
  ['planned, planned, planned', [1, 2, 3]],
  ['planned, checked in, planned', [3]],
  ['planned, ended, never planned', []],
  ['first assessments', [1]],
  ['ended, planned, fallen out', [2]],
])('after days that were %s the planner names %j', (kinds, weeks) => {
  const sessions = kinds.split(', ').map((kind, i) => sessionOfWeek(i + 1, {}, KINDS[kind]));
  const today = sessionOfWeek(4);
  const found = daysWithoutCheckIn(today, [...sessions, today], saturdayOf(4));
  expect(found.map(day => day.week_number)).toEqual(weeks);
});

test.each([
  ['planned', { club_plan }],
  ['never planned', {}],
])(
  'a rained-off day that was %s is no longer asked about once the club has met again',
  (_, plan) => {
    const taught = sessionOfWeek(1, { ada: 'P' }, { club_plan });
    const rainedOff = sessionOfWeek(2, {}, plan);
    const next = sessionOfWeek(4);
    const askedOnEveningOf = (today: ClassSession) => {
      const known = [next, [taught, rainedOff, today, next], today.session_date] as const;
      // A day without a plan is found by the first call, a planned one by the second, so together
      // they cover both cases.
      return dayToMarkFirst(...known) ?? daysWithoutCheckIn(...known)[0];
    };
    expect(askedOnEveningOf(sessionOfWeek(3))).toBe(rainedOff);
    // One mark in week 3 means that the club has met again, which settles week 2 in both
    // functions.
    expect(askedOnEveningOf(sessionOfWeek(3, { ada: 'P' }))).toBeUndefined();
  },
);

test('a club on paper is still asked about a rained-off Saturday once the next register is typed in', () => {
  const typedIn = (week: number) => {
    // The stamp is from the day after the Saturday, as when a paper register is typed in later.
    const attendance_records = marks({ ada: 'P' }, dateOfDay(dayNumberOf(saturdayOf(week)) + 1));
    return sessionOfWeek(week, {}, { club_plan, attendance_records });
  };
  const rainedOff = sessionOfWeek(2, {}, { club_plan });
  const sessions = [typedIn(1), rainedOff, typedIn(3)];
  // Week 3 has met, but as a day on paper it must not settle week 2.
  expect(daysWithoutCheckIn(sessionOfWeek(4), sessions, saturdayOf(4))).toEqual([rainedOff]);
});

test('a rained-off Saturday is still asked about where the cards of the next one said to use its papers first', () => {
  const [rainedOff, next] = [sessionOfWeek(2, {}, { club_plan }), sessionOfWeek(4)];
  const sessions = [1, 3].map(week => sessionOfWeek(week, { ada: 'P' }, { club_plan }));
  const asked = (cards?: ReadonlySet<string>) =>
    daysWithoutCheckIn(next, [...sessions, rainedOff], saturdayOf(4), cards);
  // The same weeks give two answers: week 3 settles week 2 unless its date is in the set.
  expect([asked(), asked(new Set([saturdayOf(3)]))]).toEqual([[], [rainedOff]]);
});

test('where everybody was marked absent nobody is asked who came, but an unmarked day before it is', () => {
  const taught = sessionOfWeek(1, { ada: 'P' }, { club_plan });
  const unmarked = sessionOfWeek(2);
  const { attendance_records = [] } = KINDS['fallen out']!;
  const fallenOut = sessionOfWeek(3, {}, { attendance_records });
  const ofPhone = sessionOfWeek(3, {}, { class_session_id: 'phone' });
  const next = sessionOfWeek(4);
  const asked = (...days: ClassSession[]) => dayToMarkFirst(next, days, saturdayOf(4));
  // The phone's session has no marks, but shares its date with the fallen-out one. Both are judged
  // as one day and skipped; the day before has a plan, so the answer is null.
  expect(asked(taught, fallenOut, ofPhone)).toBeNull();
  expect(asked(taught, unmarked, fallenOut)).toBe(unmarked);
  const planned = [fallenOut, ofPhone].map(day => ({ ...day, club_plan }));
  expect(daysWithoutCheckIn(next, [taught, ...planned], saturdayOf(4))).toEqual([]);
});

test('a rained-off Saturday is asked about before the next one, also where other children have come on Wednesday since', () => {
  const dayOf = (week: number, children: string, isWednesday = false) =>
    sessionOfWeek(week, allHere(children), {
      club_plan,
      ...(isWednesday && { session_date: dateOfDay(dayNumberOf(saturdayOf(week)) - 3) }),
    });
  const rainedOff = dayOf(3, '');
  // The Wednesday of week 4 comes after the rained-off Saturday of week 3 and has met. It would
  // settle that Saturday if its children were not others.
  const wednesdays = [1, 2, 3, 4].map(week => dayOf(week, 'xyz', true));
  const sessions = [...wednesdays, dayOf(1, 'abc'), dayOf(2, 'abc'), rainedOff];
  const asked = (day: ClassSession) => daysWithoutCheckIn(day, sessions, day.session_date);
  expect(asked(sessionOfWeek(4))).toEqual([rainedOff]);
  expect(asked(wednesdays[3]!)).toEqual([]);
});
