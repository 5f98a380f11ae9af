import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aChild } from '../../../testing/club/club.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { PlacementLevel } from '../../model/club-constants.ts';
import type { GroupCode } from '../../model/levels.ts';
import { moveUpAdvice, moveUpAdviceLabel } from './move-up-advice.ts';

const at = (assigned_level: PlacementLevel, fields: Parameters<typeof aPlacement>[0] = {}) =>
  aPlacement({ ...fields, result: { assigned_level, ...fields.result } });

const understood = (accuracy_ratio: number | null, cwpm?: number) =>
  ({
    comprehension: { accuracy_ratio },
    ...(cwpm && { story_orf: { cwpm } }),
  }) as Assessment['subtasks'];

const rote = { diagnostic_flags: ['FLAG_ROTE_MEMORIZER' as const] };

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

test('a placement from before an adult chose the group calls for no move; the next one does', () => {
  const placed = at('L3', { completed_at: '2026-01-17T10:00:00.000Z' });
  const group_assigned_at = '2026-01-17T10:30:00.000Z';
  const movedDown = aChild({ current_group: 'UGO_A2', group_assigned_at });
  expect(moveUpAdvice(movedDown, [placed])).toMatchObject({
    state: 'STAY',
    reasons: ['REGROUPED'],
  });
  const next = { ...placed, assessment_id: 'next', assessed_on: '2026-01-24' };
  const since = { ...next, completed_at: '2026-01-24T10:00:00.000Z' };
  expect(moveUpAdvice(movedDown, [placed, since])).toMatchObject({ to_track: 'INT' });
});

test.each<[string, Parameters<typeof at>, Parameters<typeof aPlacement>[0][], string]>([
  ['reads stories', ['L4'], [], 'ABOVE_TRACK'],
  ['reads words, with added vowels', ['L2', { tags: { 'E-ep': 1 } }], [], 'ABOVE_TRACK'],
  ['knows letters', ['L1'], [], 'BELOW_THRESHOLD'],
  ['reads from memory', ['L2', { result: rote }], [], 'ROTE_MEMORIZER'],
  [
    'is kept there by the lead teacher',
    ['L4', { result: { teacher_override_group: 'UGO_A1' } }],
    [],
    'REGROUPED',
  ],
  ['read only letters before', ['L4'], [{ assessed_on: '2026-01-10' }], 'MET_THRESHOLD'],
  [
    'has read words from the first',
    ['L4'],
    [{ assessed_on: '2026-01-10', result: { assigned_level: 'L2' } }],
    'ABOVE_TRACK',
  ],
  [
    'was kept there after the first',
    ['L4'],
    [
      {
        assessed_on: '2026-01-10',
        result: { assigned_level: 'L4', teacher_override_group: 'UGO_A1' },
      },
    ],
    'MET_THRESHOLD',
  ],
  [
    'has read before, to another device',
    ['L4', { child_before: aChild({ current_level: 'L1' }) }],
    [],
    'MET_THRESHOLD',
  ],
])('a child put in F1 before its placement who %s', (_, [level, fields], older, reason) => {
  const group_assigned_at = '2026-01-09T18:00:00.000Z';
  const seated = aChild({ current_group: 'UGO_A1', group_assigned_at });
  const before = older.map(record => aPlacement({ assessment_id: 'before', ...record }));
  expect(moveUpAdvice(seated, [...before, at(level, fields)]).reasons).toEqual([reason]);
});

test('who reads too little after its move up was approved is looked at, though the move counts later', () => {
  const completed_at = '2026-01-17T10:00:00.000Z';
  const result = at('L1', { assessed_on: '2026-01-17', completed_at });
  const reasons = (approved: string, level_kept_after?: string) => {
    const stamps = { updated_at: `2026-01-17T${approved}:00.000Z`, updated_by_device: 'laptop' };
    const child = aChild({
      current_group: 'UGO_A2',
      group_assigned_at: '2026-01-19T00:00:00.000Z',
      last_edits: { earlier: stamps, current_group: stamps },
      ...(level_kept_after && { level_kept_after }),
    });
    return moveUpAdvice(child, [result]).reasons;
  };
  expect(reasons('09:00')).toEqual(['BELOW_TRACK']);
  expect(reasons('09:00', completed_at)).toEqual(['BELOW_THRESHOLD']);
  expect(reasons('12:00')).toEqual(['BELOW_THRESHOLD']);
});

test('an earlier sheet that is typed in late leaves it open whether the class fits', () => {
  const completed_at = '2026-01-24T09:10:00.000Z';
  const newest = at('L4', { assessed_on: '2026-01-24', completed_at });
  const child = aChild({
    current_group: 'UGO_A1',
    group_assigned_at: '2026-01-09T18:00:00.000Z',
    current_level: 'L4',
    last_assessed_at: completed_at,
  });
  const typed = { assessment_id: 'sheet', completed_at: '2026-01-24T18:00:00.000Z' };
  const sheet = aPlacementRun('L4', { ...typed, source: 'PAPER' }, child);
  expect(moveUpAdvice(child, [newest, sheet]).reasons).toEqual(['ABOVE_TRACK']);
});

test('four weeks at one level in one group call for a closer look', () => {
  const child = aChild({ current_group: 'ENYI_C', group_assigned_at: '2026-02-02T00:00:00.000Z' });
  const result = (week_number: number, assessed_on: string) =>
    at('L4', { assessment_id: assessed_on, week_number, assessed_on });
  const reasons = (...older: Assessment[]) =>
    moveUpAdvice(child, [result(9, '2026-03-07'), ...older]).reasons;
  expect(reasons(result(5, '2026-02-02'))).toEqual(['NO_PROGRESS']);
  expect(reasons(result(6, '2026-02-14'))).toEqual(['TOP_TRACK']);
  expect(reasons(result(4, '2026-02-01'))).toEqual(['TOP_TRACK']);
});

test('so do they where the first placement was typed in from paper days later', () => {
  const typedAt = '2026-01-12T18:00:00.000Z';
  const child = aChild({ current_group: 'UGO_A1', group_assigned_at: typedAt });
  const first = at('L1', { assessed_on: '2026-01-10', week_number: 1, completed_at: typedAt });
  const second = at('L1', { assessment_id: 'b', assessed_on: '2026-02-07', week_number: 5 });
  expect(moveUpAdvice(child, [first, second]).reasons).toEqual(['NO_PROGRESS']);
});

test('an older result here says nothing once another device has a newer one', () => {
  const child = aChild({ current_group: 'UGO_A1', last_assessed_at: '2026-01-24T10:05:00.000Z' });
  const older = at('L2');
  expect(moveUpAdvice(child, [older])).toMatchObject({ state: 'STAY', reasons: ['NO_PLACEMENT'] });
  const newer = at('L2', { assessment_id: 'placement-2', assessed_on: '2026-01-24' });
  expect(moveUpAdvice(child, [older, newer]).state).toBe('READY_TO_MOVE_UP');
});

test('the advice names the next track, the upper ones in full', () => {
  const label = (current_group: GroupCode, level: PlacementLevel) =>
    moveUpAdviceLabel(moveUpAdvice(aChild({ current_group }), [at(level)]));
  expect(label('UGO_A1', 'L2')).toBe('Ready → F2?');
  expect(label('UGO_A2', 'L3')).toBe('Ready → Intermediate?');
  expect(label('UGO_A2', 'L1')).toBe('Skill check suggested');
  expect(label('UGO_A2', 'L2')).toBeNull();
});
