/*
 * Checks the strip for the next session and the list of open seats, with and without a plan that
 * says how many adults are expected.
 */
import { expect, test } from 'vitest';
import { aChild, aSession } from '../../../testing/club/club.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { nextSessionStrip, seatAdults, unsetSeats } from './session-strip.ts';

test('the next session says who sits where and which seats still need an adult', () => {
  const teachers = [
    { teacher_id: 't1', display_name: 'Ngozi', seat: 'T1' as const },
    { teacher_id: 't2', display_name: 'Emeka', seat: null },
  ];
  // An explicit null leaves T3 empty on purpose, while T2 is simply missing from the plan. So A3
  // is `not_here` even with three adults, and A2 still counts as open.
  const club_plan = { adults: { T3: null } } as unknown as LessonPlan;
  const strip = nextSessionStrip({
    next: aSession({ club_plan }),
    teachers,
    students: [aChild(), aChild({ active: false })],
    staffMode: '3_ADULTS',
  });
  expect(strip).toMatchObject({
    label: 'Sat 17 Jan 2026',
    status_text: 'Planned',
    expected: 1,
    adults: [
      { seat: 'A1', name: 'Ngozi', not_here: false },
      { seat: 'A2', name: null, not_here: false },
      { seat: 'A3', name: null, not_here: true },
    ],
  });
  expect(unsetSeats(strip?.adults ?? []).map(({ seat }) => seat)).toEqual(['A2']);
  expect(
    nextSessionStrip({ next: null, teachers, students: [], staffMode: '3_ADULTS' }),
  ).toBeNull();
});

test('on a day for two nobody is asked for A3', () => {
  // Without an argument the session has no plan of its own, so the usual `2_ADULTS` applies. In
  // the second case the plan's own staff mode wins over it.
  const openIn = (club_plan?: LessonPlan) =>
    unsetSeats(seatAdults(aSession(club_plan && { club_plan }), [], '2_ADULTS')).map(
      ({ seat }) => seat,
    );
  expect(openIn()).toEqual(['A1', 'A2']);
  expect(openIn(aPlan([], { staff_mode: '3_ADULTS' }))).toEqual(['A1', 'A2', 'A3']);
});
