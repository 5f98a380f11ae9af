/*
 * Checks how a child's record follows from its assessments. The level, the flags and the last form
 * are derived afresh from the results, while the group is more lasting: a first placement gives
 * it, and later results change it just in certain cases. Whether a group came from a result is
 * told by group_assigned_at, so the tests take care which time they pass for it.
 */
import { expect, test } from 'vitest';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aChild } from '../../../testing/club/club.ts';
import type { Student } from '../../model/student.ts';
import { type Assessment, overridePlacementGroup } from './assessment-record.ts';
import {
  deriveStudentAfterRun,
  deriveStudentFields,
  regroupByResults,
  setGroupFromResult,
} from './student-after-run.ts';

const AT = '2026-01-17T09:06:00.000Z';

test('a first placement gives the child its level and its group', () => {
  const record = aPlacementRun('L3');
  const { student, changed } = deriveStudentAfterRun(aChild(), [record], record, AT);
  expect(changed).toBe(true);
  // The group gets the time passed in, AT, while last_assessed_at gets the time at which the run
  // was completed.
  expect(student).toMatchObject({
    current_level: 'L3',
    current_group: 'ODUM_B',
    group_assigned_at: AT,
    last_form_used: 'FORM_A',
    last_assessed_at: record.completed_at,
  });
  const again = deriveStudentAfterRun(student, [record], record, AT);
  expect(again).toEqual({ student, changed: false });
  // Deriving again from the same record must give back the very same object, not an equal copy.
  expect(again.student).toBe(student);
});

test('a later placement changes the level and keeps the group', () => {
  // The child already has a group, so the L4 result moves its level and nothing else about its
  // place.
  const child = aChild({ current_group: 'UGO_A1' });
  const record = aPlacementRun('L4');
  const { student } = deriveStudentAfterRun(child, [record], record, AT);
  expect(student).toMatchObject({ current_level: 'L4', current_group: 'UGO_A1' });
});

test('of two results of one day the newest gives the group, unless an adult chose another', () => {
  const first = aPlacementRun('L2');
  const second = aPlacementRun('L1', {
    assessment_id: 'placement-2',
    completed_at: '2026-01-17T09:08:00.000Z',
  });
  // Passing the completion time as the time of the group marks the group as one that this result
  // gave. With AT instead, regroupByResults could not match the two.
  const { student } = deriveStudentAfterRun(aChild(), [first], first, first.completed_at!);
  const groupAfter = (child: Student, next: Assessment) =>
    regroupByResults(child, [first, next]).current_group;
  expect(groupAfter(student, second)).toBe('UGO_A1');
  // Being in a class does not keep the child in the group of the older result.
  expect(groupAfter({ ...student, team_id: 'comets' }, second)).toBe('UGO_A1');
  // 09:07 is not when the first result was completed, so the group counts as an adult's choice and
  // stays UGO_A2 despite the newer L1.
  const moved = { ...student, group_assigned_at: '2026-01-17T09:07:00.000Z' };
  expect(groupAfter(moved, second)).toBe('UGO_A2');
  // A week later the second result is no longer of the same day, and a group once given stays.
  expect(groupAfter(student, { ...second, assessed_on: '2026-01-24' })).toBe('UGO_A2');
});

test('a child keeps no group of a result that was another child’s', () => {
  const wrong = aPlacementRun('L2');
  const own = aPlacementRun('L1', {
    assessment_id: 'placement-2',
    assessed_on: '2026-01-24',
    completed_at: '2026-01-24T09:00:00.000Z',
  });
  const { student } = deriveStudentAfterRun(aChild(), [wrong], wrong, wrong.completed_at!);
  // The computed result is kept under the ABANDONED status, which is how a removed result differs
  // from a run that was stopped without one.
  const removed = { ...wrong, status: 'ABANDONED' } as const;
  const seated = { ...student, team_id: 'comets' };
  expect(regroupByResults(seated, [removed, own])).toMatchObject({
    current_group: 'UGO_A1',
    group_assigned_at: own.completed_at,
  });
  // With no other result to fall back on, the child loses its group, the time of it and its class.
  // The team_id key itself has to be gone, not just empty.
  const unplaced = regroupByResults(seated, [removed]);
  expect(unplaced).toMatchObject({ current_group: null, group_assigned_at: null });
  expect(unplaced).not.toHaveProperty('team_id');
});

test('a new result replaces the flags of the old one and leaves the others', () => {
  const child = aChild({ active_flags: ['FLAG_DECODE_LOW_COMP', 'FLAG_ABSENT_CATCHUP'] });
  const record = aPlacementRun('L2');
  const result = { ...record.computed_result!, diagnostic_flags: ['FLAG_ROTE_MEMORIZER' as const] };
  const { derived } = deriveStudentFields(child, [{ ...record, computed_result: result }]);
  // The new result does not raise FLAG_DECODE_LOW_COMP, so that one goes. FLAG_ABSENT_CATCHUP does
  // not come from a result and stays, after the new flags.
  expect(derived.active_flags).toEqual(['FLAG_ROTE_MEMORIZER', 'FLAG_ABSENT_CATCHUP']);
});

test('a big assessment sets the level but is no form to alternate from', () => {
  const big = aPlacementRun('L3', { form_id: 'WAVE_A', assessed_on: '2026-02-01' });
  const placement = aPlacementRun('L1', { form_id: 'FORM_B' });
  expect(deriveStudentFields(aChild(), [big]).derived).toMatchObject({
    current_level: 'L3',
    last_form_used: null,
  });
  // The two fields come from different records: the level from the big assessment of February, the
  // form from the placement before it.
  expect(deriveStudentFields(aChild(), [placement, big]).derived).toMatchObject({
    current_level: 'L3',
    last_form_used: 'FORM_B',
  });
});

test('a child whose assessments are gone is unassessed again', () => {
  const child = aChild({ current_level: 'L2', last_form_used: 'FORM_A', last_assessed_at: AT });
  // The level and form that the child had are not kept as a fallback; an empty list resets the
  // four derived fields.
  expect(deriveStudentFields(child, [])).toEqual({
    changed: true,
    derived: {
      current_level: 'UNASSESSED',
      active_flags: [],
      last_form_used: null,
      last_assessed_at: null,
    },
  });
});

test('the group follows the level, or the track that a lead chose', () => {
  const groupAfter = (record: ReturnType<typeof aPlacementRun>) =>
    setGroupFromResult(aChild(), record, AT).student.current_group;
  expect(groupAfter(aPlacementRun('L2'))).toBe('UGO_A2');
  expect(groupAfter(aPlacementRun('L0'))).toBe('UGO_A1');
  // By its level L2 alone the child would go to UGO_A2, as above; the chosen track ADV takes
  // precedence.
  expect(groupAfter(overridePlacementGroup(aPlacementRun('L2'), 'ADV', 'Reads at home')!)).toBe(
    'ENYI_C',
  );
  const unplaced = aChild();
  // A run without a computed result gives no group, and the child comes back unchanged.
  const open = aPlacementRun('L2', { computed_result: null });
  expect(setGroupFromResult(unplaced, open, AT)).toEqual({ student: unplaced, changed: false });
});
