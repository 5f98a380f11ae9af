import { expect, test } from 'vitest';
import type { PlanAdults } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { PresetId } from '../../course/plan/session-presets.ts';
import { staffModeChange } from '../../course/plan/staff-mode-change.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import { staffAdviceText } from './staff-advice.ts';

const adviceFor = (preset: PresetId, adults: number, isRound = false) => {
  const plan = planFromPreset(preset, null);
  return staffAdviceText(plan, staffModeChange(plan, '2_ADULTS'), adults, { isRound });
};

test('with an adult missing, placement checks wait, but not in a plan that has time for them', () => {
  const waits = expect.stringContaining('No placement checks today');
  const newChildren = expect.stringContaining('before or after the session');
  const { items } = adviceFor('club_standard_120', 2);
  expect(items.slice(-2)).toEqual([waits, newChildren]);
  expect(adviceFor('week1_baseline', 2).items).not.toContainEqual(waits);
  expect(adviceFor('club_standard_120', 2, true).items).not.toContainEqual(waits);
});

test.each([
  [0, [/^Big assessment first: 2 children\. Do it before or after the session/]],
  [1, [/^Big assessment first: 2 children\.$/, /^New children: do their placement/]],
])(
  'nobody due for a big assessment is sent to a placement: %i new children besides',
  (newChildren, last) => {
    const plan = planFromPreset('club_standard_120', null);
    const change = staffModeChange(plan, '2_ADULTS');
    const turns = { dueForBig: 2, newChildren };
    const { items } = staffAdviceText(plan, change, 2, { turns });
    const texts = [/^No placement checks today \(2 adults\)\.$/, ...last];
    expect(items.slice(-texts.length)).toEqual(texts.map(text => expect.stringMatching(text)));
  },
);

test('the list of placements can wait only while no new child is on it', () => {
  const plan = planFromPreset('club_standard_120', null);
  const itemsFor = (newChildren: number) =>
    staffAdviceText(plan, staffModeChange(plan, '2_ADULTS'), 1, { turns: { newChildren } }).items;
  expect(itemsFor(0)).toContain('No placement checks today (1 adult): the list can wait.');
  expect(itemsFor(1)).toContain('No placement checks today (1 adult).');
});

test.each([
  [[], [], []],
  [
    ['INT'],
    ['Intermediate works in pairs in the groups: no A3.'],
    ['A3 is back with Intermediate in the groups.'],
  ],
] as const)('only older classes that have children are named: %j', (tables, without, back) => {
  const plan = planFromPreset('club_standard_120', null);
  const linesFor = (to: StaffMode, adults: number) =>
    staffAdviceText(plan, staffModeChange(plan, to), adults, { tables }).items.filter(line =>
      /Intermediate|Advanced/.test(line),
    );
  expect(linesFor('2_ADULTS', 2)).toEqual(without);
  expect(linesFor('3_ADULTS', 3)).toEqual(back);
});

test('the heading counts the adults who are there', () => {
  expect(adviceFor('week1_baseline', 1).heading).toBe('1 adult today.');
  expect(adviceFor('week1_baseline', 2).heading).toBe('2 adults today.');
});

test('the jobs of whoever is missing go to somebody who is there', () => {
  const jobs = (adults: PlanAdults, count: number) => {
    const plan = { ...planFromPreset('week1_baseline', null), adults };
    return staffAdviceText(plan, staffModeChange(plan, '2_ADULTS'), count).items[1];
  };
  expect(jobs({ T3: null }, 2)).toMatch(/^A3’s jobs go to A2/);
  expect(jobs({ T2: null }, 2)).toMatch(/^A2’s jobs go to A3/);
  expect(jobs({ T2: null, T3: null }, 1)).toMatch(/^One adult has one job at a time/);
});
