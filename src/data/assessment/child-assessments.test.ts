/*
 * These tests follow a child's level, group and class through results that are stored, given to
 * the child, settled by a lead teacher or taken out again. Several stores stand for laptops and
 * phones, and they exchange children's lists (ROSTER) and results (RESULTS_SUMMARY) through
 * buildBundle and merge. A result is stored before giveResult or giveGroupOfResult runs, since
 * these work on the child that storing may already have changed.
 */
import { expect, test } from 'vitest';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { isSettledSince } from '../../rules/club/move-up/move-up-advice.ts';
import type { PlacementLevel } from '../../rules/model/club-constants.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { buildBundle } from '../sync/bundles.ts';
import {
  giveGroupOfResult,
  giveResult,
  storeAssessment,
  takeOutResult,
} from './child-assessments.ts';

/* A phone knows a child's level from the children's list, without the assessments behind it. */

const PLACED_ELSEWHERE = aChild({
  current_level: 'L2',
  current_group: 'UGO_A2',
  active_flags: ['FLAG_ROTE_MEMORIZER'],
  last_form_used: 'FORM_B',
  last_assessed_at: '2026-01-10T09:00:00.000Z',
});

/**
 * The day is padded to two digits, so day(9) gives 2026-01-09T09:00:00.000Z and the stamps sort as
 * text.
 */
const day = (date: number) => `2026-01-${String(date).padStart(2, '0')}T09:00:00.000Z`;

// The child was last assessed on 10 January, so a sheet of the 8th leaves L2 in place and one of
// the 15th brings L0.
test.each([
  ['2026-01-08', 'L2'],
  ['2026-01-15', 'L0'],
])('with a sheet of %s the level is %s, also after the next list', async (assessed_on, level) => {
  const laptop = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const phone = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const sheet = aPlacementRun('L0', { source: 'PAPER', assessed_on });
  expect((await giveResult(await phone.assessments.put(sheet), phone)).current_level).toBe(level);

  // The laptop still holds L2 when it changes the name. Its list must bring the new name without
  // putting the old level over what the phone has worked out.
  await laptop.students.put({ ...PLACED_ELSEWHERE, display_name: 'Adaeze' });
  await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
  expect(await phone.students.get('child-1')).toMatchObject({
    display_name: 'Adaeze',
    current_level: level,
  });
});

test('a sheet of a child who did not agree changes nothing for the child', async () => {
  const phone = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const refused = aPlacementRun('L1', { status: 'ABORTED_NO_ASSENT', computed_result: null });
  await giveResult(await phone.assessments.put(refused), phone);
  // The whole record is compared, so the flags, the form and the date of the last assessment must
  // stay as well.
  expect(await phone.students.get('child-1')).toEqual(PLACED_ELSEWHERE);
});

test('after a big assessment the child still gets the other placement form next', async () => {
  const phone = await deviceWith({ students: [PLACED_ELSEWHERE] });
  // The run is of WAVE_A, yet last_form_used must stay FORM_B: otherwise the choice of the next
  // placement form would lose track of the one used last.
  const big = await phone.assessments.put(aPlacementRun('L3', { form_id: 'WAVE_A' }));
  expect(await giveResult(big, phone)).toMatchObject({
    current_level: 'L3',
    last_form_used: 'FORM_B',
  });
});

test('a laptop that is switched off as the result is stored goes on with the new level', async () => {
  const laptop = await deviceWith({ students: [aChild()] });
  // giveResult is left out on purpose: storeAssessment alone must write the child together with
  // the result.
  const run = await storeAssessment(aPlacementRun('L3'), laptop);
  const child = await laptop.students.get('child-1');
  expect(child).toMatchObject({
    current_level: 'L3',
    current_group: 'ODUM_B',
    last_assessed_at: run.completed_at,
  });
  // Alike on every device, so the list from another one is not outweighed.
  expect(child!.updated_at).toBe(aChild().updated_at);
});

test('a level set on a laptop settles the result of a phone whose clock is ahead', async () => {
  const seated = {
    current_group: 'UGO_A1',
    group_assigned_at: day(9),
    team_id: 'class-1',
  } as const;
  const laptop = await deviceWith({ students: [aChild(seated)], teams: [aClass()] });
  // The result is stamped in 2099, so a decision stamped with the laptop's own time would look
  // older than the result it settles. giveGroupOfResult therefore takes a stamp after both.
  const fromPhone = aPlacementRun('L3', { completed_at: '2099-01-17T09:00:00.000Z' });
  const result = await storeAssessment(fromPhone, laptop);
  const child = await giveGroupOfResult(result, laptop);
  expect(child.current_group).toBe('ODUM_B');
  expect(isSettledSince(child, result)).toBe(true);
});

test('a result taken out on the laptop comes back from no phone, nor does its level', async () => {
  const laptop = await deviceWith({ students: [aChild()] });
  const reader = await deviceWith({ students: [aChild()] });
  const other = await deviceWith({ students: [aChild()] });
  // The child's own result is from 09:00 and the wrong one from 10:00, so the wrong one counts as
  // the newest until it is taken out.
  const own = aPlacementRun('L1', { assessment_id: 'own', completed_at: at('09:00') });
  await giveResult(await storeAssessment(own, laptop), laptop);
  const wrong = aPlacementRun('L4', { assessment_id: 'wrong', completed_at: at('10:00') });
  await giveResult(await storeAssessment(wrong, reader), reader);
  // Each call first sends the laptop's list to the other phone, then gives level and group on both
  // devices, so one expectation also shows that the change travels.
  const levels = async () => {
    await merge(other, await buildBundle(aClub(), 'ROSTER', null, laptop));
    const children = [laptop, other].map(device => device.students.get('child-1'));
    return (await Promise.all(children)).map(child => [child!.current_level, child!.current_group]);
  };
  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, reader));
  expect(await levels()).toEqual(Array(2).fill(['L4', 'ENYI_C']));

  // With the wrong result gone, the level and the date both go back to the 09:00 run.
  const child = await takeOutResult(wrong, laptop);
  expect(child).toMatchObject({ current_level: 'L1', last_assessed_at: own.completed_at });
  // The phone that was read to knows nothing of it, and its adult changes the result.
  const held = (await reader.assessments.get('wrong'))!;
  // This later change to the phone's copy is what could bring the result back when its summary is
  // merged again.
  await reader.assessments.put({ ...held, form_override_reason: 'Card lost' });
  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, reader));
  expect(await laptop.assessments.get('wrong')).toMatchObject({
    status: 'ABANDONED',
    computed_result: null,
  });
  // The reader's list still has the child at L4, and this must not outweigh what was decided on
  // the laptop.
  await merge(laptop, await buildBundle(aClub(), 'ROSTER', null, reader), undefined, false);
  expect(await levels()).toEqual(Array(2).fill(['L1', 'UGO_A1']));
});

test('a child whose only result was another child’s waits for its own, and for its class', async () => {
  const laptop = await deviceWith({ students: [aChild(), aChild({ student_id: 'obi' })] });
  const place = async (assessment_id: string, fields: Partial<Assessment>, level: 'L0' | 'L4') => {
    const run = aPlacementRun(level, { assessment_id, ...fields });
    return giveResult(await storeAssessment(run, laptop), laptop);
  };
  await place('obi', { student_id: 'obi', completed_at: at('09:00') }, 'L0');
  await place('wrong', { completed_at: at('09:30') }, 'L4');
  // The level is read from the class that the child's team_id points to, so it shows where the
  // child sits and not only what it scored.
  const levelOfClass = async () => {
    const [child, teams] = [await laptop.students.get('child-1'), await laptop.teams.list()];
    return teams.find(({ team_id }) => team_id === child!.team_id)?.level;
  };
  expect(await levelOfClass()).toBe('ADV');

  const wrong = await laptop.assessments.get('wrong');
  const child = await takeOutResult(wrong!, laptop);
  expect(child).toMatchObject({
    current_level: 'UNASSESSED',
    current_group: null,
    last_assessed_at: null,
  });
  // giveResult looks for a class only while team_id is undefined, so a class left behind here
  // would keep the child in ADV after its own L0.
  expect('team_id' in child).toBe(false);
  await place('own', { completed_at: at('10:00') }, 'L0');
  expect(await laptop.students.get('child-1')).toMatchObject({ current_level: 'L0' });
  expect(await levelOfClass()).toBe('B1');
});

/**
 * Both dates come from the same day: 10 gives assessed_on 2026-01-10 and a run completed at 09:00
 * on that day.
 */
const resultOn = (date: number, level: PlacementLevel, assessment_id: string) =>
  aPlacementRun(level, {
    assessment_id,
    assessed_on: day(date).slice(0, 10),
    completed_at: day(date),
  });

// Each row gives the results by id, the ids taken out and the group that must be left. L0 and L1
// both belong to UGO_A1, so in the third row the child changes level but not group.
test.each([
  ['its only result', { first: 'L0' }, ['first'], null],
  ['the first of two', { first: 'L0', second: 'L2' }, ['first'], 'UGO_A2'],
  ['the first of two of one level', { first: 'L0', second: 'L1' }, ['first'], 'UGO_A1'],
  ['a later one', { first: 'L0', second: 'L2' }, ['second'], 'UGO_A1'],
  ['each of two', { first: 'L0', second: 'L2' }, ['first', 'second'], null],
] as const)(
  'the results left give the level where %s was another child’s',
  async (_, levels, out, left) => {
    // The first result falls on 10 January and a second one on the 11th, so the order in the row
    // is the order in time.
    const assessments = Object.entries(levels).map(([id, level], i) => resultOn(10 + i, level, id));
    const seat = { current_group: 'UGO_A1', group_assigned_at: day(10), team_id: 'own' } as const;
    const records = {
      teams: ['team-b1-club-1', 'own'].map(team_id => aClass({ team_id, level: 'B1' })),
      students: [aChild({ ...seat, last_assessed_at: assessments.at(-1)!.completed_at })],
    };
    // The phone gets no assessments, so it can learn the outcome only from the laptop's list.
    const [laptop, phone] = [
      await deviceWith({ ...records, assessments }),
      await deviceWith(records),
    ];
    // One after the other, because each removal works out the child anew from the results that are
    // still left.
    for (const id of out) await takeOutResult((await laptop.assessments.get(id))!, laptop);
    await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
    for (const device of [laptop, phone]) {
      const child = (await device.students.get('child-1'))!;
      expect(child.current_group).toBe(left);
      // The child keeps its own class exactly when its group is still UGO_A1; with another group
      // or none it must have left.
      expect(child.team_id === 'own').toBe(left === 'UGO_A1');
    }
  },
);

test('a phone that takes a result out has the laptop’s level again with the next list', async () => {
  const laptop = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const phone = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const wrong = aPlacementRun('L4');
  await giveResult(await storeAssessment(wrong, phone), phone);
  expect(await phone.students.get('child-1')).toMatchObject({ current_level: 'L4' });

  await takeOutResult(wrong, phone);
  await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
  // The phone has no other result to fall back on, so the laptop's list must restore the level,
  // group, flags, form and date together.
  expect(await phone.students.get('child-1')).toMatchObject(PLACED_ELSEWHERE);
});
