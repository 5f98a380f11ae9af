/*
 * Checks which sounds the approved plans put up for review, in what order and for how long. Each
 * case passes plans, children and a session date to reviewSoundsFromSkillChecks and compares the
 * whole list, so order counts too.
 */
import { expect, test } from 'vitest';
import type { NextStepPlan } from './next-step-plans.ts';
import { reviewSoundsFromSkillChecks } from './review-sounds.ts';

const children = ['ada', 'obi', 'eze'].map(student_id => ({ student_id, active: true }));

/**
 * Holds only the fields that these cases need; the cast hides the rest from the type checker.
 */
function aPlan(student_id: string, decided_at: string, sounds: string[]): NextStepPlan {
  return {
    id: `${student_id}-${decided_at}`,
    student_id,
    created_at: decided_at,
    decided_at,
    decision: 'APPROVED',
    targeted_items: { phonemes_to_flash: sounds, words_for_chain: [] },
  } as unknown as NextStepPlan;
}

test('sounds come in the order in which most children need them, whatever they are called', () => {
  const plans = [
    aPlan('ada', '2026-01-10T09:00:00Z', [' CK ', 'sh', 'k']),
    aPlan('obi', '2026-01-17T15:00:00Z', ['oo', 'sh', 'th', 'zzz']),
    aPlan('eze', '2026-01-18T09:00:00Z', ['s']),
  ];
  // Two children need 'sh', so it leads. Ada's ' CK ' and 'k' cannot count as two children. 'zzz'
  // is no known sound, and Eze's plan is from the day after.
  expect(reviewSoundsFromSkillChecks(plans, children, '2026-01-17')).toEqual([
    'sh',
    'c_k',
    'oo_long',
    'th_voiced',
  ]);
});

test('a plan older than four weeks asks for nothing, even from before a newer one', () => {
  const old = aPlan('ada', '2026-01-17T00:00:00Z', ['s']);
  expect(reviewSoundsFromSkillChecks([old], children, '2026-02-14')).toEqual(['s']);
  // 17 January plus 28 days is 14 February, the last day on which the plan counts.
  expect(reviewSoundsFromSkillChecks([old], children, '2026-02-15')).toEqual([]);
  expect(
    reviewSoundsFromSkillChecks([old], [{ student_id: 'ada', active: false }], '2026-01-18'),
  ).toEqual([]);
});
