/*
 * Checks which state and reasons the advice gives for a child's group and placements, and how it
 * is worded as a label. The tables build one child and its results per row and run them through
 * moveUpAdvice. The later tests add a second result, because progress over weeks, an adult's
 * decision and a newer result on another device only show when results are compared with dates.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild } from '../../../testing/club/club.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { PlacementLevel } from '../../model/club-constants.ts';
import type { GroupCode } from '../../model/levels.ts';
import { moveUpAdvice, moveUpAdviceLabel } from './move-up-advice.ts';

/**
 * The level is merged with the other result fields, so a row can add flags without losing it. A
 * level among those fields would win, being spread last.
 */
const at = (assigned_level: PlacementLevel, fields: Parameters<typeof aPlacement>[0] = {}) =>
  aPlacement({ ...fields, result: { assigned_level, ...fields.result } });

/**
 * Without a reading speed the story part is left out altogether, which differs from a slow
 * reading. The cast allows for the missing subtasks.
 */
const understood = (accuracy_ratio: number | null, cwpm?: number) =>
  ({
    comprehension: { accuracy_ratio },
    ...(cwpm && { story_orf: { cwpm } }),
  }) as Assessment['subtasks'];

const rote = { diagnostic_flags: ['FLAG_ROTE_MEMORIZER' as const] };

// Each row gives a name, the group, the results, the state and the reasons. The reasons must match
// in number and order: reading from memory comes before a level below the track.
test.each<[string, GroupCode | null, Assessment[], string, string[]]>([
  ['without a group', null, [at('L4')], 'STAY', ['NO_TRACK']],
  ['in the older mixed group', 'MIXED_BC', [at('L4')], 'STAY', ['NO_TRACK']],
  ['without a result', 'UGO_A1', [], 'STAY', ['NO_PLACEMENT']],
  ['in F1 at L0', 'UGO_A1', [at('L0')], 'STAY', ['BELOW_THRESHOLD']],
  ['in F2 at L1', 'UGO_A2', [at('L1')], 'FLAG_FOR_DIAGNOSTIC', ['BELOW_TRACK']],
  [
    'in INT who reads from memory',
    'ODUM_B',
    [at('L4', { result: rote })],
    'FLAG_FOR_DIAGNOSTIC',
    ['ROTE_MEMORIZER'],
  ],
  [
    'in ADV at L3 who reads from memory',
    'ENYI_C',
    [at('L3', { result: rote })],
    'FLAG_FOR_DIAGNOSTIC',
    ['ROTE_MEMORIZER', 'BELOW_TRACK'],
  ],
  ['in F1 at L2', 'UGO_A1', [at('L2')], 'READY_TO_MOVE_UP', ['MET_THRESHOLD']],
  [
    'in F1 who adds vowels',
    'UGO_A1',
    [at('L3', { tags: { 'E-ep': 1 } })],
    'STAY',
    ['BELOW_THRESHOLD'],
  ],
  [
    'in INT who understands',
    'ODUM_B',
    [at('L4', { subtasks: understood(0.8) })],
    'READY_TO_MOVE_UP',
    ['MET_THRESHOLD'],
  ],
  [
    'in INT who reads slowly',
    'ODUM_B',
    [at('L4', { subtasks: understood(0.8, 34) })],
    'STAY',
    ['BELOW_THRESHOLD'],
  ],
  [
    'in INT who was not asked',
    'ODUM_B',
    [at('L4', { subtasks: understood(null) })],
    'STAY',
    ['BELOW_THRESHOLD'],
  ],
])('a child %s', (_, current_group, assessments, state, reasons) => {
  expect(moveUpAdvice(aChild({ current_group }), assessments)).toMatchObject({ state, reasons });
});

/**
 * The end of the result, against which the time of the group is compared.
 */
const READ_AT = '2026-01-17T10:00:00.000Z';

// The fourth column is the time at which the group was set, the fifth the group that the lead
// teacher chose in the result itself. Either one answers a result. A group set at exactly READ_AT
// counts as set after it, since the comparison includes equal times.
test.each<[string, GroupCode, PlacementLevel, string | null, GroupCode | undefined, string]>([
  ['ready, and nobody decided', 'UGO_A1', 'L2', null, undefined, 'MET_THRESHOLD'],
  [
    'ready, from its level before',
    'UGO_A1',
    'L2',
    '2026-01-10T10:00:00.000Z',
    undefined,
    'MET_THRESHOLD',
  ],
  [
    'ready, from an approved move',
    'UGO_A1',
    'L2',
    '2026-01-19T00:00:00.000Z',
    undefined,
    'REGROUPED',
  ],
  ['ready, from the result itself', 'UGO_A1', 'L2', READ_AT, undefined, 'REGROUPED'],
  ['ready, and kept by the lead teacher', 'UGO_A1', 'L2', null, 'UGO_A1', 'REGROUPED'],
  ['too low, and nobody decided', 'UGO_A2', 'L1', null, undefined, 'BELOW_TRACK'],
  [
    'too low, and moved in spite of it',
    'UGO_A2',
    'L1',
    '2026-01-17T12:00:00.000Z',
    undefined,
    'REGROUPED',
  ],
  [
    'neither, and moved since',
    'UGO_A2',
    'L2',
    '2026-01-17T12:00:00.000Z',
    undefined,
    'BELOW_THRESHOLD',
  ],
])(
  'a result is answered once an adult has decided on the level: %s',
  (_, current_group, level, group_assigned_at, teacher_override_group, reason) => {
    // The key is left out when no group was chosen.
    const result = {
      assigned_level: level,
      ...(teacher_override_group && { teacher_override_group }),
    };
    const read = aPlacement({ completed_at: READ_AT, result });
    const child = aChild({ current_group, group_assigned_at });
    expect(moveUpAdvice(child, [read]).reasons).toEqual([reason]);
    // A new placement a week later reopens the question, since even the latest group time in the
    // table, 19 January, lies before it.
    const next = { ...read, assessment_id: 'next', assessed_on: '2026-01-24' };
    const again = { ...next, completed_at: '2026-01-24T10:00:00.000Z' };
    // A fresh result drops the lead teacher's choice, which the copy would carry along and so
    // still count as answered.
    const { computed_result } = at(level);
    expect(moveUpAdvice(child, [read, { ...again, computed_result }]).reasons).not.toContain(
      'REGROUPED',
    );
  },
);

test('four weeks at one level in one group call for a closer look', () => {
  const child = aChild({ current_group: 'ENYI_C', group_assigned_at: '2026-02-02T00:00:00.000Z' });
  // The day doubles as the id, so that the results stay distinct.
  const result = (week_number: number, assessed_on: string) =>
    at('L4', { assessment_id: assessed_on, week_number, assessed_on });
  const reasons = (...older: Assessment[]) =>
    moveUpAdvice(child, [result(9, '2026-03-07'), ...older]).reasons;
  // Week 5 is exactly four before week 9, and the day of joining counts, so L4 then and L4 now
  // mean no progress.
  expect(reasons(result(5, '2026-02-02'))).toEqual(['NO_PROGRESS']);
  // Week 6 is only three weeks back, too recent to compare with.
  expect(reasons(result(6, '2026-02-14'))).toEqual(['TOP_TRACK']);
  // Five weeks back, but a day before the child joined the group, so the result is dropped.
  expect(reasons(result(4, '2026-02-01'))).toEqual(['TOP_TRACK']);
});

test('an older result here says nothing once another device has a newer one', () => {
  const child = aChild({ current_group: 'UGO_A1', last_assessed_at: '2026-01-24T10:05:00.000Z' });
  const older = at('L2');
  // The child was last assessed on 24 January, and no result of that day is here. L2 would
  // otherwise make it ready.
  expect(moveUpAdvice(child, [older])).toMatchObject({
    state: 'STAY',
    reasons: ['PLACED_ELSEWHERE'],
  });
  // With the result of that day at hand, the advice rests on it and is given again.
  const newer = at('L2', { assessment_id: 'placement-2', assessed_on: '2026-01-24' });
  expect(moveUpAdvice(child, [older, newer]).state).toBe('READY_TO_MOVE_UP');
});

test('the advice names the next track, the upper ones in full', () => {
  const label = (current_group: GroupCode, level: PlacementLevel) =>
    moveUpAdviceLabel(moveUpAdvice(aChild({ current_group }), [at(level)]));
  expect(label('UGO_A1', 'L2')).toBe('Ready → F2?');
  expect(label('UGO_A2', 'L3')).toBe('Ready → Intermediate?');
  // L1 lies under L2, the lowest level that fits this track.
  expect(label('UGO_A2', 'L1')).toBe('Skill check suggested');
  // L2 fits the track but doesn't meet the mark for the next, so the child stays and has no label.
  expect(label('UGO_A2', 'L2')).toBeNull();
});
