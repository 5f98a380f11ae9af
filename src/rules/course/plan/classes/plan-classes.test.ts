/*
 * Checks the plan as one class sees it: the order of its rows, the edits to its own parts, who
 * leads a row and who sits in a seat. The tests build small plans, apply one or more edits and
 * read the row keys back through classRows. Edits return a new plan, or the very same object when
 * nothing changes, which is why many checks use toBe on the plan.
 */
import { expect, test } from 'vitest';
import { aBlock, aPlan } from '../../../../testing/course/plans.ts';
import type { LessonPlan } from '../lesson-plan.ts';
import { removeBlock } from '../plan-edits.ts';
import type { ClassBlock } from './class-only-parts.ts';
import {
  addClassBlock,
  moveClassBlock,
  removeClassBlock,
  updateClassBlock,
} from './class-part-edits.ts';
import { classRows, resolveAdults, setAdults, setWhoLeads, whoFor } from './plan-classes.ts';

/**
 * The tests name rows by the ids these blocks get, such as station_split-1, and the halves of the
 * split by a further -1 or -2.
 */
const BLOCKS = [aBlock('silent_signal'), aBlock('station_split'), aBlock('storytelling')];

/**
 * Where a part stands is what most tests are about, so `after` has no default; an empty one puts
 * the part ahead of the first block.
 */
function aPart(id: string, after: string, fields: Partial<ClassBlock> = {}): ClassBlock {
  return {
    id,
    track: 'INT',
    after,
    kind: 'CUSTOM',
    title: id,
    where: '',
    minutes: 10,
    who: 'SELF',
    ...fields,
  };
}

/**
 * Without a level, classRows works it out from the key and the places of the class's parts.
 */
const rowsOf = (plan: LessonPlan, key: string, level?: Parameters<typeof classRows>[3]) =>
  classRows(plan.blocks, plan.class_blocks, key, level).map(row => row.key);

test('the older classes have two rows for a group split, with their own parts between them', () => {
  // The part y hangs on x, not on a block, so it shows that parts can form a chain; z stands
  // before everything.
  const plan = aPlan(BLOCKS, {
    class_blocks: [aPart('x', 'station_split-1-1'), aPart('y', 'x'), aPart('z', '')],
  });
  const int = ['z', 'silent_signal-1', 'station_split-1-1', 'x', 'y', 'station_split-1-2'];
  expect(rowsOf(plan, 'INT')).toEqual([...int, 'storytelling-1']);
  // The parts belong to INT, so B1 sees none of them, and its split is one row.
  expect(rowsOf(plan, 'B1')).toEqual(['silent_signal-1', 'station_split-1', 'storytelling-1']);
});

test('a class sees only its own blocks, and a split of its own as one row', () => {
  const plan = aPlan([
    aBlock('station_split', { only: 'INT' }),
    aBlock('break', { only: 'sunrise' }),
    aBlock('storytelling'),
  ]);
  // A block for INT reaches moon through its level, and since it has the split to itself there are
  // no halves. The break is for sunrise alone, so moon skips it.
  expect(rowsOf(plan, 'moon', 'INT')).toEqual(['station_split-1', 'storytelling-1']);
  expect(rowsOf(plan, 'sunrise', 'B1')).toEqual(['break-1', 'storytelling-1']);
});

test('a class’s part is added only after one of its own rows', () => {
  const plan = aPlan(BLOCKS);
  expect(addClassBlock(plan, 'B1', 'storytelling-9', 'HANDWRITING')).toBe(plan);
  // B1 has no row for half a split, so that key is refused just like an unknown one.
  expect(addClassBlock(plan, 'B1', 'station_split-1-1', 'HANDWRITING')).toBe(plan);
  const added = addClassBlock(plan, 'B1', 'station_split-1', 'HANDWRITING');
  expect(rowsOf(added, 'B1')[2]).toBe('class-1');
  expect(added.schema_version).toBe('1.5.0');
});

test('a part moves row by row within its class and stops at both ends', () => {
  const plan = aPlan(BLOCKS, { class_blocks: [aPart('x', 'silent_signal-1')] });
  const up = moveClassBlock(plan, 'x', -1);
  expect(rowsOf(up, 'INT')[0]).toBe('x');
  expect(moveClassBlock(up, 'x', -1)).toBe(up);
  // INT has three more rows below x, namely the two halves and the story, so three steps down
  // bring it to the end.
  const last = [1, 1, 1].reduce(moved => moveClassBlock(moved, 'x', 1), plan);
  expect(rowsOf(last, 'INT').at(-1)).toBe('x');
  expect(moveClassBlock(last, 'x', 1)).toBe(last);
});

test('a part of a class known by its id alone moves past the halves of a group split', () => {
  // Standing after a half is what tells that moon is an older class. With no such part,
  // levelOfClassTrack would take it for B1, whose split is a single row.
  const plan = aPlan(BLOCKS, {
    class_blocks: [aPart('x', 'station_split-1-1', { track: 'moon' })],
  });
  const down = moveClassBlock(plan, 'x', 1);
  expect(down.class_blocks?.[0]?.after).toBe('station_split-1-2');
  expect(moveClassBlock(down, 'x', -1).class_blocks).toEqual(plan.class_blocks);
});

test('parts that came after a removed part close up in their order', () => {
  const plan = aPlan(BLOCKS, {
    class_blocks: [aPart('a', ''), aPart('b', 'a'), aPart('c', 'a'), aPart('d', '')],
  });
  // Both b and c came after a, so they take its place at the start, still ahead of d.
  expect(rowsOf(removeClassBlock(plan, 'a'), 'INT').slice(0, 3)).toEqual(['b', 'c', 'd']);
});

test('parts after a removed block follow the row before it, for a class known by its id too', () => {
  // With parts only after the story, moon's key alone gives the level B1, though the check below
  // reads the rows as ADV.
  const own = { track: 'moon' };
  const plan = aPlan(BLOCKS, {
    class_blocks: [aPart('a', 'storytelling-1', own), aPart('b', 'storytelling-1', own)],
    who: { 'moon:storytelling-1': 'T2', 'moon:silent_signal-1': 'T3' },
  });
  const removed = removeBlock(plan, 2);
  // An advanced class has no row for the whole split: its parts still stand right after it.
  expect(rowsOf(removed, 'moon', 'ADV').slice(-3)).toEqual(['station_split-1-2', 'a', 'b']);
  // The lead of the removed row goes with it, while the other row keeps its own.
  expect(removed.who).toEqual({ 'moon:silent_signal-1': 'T3' });

  // A part of a level that the class isn't in is no place to stand after.
  const ofLevel = aPart('c', 'station_split-1', { track: 'B1' });
  // The extra part stands first in the list and right after the split, so it would be the nearest
  // row if its track were ignored.
  const mixed = { ...plan, class_blocks: [ofLevel, ...plan.class_blocks!] };
  const left = removeBlock({ ...mixed, blocks: [...BLOCKS, aBlock('tiered_qa')] }, 2);
  expect(rowsOf(left, 'moon', 'INT').slice(-3)).toEqual(['a', 'b', 'tiered_qa-1']);

  // The later half's part is listed first on purpose: once the split is gone, the order must come
  // from the old rows, not from the array.
  const inHalves = [aPart('late', 'station_split-1-2'), aPart('early', 'station_split-1-1')];
  const withoutSplit = removeBlock(aPlan(BLOCKS, { class_blocks: inHalves }), 1);
  expect(rowsOf(withoutSplit, 'INT').slice(1, 3)).toEqual(['early', 'late']);
});

test('a part keeps sound values, whatever is typed', () => {
  const plan = aPlan(BLOCKS, { class_blocks: [aPart('x', '')] });
  const typed = { title: '  ', where: ' Mat ', minutes: 99.6 };
  // A blank title leaves the old one, the place is trimmed, and 99.6 minutes come down to 60.
  expect(updateClassBlock(plan, 'x', typed).class_blocks).toEqual([
    aPart('x', '', { where: 'Mat', minutes: 60 }),
  ]);
  // The trimmed title equals the old one and NaN is ignored, so nothing is left to change.
  expect(updateClassBlock(plan, 'x', { title: ' x ', minutes: Number.NaN })).toBe(plan);
});

test('who leads a row is kept for the class and found for its level', () => {
  const plan = aPlan(BLOCKS, { class_blocks: [aPart('x', '')] });
  const led = setWhoLeads(plan, 'INT', 'station_split-1-2', 'T2');
  // Nothing is stored for moon itself, so the entry of its level INT answers.
  expect(whoFor(led.who, 'station_split-1-2', 'moon', 'INT')).toBe('T2');
  // Taking out the last entry removes the whole `who` field, not just the key.
  expect(setWhoLeads(led, 'INT', 'station_split-1-2', null).who).toBeUndefined();
  expect(setWhoLeads(plan, 'INT', 'station_split-1', 'T2')).toBe(plan);
  // A class-only part carries its lead in its own record, not in the plan's `who` map.
  expect(setWhoLeads(plan, 'INT', 'x', 'T3').class_blocks?.[0]?.who).toBe('T3');
  expect(setWhoLeads(plan, 'INT', 'x', null)).toBe(plan);
});

test('the day has three adults only when every seat has one', () => {
  const teachers = [
    { teacher_id: 'ada', seat: 'T1' },
    { teacher_id: 'obi', seat: 'T2' },
    { teacher_id: 'eze', seat: 'T3' },
  ] as const;
  const modeOf = (adults: LessonPlan['adults']) =>
    setAdults(aPlan(BLOCKS), adults!, teachers).staff_mode;
  expect(modeOf({})).toBe('3_ADULTS');
  // Null means that nobody sits there, which differs from a seat left out: that one falls to its
  // usual teacher.
  expect(modeOf({ T3: null })).toBe('2_ADULTS');
  // Eze can't sit in two seats.
  expect(modeOf({ T1: 'eze' })).toBe('2_ADULTS');
  // Eze is taken by T1, so T3 finds no usual teacher, and Ada isn't moved to fill the gap.
  expect(resolveAdults({ adults: { T1: 'eze' } }, teachers)).toEqual({
    T1: 'eze',
    T2: 'obi',
    T3: null,
  });
});

test('parts whose place is gone, or that follow each other, still appear once', () => {
  const plan = aPlan([aBlock('break')], {
    class_blocks: [aPart('a', 'b'), aPart('b', 'a'), aPart('c', 'gone'), aPart('d', 'd')],
  });
  // No block leads to these parts, so they are placed at the end in list order. Placing a brings b
  // along; b then finds a already placed, which ends the circle.
  expect(rowsOf(plan, 'INT')).toEqual(['break-1', 'a', 'b', 'c', 'd']);
});
