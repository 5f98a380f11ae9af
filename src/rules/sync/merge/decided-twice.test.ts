/*
 * Checks when an adult is told that another device's decision on a plan replaced the one made
 * here, and how that notice names the children. A notice needs two decided plans with different
 * content, of which the incoming one wins the merge.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import { aBundle, aState, at, SAMPLE_RECORDS } from '../../../testing/sync/states.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { decidedTwice } from './decided-twice.ts';

/**
 * Not decided yet; the other plans are copies with the same id, so that the two devices' versions
 * meet.
 */
const waiting = SAMPLE_RECORDS.next_step_plans;
const decidedAt = (time: string) => ({ decided_at: at(time), updated_at: at(time) });
const approvedAt = (time: string): NextStepPlan => ({
  ...waiting,
  ...decidedAt(time),
  decision: 'APPROVED',
});
const changedAt = (time: string, override_note: string): NextStepPlan => ({
  ...waiting,
  ...decidedAt(time),
  decision: 'OVERRIDDEN',
  override_note,
});

// A change beats an approval whatever the time: the one of 10:00 replaces the approval of 11:00,
// and the approval does not replace it in turn. Between two changes the later one wins. Two
// approvals leave the same content, so nobody needs to be told.
test.each([
  ['approved here, changed there', approvedAt('11:00'), changedAt('10:00', 'With Obi'), true],
  ['changed here, approved there', changedAt('10:00', 'With Obi'), approvedAt('11:00'), false],
  ['changed on both', changedAt('10:00', 'With Obi'), changedAt('11:00', 'With Eze'), true],
  ['approved on both', approvedAt('10:00'), approvedAt('11:00'), false],
  ['decided only there', waiting, changedAt('11:00', 'With Obi'), false],
])('a plan %s', (_, here, there, isReplaced) => {
  const notices = decidedTwice({
    local: aState({ students: [aChild({ display_name: 'Ada' })], next_step_plans: [here] }),
    bundle: aBundle({ next_step_plans: [there] }, 'RESULTS_SUMMARY'),
  });
  const notice = expect.stringMatching(/^Ada’s plan was decided differently/);
  expect(notices).toEqual(isReplaced ? [notice] : []);
});

test('all children whose decision was replaced are named in one sentence', () => {
  const ids = ['Ada', 'Obi'];
  // Each child gets a plan of its own, with the child's id also as the plan's id; a shared id
  // would make the two plans one.
  const plansOf = (plan: NextStepPlan) => ids.map(id => ({ ...plan, id, student_id: id }));
  const students = ids.map(id => aChild({ student_id: id, display_name: id }));
  const notices = decidedTwice({
    local: aState({ students, next_step_plans: plansOf(approvedAt('11:00')) }),
    bundle: aBundle({ next_step_plans: plansOf(changedAt('10:00', 'With Eze')) }),
  });
  // One entry in the list, not one for each child.
  expect(notices).toEqual([expect.stringMatching(/^The plans of Ada and Obi were decided/)]);
});
