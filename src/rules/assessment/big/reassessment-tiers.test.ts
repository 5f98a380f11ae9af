/*
 * Runs the queue and the coverage count on small made-up clubs, with the real rule for forms and
 * the test club's settings. The queue cases share one week and session date, and change only the
 * children, their records and the forms used last. Expected days and orders are worked out from
 * those fixed dates, so moving the session date shifts them as well.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import type { PlacementFormId } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { nextPlacementForm } from '../placement/placement-result.ts';
import { queueCapacity } from './queue-capacity.ts';
import { pickQueue, recentAssessmentCoverage } from './reassessment-tiers.ts';

const { config } = aClub();

/**
 * The learner code equals the id, so ties in the queue fall in the order of the ids.
 */
function child(student_id: string, fields: Partial<Student> = {}): Student {
  return aChild({ student_id, learner_code: student_id, ...fields });
}

function assessed(student_id: string, assessed_on: string, week_number: number) {
  return aPlacement({
    assessment_id: `${student_id}-${week_number}`,
    student_id,
    assessed_on,
    week_number,
  });
}

const RULES = { chooseForm: nextPlacementForm, config, week: 10, sessionDate: '2026-03-14' };

test('new children come first, then missed ones, watched ones and those who waited longest', () => {
  const students = [
    child('a-30-days'),
    child('b-60-days'),
    child('c-watch', { active_flags: ['FLAG_PROMOTION_WATCH'] }),
    child('d-watch-mastery', { active_flags: ['FLAG_PROMOTION_WATCH'] }),
    child('a-missed-30-days', { active_flags: ['FLAG_ABSENT_CATCHUP'] }),
    child('e-missed', { active_flags: ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP'] }),
    child('f-new', { active_flags: ['FLAG_ABSENT_CATCHUP'] }),
    child('g-done-this-week'),
    child('h-left', { active: false }),
  ];
  // The abandoned run of f-new doesn't count as an assessment, so the child stays new although it
  // has a catch-up flag. The second record of g-done-this-week lies in week 10 and keeps it out of
  // the queue.
  const assessments = [
    ...['c-watch', 'd-watch-mastery', 'e-missed', 'g-done-this-week', 'b-60-days'].map(id =>
      assessed(id, '2026-01-13', 2),
    ),
    assessed('a-30-days', '2026-02-12', 6),
    assessed('a-missed-30-days', '2026-02-12', 6),
    assessed('g-done-this-week', '2026-03-13', 10),
    { ...assessed('f-new', '2026-03-13', 10), status: 'ABANDONED' as const },
  ];
  const watchFirst = new Set(['d-watch-mastery']);
  const { queue } = pickQueue({
    ...RULES,
    students,
    assessments,
    watchFirst,
    deviceLastForm: null,
  });
  // Waiting time orders only the `DUE` tier: a-missed-30-days precedes e-missed, who waited 60
  // days, by its code alone.
  expect(
    queue.map(({ student_id, tier, days_since_last }) => [student_id, tier, days_since_last]),
  ).toEqual([
    ['f-new', 'NEW', null],
    ['a-missed-30-days', 'CATCH_UP', 30],
    ['e-missed', 'CATCH_UP', 60],
    ['d-watch-mastery', 'WATCH', 60],
    ['c-watch', 'WATCH', 60],
    ['b-60-days', 'DUE', 60],
    ['a-30-days', 'DUE', 30],
  ]);
});

test('neighbours get different forms, and a child never the last one again', () => {
  const formsAfter = (last_forms: (PlacementFormId | null)[], deviceLastForm: PlacementFormId) => {
    const students = last_forms.map((last_form_used, i) => child(`${i}`, { last_form_used }));
    const { queue } = pickQueue({ ...RULES, students, assessments: [], deviceLastForm });
    return queue.map(({ form_id }) => form_id.at(-1)).join('');
  };
  expect(formsAfter([null, null, null], 'FORM_A')).toBe('BAB');
  // The third child's own last form outweighs its neighbour's: it gets B after a B, since it had A
  // before.
  expect(formsAfter([null, 'FORM_A', 'FORM_A', null], 'FORM_B')).toBe('ABBA');
});

test('a session has time for ten children with the usual settings', () => {
  // Two-digit ids, as codes are compared as text and 9 would come after 10.
  const students = Array.from({ length: 12 }, (_, i) => child(`${10 + i}`));
  const { queue, rest } = pickQueue({ ...RULES, students, assessments: [], deviceLastForm: null });
  expect([queue.length, rest.map(({ student_id }) => student_id)]).toEqual([10, ['20', '21']]);
  expect(() => queueCapacity({ queue_window_min: 40, min_per_student: 0 })).toThrow(RangeError);
});

test('a child counts as recently assessed for four weeks', () => {
  const children = [child('a'), child('b'), child('c', { active: false })];
  const records = [assessed('a', '2026-02-18', 7), assessed('b', '2026-02-11', 6)];
  // Four weeks that end with 10 begin with 7, so week 6 is out; the inactive child isn't in the
  // total.
  expect(recentAssessmentCoverage(children, records, 10)).toEqual({ assessed: 1, total: 2 });
  // From Monday on a new week has begun, but the days of its children have not run out.
  const assessedBy = (date: string, week: number) =>
    recentAssessmentCoverage(children, records, week, date).assessed;
  // By days, 27 still count and 28 don't: b was assessed on 11 February, a one week later.
  expect([assessedBy('2026-03-10', 10), assessedBy('2026-03-11', 10)]).toEqual([2, 1]);
  expect([assessedBy('2026-03-17', 11), assessedBy('2026-03-18', 11)]).toEqual([1, 0]);
});

test('two phones take the same children, whichever of them holds the results', () => {
  const placedOn = (id: string, day: string) => {
    const last_assessed_at = `${day}T09:00:00.000Z`;
    return child(id, { current_level: 'L2', last_form_used: 'FORM_A', last_assessed_at });
  };
  // The record ends at the very moment that the child itself carries, so both tell of one result.
  const resultOf = ({ student_id, last_assessed_at }: Student, week: number) => ({
    ...assessed(student_id, last_assessed_at!.slice(0, 10), week),
    completed_at: last_assessed_at,
  });
  const students = [placedOn('a', '2026-03-07'), placedOn('b', '2026-03-14'), child('c')];
  const [ofA, ofB] = [resultOf(students[0]!, 9), resultOf(students[1]!, 10)];
  const queueWith = (assessments: (typeof ofA)[]) =>
    pickQueue({ ...RULES, students, assessments, deviceLastForm: null }).queue;
  // b was assessed on the session date and drops out; a has waited 7 days.
  const whole = queueWith([ofA, ofB]);
  expect(whole).toMatchObject([
    { student_id: 'c', tier: 'NEW' },
    { student_id: 'a', tier: 'DUE', days_since_last: 7 },
  ]);
  // With no records at all, the children's own dates must give the same queue and the same count
  // of two.
  for (const held of [[ofA], [ofB], []]) {
    expect(queueWith(held)).toEqual(whole);
    expect(recentAssessmentCoverage(students, held, 10, '2026-03-14').assessed).toBe(2);
  }
});
