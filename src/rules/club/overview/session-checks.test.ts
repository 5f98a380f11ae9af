/*
 * Builds one session with two children and checks the lines that sessionChecks gives for it, in
 * one big example. Beside the seven records that show up it has others that must not: a practice
 * rating, a placement of another session, one of a child outside the roster and a check still in
 * progress.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aSession } from '../../../testing/club/club.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { sessionChecks } from './session-checks.ts';

test('a session lists each child’s finished assessments kind by kind, with what came of them', () => {
  const session = aSession();
  const here = { session_id: 'session-1' };
  // The result is the share that is right: three wrong give 70%, four give 60%.
  const words = (id: string, student_id: string, wrong: number[]) =>
    aSkillCheck({
      ...here,
      id,
      student_id,
      purpose: 'MOVE_UP_CHECK',
      parts: { subtest3_blend: { wrong } },
    });
  const plan = (decision: string, created_at: string) =>
    ({ source_assessment_id: 'check-1', decision, created_at }) as NextStepPlan;
  const lines = sessionChecks({
    session,
    sessions: [session, aSession({ class_session_id: 'another', session_date: '2026-01-24' })],
    roster: [aChild(), aChild({ student_id: 'obi' })],
    assessments: [
      aPlacement({ student_id: 'obi', entered_at: '2026-01-17T08:00:00.000Z' }),
      aPlacement({ student_id: 'obi', result: { assigned_level: 'L2', promotion_eligible: true } }),
      aBigAssessment('L1', 'BASELINE', { class_session_id: 'session-1', student_id: 'child-1' }),
      aPlacement(),
      aPlacement({ is_irr_practice: true }),
      aPlacement({ class_session_id: 'another' }),
      aPlacement({ student_id: 'of-another-class' }),
    ],
    diagnostics: [
      words('words-1', 'child-1', [0, 1, 2]),
      words('words-2', 'obi', [0, 1, 2, 3]),
      aSkillCheck(here),
      aSkillCheck({ ...here, id: 'open', status: 'IN_PROGRESS' }),
    ],
    plans: [plan('SUPERSEDED', '2026-01-17'), plan('APPROVED', '2026-01-18')],
  });
  // The roster gives the order of the children, CHECK_KINDS that of the kinds. Only Obi's later
  // placement has the move-up mark, and of the two plans for the same check the newer, approved
  // one is shown.
  expect(lines.map(({ student_id, kind, result }) => `${student_id} ${kind} ${result}`)).toEqual([
    'child-1 PLACEMENT L1',
    'child-1 BIG Big form 1 · L1',
    'child-1 SKILL Form A · plan approved',
    'child-1 NONWORD 70% · passed',
    'obi PLACEMENT L1',
    'obi PLACEMENT L2 · Move up?',
    'obi NONWORD 60% · Memorisation alert',
  ]);
});
