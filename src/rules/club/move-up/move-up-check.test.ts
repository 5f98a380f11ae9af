/*
 * Follows the made-up word check from its marked answers to the lead teacher's list. The
 * percentage becomes a check state, and that state together with the advice decides whether a
 * child is sent or refused. The last test covers the lines that the review shows. The tests share
 * one child and one placement that makes it ready.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aNewSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild } from '../../../testing/club/club.ts';
import type { SkillCheckPartResult } from '../../assessment/skill/part-results.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { moveUpAdvice } from './move-up-advice.ts';
import { moveUpCheckState, nonwordPercent, sendForMoveUpReview } from './move-up-check.ts';
import { moveUpLines } from './move-up-lines.ts';

const child = aChild({ current_group: 'UGO_A1' });
const ready = aPlacement({ result: { assigned_level: 'L2' } });

/**
 * The fields come last and can replace any default, even the whole set of subtests. Without a
 * percentage, nonwordPercent has to count the responses. The cast allows for a part that holds
 * nothing else.
 */
function wordCheck(nonword_pct: number | undefined, fields: Partial<SkillCheck> = {}): SkillCheck {
  const blend = { nonword_pct, responses: [] } as unknown as SkillCheckPartResult;
  return {
    ...aNewSkillCheck({ purpose: 'MOVE_UP_CHECK' }),
    status: 'COMPLETED',
    subtests: { subtest3_blend: blend },
    ...fields,
  };
}

// Unmarked words stay in the total: one right of eight is 12.5, rounded to 13. An empty list gives
// 0 and not a division by zero.
test.each([
  [[true, false, null], 33],
  [[true, true, false], 67],
  [[true, ...Array(7).fill(null)], 13],
  [[], 0],
])('of the made-up words %j so many percent are right', (responses, percent) => {
  const blend = { responses } as unknown as SkillCheckPartResult;
  expect(nonwordPercent(wordCheck(undefined, { subtests: { subtest3_blend: blend } }))).toBe(
    percent,
  );
});

test('70 percent pass, less may mean that the child knows its texts by heart', () => {
  const stateOf = (...checks: SkillCheck[]) => moveUpCheckState(checks, 'child-1', '2026-01-17');
  expect(stateOf(wordCheck(70))).toEqual({
    state: 'PASSED',
    diagnostic_id: 'check-1',
    pct: 70,
    assessed_on: '2026-01-17',
  });
  expect(stateOf(wordCheck(69)).state).toBe('MEMORISATION_ALERT');
  // A completed check that lacks the made-up words counts as 0% and not as a check still to do.
  expect(stateOf(wordCheck(0, { subtests: {} }))).toMatchObject({
    state: 'MEMORISATION_ALERT',
    pct: 0,
  });
  // The later check stands first in the list, and its 90% has to count, not the 20%.
  const later = wordCheck(90, { id: 'check-2', updated_at: '2026-01-17T12:00:00.000Z' });
  expect(stateOf(later, wordCheck(20)).pct).toBe(90);
  // A day before the date asked for, so it says nothing about the result, however high its
  // percentage.
  expect(stateOf(wordCheck(90, { assessed_on: '2026-01-16' })).state).toBe('NEEDS_CHECK');
  expect(stateOf(wordCheck(90, { purpose: 'ON_DEMAND' })).state).toBe('NEEDS_CHECK');
});

test('only a ready child who passed the check goes to the lead teacher', () => {
  const advice = moveUpAdvice(child, [ready]);
  // Null stands for a child without a check.
  const send = (pct: number | null, of = advice) =>
    sendForMoveUpReview(
      child,
      of,
      moveUpCheckState(pct === null ? [] : [wordCheck(pct)], 'child-1', ''),
    );
  expect(send(80)).toEqual({
    ok: true,
    student: { ...child, active_flags: ['FLAG_PROMOTION_WATCH'] },
    note: 'Move-up check: made-up words 80% (pass is 70%).',
  });
  expect(send(null)).toEqual({ ok: false, error: 'CHECK_NEEDED' });
  expect(send(60)).toEqual({ ok: false, error: 'CHECK_FAILED' });
  // Advice for another child is refused although the check was passed.
  expect(send(80, { ...advice, student_id: 'other' })).toEqual({ ok: false, error: 'NOT_READY' });
  // Without a placement the child isn't ready, and that is tested before the check.
  expect(send(80, moveUpAdvice(child, []))).toEqual({ ok: false, error: 'NOT_READY' });
});

test('the review reads why a child may move up', () => {
  const lineOf = (assessments: (typeof ready)[], checks: SkillCheck[]) =>
    moveUpLines([child], assessments, checks).get('child-1');
  // A check older than the placement still appears in the line, each with its own day.
  expect(lineOf([ready], [wordCheck(80, { assessed_on: '2026-01-05' })])).toEqual({
    check: 'Made-up words 80% ✓ · 5 Jan',
    passed: true,
    reason:
      'Placement L2 on 17 Jan met the Fundamental 1 → Fundamental 2 mark. Made-up words 80% on 5 Jan (pass is 70%).',
  });
  expect(lineOf([ready], [])).toMatchObject({
    check: 'Made-up word check not done yet',
    passed: null,
  });
  // Without a placement the reason rests on the check alone.
  expect(lineOf([], [wordCheck(60)])).toEqual({
    check: 'Made-up words 60% (under 70%) · 17 Jan',
    passed: false,
    reason: 'Made-up words 60% on 17 Jan (pass is 70%).',
  });
  expect(lineOf([], [])).toBeUndefined();
});
