/*
 * Checks what a template keeps of a plan, how the stored list changes on saving and deleting, and
 * what a template brings to another day. The shared plan holds details of one day as well as
 * lasting ones, so a test can show which of them survive. Most saves are read back with the club's
 * block types, since reading applies the limits again.
 */
import { expect, test } from 'vitest';
import { aBlock, aBlockType, aPlan, withTypes } from '../../../testing/course/plans.ts';
import {
  applyPlanTemplate,
  deletePlanTemplate,
  type PlanTemplate,
  readPlanTemplates,
  savePlanTemplate,
} from './plan-templates.ts';

const plan = aPlan(
  [aBlock('break', { prompt_add: ['Drink'] }), aBlock('typed', { type_id: 'bt-1' })],
  {
    lesson: 'L03',
    adults: { T1: 'ada' },
    who: { 'B1:break-1': 'T2' },
    lessons: {},
  },
);
/**
 * The club has a longer break than the built-in one and a type of its own, which the plan's typed
 * block refers to.
 */
const club = withTypes({ break: { max: 30 } }, [aBlockType()]);

const now = '2026-01-17T10:00:00.000Z';

/** The templates once the plan has been saved under one more name. */
function saved(stored: unknown, name: string, template_id = name): PlanTemplate[] {
  const result = savePlanTemplate(stored, plan, name, { template_id, now }, club);
  return result.ok ? readPlanTemplates(result.stored, club) : [];
}

test('a template keeps the session and its own types, not the day’s adults and lessons', () => {
  const [template] = saved([], 'Rainy Saturday', 'tpl-1');
  expect(template).toEqual({
    ...aPlan([aBlock('break'), aBlock('typed', { type_id: 'bt-1' })]),
    schema_version: '1.7.0',
    schedule_name: 'Rainy Saturday',
    who: { 'B1:break-1': 'T2' },
    block_types: [aBlockType()],
    template_id: 'tpl-1',
  });
  // An id that is not text and an entry that is not an object are skipped without spoiling the
  // readable one.
  expect(readPlanTemplates([template, { ...template, template_id: 7 }, null], club)).toEqual([
    template,
  ]);
  expect(readPlanTemplates(undefined)).toEqual([]);
});

test('a template of the same name is replaced in its place, even when the list is full', () => {
  const full = Array.from({ length: 30 }, (_, i) => `Day ${i}`).reduce(
    (list, name) => saved(list, name),
    [] as PlanTemplate[],
  );
  // The name matches "Day 7" once trimmed and without regard to case, so entry 7 takes the new
  // spelling but keeps its old id instead of "new".
  const replaced = saved(full, '  dAY 7 ', 'new');
  expect(replaced.map(({ template_id }) => template_id)).toEqual(
    full.map(({ template_id }) => template_id),
  );
  expect(replaced[7]?.schedule_name).toBe('dAY 7');
  const made = { template_id: 'x', now };
  // With 30 templates stored, a name not yet in the list has no room.
  expect(savePlanTemplate(full, plan, 'Day 30', made, club)).toEqual({ ok: false, reason: 'FULL' });
  expect(readPlanTemplates(deletePlanTemplate(full, 'Day 7', now), club)).toHaveLength(29);
});

test('an entry that only a newer version can read outlives every save and deletion', () => {
  const newer = {
    template_id: 'newer',
    schema_version: '1.8.0',
    blocks: [{ block_type: 'choir' }],
  };
  const result = savePlanTemplate([newer], plan, 'Rainy', { template_id: 'rainy', now }, club);
  if (!result.ok) throw new Error(result.reason);
  const left = deletePlanTemplate(result.stored, 'rainy', now);
  // The check is for the same object, not an equal one: an unreadable entry must pass through both
  // writes untouched.
  expect(left[0]).toBe(newer);
  expect(readPlanTemplates(left, club)).toEqual([]);
});

test.each([
  ['  ', plan, 'NO_NAME'],
  ['Empty', aPlan([]), 'INVALID'],
])('the template "%s" is not saved', (name, unfit, reason) => {
  // The blank name is refused before the plan is looked at; the empty plan fails because a plan
  // needs at least one block.
  expect(savePlanTemplate([], unfit, name, { template_id: 'x', now })).toEqual({
    ok: false,
    reason,
  });
});

test('a template with the club’s longer break is still there at the next read', () => {
  const long = aPlan([aBlock('break', { duration_min: 25 })]);
  const result = savePlanTemplate([], long, 'Long break', { template_id: 'tpl-1', now }, club);
  if (!result.ok) throw new Error(result.reason);
  expect(readPlanTemplates(result.stored, club)).toEqual([result.template]);
  // Read without the club's settings, the break of 25 minutes is cut to the built-in limit of 15
  // rather than the template being lost.
  expect(readPlanTemplates(result.stored)[0]?.blocks[0]?.duration_min).toBe(15);
});

test('a class that a template leaves out has no lesson on the next day either', () => {
  const left = { 'station_split-1@sunrise': null };
  const groups = aPlan([aBlock('station_split')], {
    lessons: { ...left, 'station_split-1@comets': { pack: 'SEASON_A', lesson: 'L04' } },
  });
  const result = savePlanTemplate([], groups, 'Wednesday', { template_id: 'tpl-1', now }, club);
  if (!result.ok) throw new Error(result.reason);
  const [template] = readPlanTemplates(result.stored, club);
  // Only the null entry survives: the lesson L04 belonged to that day, while "no lesson" for a
  // class is part of the arrangement.
  expect(applyPlanTemplate(aPlan([aBlock('break')]), template!).lessons).toEqual(left);
});

test('using a template keeps the day’s lesson, start and adults', () => {
  const [template] = saved([], 'Rainy Saturday');
  const today = aPlan([aBlock('storytelling')], {
    lesson: 'L05',
    start_clock: '15:00',
    staff_mode: '2_ADULTS',
    adults: { T2: null },
    lessons: { 'storytelling-1': null },
  });
  // Today's own lesson entry goes with the blocks it belonged to. The template's block types are
  // not copied into the plan, whose block still names bt-1.
  expect(applyPlanTemplate(today, template!)).toEqual({
    ...aPlan([aBlock('break'), aBlock('typed', { type_id: 'bt-1' })]),
    schema_version: '1.7.0',
    schedule_name: 'Rainy Saturday',
    lesson: 'L05',
    start_clock: '15:00',
    staff_mode: '2_ADULTS',
    adults: { T2: null },
    who: { 'B1:break-1': 'T2' },
  });
});
