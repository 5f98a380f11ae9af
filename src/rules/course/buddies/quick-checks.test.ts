/*
 * Follows the queue of children to check from the session to the lists of the two adults. The
 * roster turns queued ids into short names and drops whoever is inactive, and the plan can cancel
 * the checks altogether, which gives null instead of empty lists.
 */
import { expect, test } from 'vitest';
import { aChild, aSession } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { LessonPlan } from '../plan/lesson-plan.ts';
import { buddyQuickChecks } from './quick-checks.ts';

/**
 * Each id equals the full name, so the queue below can be written with names.
 */
const roster = ['Ada Obi', 'Ada Eze', 'Uche Ani', 'Ify Ude', 'Chidi Eze'].map(display_name =>
  aChild({ student_id: display_name, display_name }),
);
const names = roster.map(child => child.display_name);
/**
 * The second 'Ada Obi' must not be called twice, and 'deleted' matches no child in the roster and
 * drops out.
 */
const session = aSession({ scheduled_assessment_queue: [...names, 'Ada Obi', 'deleted'] });

test('two adults share the list by turns, and two Adas are told apart', () => {
  expect(buddyQuickChecks(session, null, roster)).toEqual({
    A1: ['Ada Obi', 'Uche', 'Chidi'],
    A2: ['Ada Eze', 'Ify'],
  });
});

test('a queued child who has left is called no more, nor told apart from its namesake', () => {
  // With Ada Eze inactive, one active Ada remains and her first name is enough. The turns are
  // dealt after the removal, so Uche moves from A1 to A2.
  const [first, second, ...others] = roster;
  const left = [first!, { ...second!, active: false }, ...others];
  expect(buddyQuickChecks(session, null, left)).toEqual({
    A1: ['Ada', 'Ify'],
    A2: ['Uche', 'Chidi'],
  });
});

// Each row changes one thing about a session that otherwise has checks. A null plan does not
// cancel them, so the first two rows depend on the session fields alone.
test.each<[string, Partial<ClassSession>, LessonPlan | null]>([
  ['in the first week', { mode: 'WEEK1_BASELINE' }, null],
  ['when nobody is queued', { scheduled_assessment_queue: [] }, null],
  ['with two adults', {}, aPlan([], { staff_mode: '2_ADULTS' })],
  [
    'when the corner is switched off',
    {},
    aPlan([aBlock('buddy_reading', { content: { quiet_corner: false } })]),
  ],
])('there are no quick checks %s', (_, fields, plan) => {
  expect(buddyQuickChecks({ ...session, ...fields }, plan, roster)).toBeNull();
});
