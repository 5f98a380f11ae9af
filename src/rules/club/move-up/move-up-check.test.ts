import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aNewSkillCheck, aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, anApprovedMove, aSession } from '../../../testing/club/club.ts';
import type { SkillCheckPartResult } from '../../assessment/skill/part-results.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { moveUpToCheck } from '../figures/club-figures.ts';
import { moveUpAdvice } from './move-up-advice.ts';
import { hasFailedWordCheck, moveUpCheckState, sendForMoveUpReview } from './move-up-check.ts';
import { lineOfDecision, moveUpLines } from './move-up-lines.ts';
import { nonwordPercent, withFinishedCheck } from './word-check.ts';

const child = aChild({ current_group: 'UGO_A1' });
const ready = aPlacement({ result: { assigned_level: 'L2' } });

function wordCheck(nonword_pct: number | undefined, fields: Partial<SkillCheck> = {}): SkillCheck {
  const blend = { nonword_pct, responses: [] } as unknown as SkillCheckPartResult;
  return {
    ...aNewSkillCheck({ purpose: 'MOVE_UP_CHECK' }),
    status: 'COMPLETED',
    subtests: { subtest3_blend: blend },
    ...fields,
  };
}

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
  const stateOf = (...checks: SkillCheck[]) => moveUpCheckState(checks, child, '2026-01-17');
  expect(stateOf(wordCheck(70))).toEqual({
    state: 'PASSED',
    diagnostic_id: 'check-1',
    pct: 70,
    assessed_on: '2026-01-17',
  });
  expect(stateOf(wordCheck(69)).state).toBe('MEMORISATION_ALERT');
  expect(stateOf(wordCheck(0, { subtests: {} }))).toMatchObject({
    state: 'MEMORISATION_ALERT',
    pct: 0,
  });
  const later = wordCheck(90, { id: 'check-2', updated_at: '2026-01-17T12:00:00.000Z' });
  expect(stateOf(later, wordCheck(20)).pct).toBe(90);
  expect(stateOf(wordCheck(90, { assessed_on: '2026-01-16' })).state).toBe('NEEDS_CHECK');
  expect(stateOf(wordCheck(90, { purpose: 'ON_DEMAND' })).state).toBe('NEEDS_CHECK');
});

test.each([
  [{ seconds: 26 }, 'PASSED'],
  [{ seconds: 45, wrong: [0, 1, 12, 13, 14] }, 'PASSED'],
  [{ seconds: 26, wrong: [11, 12, 13, 14] }, 'NEEDS_CHECK'],
  [{ seconds: 46 }, 'NEEDS_CHECK'],
])('a whole skill check with the blending %j leaves a ready child at %s', (blend, state) => {
  const check = aSkillCheck({ purpose: 'TRIGGERED', parts: { subtest3_blend: blend } });
  expect(moveUpCheckState([check], child, '2026-01-17').state).toBe(state);
  expect(moveUpCheckState([check], child, '2026-01-18').state).toBe('NEEDS_CHECK');
});

test.each([
  ['all made-up words right, but slowly', { seconds: 58 }, 'NEEDS_CHECK'],
  ['few of them right', { seconds: 58, wrong: [6, 7, 8, 9, 10, 11] }, 'MEMORISATION_ALERT'],
])('after an alert in a whole skill check, a later one with %s decides', (_, blend, state) => {
  const checkOn = (assessed_on: string, subtest3_blend: object) =>
    aSkillCheck({
      id: assessed_on,
      assessed_on,
      updated_at: `${assessed_on}T10:00:00.000Z`,
      parts: { subtest3_blend, '4B': { seconds: 30 } },
    });
  const alert = checkOn('2026-01-17', { wrong: [6, 7, 8, 9, 10, 11, 12, 13, 14] });
  const checks = [alert, checkOn('2026-02-14', blend)];
  const listed = withFinishedCheck(child, alert);
  expect(moveUpCheckState([alert], listed, '').state).toBe('MEMORISATION_ALERT');
  expect(moveUpCheckState(checks, listed, '').state).toBe(state);
});

test('only a ready child who passed the check goes to the lead teacher', () => {
  const advice = moveUpAdvice(child, [ready]);
  const send = (pct: number | null, of = advice) =>
    sendForMoveUpReview(
      child,
      of,
      moveUpCheckState(pct === null ? [] : [wordCheck(pct)], child, ''),
    );
  expect(send(80)).toEqual({
    ok: true,
    student: { ...child, active_flags: ['FLAG_PROMOTION_WATCH'] },
    note: 'Move-up check: made-up words 80% (pass is 70%).',
  });
  expect(send(null)).toEqual({ ok: false, error: 'CHECK_NEEDED' });
  expect(send(60)).toEqual({ ok: false, error: 'CHECK_FAILED' });
  expect(send(80, { ...advice, student_id: 'other' })).toEqual({ ok: false, error: 'NOT_READY' });
  expect(send(80, moveUpAdvice(child, []))).toEqual({ ok: false, error: 'NOT_READY' });
});

test('the review reads why a child may move up', () => {
  const lineOf = (assessments: (typeof ready)[], checks: SkillCheck[]) =>
    moveUpLines([child], assessments, checks).get('child-1');
  expect(lineOf([ready], [wordCheck(80, { assessed_on: '2026-01-05' })])).toEqual({
    check: 'Made-up words 80% ✓ · 5 Jan',
    passed: true,
    is_ready: false,
    reason:
      'Placement L2 on 17 Jan met the Fundamental 1 → Fundamental 2 mark. Made-up words 80% on 5 Jan (pass is 70%).',
  });
  expect(lineOf([ready], [])).toMatchObject({
    check: 'Made-up word check not done yet',
    passed: null,
  });
  expect(lineOf([], [wordCheck(60)])).toEqual({
    check: 'Made-up words 60% (under 70%) · 17 Jan',
    passed: false,
    is_ready: false,
    reason: 'Made-up words 60% on 17 Jan (pass is 70%).',
  });
  const { subtests, ...check } = wordCheck(80);
  const subtest3_blend = { ...subtests.subtest3_blend!, left_out: [4, 5] };
  expect(lineOf([ready], [{ ...check, subtests: { subtest3_blend } }])?.check).toBe(
    'Made-up words 80% ✓ · 17 Jan · 2 untaught ones not counted',
  );
  expect(lineOf([], [])).toBeUndefined();
  const worse = aPlacement({
    assessment_id: 'worse',
    assessed_on: '2026-01-24',
    result: { assigned_level: 'L1' },
  });
  expect(lineOf([ready, worse], [wordCheck(80)])?.reason).toMatch(
    /^Placement L1 on 24 Jan did not meet the Fundamental 1 → Fundamental 2 mark\. Made-up words 80%/,
  );
});

test.each([
  ['passed the check', [ready], true],
  ['was then placed again, too low', [ready, ['L1', '2026-01-24']], false],
  ['was then placed again, at the mark', [ready, ['L2', '2026-01-24']], true],
  ['has its placement on another device', [], true],
] as const)('the review calls a child ready who %s: %#', (_, results, is_ready) => {
  const assessments = results.map(result =>
    'assessment_id' in result
      ? result
      : aPlacement({
          assessment_id: 'again',
          assessed_on: result[1],
          result: { assigned_level: result[0] },
        }),
  );
  const line = moveUpLines([child], assessments, [wordCheck(80)]).get('child-1');
  expect(line).toMatchObject({ passed: true, is_ready });
});

test('a decision keeps the evidence of a child whose level was set after its placement', () => {
  const from_group_at = '2026-01-12T00:00:00.000Z';
  const settled = aChild({ current_group: 'UGO_A2', group_assigned_at: from_group_at });
  const moved = aChild({
    current_group: 'ODUM_B',
    group_assigned_at: '2026-01-19T00:00:00.000Z',
  });
  const decision = {
    student_id: 'child-1',
    decision: 'APPROVED',
    kind: 'WATCH',
    assessment_id: null,
    decided_at: '2026-01-17T12:00:00.000Z',
    from_group: 'UGO_A2',
    from_group_at,
    to_group: 'ODUM_B',
  } as const;
  const { huddle_summary } = anApprovedMove('child-1', 'ODUM_B', decision.decided_at);
  const review = { ...huddle_summary!, promotion_decisions: [decision] };
  const sessions = [aSession({ huddle_summary: review })];
  const assessments = [aPlacement({ assessed_on: '2026-01-10', result: { assigned_level: 'L3' } })];
  const diagnostics = [wordCheck(80)];
  const before = moveUpLines([settled], assessments, diagnostics).get('child-1');
  expect(before).toMatchObject({ passed: true, is_ready: false });
  expect(lineOfDecision(moved, decision, { assessments, diagnostics, sessions })).toEqual(before);
});

test('under an earlier decision the review reads what was known by then', () => {
  const decision = {
    student_id: 'child-1',
    decision: 'REJECTED',
    kind: 'WATCH',
    assessment_id: null,
    decided_at: '2026-01-24T12:00:00.000Z',
  } as const;
  const first = aPlacement({ assessed_on: '2026-01-17', result: { assigned_level: 'L1' } });
  const next = aPlacement({
    assessment_id: 'next',
    assessed_on: '2026-02-07',
    result: { assigned_level: 'L3' },
  });
  const passed = wordCheck(90, {
    assessed_on: '2026-02-07',
    updated_at: '2026-02-07T10:00:00.000Z',
  });
  const moved = aChild({
    current_group: 'UGO_A2',
    group_assigned_at: '2026-02-09T00:00:00.000Z',
    last_assessed_at: '2026-02-07T10:00:00.000Z',
  });
  const records = { assessments: [first, next], diagnostics: [passed], sessions: [] };
  expect(lineOfDecision(withFinishedCheck(moved, passed), decision, records)).toEqual({
    check: 'Made-up word check not done yet',
    passed: null,
    is_ready: false,
    reason: 'Placement L1 on 17 Jan did not meet the Fundamental 1 → Fundamental 2 mark.',
  });
});

test('a device without the check knows from the list of children how it went', () => {
  const listed = withFinishedCheck(child, wordCheck(50));
  const stateOf = (checks: SkillCheck[], since = '2026-01-17') =>
    moveUpCheckState(checks, listed, since);
  expect(stateOf([])).toMatchObject({ state: 'MEMORISATION_ALERT', diagnostic_id: null, pct: 50 });
  expect(stateOf([wordCheck(50)]).diagnostic_id).toBe('check-1');
  expect(stateOf([wordCheck(80, { assessed_on: '2026-01-10' })]).pct).toBe(50);
  expect(stateOf([wordCheck(80, { assessed_on: '2026-01-24' })]).state).toBe('PASSED');
  expect(stateOf([], '2026-01-18').state).toBe('NEEDS_CHECK');
  expect(moveUpToCheck([child], [ready], [], new Map())).toMatchObject([{ step: 'RUN_CHECK' }]);
  expect(moveUpToCheck([listed], [ready], [], new Map())).toEqual([]);
  expect(moveUpLines([listed], [ready], []).get('child-1')?.passed).toBe(false);
  expect(hasFailedWordCheck(listed, [])).toBe(true);
  const since = wordCheck(80, {
    assessed_on: '2026-01-24',
    updated_at: '2026-01-24T10:00:00.000Z',
  });
  const passed = withFinishedCheck(listed, since);
  expect(hasFailedWordCheck(passed, [wordCheck(50)])).toBe(false);
  const failed = wordCheck(50, {
    computed: { memorisation_alert: true } as SkillCheck['computed'],
  });
  const questions = aSkillCheck({
    id: 'questions',
    assessed_on: '2026-01-31',
    updated_at: '2026-01-31T10:00:00.000Z',
    parts: { subtest5_understand: {} },
  });
  expect(hasFailedWordCheck(passed, [failed, questions])).toBe(false);
  expect(hasFailedWordCheck(listed, [failed, questions])).toBe(true);
  expect(hasFailedWordCheck(listed, [wordCheck(50)])).toBe(true);
});

test.each([
  ['reads texts from memory', true, 'MEMORISATION_ALERT'],
  ['reads none yet', false, 'NEEDS_CHECK'],
])('failed made-up words in a whole skill check of a child who %s: %s', (_, isAlert, state) => {
  const words = { attempted: 6 };
  const check = aSkillCheck({
    reads_familiar_text: isAlert,
    parts: { subtest2_sounds: {}, subtest3_blend: words },
  });
  expect(moveUpCheckState([check], child, '').state).toBe(state);
  expect(withFinishedCheck(child, check).word_check !== undefined).toBe(isAlert);
});
