/*
 * Checks the advice for a change to two adults, built from a preset and the change that
 * `staffModeChange` works out for it.
 */
import { expect, test } from 'vitest';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { PresetId } from '../../course/plan/session-presets.ts';
import { staffModeChange } from '../../course/plan/staff-mode-change.ts';
import { staffAdviceText } from './staff-advice.ts';

// `waits` tells whether the line on placement checks is expected; a plan that holds tests must
// leave it out.
test.each<[PresetId, boolean]>([
  ['club_standard_120', true],
  ['week1_baseline', false],
])('with two adults placement checks wait, but not in a plan with tests: %s', (preset, waits) => {
  const plan = planFromPreset(preset, null);
  const { heading, items } = staffAdviceText(plan, staffModeChange(plan, '2_ADULTS'));
  expect(heading).toMatch(/^2 adults today\./);
  expect(items.some(item => item.startsWith('No placement checks today'))).toBe(waits);
});
