import { expect, test } from 'vitest';
import { aPlanOf, aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import type { NextStepPlan } from './next-step-plans.ts';
import { plansAboutSounds, reviewSoundsFromSkillChecks, soundsByNow } from './review-sounds.ts';
import type { SkillCheck } from './skill-check.ts';

const KNOWN = { seconds: 40 };

const children = ['ada', 'obi', 'eze'].map(student_id => ({ student_id, active: true }));

function aPlan(student_id: string, decided_at: string, sounds: string[]): NextStepPlan {
  return {
    id: `${student_id}-${decided_at}`,
    student_id,
    source_assessment_id: `check-${student_id}-${decided_at}`,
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
  expect(reviewSoundsFromSkillChecks(plans, children, '2026-01-17')).toEqual([
    'sh',
    'c_k',
    'oo_long',
    'th_voiced',
  ]);
});

test('only a later check of sounds ends the review of those that an earlier one found missing', () => {
  const missing = aPlan('ada', '2026-01-10T09:00:00Z', ['s']);
  const later = {
    ...aPlan('ada', '2026-01-17T09:00:00Z', []),
    primary_focus_skill: 'blend',
  } as const;
  const wantedAfter = (plan: NextStepPlan, ...checks: SkillCheck[]) =>
    reviewSoundsFromSkillChecks(plansAboutSounds([missing, plan], checks), children, '2026-01-24');
  const source = { id: later.source_assessment_id, student_id: 'ada' };
  const blending = { subtest3_blend: { wrong: [5, 6, 7, 8] } };
  expect(wantedAfter(later, aSkillCheck({ ...source, parts: blending }))).toEqual(['s']);
  const all = { ...blending, subtest2_sounds: {} };
  expect(wantedAfter(later, aSkillCheck({ ...source, parts: all }))).toEqual([]);

  // A phone that has only the plans.
  expect(wantedAfter(later)).toEqual(['s']);
  expect(wantedAfter({ ...later, primary_focus_skill: 'on_track' })).toEqual([]);
});

test.each<[string, Parameters<typeof aSkillCheck>[0], string[]]>([
  ['the sounds', { parts: { subtest2_sounds: {} } }, ['a', 'i']],
  ['the letters', { parts: { subtest1_letters: KNOWN } }, ['m', 'o']],
  ['all', { parts: { subtest1_letters: KNOWN, subtest2_sounds: {}, subtest3_blend: {} } }, []],
  ['blending', { parts: { subtest3_blend: {} } }, ['a', 'i', 'm', 'o']],
  ['nothing new', { parts: { subtest2_sounds: { attempted: 5 } } }, ['a', 'i', 'm', 'o']],
])(
  'a later check that finds %s right ends the review of just that, decided on or not',
  (_, later, left) => {
    const first = aSkillCheck({
      parts: { subtest1_letters: { wrong: [3, 5] }, subtest2_sounds: { wrong: [0, 2] } },
    });
    const plan = aPlanOf(first, { decision: 'APPROVED' });
    const checks = [first, aSkillCheck({ id: 'later', assessed_on: '2026-01-24', ...later })];
    const child = { student_id: 'child-1', active: true };
    const plans = plansAboutSounds([plan], checks);
    expect(reviewSoundsFromSkillChecks(plans, [child], '2026-01-24')).toEqual(left);
  },
);

test('a plan older than four weeks asks for nothing, even from before a newer one', () => {
  const old = aPlan('ada', '2026-01-17T00:00:00Z', ['s']);
  expect(reviewSoundsFromSkillChecks([old], children, '2026-02-14')).toEqual(['s']);
  expect(reviewSoundsFromSkillChecks([old], children, '2026-02-15')).toEqual([]);
  expect(
    reviewSoundsFromSkillChecks([old], [{ student_id: 'ada', active: false }], '2026-01-18'),
  ).toEqual([]);
});

test('a sound of a plan is found among the secure ones, whatever it is called', () => {
  const plan = aPlan('ada', '2026-01-10T09:00:00Z', ['c', 'oo', 'ai', 'b']);
  expect(soundsByNow(plan, ['ck', 'oo', 'b'])).toEqual({ secure: ['c', 'oo', 'b'], left: ['ai'] });
});
