/*
 * Checks how the rows of a class are merged and titled for the builder. Every test builds a plan,
 * sends it through builderTimelines for the INT class of one week 4 day and compares a few fields
 * of the rows. Edited plans go through the same path again.
 */
import { expect, test } from 'vitest';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aPlanDay } from '../../../testing/course/plan-days.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { addClassBlock } from '../../course/plan/classes/class-part-edits.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { builderTimelines } from './builder-rows.ts';
import { chooseLead } from './class-row.ts';

const day = aPlanDay(sessionOfWeek(4));
const boats = day.classes.find(({ level }) => level === 'INT')!;
const rowsOf = (plan: LessonPlan) => builderTimelines(plan, day).get(boats.key)!;
const halvesOf = (plan: LessonPlan) =>
  rowsOf(plan).map(({ half, minutes, who }) => [half, minutes, who]);

test('a group split is one row for an older class, unless A3 changes tables halfway', () => {
  const split = aBlock('station_split', { duration_min: 25 });
  // Different leads, T3 and then SELF, keep the halves apart: 12 + 13 minutes.
  expect(halvesOf(aPlan([split], { staff_mode: '3_ADULTS' }))).toEqual([
    [1, 12, 'T3'],
    [2, 13, 'SELF'],
  ]);
  const plan = aPlan([split], { staff_mode: '2_ADULTS' });
  expect(halvesOf(plan)).toEqual([[null, 25, 'SELF']]);

  const led = chooseLead(plan, boats, rowsOf(plan)[0]!, 'T2');
  expect(halvesOf(led)).toEqual([[null, 25, 'T2']]);
  // SELF is the row's usual lead, so choosing it removes the stored T2 instead of storing SELF.
  expect(chooseLead(led, boats, rowsOf(led)[0]!, 'SELF').who).toBeUndefined();

  // Placed after the first half, the part would stand between the halves. They would no longer be
  // neighbours, and the row could not merge.
  const withPart = addClassBlock(plan, boats.key, rowsOf(plan)[0]!.key, 'HANDWRITING', 'INT');
  expect(rowsOf(withPart).map(({ label }) => label)).toEqual(['Groups', 'Handwriting']);
});

test('a card goes by its own title, and says it once', () => {
  const cards = [undefined, 'Birthdays'].map((card_title, i) =>
    aBlock('custom_card', { instance_id: `card-${i}`, content: { card_title } }),
  );
  expect(rowsOf(aPlan(cards)).map(({ label, what }) => [label, what])).toEqual([
    ['Custom card', ''],
    ['Birthdays', ''],
  ]);
});
