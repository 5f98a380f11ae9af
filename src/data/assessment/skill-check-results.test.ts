/*
 * Runs storeFinishedCheck and remakePendingPlan against an in-memory store, then reads plans and
 * notes back to see what was written. Each test gets its own store from clubStore, with one child
 * in it, since both functions refuse to work without the child. The checks march and april fail
 * enough sounds to get a plan, so the tests can follow how one plan replaces another, stays once
 * decided, or is remade.
 */
import { expect, test } from 'vitest';
import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { remakePendingPlan, storeFinishedCheck } from './skill-check-results.ts';

/**
 * Items 0 to 19 are wrong, which leaves a check weak enough to need a plan.
 */
const weakSounds = { subtest2_sounds: { wrong: Array.from({ length: 20 }, (_, i) => i) } };
const march = aSkillCheck({ id: 'march', parts: weakSounds });
const april = aSkillCheck({ id: 'april', parts: weakSounds, trigger_observation_id: 'note-1' });

async function clubStore() {
  const { store, setNow } = await memoryStore();
  await store.students.put(aChild({ display_name: 'Ada Obi', current_group: 'UGO_A1' }));
  // Keyed by check, so two plans of one check would show as a single entry; the number of plans
  // has to be tested apart from this.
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
  // One plan each for march and april; the passed word check in between added none.
  expect(stored.plans).toHaveLength(2);
  expect(await decisions()).toEqual({ march: 'SUPERSEDED', april: 'PENDING_REVIEW' });
  expect((await store.liveObservations.get('note-1'))?.trigger).toMatchObject({
    status: 'DONE',
    linked_assessment_id: 'april',
  });
});

/**
 * The test above may use this constant because test bodies run after the whole module has been
 * evaluated.
 */
const wordCheck = (id: string, isPassed: boolean) => {
  const wrong = isPassed ? [] : Array.from({ length: 10 }, (_, i) => i);
  return aSkillCheck({
    id,
    purpose: 'MOVE_UP_CHECK',
    parts: { subtest3_blend: { wrong } },
  });
};

test('a passed move-up check makes no plan, and one that was decided stays', async () => {
  const { store, decisions } = await clubStore();
  const [plan] = (await storeFinishedCheck(march, null, store)).plans;
  // Stands for a person's decision. Only plans still pending are superseded, so the failed check
  // below must leave this one alone.
  await store.nextStepPlans.put({ ...plan!, decision: 'APPROVED' });
  await storeFinishedCheck(wordCheck('failed', false), null, store);
  await storeFinishedCheck(wordCheck('passed', true), null, store);
  expect(await decisions()).toEqual({ march: 'APPROVED', failed: 'PENDING_REVIEW' });
});

test('a later note changes a plan in place, but never one that somebody decided on', async () => {
  const { store, setNow } = await clubStore();
  const [plan] = (await storeFinishedCheck(march, null, store)).plans;
  setNow('2026-01-18T08:00:00.000Z');
  // It keeps the id march, by which the pending plan is found, but has no wrong sounds, so the
  // focus must change.
  const better = aSkillCheck({ id: 'march', parts: { subtest2_sounds: {} } });
  const [remade] = await remakePendingPlan(better, store);
  expect(remade).toMatchObject({ id: plan?.id, created_at: plan?.created_at });
  expect(remade?.primary_focus_skill).not.toBe(plan?.primary_focus_skill);

  await store.nextStepPlans.put({ ...remade!, decision: 'APPROVED' });
  // march has the weak sounds again: remaking the plan would bring the old focus back.
  const [kept] = await remakePendingPlan(march, store);
  expect(kept?.primary_focus_skill).toBe(remade?.primary_focus_skill);
});

test('nothing comes back of a child that was deleted during its check', async () => {
  const { store } = await clubStore();
  await store.diagnostics.put(march);
  await store.deleteStudent('child-1', { by_seat: null, by_roles: [] });
  await expect(storeFinishedCheck(march, null, store)).rejects.toThrow('not on this device');
  // march was stored before the deletion, so an empty list shows both that the deletion took it
  // along and that the refused save did not write it again.
  expect(await store.diagnostics.list()).toEqual([]);
  expect(await store.nextStepPlans.list()).toEqual([]);
});
