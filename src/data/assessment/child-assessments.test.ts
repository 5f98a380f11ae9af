import { expect, test } from 'vitest';
import {
  type Assessment,
  overridePlacementGroup,
} from '../../rules/assessment/placement/assessment-record.ts';
import { isSettled } from '../../rules/club/move-up/move-up-advice.ts';
import { withWatchFlag } from '../../rules/club/move-up/promotions.ts';
import type { PlacementLevel } from '../../rules/model/club-constants.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { moveChild } from '../club/store-classes.ts';
import { updateStudent } from '../club/students.ts';
import { loadTeacherPhoneData } from '../devices/teacher-phone-data.ts';
import { buildBundle } from '../sync/bundles.ts';
import {
  correctResult,
  giveGroupOfResult,
  giveResult,
  type ResultCorrection,
  storeAssessment,
} from './child-assessments.ts';

/* A phone knows a child's level from the children's list, without the assessments behind it. */

const PLACED_ELSEWHERE = aChild({
  current_level: 'L2',
  current_group: 'UGO_A2',
  active_flags: ['FLAG_ROTE_MEMORIZER'],
  last_form_used: 'FORM_B',
  last_assessed_at: '2026-01-10T09:00:00.000Z',
});

const day = (date: number) => `2026-01-${String(date).padStart(2, '0')}T09:00:00.000Z`;

test('a sheet of a child who did not agree changes nothing for the child', async () => {
  const phone = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const refused = aPlacementRun('L1', { status: 'ABORTED_NO_ASSENT', computed_result: null });
  await giveResult(await phone.assessments.put(refused), phone);
  expect(await phone.students.get('child-1')).toEqual(PLACED_ELSEWHERE);
});

test.each([
  ['2026-01-08', 'L2'],
  ['2026-01-15', 'L0'],
])('with a sheet of %s the level is %s, also after the next list', async (assessed_on, level) => {
  const laptop = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const phone = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const sheet = aPlacementRun('L0', { source: 'PAPER', assessed_on });
  expect((await giveResult(await phone.assessments.put(sheet), phone)).current_level).toBe(level);

  await laptop.students.put({ ...PLACED_ELSEWHERE, display_name: 'Adaeze' });
  await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
  expect(await phone.students.get('child-1')).toMatchObject({
    display_name: 'Adaeze',
    current_level: level,
  });
});

test('after a big assessment the child still gets the other placement form next', async () => {
  const phone = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const big = await phone.assessments.put(aPlacementRun('L3', { form_id: 'WAVE_A' }));
  expect(await giveResult(big, phone)).toMatchObject({
    current_level: 'L3',
    last_form_used: 'FORM_B',
  });
});

test('a laptop that is switched off as the result is stored goes on with the new level', async () => {
  const laptop = await deviceWith({ students: [aChild()] });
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
  const fromPhone = aPlacementRun('L3', { completed_at: '2099-01-17T09:00:00.000Z' });
  const result = await storeAssessment(fromPhone, laptop);
  const child = await giveGroupOfResult(result, laptop);
  expect(child.current_group).toBe('ODUM_B');
  expect(isSettled(child, result)).toBe(true);
});

test('a child whose level is set wrongly, and put right that day, is in its own class of two again', async () => {
  const seated = {
    current_group: 'UGO_A1',
    group_assigned_at: day(9),
    team_id: 'sunrise',
  } as const;
  const names = { sunrise: 'Sunrise', moon: 'Moon' };
  const teams = Object.entries(names).map(([team_id, name]) => aClass({ team_id, name }));
  const laptop = await deviceWith({ students: [aChild(seated)], teams }, at('11:00'));
  const result = await storeAssessment(aPlacementRun('L1'), laptop);
  for (const [level, group] of [
    ['B2', 'UGO_A2'],
    ['B1', 'UGO_A1'],
  ] as const) {
    const set = overridePlacementGroup(result, level, 'A slip')!;
    const { current_group } = await giveGroupOfResult(await storeAssessment(set, laptop), laptop);
    expect(current_group).toBe(group);
  }
  expect(await laptop.students.get('child-1')).toMatchObject(seated);
});

test('a level that is set wrongly, and put right that day in Classes, has the lead’s earlier reason again', async () => {
  const seated = { current_group: 'UGO_A2', group_assigned_at: day(9), team_id: 'B2' } as const;
  const teams = (['B2', 'INT'] as const).map(level =>
    aClass({ team_id: level, name: `Class ${level}`, level }),
  );
  const laptop = await deviceWith({ students: [aChild(seated)], teams }, at('11:00'));
  let result = overridePlacementGroup(aPlacementRun('L1'), 'B2', 'Reads at home')!;
  for (const reason of ['A slip', 'Put in another way']) {
    result = await storeAssessment(overridePlacementGroup(result, 'INT', reason)!, laptop);
    await giveGroupOfResult(result, laptop);
  }
  const back = { student_id: 'child-1', team_id: 'B2', reason: 'It was a slip' };
  expect(await moveChild('club-1', back, laptop)).toMatchObject({ ok: true });
  const { computed_result } = (await laptop.assessments.get(result.assessment_id))!;
  expect(computed_result).toMatchObject({
    teacher_override_group: 'UGO_A2',
    teacher_override_reason: 'Reads at home',
  });
});

test('a result taken out on the laptop comes back from no phone, and neither does the level it gave', async () => {
  const laptop = await deviceWith({ students: [aChild()] });
  const reader = await deviceWith({ students: [aChild()] });
  const other = await deviceWith({ students: [aChild()] });
  const own = aPlacementRun('L1', { assessment_id: 'own', completed_at: at('09:00') });
  await giveResult(await storeAssessment(own, laptop), laptop);
  const wrong = aPlacementRun('L4', { assessment_id: 'wrong', completed_at: at('10:00') });
  await giveResult(await storeAssessment(wrong, reader), reader);
  const levels = async () => {
    await merge(other, await buildBundle(aClub(), 'ROSTER', null, laptop));
    const children = [laptop, other].map(device => device.students.get('child-1'));
    return (await Promise.all(children)).map(child => [child!.current_level, child!.current_group]);
  };
  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, reader));
  expect(await levels()).toEqual(Array(2).fill(['L4', 'ENYI_C']));

  const { child } = await correctResult(wrong, 'REMOVE', laptop);
  expect(child).toMatchObject({ current_level: 'L1', last_assessed_at: own.completed_at });
  // The phone that was read to knows nothing of it, and its adult changes the result twice.
  for (const form_override_reason of ['Card lost', 'Card B lost']) {
    const held = (await reader.assessments.get('wrong'))!;
    await reader.assessments.put({ ...held, form_override_reason });
  }
  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, reader));
  expect(await laptop.assessments.get('wrong')).toMatchObject({
    status: 'ABANDONED',
    form_override_reason: 'Card B lost',
  });
  await merge(laptop, await buildBundle(aClub(), 'ROSTER', null, reader), undefined, false);
  expect(await levels()).toEqual(Array(2).fill(['L1', 'UGO_A1']));

  await correctResult(wrong, 'PUT_BACK', laptop);
  expect(await levels()).toEqual(Array(2).fill(['L4', 'ENYI_C']));
});

test('a child whose only result was another child’s waits for its own, and for its class', async () => {
  const laptop = await deviceWith({ students: [aChild(), aChild({ student_id: 'obi' })] });
  const place = async (assessment_id: string, fields: Partial<Assessment>, level: 'L0' | 'L4') => {
    const run = aPlacementRun(level, { assessment_id, ...fields });
    return giveResult(await storeAssessment(run, laptop), laptop);
  };
  await place('obi', { student_id: 'obi', completed_at: at('09:00') }, 'L0');
  await place('wrong', { completed_at: at('09:30') }, 'L4');
  const levelOfClass = async () => {
    const [child, teams] = [await laptop.students.get('child-1'), await laptop.teams.list()];
    return teams.find(({ team_id }) => team_id === child!.team_id)?.level;
  };
  expect(await levelOfClass()).toBe('ADV');

  const wrong = await laptop.assessments.get('wrong');
  const { child } = await correctResult(wrong!, 'REMOVE', laptop);
  expect(child).toMatchObject({ current_level: 'UNASSESSED', current_group: null });
  expect(await levelOfClass()).toBeUndefined();
  await correctResult(wrong!, 'PUT_BACK', laptop);
  expect(await levelOfClass()).toBe('ADV');
  await correctResult(wrong!, 'REMOVE', laptop);

  await place('own', { completed_at: at('10:00') }, 'L0');
  expect(await laptop.students.get('child-1')).toMatchObject({ current_level: 'L0' });
  expect(await levelOfClass()).toBe('B1');
});

const resultOn = (date: number, level: PlacementLevel, assessment_id: string) =>
  aPlacementRun(level, {
    assessment_id,
    assessed_on: day(date).slice(0, 10),
    completed_at: day(date),
  });

test.each([
  ['its only result', ['first'], ['first'], null],
  ['the first of its results', ['first', 'second'], ['first'], 'UGO_A2'],
  ['a later result', ['first', 'second'], ['second'], 'UGO_A1'],
  ['each of its results', ['first', 'second'], ['first', 'second'], null],
])('a child keeps its own class where %s is taken out and put back', async (_, ids, out, left) => {
  const teams = ['team-b1-club-1', 'own'].map(team_id => aClass({ team_id, level: 'B1' }));
  const assessments = [resultOn(10, 'L0', 'first'), resultOn(14, 'L2', 'second')].filter(
    ({ assessment_id }) => ids.includes(assessment_id),
  );
  const seat = { current_group: 'UGO_A1', group_assigned_at: day(10), team_id: 'own' } as const;
  const students = [
    aChild({ ...seat, last_assessed_at: assessments.at(-1)!.completed_at }),
    aChild({ student_id: 'obi', current_group: 'UGO_A1', group_assigned_at: day(3) }),
  ];
  const laptop = await deviceWith({ teams, students, assessments });
  const phone = await deviceWith({ teams, students });
  const correct = async (correction: ResultCorrection) => {
    for (const id of out) {
      await correctResult((await laptop.assessments.get(id))!, correction, laptop);
    }
    await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
    return Promise.all([laptop, phone].map(device => device.students.get('child-1')));
  };
  for (const child of await correct('REMOVE')) expect(child).toMatchObject({ current_group: left });
  for (const child of await correct('PUT_BACK')) expect(child).toMatchObject(seat);
});

test('a child whose two results give one level keeps its class, whichever is corrected first', async () => {
  const seat = { current_group: 'UGO_A1', group_assigned_at: day(10), team_id: 'own' } as const;
  const records = {
    teams: ['team-b1-club-1', 'own'].map(team_id => aClass({ team_id, level: 'B1' })),
    students: [aChild({ ...seat, last_assessed_at: day(14) })],
    assessments: [resultOn(10, 'L0', 'first'), resultOn(14, 'L1', 'second')],
  };
  const laptop = await deviceWith(records);
  const phone = await deviceWith({ ...records, assessments: [] });
  const correct = async (correction: ResultCorrection, ...ids: string[]) => {
    for (const id of ids) {
      await correctResult((await laptop.assessments.get(id))!, correction, laptop);
    }
    await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
    return Promise.all([laptop, phone].map(device => device.students.get('child-1')));
  };
  await correct('REMOVE', 'first');
  for (const child of await correct('PUT_BACK', 'first')) expect(child).toMatchObject(seat);
  await correct('REMOVE', 'first', 'second');
  for (const child of await correct('PUT_BACK', 'first', 'second')) {
    expect(child).toMatchObject(seat);
  }
});

const WATCHED = { mastery_watch: { jolly_group: 1, set_at: at('08:00') } };
const sentAt = (time: string) => {
  const edit = { updated_at: at(time), updated_by_device: 'laptop' };
  return { last_edits: { earlier: edit, watch: edit } };
};

test.each([
  ['of another result', 'own', {}, true],
  ['of that result', 'wrong', {}, false],
  ['of the sounds it holds', 'wrong', WATCHED, true],
  ['of a result before that', 'wrong', sentAt('09:30'), true],
  // Refused, and sent by an adult after that.
  [
    'of that result, long after a mastery watch',
    'wrong',
    { ...WATCHED, ...sentAt('10:30') },
    false,
  ],
])('a child sent to the lead because %s stays on the list: %s', async (_, id, watch, stays) => {
  const child = aChild({ current_group: 'UGO_A1', active_flags: ['FLAG_PROMOTION_WATCH'] });
  const laptop = await deviceWith({ students: [{ ...child, ...watch }] });
  for (const [assessment_id, level, time] of [
    ['own', 'L1', '09:00'],
    ['wrong', 'L2', '10:00'],
  ] as const) {
    await storeAssessment(aPlacementRun(level, { assessment_id, completed_at: at(time) }), laptop);
  }
  const result = await laptop.assessments.get(id);
  const sentAfter = async (correction: ResultCorrection) => {
    const { active_flags } = (await correctResult(result!, correction, laptop)).child;
    return active_flags.includes('FLAG_PROMOTION_WATCH');
  };
  expect(await sentAfter('REMOVE')).toBe(stays);
  expect(await sentAfter('PUT_BACK')).toBe(true);

  // The lead teacher has said no meanwhile.
  await sentAfter('REMOVE');
  for (const sent of [true, false]) {
    await updateStudent('child-1', stored => withWatchFlag(stored, sent), laptop);
  }
  expect(await sentAfter('PUT_BACK')).toBe(false);
});

test('a phone that takes a result out goes back to the level it knew from the laptop', async () => {
  const phone = await deviceWith({ students: [PLACED_ELSEWHERE] });
  const wrong = aPlacementRun('L4', {}, PLACED_ELSEWHERE);
  await giveResult(await storeAssessment(wrong, phone), phone);
  expect(await phone.students.get('child-1')).toMatchObject({ current_level: 'L4' });

  const { child } = await correctResult(wrong, 'REMOVE', phone);
  expect(child).toMatchObject(PLACED_ELSEWHERE);
});

test('a note that asked for an assessment waits again when another child turns out to have read', async () => {
  const asked = aNote({
    recorded_at: at('08:00'),
    trigger: {
      type: 'TYPE1_TARL',
      mode: 'QUEUE_FOR_BUDDY',
      prefill_subtests: [],
      status: 'QUEUED',
    },
  });
  const phone = await deviceWith({ students: [aChild()], live_observations: [asked] });
  const statusOfNote = async () => {
    const { observations } = await loadTeacherPhoneData('club-1', phone);
    return observations.map(({ trigger }) => trigger);
  };
  const wrong = await storeAssessment(aPlacementRun('L4'), phone);
  expect(await statusOfNote()).toMatchObject([{ status: 'DONE' }]);
  await correctResult(wrong, 'REMOVE', phone);
  expect(await statusOfNote()).toEqual([asked.trigger]);
  await correctResult(wrong, 'PUT_BACK', phone);
  expect(await statusOfNote()).toMatchObject([{ status: 'DONE' }]);
});
