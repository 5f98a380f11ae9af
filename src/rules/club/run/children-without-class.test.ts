/*
 * Checks what the adults read about children who came but have no level yet, and when they read
 * nothing. `lineFor` builds a session around one block, marks the children who are here, and
 * passes the timeline and the records to `placeWithoutClass`, which finds the block again by its
 * id. The last test checks the other side of the same rule, in `levelsOfOneChild`.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { Student } from '../../model/student.ts';
import { levelsOfOneChild } from '../classes/taught-levels.ts';
import { placeWithoutClass } from './children-without-class.ts';
import { sessionTimeline } from './session-timeline.ts';

const GROUPS = aBlock('station_split', { duration_min: 20 });
const comet = aChild({ student_id: 'ada', team_id: 'f2' });
const comets = [comet, aChild({ student_id: 'uche', team_id: 'f2' })];
const newcomers = ['obi', 'eze'].map(student_id => aChild({ student_id }));

/**
 * `students` is the whole club and `here` the ids marked P, so an absent child still counts when
 * the levels are weighed.
 */
function lineFor(
  block: PlanBlock,
  here: readonly string[],
  students = [...comets, ...newcomers],
  club_plan = aPlan([block]),
) {
  const { config } = aClub();
  const session = aSession({
    club_plan,
    attendance_records: marks(Object.fromEntries(here.map(id => [id, 'P']))),
  });
  const timeline = sessionTimeline(session, config)!;
  const teams = [aClass({ team_id: 'f2', level: 'B2' })];
  const records = { teams, students, sessions: [], teachers: [] };
  return placeWithoutClass({ config, session, timeline, records }, block.instance_id);
}

test('in a group round a child without a level sits with the youngest class that has children', () => {
  const all = ['ada', 'obi', 'eze'];
  // Two of the four children in the club have a level, as uche counts though absent. That is
  // enough for one place, F2, instead of both.
  expect(lineFor(GROUPS, all)).toBe(
    'Not in a class yet: 2 children. They sit with F2 and join in.',
  );
  expect(lineFor(GROUPS, ['ada', 'obi'])).toContain('1 child.');
  expect(lineFor(GROUPS, ['ada'])).toBeNull();
  expect(lineFor(GROUPS, [])).toBeNull();
  expect(lineFor(aBlock('storytelling'), all)).toBeNull();
  // Until most have a level, both are taught.
  expect(lineFor(GROUPS, all, [comet, ...newcomers])).toContain(
    'Beginners sit with F1, those who read words with F2.',
  );
  // Ada has a mark but is not among the students, so the count stays at 2.
  expect(lineFor(GROUPS, all, newcomers)).toContain('2 children. Beginners sit with F1');
  // Who is placed but in no class goes by the level.
  const placed = newcomers.map(child => ({ ...child, current_group: 'UGO_A1' as const }));
  expect(lineFor(GROUPS, all, [comet, ...placed])).toBeNull();
});

test('on a first day that was too short to test everybody, the others have a place in its lesson, too', () => {
  const plan = planFromPreset('week1_baseline', null);
  const [welcome, lesson] = [plan.blocks[0]!, plan.blocks.at(-1)!];
  const all = ['ada', 'uche', 'obi', 'eze'];
  const lineOf = (block: PlanBlock, students?: Student[]) => lineFor(block, all, students, plan);
  expect(lineOf(lesson)).toContain('2 children. They sit with F2');
  expect(lineOf(welcome)).toBeNull();
  // First the classes are made: a notice says so.
  const tested = aChild({ student_id: 'uche', current_group: 'UGO_A1' });
  // Uche has a level but no class, which makes it too early: the line is null although obi and eze
  // still wait.
  expect(lineOf(lesson, [comet, tested, ...newcomers])).toBeNull();
});

test('with them beside it, the only child of that class has a partner', () => {
  const teams = [aClass({ team_id: 'f2', level: 'B2' })];
  const older = aChild({ student_id: 'ngozi', current_group: 'ODUM_B' });
  const alone = (...students: Student[]) =>
    levelsOfOneChild({ teams, students }).map(({ level }) => level);
  expect(alone(comet, older)).toEqual(['B2', 'INT']);
  // The two newcomers count with B2, the youngest class, so ada is no longer alone there; nobody
  // joins ngozi in INT.
  expect(alone(comet, older, ...newcomers)).toEqual(['INT']);
});
