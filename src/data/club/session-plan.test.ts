/*
 * Asks `loadSessionPlan` for a plan in both of its ways: from the session itself, and ready-made
 * when there is none to read. The `stored` flag tells the two apart.
 */
import { expect, test } from 'vitest';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { aClub, aSession } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadSessionPlan } from './session-plan.ts';

const { config } = aClub();
const friday = aSession({ week_number: 3, day_kind: 'FRI', session_date: '2026-01-23' });

test('a session’s own plan is shown with the calendar’s lesson', async () => {
  const { store } = await memoryStore();
  // L09 differs from the calendar's L03 on purpose, so that the result shows which of the two
  // wins.
  const club_plan = aPlan([aBlock('storytelling')], { lesson: 'L09' });
  const { plan, stored } = await loadSessionPlan({ ...friday, club_plan }, [], config, store);
  expect(stored).toBe(true);
  expect(plan).toMatchObject({ lesson: 'L03', blocks: [{ instance_id: 'storytelling-1' }] });
});

test('a session without a readable plan gets that of its day, for the adults there are', async () => {
  const { store } = await memoryStore();
  // `blocks` is a number here, so the plan can't be parsed and counts as none.
  const broken = { ...friday, club_plan: { blocks: 7 } as unknown as LessonPlan };
  const shown = await loadSessionPlan(broken, [], config, store);
  expect(shown).toMatchObject({
    stored: false,
    plan: { preset_id: 'compact_90', lesson: 'L03', staff_mode: '2_ADULTS' },
  });
  await store.updateDevice({ default_staff_mode: '3_ADULTS' });
  // No session at all this time: without a day there is no lesson, and the adults come from the
  // device's setting.
  const chosen = await loadSessionPlan(null, [], config, store);
  expect(chosen.plan).toMatchObject({
    preset_id: 'club_standard_120',
    lesson: null,
    staff_mode: '3_ADULTS',
  });
});
