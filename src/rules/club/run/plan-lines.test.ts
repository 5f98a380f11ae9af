/*
 * Checks the lines that tell the adults how a plan differs from the usual day: who leads, whom a
 * block is for, comments, and parts that one class does by itself. linesOf builds a session and
 * its timeline from a plan, with block types laid over the club's config, and returns what
 * planLinesOfParts makes of them. A part with nothing to say gives no line, so the usual plan
 * gives an empty list.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub, aSession } from '../../../testing/club/club.ts';
import { aBlock, aPlan, withTypes } from '../../../testing/course/plans.ts';
import type { TypesConfig } from '../../course/plan/block-types/block-types.ts';
import { addClassBlock } from '../../course/plan/classes/class-part-edits.ts';
import { setWhoLeads } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { planLinesOfParts } from './plan-lines.ts';
import { sessionTimeline } from './session-timeline.ts';

const teams = [
  aClass({ team_id: 'f2', name: 'Comets', level: 'B2' }),
  aClass({ team_id: 'int', name: 'Drummers', level: 'INT' }),
  aClass({ team_id: 'adv', name: 'Stars', level: 'ADV' }),
];
/**
 * Stars get no child, which makes them the class that is left out of the lines.
 */
const students = [aChild({ team_id: 'f2' }), aChild({ student_id: 'obi', team_id: 'int' })];

const teachers = [
  { teacher_id: 'ngozi', display_name: 'Ngozi', seat: 'T1' },
  { teacher_id: 'obi', display_name: 'Obi', seat: 'T2' },
] as const;

function linesOf(club_plan: LessonPlan, types: TypesConfig = null): string[] {
  const config = { ...aClub().config, ...types };
  const session = aSession({ club_plan });
  const timeline = sessionTimeline(session, config)!;
  const day = { config, session, timeline, records: { teams, students, sessions: [], teachers } };
  return planLinesOfParts(day);
}

/**
 * The length is fixed at 20 minutes, so that the expected times can be written out: 0–20, and the
 * next block from 20 on.
 */
const GROUPS = aBlock('station_split', { duration_min: 20 });
const GAME = aBlock('learning_game');

test('the adults read who leads which class, where the plan has changed it', () => {
  const usual = aPlan([GROUPS, GAME]);
  expect(linesOf(usual)).toEqual([]);
  // The id with a further `-1` means the first half of the groups only; `station_split-1` means
  // both halves.
  const half = setWhoLeads(usual, 'int', 'station_split-1-1', 'SELF', 'INT');
  const changed = setWhoLeads(half, 'f2', 'station_split-1', 'T3', 'B2');
  // Nobody leads a class without children.
  const plan = setWhoLeads(changed, 'adv', 'station_split-1-2', 'T2', 'ADV');
  expect(linesOf(plan)).toEqual([
    '0–20 Groups: Comets: A3 leads in place of A2; Drummers, first half: on their own, without A3',
  ]);
  // Once both halves have the same leader they become one line, without “first half”.
  const both = setWhoLeads(half, 'int', 'station_split-1-2', 'SELF', 'INT');
  expect(linesOf(both)).toEqual(['0–20 Groups: Drummers: on their own, without A3']);
});

test('the adults read who leads a block whose type has got another usual teacher', () => {
  // Here the type has changed the leader, not the plan. The task is still written for A1, so A2
  // has to be named in her place.
  const types = withTypes({ learning_game: { who: 'T2' } });
  const plan = aPlan([GAME]);
  const times = `0–${GAME.duration_min} Class game:`;
  expect(linesOf(plan, types)).toEqual([`${times} A2 leads in place of A1`]);
  // One line serves all classes, so “on their own” gets “the children work” before it, as no
  // class's name does.
  expect(linesOf(plan, withTypes({ learning_game: { who: 'SELF' } }))).toEqual([
    `${times} the children work on their own, without A1`,
  ]);
  // With Drummers back at A1 the leaders differ, and each class needs its own line. A1 is the
  // usual one there, so nobody is replaced.
  const back = setWhoLeads(plan, 'int', 'learning_game-1', 'T1', 'INT');
  expect(linesOf(back, types)).toEqual([
    `${times} Comets: A2 leads in place of A1; Drummers: A1 leads`,
  ]);
});

test('nobody is told of a leader who is away', () => {
  const adultsOfTwo = { staff_mode: '2_ADULTS' } as const;
  // T3 has no place among two adults, so the change for Comets gives no line; only their extra
  // part is left.
  const led = setWhoLeads(aPlan([GROUPS], adultsOfTwo), 'f2', 'station_split-1', 'T3', 'B2');
  const plan = addClassBlock(led, 'f2', 'station_split-1', 'EXTRA_PRACTICE', 'B2');
  const part = '0–20 Groups: Comets after it: Extra practice (Table), 10 min';
  expect(linesOf(plan)).toEqual([`${part}, A2 leads`]);
  // A leader is named only if more than one seat has tasks and the taker is among them. Here
  // neither T2 nor T3 is there, so the part stands without one.
  expect(linesOf({ ...plan, adults: { T2: null, T3: null } })).toEqual([part]);
});

test('a comment on a block and an accepted suggestion reach the other adults', () => {
  const game = { ...GAME, comment: 'Bring the drum', prompt_add: ['Say “th” slowly'] };
  const times = `20–${20 + GAME.duration_min}`;
  // The comment comes before the accepted suggestions. The groups have neither, and so no line.
  expect(linesOf(aPlan([GROUPS, game]))).toEqual([
    `${times} Class game: Bring the drum; Say “th” slowly`,
  ]);
});

test('a block or a part for one class is said to be for that class', () => {
  const only = aPlan([GROUPS, { ...GAME, only: 'int' }]);
  // An empty id puts the part before the first block, and its line goes with that block, as no
  // earlier one can take it.
  const start = addClassBlock(only, 'f2', '', 'EXTRA_PRACTICE', 'B2');
  // Placed after the first half, the part reads “halfway”; after a block without halves it would
  // read “after it”.
  const halfway = addClassBlock(start, 'int', 'station_split-1-1', 'HANDWRITING', 'INT');
  const plan = addClassBlock(halfway, 'int', GAME.instance_id, 'QUIET_READING', 'INT');
  expect(linesOf(plan)).toEqual([
    '0–20 Groups: Comets before it: Extra practice (Table), 10 min, A2 leads; Drummers halfway: Handwriting (Table), 10 min, on their own',
    `20–${20 + GAME.duration_min} Class game: Only for Drummers; Drummers after it: Quiet reading (Book corner), 10 min, on their own`,
  ]);
});

test('groups for one class alone name its lesson, which the others don’t take', () => {
  const own = aBlock('station_split', { instance_id: 'own', duration_min: 20, only: 'int' });
  const lesson = { pack: 'SEASON_B', lesson: 'L03' } as const;
  // Lessons are kept under the block's instance id, here `own`. With null there, the class is
  // still named but no lesson code follows.
  const lessonsOf = (lessons: LessonPlan['lessons']) => linesOf(aPlan([own], { lessons }));
  expect(lessonsOf({ own: lesson })).toEqual(['0–20 Groups: Only for Drummers, lesson SB-INT-L03']);
  expect(lessonsOf({ own: null })).toEqual(['0–20 Groups: Only for Drummers']);
});
