/*
 * Starts the week 1 plan at its first and then at its second assessment block, and asks at the
 * very moment of the start whether the first half is over.
 */
import { expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import { isAssessmentBlock } from '../hub/assessment-blocks.ts';
import { isFirstHalfOver } from './first-half.ts';

const NOW = '2026-01-17T10:30:00.000Z';
const plan = planFromPreset('week1_baseline', null);
/**
 * Indexes of the first two assessment blocks; flatMap drops the empty arrays.
 */
const [first = 0, second = 0] = plan.blocks.flatMap((block, i) =>
  isAssessmentBlock(block) ? i : [],
);

test.each([
  ['in its first half', first, false],
  ['in its second half', second, true],
])('the first half of a session %s', (_, block, isOver) => {
  const timeline_run = startPlanRunAtSegment(plan, block, NOW, null);
  expect(isFirstHalfOver(aSession({ timeline_run }), NOW)).toBe(isOver);
});
