/*
 * Runs the plan edits on small built plans and on the 120-minute preset, then compares the
 * returned plan with the expected one. Edits are chained by passing each result on, and the input
 * plan stays usable for comparison. Two matchers carry different meanings: toEqual compares
 * content, while toBe demands the same object, which is how an edit reports that nothing changed.
 * The expected schema_version follows the content, rising with newer fields and falling again once
 * they are gone.
 */
import { expect, test } from 'vitest';
import { aBlock, aBlockType, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { fillPlanLessons } from './fill-plan-lessons.ts';
import { foldBuddyIntoStory } from './fold-buddy-into-story.ts';
import type { LessonPlan } from './lesson-plan.ts';
import type { LessonRef } from './lessons/block-lessons.ts';
import {
  addBlock,
  addTypedBlock,
  duplicateBlock,
  moveBlock,
  removeBlock,
  resetBlockContent,
  setBlockComment,
  setBlockContent,
  setBlockEnabled,
  setBlockMinutes,
  setBlockValue,
  setStartClock,
  setStoryBook,
  switchPreset,
} from './plan-edits.ts';
import { planFromPreset } from './plan-from-preset.ts';
import { setBlockLesson } from './plan-lesson-edits.ts';
import { applyStaffModeChange, staffModeChange } from './staff-mode-change.ts';

const L03: LessonRef = { pack: 'SEASON_A', lesson: 'L03' };
const L04: LessonRef = { pack: 'SEASON_A', lesson: 'L04' };
const ids = (plan: LessonPlan) => plan.blocks.map(block => block.instance_id);
const standard = planFromPreset('club_standard_120', 'L03');

test('every further group split puts the second group at the big screen', () => {
  const one = addBlock(aPlan([]), 'station_split');
  // Position 0 puts the new split first and 99 is clamped to the end, so the numbers in the ids
  // follow the order of adding, not the place in the plan.
  const three = addBlock(addBlock(one, 'station_split', 0), 'station_split', 99);
  expect(three.blocks.map(block => [block.instance_id, block.content?.left_group])).toEqual([
    ['station_split-2', 'B2'],
    ['station_split-1', 'B1'],
    ['station_split-3', 'B2'],
  ]);
  // Index 1 is station_split-1. The reset picks a group by looking at the other splits, both B2,
  // and arrives at the B1 that the block already has, so the same plan comes back.
  const reset = resetBlockContent(three, 1);
  expect(reset).toBe(three);
});

test('a copy of a block stands right after it and keeps its lessons', () => {
  const lessons = { 'station_split-1@B1': L03 };
  const plan = duplicateBlock({ ...standard, lessons }, 1);
  // The copy is numbered 3 because station_split-2 is already in the preset, yet it stands between
  // the two.
  expect(ids(plan).slice(1, 4)).toEqual(['station_split-1', 'station_split-3', 'station_split-2']);
  expect(plan.lessons).toEqual({ ...lessons, 'station_split-3@B1': L03 });
});

test('removing the last block with a lesson lets older devices read the plan again', () => {
  const plan = fillPlanLessons(aPlan([aBlock('tiered_qa'), aBlock('break')]), [], () => L03);
  expect(plan.schema_version).toBe('1.6.0');
  // Once the tiered_qa entry is gone no lessons are left, so the field itself has to disappear; an
  // empty record left behind would fail the comparison with a plan that never had one.
  const removed = removeBlock(plan, 0);
  expect(removed).toEqual(aPlan([aBlock('break')]));
});

test('edits that do not apply give back the very same plan', () => {
  const plan = aPlan([aBlock('storytelling'), aBlock('break')]);
  // Each edit is void for its own reason: there is no block 7 or 0.5, 99 is clamped to the place
  // the break already has, 10.4 rounds to the 10 minutes it already lasts, a blank comment equals
  // none, "ten" is no time, and a break takes neither a book nor a lesson.
  const edits: ((plan: LessonPlan) => LessonPlan)[] = [
    same => removeBlock(same, 7),
    same => duplicateBlock(same, 0.5),
    same => moveBlock(same, 1, 99),
    same => setBlockEnabled(same, 0, true),
    same => setBlockMinutes(same, 0, Number.NaN),
    same => setBlockMinutes(same, 1, 10.4),
    same => setBlockContent(same, 0, { igbo_gloss: true }),
    same => setBlockValue(same, 0, '', 'x'),
    same => setBlockValue(same, 0, 'speed', undefined),
    same => setStoryBook(same, 0, { src: 'LESSON' }),
    same => setStoryBook(same, 1, { src: 'LIBRARY', story_id: 'hen' }),
    same => setBlockComment(same, 0, '  '),
    same => setStartClock(same, 'ten'),
    same => setStartClock(same, '10:00'),
    same => setBlockLesson(same, 'break-1', L03),
    same => setBlockLesson(same, 'storytelling-1', undefined),
    same => foldBuddyIntoStory(same),
  ];
  // Identity matters here: an equal copy would pass toEqual but would still count as a change to
  // be saved.
  for (const edit of edits) expect(edit(plan)).toBe(plan);
  const filled = fillPlanLessons(plan, [], () => L03);
  // The second filling offers null for every part, so any entry that was worked out anew instead
  // of kept would show up.
  expect(fillPlanLessons(filled, [], () => null)).toBe(filled);
});

test('minutes stay within what the club allows for the type', () => {
  const plan = addTypedBlock(aPlan([aBlock('break')]), aBlockType({ minutes: 7 }));
  const config = withTypes({ break: { max: 30 } }, [aBlockType({ max: 20 })]);
  const minutes = (changed: LessonPlan) => changed.blocks.map(block => block.duration_min);
  // 99 is cut to the maximum of the block's type: 30 for the break and 20 for the typed block with
  // this config, 15 for the break without one. The block that is not edited keeps its minutes.
  expect(minutes(setBlockMinutes(plan, 0, 99, config))).toEqual([30, 7]);
  expect(minutes(setBlockMinutes(plan, 0, 99))).toEqual([15, 7]);
  expect(minutes(setBlockMinutes(plan, 1, 99, config))).toEqual([10, 20]);
});

test('a setting is kept only while it differs from the type’s default', () => {
  const type = aBlockType({
    fields: [{ id: 'loud', label: 'Loud', kind: 'TOGGLE', value: false }],
  });
  const plan = aPlan([aBlock('storytelling')]);
  const loud = setBlockValue(plan, 0, 'loud', true, type);
  expect([loud.schema_version, loud.blocks[0]?.values]).toEqual(['1.7.0', { loud: true }]);
  // Going back to false, the default, removes the last entry; values then vanishes as a whole and
  // the version drops back with it.
  expect(setBlockValue(loud, 0, 'loud', false, type)).toEqual(plan);
});

test('a library book replaces the story of another lesson', () => {
  const plan = aPlan([aBlock('storytelling', { content: { story: 'L05', role_play: true } })]);
  const book = { src: 'LIBRARY', story_id: 'hen' } as const;
  // The book takes the place of the story key, while role_play, which has nothing to do with the
  // choice of book, has to survive.
  const told = setStoryBook(plan, 0, book);
  expect([told.schema_version, told.blocks[0]?.content]).toEqual([
    '1.7.0',
    { book, role_play: true },
  ]);
});

test('another ready-made session keeps the day’s adults and start', () => {
  const planned = {
    ...setStartClock(standard, '9:05'),
    adults: { T3: null },
    who: { 'B1:break-1': 'T2' },
  } as const;
  // The who entry names a part of the old session, so it must not be carried over to blocks of the
  // new one. The start comes back as 09:05 because setStartClock pads the hour.
  const switched = switchPreset(planned, 'compact_90');
  expect(switched).toMatchObject({ start_clock: '09:05', lesson: 'L03', adults: { T3: null } });
  expect([switched.who, switched.schema_version]).toEqual([undefined, '1.5.0']);
});

test('two adults have no reading buddies; a third brings them back', () => {
  const plan = aPlan([aBlock('storytelling'), aBlock('buddy_reading')]);
  // The change is worked out from the same plan that it is applied to.
  const changeTo = (from: LessonPlan, mode: LessonPlan['staff_mode']) =>
    applyStaffModeChange(from, staffModeChange(from, mode));
  const two = changeTo(plan, '2_ADULTS');
  expect(two.blocks.map(block => block.enabled)).toEqual([true, false]);
  // The buddy block was switched off rather than removed, which is why the third adult can restore
  // the plan exactly.
  expect(changeTo(two, '3_ADULTS')).toEqual(plan);
  // Here buddy reading is the sole block. It stays on even with two adults, since a plan with all
  // blocks off is refused when read.
  const only = changeTo(aPlan([aBlock('buddy_reading')]), '2_ADULTS');
  expect([only.staff_mode, only.blocks[0]?.enabled]).toEqual(['2_ADULTS', true]);
});

// Columns are the story's minutes, whether buddy reading is on, and the story's minutes
// afterwards. The gain is 15 at 30 minutes, 10 at 40 and nothing at 60, where the story is not
// shortened either. A buddy block that is off adds no time but is removed all the same.
test.each([
  [30, true, 45],
  [40, true, 50],
  [60, true, 60],
  [30, false, 30],
])('a story of %i minutes takes over the time of reading buddies', (minutes, enabled, longer) => {
  const plan = aPlan([
    aBlock('storytelling', { duration_min: minutes }),
    aBlock('buddy_reading', { enabled }),
  ]);
  expect(foldBuddyIntoStory(plan).blocks).toEqual([
    aBlock('storytelling', { duration_min: longer }),
  ]);
});

test('a class that moves to another lesson has it in the later parts, too', () => {
  // Keys join a block id and a class. B1 has L03 in both splits, so the second follows the first;
  // the story on L04 and the INT entry must stay untouched.
  const lessons = {
    'station_split-1@B1': L03,
    'station_split-2@B1': L03,
    'storytelling-1@B1': L04,
    'station_split-2@INT': L03,
  };
  const plan = { ...standard, lessons };
  // Null is stored as a choice of its own and is passed on to the later split just like L04.
  for (const lesson of [L04, null]) {
    const changed = setBlockLesson(plan, 'station_split-1@B1', lesson);
    const moved = { 'station_split-1@B1': lesson, 'station_split-2@B1': lesson };
    expect(changed.lessons).toEqual({ ...lessons, ...moved });
    // Also back again.
    expect(setBlockLesson(changed, 'station_split-1@B1', L03).lessons).toEqual(lessons);
  }
  // Changes run forward only: the first split keeps L03 when the second one is cleared.
  const onlyLast = setBlockLesson(plan, 'station_split-2@B1', null);
  expect(onlyLast.lessons).toEqual({ ...lessons, 'station_split-2@B1': null });
});

test('the questions after a story get the story’s lesson, up to the next story', () => {
  const plan = aPlan([
    aBlock('storytelling'),
    aBlock('tiered_qa'),
    aBlock('storytelling', { instance_id: 'storytelling-2' }),
    aBlock('tiered_qa', { instance_id: 'tiered_qa-2' }),
  ]);
  // The second story ends the reach of the change, so neither it nor tiered_qa-2 gets an entry.
  expect(setBlockLesson(plan, 'storytelling-1', L04).lessons).toEqual({
    'storytelling-1': L04,
    'tiered_qa-1': L04,
  });
});
