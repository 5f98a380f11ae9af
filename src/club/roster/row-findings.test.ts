/*
 * Tests `readingFindings` with children and evidence made by hand: which placement a row shows,
 * which action comes next, and how a pause or a refusal changes that. Each test wraps the call in
 * a small helper and varies one thing between its expectations.
 */
import { expect, test } from 'vitest';
import type { PromotionDecision } from '../../rules/model/class-session.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aChild } from '../../testing/club/club.ts';
import { readingFindings } from './row-findings.ts';

/**
 * Shared by the tests: nothing closed and nothing decided, so neither can sway a result.
 */
const day = { week: 3, dismissed: new Set<string>(), decisions: new Map() };

test('a row shows the level of the newest placement, also when another device has it', () => {
  const evidence = {
    assessments: [aPlacement({ result: { assigned_level: 'L2' } })],
    checks: [],
    plans: [],
    notes: [],
  };
  const placementOf = (last_assessed_at: string) => {
    // The child's own level is L1 and the placement's is L2, so the text reveals which of the two
    // was used.
    const child = aChild({ current_level: 'L1', last_assessed_at });
    return readingFindings(child, evidence, day).placement;
  };
  // Only the date on the child differs. With 17 January the placement's L2 is shown; with 24
  // January the child's own L1 wins.
  expect(placementOf('2026-01-17T10:05:00.000Z')).toBe('Placement: L2 · Words');
  expect(placementOf('2026-01-24T10:05:00.000Z')).toBe('Placement: L1 · Letters');
});

test('a new child is placed first, and then gets its skill check, on whichever device', () => {
  // The evidence stays empty throughout, so each step onward comes from the dates on the child's
  // record alone.
  const evidence = { assessments: [], checks: [], plans: [], notes: [] };
  const actionOf = (child: ReturnType<typeof aChild>) =>
    readingFindings(child, evidence, day).action.kind;
  expect(actionOf(aChild())).toBe('PLACEMENT');
  const placed = { last_assessed_at: '2026-01-10T10:05:00.000Z' };
  expect(actionOf(aChild(placed))).toBe('SKILL_CHECK');
  const skill_checked_at = '2026-01-17T10:05:00.000Z';
  // `skill_checked_at` counts as a skill check although `checks` is empty, which leaves only the
  // profile to offer.
  expect(actionOf(aChild({ ...placed, skill_checked_at }))).toBe('PROFILE');
});

test('nobody is sent to the lead teacher while paused: the review lists active children only', () => {
  const ready = {
    student_id: 'ada',
    result: { assigned_level: 'L2', promotion_eligible: true },
  } as const;
  const evidence = { assessments: [aPlacement(ready)], checks: [], plans: [], notes: [] };
  const find = (active: boolean) => {
    const child = aChild({ student_id: 'ada', current_group: 'UGO_A1', active });
    const { step, action } = readingFindings(child, evidence, day);
    return [step, action.label];
  };
  // The same placement serves both calls. For the paused child `readingFindings` returns early,
  // with no step and the plain profile action.
  expect(find(true)).toEqual(['RUN_CHECK', 'Ready → F2?']);
  expect(find(false)).toEqual([null, 'View profile']);
});

test('a child whom the lead teacher refused is not offered again before its next placement', () => {
  // The refusal names the placement it answered, and that ties it to one result rather than to the
  // child for good.
  const refused: PromotionDecision = {
    student_id: 'child-1',
    decision: 'REJECTED',
    kind: 'WATCH',
    assessment_id: 'placement-1',
    decided_at: '2026-01-17T12:00:00.000Z',
  };
  const child = aChild({ current_group: 'UGO_A1' });
  const result = { assigned_level: 'L2' } as const;
  const answered = aPlacement({ result });
  const newer = aPlacement({ assessment_id: 'placement-2', assessed_on: '2026-02-28', result });
  const actionAfter = (...assessments: (typeof answered)[]) => {
    const evidence = { assessments, checks: [], plans: [], notes: [] };
    // A copy of `day`, so the refusal stays within this test.
    const decided = { ...day, decisions: new Map([['child-1', refused]]) };
    return readingFindings(child, evidence, decided).action.label;
  };
  // While the refusal stands, the advice is held back and the missing skill check comes next. Once
  // 'placement-2' is there, the move up is offered again.
  expect(actionAfter(answered)).toBe('Skill check →');
  expect(actionAfter(answered, newer)).toBe('Ready → F2?');
});
