/*
 * Checks how a child's next form, current check, parts and track are chosen. The cases share one
 * day and one device, 'device-1', and two children: Ada, for whom the choice is made, and Obi, who
 * was at the table before her. Fields that a case leaves out come from the test builders.
 */
import { expect, test } from 'vitest';
import { aNewSkillCheck, aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { parseSubtestList, skillCheckTrack } from './planned-parts.ts';
import type { SkillCheck } from './skill-check.ts';
import { currentSkillCheckFor, nextSkillCheckForm } from './skill-check-choice.ts';

const TODAY = '2026-01-17';
const ada = (fields: Partial<SkillCheck>) => aSkillCheck({ student_id: 'ada', ...fields });
const obi = (fields: Partial<SkillCheck>) => aSkillCheck({ student_id: 'obi', ...fields });
const LAST_WEEK = '2026-01-10';

// In the second case the turn starts after Obi's B, so C comes first; that was Ada's last form, so
// she gets D. After D the turn wraps round to A. Obi's check on another device does not move the
// turn, since Ada could not hear it.
test.each<[string, SkillCheck[], string]>([
  ['the first form without any check', [], 'A'],
  [
    'neither the form of the child before nor her own last one',
    [ada({ id: '1', form_id: 'C', assessed_on: LAST_WEEK }), obi({ id: '2', form_id: 'B' })],
    'D',
  ],
  ['another form than last time', [ada({ id: '1', form_id: 'A', assessed_on: LAST_WEEK })], 'B'],
  ['the first form again after the last', [obi({ id: '1', form_id: 'D' })], 'A'],
  ['any form that another device uses', [obi({ id: '1', form_id: 'A', device_id: 'other' })], 'A'],
])('Ada gets %s', (_, checks, form) => {
  expect(nextSkillCheckForm(checks, { student_id: 'ada' }, 'device-1', TODAY)).toBe(form);
});

test('a child goes on with its open check on this device, else sees the one of today', () => {
  const left = aNewSkillCheck({ id: '3', student_id: 'ada' });
  // The time of the last change decides below whether the open check is already over.
  const open = { ...left, updated_at: '2026-01-17T09:00:00.000Z' };
  const elsewhere = { ...open, id: '4', device_id: 'other' };
  const done = ada({ id: '2' });
  const current = (checks: SkillCheck[], today = TODAY, skill_checked_at?: string) =>
    currentSkillCheckFor(checks, { student_id: 'ada', skill_checked_at }, 'device-1', today)?.id;
  expect(current([done, open, elsewhere])).toBe('3');
  // The open check on the other device is passed over, so the completed one of today shows.
  expect(current([done, elsewhere])).toBe('2');
  expect(current([done], '2026-01-18')).toBeUndefined();
  // On another device the child was checked after this one was left.
  const since = '2026-01-17T09:30:00.000Z';
  // Checked at 09:30, after the open check was last changed at 09:00, so that one is over.
  expect(current([open], TODAY, since)).toBeUndefined();
  // An open check has no last day: a week later it still goes on, as the child was last checked
  // before it.
  expect(current([open], '2026-01-24', '2026-01-10T09:30:00.000Z')).toBe('3');
});

test('the parts in an address are read by their numbers', () => {
  // 9 is no part number and drops out; 3 is named twice but comes once, and letters move to the
  // front.
  expect(parseSubtestList('subtest3, subtest1_letters,subtest9,subtest3_blend')).toEqual([
    'subtest1_letters',
    'subtest3_blend',
  ]);
  expect(parseSubtestList(null)).toEqual([]);
});

test('a child without a class group is checked as its level asks', () => {
  expect(skillCheckTrack(null, 'L3')).toBe('INT');
  // The group decides although the level alone would give INT.
  expect(skillCheckTrack('UGO_A2', 'L3')).toBe('B2');
});
