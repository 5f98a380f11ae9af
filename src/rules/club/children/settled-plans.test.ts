/*
 * Checks which plans still wait for review after settling, and that neither settling twice nor
 * reversing the input changes the outcome.
 */
import { expect, test } from 'vitest';
import { aPlanOf, aSkillCheck, type PartMarks } from '../../../testing/assessment/skill-checks.ts';
import type { SkillCheckPart } from '../../assessment/skill/skill-enums.ts';
import { settlePlans } from './settled-plans.ts';

const UNKNOWN = { attempted: 2 };
const aCheckOf = (day: string, parts: Partial<Record<SkillCheckPart, PartMarks>>) =>
  aSkillCheck({ id: day, assessed_on: `2026-01-${day}`, parts });

test('of the plans that devices made apart, the last about each gap waits, and none about what is known', () => {
  // 17 and 18 are about the same sounds, so only 18 waits. The gap in 4A from 19 is answered by
  // the check of 21, and nothing later answers the blending of 20.
  const checks = [
    aCheckOf('17', { subtest2_sounds: UNKNOWN }),
    aCheckOf('18', { subtest2_sounds: UNKNOWN }),
    aCheckOf('19', { '4A': UNKNOWN }),
    aCheckOf('20', { subtest3_blend: UNKNOWN }),
    aCheckOf('21', { '4A': {} }),
  ];
  const plans = checks.map(check => aPlanOf(check, { id: check.id }));
  const settled = settlePlans(plans, checks);
  const waiting = settled.filter(({ decision }) => decision === 'PENDING_REVIEW');
  expect(waiting.map(({ id }) => id)).toEqual(['18', '20']);
  expect(settlePlans(settled, checks)).toEqual(settled);
  expect(settlePlans([...plans].reverse(), [...checks].reverse())).toEqual([...settled].reverse());
});
