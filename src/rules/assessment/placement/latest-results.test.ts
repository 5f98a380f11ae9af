/*
 * Checks which assessment stands for a child and what is built on that choice: the count of
 * children per level and the list for a move-up. The records come from shared helpers, and each
 * test overrides just the fields that matter to it.
 */
import { expect, test } from 'vitest';
import { anOpenPlacement, aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aChild } from '../../../testing/club/club.ts';
import { latestRealByStudent } from './latest-results.ts';
import { levelCounts } from './level-counts.ts';
import { promotionCandidates } from './promotion-candidates.ts';

test('the latest assessment is the newest by day, then by its end, time of entry and id', () => {
  const base = aPlacementRun('L2', { assessment_id: 'b' });
  // The id 'a' would lose to 'b' in the last comparison, so this record can win only by an earlier
  // one. Its 11:00 at +01:00 is 10:00 UTC.
  const newerEntry = { ...base, assessment_id: 'a', entered_at: '2026-01-17T11:00:00.000+01:00' };
  const leftOpen = {
    ...base,
    assessment_id: 'a',
    entered_at: '2026-01-17T08:00:00.000Z',
    completed_at: '2026-01-17T09:06:00.000Z',
  };
  const nextDay = { ...base, assessment_id: 'a', assessed_on: '2026-01-18' };
  const greaterId = { ...base, assessment_id: 'c' };
  for (const newest of [leftOpen, newerEntry, nextDay, greaterId]) {
    // Both orders are tried because the choice must not depend on the order of the list.
    expect(latestRealByStudent([base, newest]).get('child-1')).toBe(newest);
    expect(latestRealByStudent([newest, base]).get('child-1')).toBe(newest);
  }
});

test('open, abandoned and practice assessments never count', () => {
  const list = [
    anOpenPlacement(),
    aPlacementRun('L2', { status: 'ABANDONED' }),
    aPlacementRun('L2', { is_irr_practice: true }),
  ];
  expect(latestRealByStudent(list).size).toBe(0);
});

test('children to talk about for a move-up come in learner-code order', () => {
  const watched = aChild({
    student_id: 'w',
    learner_code: 'ZLM-002',
    active_flags: ['FLAG_PROMOTION_WATCH'],
  });
  // Carries the watch flag over as well, yet is expected once, as ELIGIBLE: the result goes before
  // the flag.
  const eligible = { ...watched, student_id: 'e', learner_code: 'ZLM-001' };
  // Has the flag too, but is left out as inactive.
  const away = { ...eligible, student_id: 'x', active: false };
  const plain = aChild({ student_id: 'p' });
  const result = { ...aPlacementRun('L3').computed_result!, promotion_eligible: true };
  const placement = aPlacementRun('L3', { student_id: 'e', computed_result: result });
  expect(promotionCandidates([watched, eligible, away, plain], [placement])).toEqual([
    { student_id: 'e', kind: 'ELIGIBLE', assessment_id: 'placement-1' },
    { student_id: 'w', kind: 'WATCH', assessment_id: null },
  ]);
});

test('each child counts once, at the level of the latest result', () => {
  const assessments = [
    aPlacementRun('L1', { student_id: 'ada' }),
    aPlacementRun('L3', { student_id: 'ada', assessed_on: '2026-02-01' }),
    aPlacementRun('L3', { student_id: 'obi' }),
  ];
  // The two at L3 are ada, whose later result replaces her L1, and obi.
  expect(levelCounts(assessments)).toEqual({
    passed: true,
    total: 2,
    by_level: { L0: 0, L1: 0, L2: 0, L3: 2, L4: 0 },
    unleveled: [],
  });
  // A completed record without a result still counts in the total, but under `unleveled`, which
  // turns `passed` false.
  const broken = aPlacementRun('L1', { student_id: 'uju', computed_result: null });
  expect(levelCounts([...assessments, broken])).toMatchObject({
    passed: false,
    total: 3,
    unleveled: [{ student_id: 'uju', assessment_id: 'placement-1' }],
  });
});
