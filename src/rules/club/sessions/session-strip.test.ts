import { expect, test } from 'vitest';
import { aChild, aSession } from '../../../testing/club/club.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { nextSessionStrip, seatAdults, unsetSeats } from './session-strip.ts';

test('the next session says who sits where and which seats still need an adult', () => {
  const teachers = [
    { teacher_id: 't1', display_name: 'Ngozi', seat: 'T1' as const },
    { teacher_id: 't2', display_name: 'Emeka', seat: null },
  ];
  const club_plan = { adults: { T3: null } } as unknown as LessonPlan;
  const strip = nextSessionStrip({
    next: aSession({ club_plan }),
    teachers,
    students: [aChild(), aChild({ active: false })],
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
  expect(nextSessionStrip({ next: null, teachers, students: [] })).toBeNull();
});

test('a phone that knows neither of a club’s two adults says like the laptop that there is no third', () => {
  const { teacher_roles } = aSession();
  const session = aSession({
    teacher_roles: {
      T1: { ...teacher_roles.T1, teacher_id: 'ngozi' },
      T2: { ...teacher_roles.T2, teacher_id: 'obi' },
      T3: { ...teacher_roles.T3, teacher_id: null },
    },
  });
  const profile = (teacher_id: string) => ({ teacher_id, display_name: teacher_id, seat: null });
  const thirdOn = (...known: string[]) =>
    seatAdults(session, known.map(profile), '2_ADULTS').find(({ seat }) => seat === 'A3');
  expect(thirdOn('ngozi', 'obi')).toMatchObject({ not_here: true, open: false });
  expect(thirdOn()).toMatchObject({ not_here: true, open: false });
});
