import { expect, test } from 'vitest';
import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import type { NextStepPlan } from './next-step-plans.ts';
import { checksToKnow, plansAboutSounds, reviewSoundsFromSkillChecks } from './review-sounds.ts';
import type { SkillCheck } from './skill-check.ts';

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
  const id = later.source_assessment_id;
  const blending = { subtest3_blend: { wrong: [5, 6, 7, 8] } };
  expect(wantedAfter(later, aSkillCheck({ id, parts: blending }))).toEqual(['s']);
  const all = { ...blending, subtest2_sounds: {} };
  expect(wantedAfter(later, aSkillCheck({ id, parts: all }))).toEqual([]);

  // A phone that has only the plans.
  expect(wantedAfter(later)).toEqual(['s']);
  expect(wantedAfter({ ...later, primary_focus_skill: 'on_track' })).toEqual([]);
});

test('the few checks to know give the same sounds as all checks, whenever the plans were decided', () => {
  const firstDay = dayNumberOf('2026-01-01');
  const days = Array.from({ length: 60 }, (_, i) => dateOfDay(firstDay + i));
  const missing = aPlan('ada', `${days[0]}T00:00:00.000Z`, ['s']);
  const known = days.slice(0, 40).filter(day => {
    // Without its check it would pass for one about sounds.
    const later = {
      ...aPlan('ada', `${day}T23:59:59.999Z`, []),
      primary_focus_skill: 'on_track',
    } as const;
    const plans = [missing, later, aPlan('obi', later.decided_at!, [])];
    const checks = plans.map(({ source_assessment_id: id }) =>
      aSkillCheck({ id, parts: { subtest3_blend: {} } }),
    );
    const ids = checksToKnow(plans);
    const few = checks.filter(({ id }) => ids.includes(id));
    const soundsBy = (of: SkillCheck[]) =>
      days.map(date => reviewSoundsFromSkillChecks(plansAboutSounds(plans, of), children, date));
    expect(soundsBy(few)).toEqual(soundsBy(checks));
    return few.length > 0;
  });
  expect(known).toEqual(days.slice(0, 29));
});

test('a plan older than four weeks asks for nothing, even from before a newer one', () => {
  const old = aPlan('ada', '2026-01-17T00:00:00Z', ['s']);
  expect(reviewSoundsFromSkillChecks([old], children, '2026-02-14')).toEqual(['s']);
  expect(reviewSoundsFromSkillChecks([old], children, '2026-02-15')).toEqual([]);
  expect(
    reviewSoundsFromSkillChecks([old], [{ student_id: 'ada', active: false }], '2026-01-18'),
  ).toEqual([]);
});
