import { expect, test } from 'vitest';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { aBlock, withTypes } from '../../../testing/course/plans.ts';
import type { TypesConfig } from '../../course/plan/block-types/block-types.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import type { Track } from '../../model/tracks.ts';
import { isNobodyAtScreen, nobodyYetNotes, tablesInPairs, taskNotes } from './empty-classes.ts';
import { type ClubChildren, levelsWithoutChildren } from './taught-levels.ts';

const round1 = aBlock('station_split', { content: { left_group: 'B1' } });
const round2 = aBlock('station_split', {
  instance_id: 'station_split-2',
  content: { left_group: 'B2' },
});
const story = aBlock('storytelling');

/** A club that has children of these levels only. */
function clubWith(levels: readonly Track[]): ClubChildren {
  const teams = levels.map(level => aClass({ team_id: level, level }));
  const students = levels.map(level =>
    aChild({ student_id: level, team_id: level, current_group: null }),
  );
  const hasLeft = aChild({ student_id: 'left', current_group: 'UGO_A1', active: false });
  const unplaced = aChild({ student_id: 'unplaced' });
  return { students: [...students, hasLeft, unplaced], teams };
}

function notesOf(levels: readonly Track[], block = round1, staff_mode: StaffMode = '3_ADULTS') {
  const plan = { blocks: [round1, round2, story], staff_mode };
  return nobodyYetNotes(plan, block, clubWith(levels));
}

test('an adult is sent to a class with children, in either round and with two adults', () => {
  const noF1 = 'F1: nobody yet, so help another group.';
  const noOlder = 'INT and ADV: nobody yet, so help another group.';
  expect(notesOf(['B2', 'INT'])).toEqual({ T1: noF1 });
  expect(notesOf(['B2', 'INT'], round2)).toEqual({ T2: noF1 });
  expect(notesOf(['B2'])).toEqual({ T1: noF1, T3: noOlder });
  expect(notesOf(['B2'], round1, '2_ADULTS')).toEqual({ T1: noF1 });
  expect(notesOf(['B1', 'B2', 'ADV'])).toEqual({});
});

test('an adult whose task is for a class without children reads so, whoever leads the others', () => {
  const tasksOf = (levels: readonly Track[], block: typeof round1, who: LessonPlan['who']) =>
    taskNotes({ blocks: [round1, round2], staff_mode: '3_ADULTS', who }, block, clubWith(levels));
  const noF2 = 'F2: nobody yet, so';
  const help = `${noF2} help another group.`;
  expect(tasksOf(['B1', 'INT', 'ADV'], round1, { 'B1:station_split-1': 'T2' })).toEqual({
    T2: help,
  });
  expect(tasksOf(['B1', 'INT', 'ADV'], round2, { 'B1:station_split-2': 'T1' })).toEqual({
    T1: help,
  });
  const older = { 'INT:station_split-2-1': 'T1', 'INT:station_split-2-2': 'T1' } as const;
  expect(tasksOf(['B1', 'INT', 'ADV'], round2, older)).toEqual({ T1: `${noF2} teach INT.` });
  expect(tasksOf(['B1', 'B2'], round1, { 'B1:station_split-1': 'T3' })).toEqual({
    T3: 'INT and ADV: nobody yet, so help another group.',
  });
  const swapped = { 'B1:station_split-1': 'T2', 'B2:station_split-1': 'T1' } as const;
  expect(tasksOf(['B1', 'B2', 'INT', 'ADV'], round1, swapped)).toEqual({});
});

test('with two adults, whoever has no class of their own teaches the older ones', () => {
  const plan = { blocks: [round1, round2], staff_mode: '2_ADULTS' as const };
  const tasksOf = (levels: readonly Track[], block = round1) =>
    taskNotes(plan, block, clubWith(levels));
  const none = (level: string, taught: string) => `${level}: nobody yet, so teach ${taught}.`;
  expect(tasksOf(['INT', 'ADV'])).toEqual({ T1: none('F1', 'INT'), T2: none('F2', 'ADV') });
  expect(tasksOf(['INT', 'ADV'], round2)).toEqual({ T1: none('F2', 'ADV'), T2: none('F1', 'INT') });
  expect(tasksOf(['B1', 'INT', 'ADV'])).toEqual({ T2: none('F2', 'INT and ADV') });
  expect(tasksOf(['B1', 'INT', 'ADV'], round2)).toEqual({ T1: none('F2', 'INT and ADV') });
  expect(tasksOf(['B1', 'B2', 'INT', 'ADV'])).toEqual({});
  expect(tablesInPairs(clubWith(['B1', 'B2', 'INT']))).toEqual(['INT']);
  expect(tablesInPairs(clubWith(['B1', 'INT']))).toEqual([]);
});

test('where the only class has no lesson in a round, nobody is sent to a class without children', () => {
  const plan = { blocks: [round1, round2], staff_mode: '3_ADULTS' as const };
  const children = { ...clubWith(['INT']), withoutLesson: ['INT'] as const };
  expect(nobodyYetNotes(plan, round1, children)).toEqual({
    T1: 'F1: nobody yet, so help another group.',
    T2: 'F2: nobody yet, so help another group.',
    T3: 'INT and ADV: no lesson in this round, so help another group.',
  });
});

test('a whole-class block, a note of the plan’s own and a club without a placed child keep their tasks', () => {
  expect(notesOf(['B2'], story)).toEqual({});
  const own = { ...round1, staff_notes: { T1: 'Lead F1 with the visitors' } };
  expect(notesOf(['B2', 'INT'], own)).toEqual({});
  expect(notesOf([])).toEqual({});
});

test('one class made by hand before the first tests says nothing of the other levels', () => {
  const { students, teams } = clubWith(['B2']);
  const others = ['a', 'b', 'c'].map(student_id => aChild({ student_id }));
  expect(levelsWithoutChildren({ students, teams })).toEqual(['B1', 'INT', 'ADV']);
  expect(levelsWithoutChildren({ students: [...students, ...others], teams })).toEqual([]);
});

test('the big screen rests only in the round of a class without children', () => {
  const rests = (levels: readonly Track[], block = round1, config: TypesConfig = null) =>
    isNobodyAtScreen(config, block, clubWith(levels));
  expect(rests(['B2'])).toBe(true);
  expect(rests(['B2'], round2)).toBe(false);
  expect(rests(['B2'], { ...round1, only: 'B2' })).toBe(false);
  expect(rests(['B2'], round1, withTypes({ station_split: { scope: 'EVERY' } }))).toBe(false);
  expect(rests(['B2'], story)).toBe(false);
  expect(rests([])).toBe(false);
});

test('an adult who would change tables stays with the one that has children', () => {
  const plan = { blocks: [round1, round2], staff_mode: '3_ADULTS' as const };
  const taskOf = (levels: readonly Track[], block = round1) =>
    taskNotes(plan, block, clubWith(levels)).T3;
  expect(taskOf(['B1', 'ADV'])).toBe('INT: nobody yet, so stay with ADV.');
  expect(taskOf(['B1', 'INT'], round2)).toBe('ADV: nobody yet, so stay with INT.');
  expect(taskOf(['B1', 'INT', 'ADV'])).toBeUndefined();
  expect(taskOf(['B1', 'ADV'], { ...round1, staff_notes: { T3: 'Greet the visitors' } })).toBe(
    undefined,
  );
  const who = { 'INT:station_split-1-1': 'SELF' } as const;
  const halfAlone = taskNotes({ ...plan, who }, round1, clubWith(['B1', 'INT']));
  expect(halfAlone.T3).toBe('ADV: nobody yet, so stay with INT.');
});
