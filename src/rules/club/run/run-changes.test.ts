/*
 * Checks what happens to a stored plan when another template is picked: which edits count as lost,
 * what carries over from the old plan, and that a session with a run is left alone. All tests
 * share one `basis`, the lesson, clock and staffing from which the fresh plan is built, and
 * `camp`, an untouched 180-minute plan.
 */
import { expect, test } from 'vitest';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { fillPlanLessons } from '../../course/plan/fill-plan-lessons.ts';
import { type LessonPlan, withPlanVersion } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { setBlockLesson } from '../../course/plan/plan-lesson-edits.ts';
import { isBlockDone, markBlockDone } from '../../course/run/finished-blocks.ts';
import { startRun } from '../../course/run/session-clock.ts';
import { isEditedPlan, type PlanBasis, withTemplatePlan } from './run-changes.ts';

const NOW = '2026-01-24T10:00:00.000Z';
const basis: PlanBasis = {
  lesson: 'L01',
  startClock: '10:00',
  staffMode: undefined,
  withLessons: plan => fillPlanLessons(plan, [], () => ({ pack: 'SEASON_A', lesson: 'L04' })),
};
const camp = planFromPreset('camp_180', 'L01');

test('whoever is away that day is still away with another template', () => {
  const adults = { T2: null };
  const planned = basis.withLessons(planFromPreset('camp_180', 'L01', '10:00', '2_ADULTS'));
  const club_plan = withPlanVersion({ ...planned, adults });
  // `basis` names no staff mode, yet the plan for two adults counts as unedited: since it has
  // `adults`, the fresh plan takes over its staff mode too.
  expect(isEditedPlan(club_plan, basis)).toBe(false);
  const changed = withTemplatePlan(sessionOfWeek(3, {}, { club_plan }), 'CLUB_90', basis, NOW);
  expect(changed.club_plan).toMatchObject({
    preset_id: 'compact_90',
    adults,
    staff_mode: '2_ADULTS',
  });
});

test('a session that has begun keeps its plan', () => {
  const running = sessionOfWeek(
    3,
    {},
    { club_plan: camp, timeline_run: startRun('CLUB_180', NOW) },
  );
  // `toBe` asks for the very same object, as the run is checked before a plan is built.
  expect(withTemplatePlan(running, 'CLUB_90', basis, NOW)).toBe(running);
});

test.each<[string, LessonPlan | undefined, boolean]>([
  ['no plan', undefined, false],
  ['a template as it comes', camp, false],
  ['a template with its lessons', basis.withLessons(camp), false],
  [
    'a lesson picked by hand',
    setBlockLesson(basis.withLessons(camp), 'learning_game-1', { pack: 'SEASON_A', lesson: 'L02' }),
    true,
  ],
  ['a block taken out', { ...camp, blocks: camp.blocks.slice(1) }, true],
  ['a name of its own', { ...camp, schedule_name: 'Market day' }, true],
  [
    'two adults on a device for three',
    planFromPreset('camp_180', 'L01', '10:00', '2_ADULTS'),
    true,
  ],
  ['a plan from no template', { ...camp, preset_id: null }, true],
])('edits would be lost with %s: %#', (_, plan, isEdited) => {
  // Lessons are filled into the stored plan before it is compared, so `camp` passes with or
  // without them, while the picked L02 differs from the L04 that `basis` fills in. The plan for
  // two adults has no `adults`, so here its staff mode does count as an edit.
  expect(isEditedPlan(plan, basis)).toBe(isEdited);
});

test('a new template takes back the done marks of the blocks that it doesn’t have', () => {
  const pause = camp.blocks.find(({ block_type }) => block_type === 'break')!.instance_id;
  const warmUp = camp.blocks[0]!.instance_id;
  const marked = [pause, warmUp].reduce(
    (session, id) => markBlockDone(session, id, null, '2026-01-24T09:00:00.000Z', 'T1'),
    sessionOfWeek(3, {}, { club_plan: camp }),
  );
  const changed = withTemplatePlan(marked, 'CLUB_90', basis, NOW);
  expect(changed.club_plan?.schedule_name).toBe('Short (90 minutes)');
  // The shorter template has no break, so that mark goes. The first block keeps its mark because
  // its `instance_id` is found in the new plan too.
  expect([isBlockDone(changed, pause), isBlockDone(changed, warmUp)]).toEqual([false, true]);
});
