import { expect, test } from 'vitest';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { aChild, aSession } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { saveMoveUpDecision } from './move-up-decision.ts';

const basis = { top: { error: [], accent: [] }, newRoteIds: [], parityPassed: true };
const approval = {
  row: {
    student_id: 'child-1',
    kind: 'WATCH',
    assessment_id: null,
    target: 'UGO_A2',
    decision: null,
  },
  decision: 'APPROVED',
  reason: 'Reads well.',
  cohortStart: '2026-01-05',
  layout: SPLIT_BASE_4_TRACKS,
} as const;

async function reviewStore() {
  const { store } = await memoryStore();
  await store.students.put(
    aChild({
      current_group: 'UGO_A1',
      display_name: 'Adaeze',
      active_flags: ['FLAG_PROMOTION_WATCH'],
    }),
  );
  await store.classSessions.put(aSession({ assessment_day: true }));
  return store;
}

test('a decision is stored with the child and in the session, beside what they hold now', async () => {
  const store = await reviewStore();
  const saved = await saveMoveUpDecision('session-1', approval, basis, store);
  expect(saved).toMatchObject({ ok: true, decision: { to_group: 'UGO_A2' } });
  expect(await store.students.get('child-1')).toMatchObject({
    display_name: 'Adaeze',
    current_group: 'UGO_A2',
    group_assigned_at: '2026-01-19T00:00:00.000Z',
  });
  expect(await store.classSessions.get('session-1')).toMatchObject({
    assessment_day: true,
    details_at: expect.any(String),
    huddle_summary: { promoted_student_ids: ['child-1'] },
  });
});

test('nobody decides on a child that was deleted meanwhile', async () => {
  const store = await reviewStore();
  await store.deleteStudent('child-1', { by_seat: null, by_roles: [] });
  const saved = await saveMoveUpDecision('session-1', approval, basis, store);
  expect(saved).toEqual({ ok: false, error: 'CHILD_GONE' });
  expect(await store.students.get('child-1')).toBeUndefined();
  expect(await store.classSessions.get('session-1')).not.toHaveProperty('huddle_summary');
});

test('a child who was approved in two windows moves up once', async () => {
  const store = await reviewStore();
  await saveMoveUpDecision('session-1', approval, basis, store);
  const again = await saveMoveUpDecision('session-1', approval, basis, store);
  expect(again).toEqual({ ok: false, error: 'CHILD_CHANGED' });
  expect(await store.students.get('child-1')).toMatchObject({ current_group: 'UGO_A2' });
});

test('a refused approval writes nothing', async () => {
  const store = await reviewStore();
  const saved = await saveMoveUpDecision('session-1', { ...approval, reason: '' }, basis, store);
  expect(saved).toEqual({ ok: false, error: 'NO_REASON' });
  expect(await store.students.get('child-1')).toMatchObject({ current_group: 'UGO_A1' });
});
