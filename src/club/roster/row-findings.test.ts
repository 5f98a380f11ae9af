import { expect, test } from 'vitest';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aChild } from '../../testing/club/club.ts';
import { readingFindings } from './row-findings.ts';

test('a row shows the level of the newest placement, also when another device has it', () => {
  const evidence = {
    assessments: [aPlacement({ result: { assigned_level: 'L2' } })],
    checks: [],
    plans: [],
    notes: [],
  };
  const placementOf = (last_assessed_at: string) => {
    const child = aChild({ current_level: 'L1', last_assessed_at });
    return readingFindings(child, evidence, { week: 3, dismissed: new Set() }).placement;
  };
  expect(placementOf('2026-01-17T10:05:00.000Z')).toBe('Placement: L2 · Words');
  expect(placementOf('2026-01-24T10:05:00.000Z')).toBe('Placement: L1 · Letters');
});
