import { expect, test } from 'vitest';
import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import { pendingPlanOf } from '../../rules/assessment/skill/next-step-plans.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { remakePendingPlan, storeFinishedCheck } from './skill-check-results.ts';

const weakSounds = { subtest2_sounds: { wrong: Array.from({ length: 20 }, (_, i) => i) } };
const march = aSkillCheck({ id: 'march', parts: weakSounds });
const april = aSkillCheck({ id: 'april', parts: weakSounds, trigger_observation_id: 'note-1' });

async function clubStore() {
  const { store, setNow } = await memoryStore();
  await store.students.put(aChild({ display_name: 'Ada Obi', current_group: 'UGO_A1' }));
  const decisions = async () => {
    const plans = await store.nextStepPlans.list();
    return Object.fromEntries(plans.map(plan => [plan.source_assessment_id, plan.decision]));
  };
  return { store, setNow, decisions };
}

test('a finished check settles the note that asked for it and replaces the plan that waited', async () => {
  const { store, decisions } = await clubStore();
  const trigger = { type: 'TYPE2_EGRA', mode: 'LAUNCH_NOW', status: 'QUEUED' };
  const note = { id: 'note-1', cohort_id: 'club-1', student_id: 'child-1', trigger };
  await store.liveObservations.put(note as LiveObservation);
  await storeFinishedCheck(march, null, store);
  // It was open when the note was pressed.
  await storeFinishedCheck(wordCheck('passed', true), 'note-1', store);
  expect((await store.liveObservations.get('note-1'))?.trigger).toEqual(trigger);
  const stored = await storeFinishedCheck(april, 'note-1', store);
  expect(stored.plans).toHaveLength(2);
  expect(await decisions()).toEqual({ march: 'SUPERSEDED', april: 'PENDING_REVIEW' });
  expect((await store.liveObservations.get('note-1'))?.trigger).toMatchObject({
    status: 'DONE',
    linked_assessment_id: 'april',
  });
});

const wordCheck = (id: string, isPassed: boolean) => {
  const wrong = isPassed ? [] : Array.from({ length: 10 }, (_, i) => i);
  return aSkillCheck({
    id,
    purpose: 'MOVE_UP_CHECK',
    parts: { subtest3_blend: { wrong } },
  });
};

test('once the made-up words are known, nothing holds the child back', async () => {
  const { store, decisions } = await clubStore();
  const blending = aSkillCheck({ id: 'march', parts: { subtest3_blend: { wrong: [5, 6, 7, 8] } } });
  await storeFinishedCheck(blending, null, store);
  await storeFinishedCheck(wordCheck('failed', false), null, store);
  expect(await decisions()).toEqual({ march: 'SUPERSEDED', failed: 'PENDING_REVIEW' });
  await storeFinishedCheck(wordCheck('passed', true), null, store);
  expect(await decisions()).toEqual({ march: 'SUPERSEDED', failed: 'SUPERSEDED' });
});

test('a check of single parts leaves the plan that waits for a gap in others', async () => {
  const { store, setNow, decisions } = await clubStore();
  const finish = async (id: string, parts: Parameters<typeof aSkillCheck>[0]) => {
    setNow(`2026-01-${id}T10:00:00.000Z`);
    const day = { id, assessed_on: `2026-01-${id}`, updated_at: `2026-01-${id}T10:00:00.000Z` };
    await storeFinishedCheck(aSkillCheck({ ...day, ...parts }), null, store);
    return decisions();
  };
  const weakWords = { subtest3_blend: { wrong: [5, 6, 7, 8] } };
  const whole = { subtest1_letters: { seconds: 40 }, ...weakSounds, ...weakWords };
  expect(await finish('17', { parts: whole })).toEqual({ 17: 'PENDING_REVIEW' });
  expect(await finish('18', { parts: { '4A': {} } })).toEqual({ 17: 'PENDING_REVIEW' });
  const both = { 17: 'PENDING_REVIEW', 19: 'PENDING_REVIEW' };
  expect(await finish('19', { parts: weakWords })).toEqual(both);

  // What is known by now asks nobody, though nothing new has to be practised.
  const words = { purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: {} } } as const;
  expect(await finish('20', words)).toEqual({ ...both, 19: 'SUPERSEDED' });
  await finish('21', { parts: { '4A': { attempted: 1 } } });
  const reading = { 17: 'SUPERSEDED', 19: 'SUPERSEDED', 21: 'PENDING_REVIEW' };
  expect(await finish('22', { parts: { subtest2_sounds: {} } })).toEqual(reading);
  // The usual check of Fundamental 1 has no words, and says how the child goes on all the same.
  const known = { subtest1_letters: {}, subtest2_sounds: {}, subtest3_blend: {} };
  const after = { ...reading, 21: 'SUPERSEDED', 23: 'PENDING_REVIEW' };
  expect(await finish('23', { parts: known })).toEqual(after);
});

test('a child who has learnt what its plan was about gets one for the gap that is left', async () => {
  const { store, setNow } = await clubStore();
  const parts = {
    subtest1_letters: { seconds: 40 },
    ...weakSounds,
    subtest3_blend: { wrong: [5, 6, 7, 8] },
  };
  const { plans } = await storeFinishedCheck(aSkillCheck({ parts }), null, store);
  expect(plans).toMatchObject([{ primary_focus_skill: 'sounds' }]);
  setNow('2026-01-24T10:00:00.000Z');
  const sounds = { id: 'sounds', assessed_on: '2026-01-24', parts: { subtest2_sounds: {} } };
  const after = await storeFinishedCheck(aSkillCheck(sounds), null, store);
  expect(after.plans.map(({ decision }) => decision).sort()).toEqual([
    'PENDING_REVIEW',
    'SUPERSEDED',
  ]);
  expect(pendingPlanOf(after.plans, 'child-1')).toMatchObject({
    primary_focus_skill: 'blend',
    targeted_items: { phonemes_to_flash: [], words_for_chain: ['hif', 'jod'] },
  });
});

test.each([
  ['sounds, blending and words', { subtest2_sounds: {}, subtest3_blend: {}, '4A': {} }, 'sounds'],
  [
    'what is usual in Fundamental 1',
    { subtest1_letters: { seconds: 40 }, subtest2_sounds: {}, subtest3_blend: {} },
    'understand',
  ],
])('a check for class notes about %s says nothing of other parts', async (_, parts, focus) => {
  const { store, setNow } = await clubStore();
  const first = { subtest1_letters: { attempted: 5 }, subtest5_understand: { wrong: [0, 3, 4] } };
  const rest = { subtest2_sounds: {}, subtest3_blend: {}, '4A': {} };
  await storeFinishedCheck(aSkillCheck({ track: 'B2', parts: { ...rest, ...first } }), null, store);
  setNow('2026-01-24T10:00:00.000Z');
  const notes = { id: 'notes', assessed_on: '2026-01-24', track: 'B2' } as const;
  const { plans } = await storeFinishedCheck(aSkillCheck({ ...notes, parts }), null, store);
  expect(pendingPlanOf(plans, 'child-1')?.primary_focus_skill).toBe(focus);
});

test('a plan that is made again leaves out what the child has learnt since', async () => {
  const { store, setNow } = await clubStore();
  const weakWords = { subtest3_blend: { wrong: [5, 6, 7, 8] } };
  const all = { subtest1_letters: { seconds: 40 }, ...weakSounds, ...weakWords };
  const whole = (await storeFinishedCheck(aSkillCheck({ parts: all }), null, store)).check;
  const waiting = async () =>
    pendingPlanOf(await store.nextStepPlans.list(), 'child-1')?.primary_focus_skill;
  expect(await waiting()).toBe('sounds');
  setNow('2026-01-24T10:00:00.000Z');
  const known = { id: 'sounds', assessed_on: '2026-01-24', parts: { subtest2_sounds: {} } };
  await storeFinishedCheck(aSkillCheck(known), null, store);
  expect(await waiting()).toBe('blend');

  await remakePendingPlan(whole, store);
  expect(await waiting()).toBe('blend');
});

test.each([
  ['questions half answered', { subtest1_letters: { seconds: 40 }, subtest2_sounds: {} }, null],
  ['a gap from before it moved up', weakSounds, '2026-01-20T00:00:00.000Z'],
])('a right part says nothing new of a child with %s', async (_, parts, group_assigned_at) => {
  const { store, setNow } = await clubStore();
  const others = { subtest3_blend: { seconds: 20 }, subtest5_understand: { wrong: [0, 3] } };
  const whole = aSkillCheck({ parts: { ...parts, ...others } });
  const { plans } = await storeFinishedCheck(whole, null, store);
  const child = (await store.students.get('child-1'))!;
  await store.students.put({ ...child, group_assigned_at });
  setNow('2026-01-24T10:00:00.000Z');
  const words = { id: 'words', assessed_on: '2026-01-24', parts: { '4A': {} } };
  expect((await storeFinishedCheck(aSkillCheck(words), null, store)).plans).toEqual(plans);
});

test.each([
  ['leaves the plan of the next check to be decided', april, march, 'april'],
  [
    'that was passed says nothing of one failed since',
    wordCheck('b', false),
    wordCheck('a', true),
    'b',
  ],
  [
    'that was failed holds nobody back who has passed since',
    wordCheck('b', true),
    wordCheck('a', false),
    undefined,
  ],
])('a paper sheet typed in late %s', async (_, newer, sheet, waiting) => {
  const { store, setNow } = await clubStore();
  setNow('2026-01-24T09:00:00.000Z');
  await storeFinishedCheck({ ...newer, assessed_on: '2026-01-24' }, null, store);
  const { plans } = await storeFinishedCheck(sheet, null, store);
  expect(pendingPlanOf(plans, 'child-1')?.source_assessment_id).toBe(waiting);
});

test('a check from a clock that ran a year ahead keeps no later plan from being decided', async () => {
  const { store, decisions } = await clubStore();
  await storeFinishedCheck({ ...march, assessed_on: '2027-01-16' }, null, store);
  await storeFinishedCheck(april, null, store);
  expect(await decisions()).toEqual({ march: 'SUPERSEDED', april: 'PENDING_REVIEW' });
});

test('the plan of a check that a clock years behind has ended is newer than those in force', async () => {
  const { store, setNow } = await clubStore();
  await store.cohorts.put(aClub());
  const attendance_records = marks({ 'child-1': 'P' });
  await store.classSessions.put(aSession({ session_date: '2026-01-24', attendance_records }));
  const [before] = (await storeFinishedCheck(march, null, store)).plans;
  setNow('2020-01-01T10:00:00.000Z');
  const { plans } = await storeFinishedCheck(april, null, store);
  const after = plans.find(({ source_assessment_id }) => source_assessment_id === 'april');
  expect(after!.created_at > before!.created_at).toBe(true);
});

test('a later note changes a plan in place, but never one that somebody decided on', async () => {
  const { store, setNow } = await clubStore();
  const [plan] = (await storeFinishedCheck(march, null, store)).plans;
  setNow('2026-01-18T08:00:00.000Z');
  const better = aSkillCheck({ id: 'march', parts: { subtest2_sounds: {} } });
  const [remade] = await remakePendingPlan(better, store);
  expect(remade).toMatchObject({ id: plan?.id, created_at: plan?.created_at });
  expect(remade?.primary_focus_skill).not.toBe(plan?.primary_focus_skill);

  await store.nextStepPlans.put({ ...remade!, decision: 'APPROVED' });
  const [kept] = await remakePendingPlan(march, store);
  expect(kept?.primary_focus_skill).toBe(remade?.primary_focus_skill);
});

test('nothing comes back of a child that was deleted during its check', async () => {
  const { store } = await clubStore();
  await store.diagnostics.put(march);
  await store.deleteStudent('child-1', { by_seat: null, by_roles: [] });
  await expect(storeFinishedCheck(march, null, store)).rejects.toThrow('not on this device');
  expect(await store.diagnostics.list()).toEqual([]);
  expect(await store.nextStepPlans.list()).toEqual([]);
});
