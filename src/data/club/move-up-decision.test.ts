/*
 * Runs move-up decisions against an in-memory store and reads back what they leave on the child
 * and in the session. Most tests start from one seeded child in UGO_A1 and one session, decide
 * through `decideOnMoveUp`, and then check the stored records. Several go on to the code that
 * lives with the result: class editing, `ensureTeams`, session deletion, and the advice and roster
 * marks worked out from placements. Time matters throughout, so the tests that depend on the order
 * of events set the store's clock themselves.
 */
import { expect, test, vi } from 'vitest';
import { moveUpAdvice } from '../../rules/club/move-up/move-up-advice.ts';
import { rosterMoveUpMarks } from '../../rules/club/move-up/move-up-marks.ts';
import { latestPromotionDecisions } from '../../rules/club/move-up/promotions.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aChild, aClass, aClub, aSession } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { decideOnMoveUp } from '../../testing/club/move-ups.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { deleteSession } from './delete-session.ts';
import { moveChild, saveClass } from './store-classes.ts';
import { ensureTeams } from './teams.ts';

/**
 * Seeds what a decision needs: a child in UGO_A1 that carries the promotion flag, and a session to
 * hold the decision. The tests find these two again as `child-1` and `session-1`. `setNow` is
 * handed out for tests whose later steps must come after the decision.
 */
async function reviewDevice(now?: string) {
  const { store, setNow } = await memoryStore({ now });
  await store.students.put(
    aChild({
      current_group: 'UGO_A1',
      display_name: 'Adaeze',
      active_flags: ['FLAG_PROMOTION_WATCH'],
    }),
  );
  await store.classSessions.put(aSession({ assessment_day: true }));
  return { store, setNow };
}

const reviewStore = async () => (await reviewDevice()).store;

test('a decision is stored with the child and in the session, beside what they hold now', async () => {
  const store = await reviewStore();
  const saved = await decideOnMoveUp(store);
  expect(saved).toMatchObject({ ok: true, decision: { to_group: 'UGO_A2' } });
  expect(await store.students.get('child-1')).toMatchObject({
    display_name: 'Adaeze',
    current_group: 'UGO_A2',
    group_assigned_at: '2026-01-19T00:00:00.000Z',
  });
  // `assessment_day` was there before the decision, so finding it beside the summary shows that
  // the session was added to and not replaced.
  expect(await store.classSessions.get('session-1')).toMatchObject({
    assessment_day: true,
    huddle_summary: { promoted_student_ids: ['child-1'] },
  });
});

test('an approved child joins its new class, whatever is changed in the old one', async () => {
  const store = await reviewStore();
  await store.teams.putMany([aClass(), aClass({ team_id: 'class-2', level: 'B2' })]);
  const child = await store.students.get('child-1');
  await store.students.put({ ...child!, team_id: 'class-1' });
  await decideOnMoveUp(store);
  const inClass = async () => (await store.students.get('child-1'))!.team_id;
  const edit = {
    fields: { name: 'Sunshine' },
    added: new Set<string>(),
    removed: new Set<string>(),
  };
  // This edit changes nothing but the name, with empty `added` and `removed`, so it must not move
  // the child by itself. The child is still in class-1 afterwards although its group has changed;
  // only `ensureTeams` below brings it to class-2.
  await saveClass('club-1', 'class-1', { ...edit, reason: '' }, store);
  expect(await inClass()).toBe('class-1');
  await ensureTeams('club-1', store);
  expect(await inClass()).toBe('class-2');
});

test('an approval made by mistake is put right in Edit classes, and is not asked for again', async () => {
  const { store, setNow } = await reviewDevice('2026-01-17T12:00:00Z');
  await store.teams.putMany([aClass(), aClass({ team_id: 'class-2', level: 'B2' })]);
  const placed = aPlacement({
    completed_at: '2026-01-17T10:00:00.000Z',
    result: { assigned_level: 'L2', promotion_eligible: true },
  });
  await store.assessments.put(placed);
  await decideOnMoveUp(store);
  await ensureTeams('club-1', store);
  // The order of times is what is tested: placed at 10:00, approved at 12:00, moved back at 12:30.
  // The correction has to be the latest of the three.
  setNow('2026-01-17T12:30:00Z');
  const back = {
    student_id: 'child-1',
    team_id: 'class-1',
    reason: 'Was meant for another child.',
  };
  expect(await moveChild('club-1', back, store)).toMatchObject({ ok: true });
  const child = (await store.students.get('child-1'))!;
  expect(child).toMatchObject({ current_group: 'UGO_A1', team_id: 'class-1', active_flags: [] });
  // The placement is still stored and still says that the child may move up. Because the child was
  // regrouped after it, the advice gives REGROUPED, and the same approval isn't asked for again.
  expect(moveUpAdvice(child, await store.assessments.list()).reasons).toEqual(['REGROUPED']);
});

test('an approved child stays in its new group when the session is deleted', async () => {
  const store = await reviewStore();
  await decideOnMoveUp(store);
  await deleteSession(aSession(), store);
  expect(await store.classSessions.list()).toEqual([]);
  // With no session left, nothing records the approval except the child itself. `ensureTeams` must
  // not take that for a reason to put the child back.
  await ensureTeams('club-1', store);
  expect(await store.students.get('child-1')).toMatchObject({ current_group: 'UGO_A2' });
});

test('a refusal holds until the child’s next placement, also between two sessions', async () => {
  const { store } = await reviewDevice('2026-01-21T15:00:00Z');
  // The date doubles as the id, so each call makes a separate placement. The refusal can then name
  // the one from 2026-01-21 and leave the one from 2026-01-24 unanswered.
  const placedOn = (assessed_on: string) =>
    aPlacement({
      assessment_id: assessed_on,
      week_number: 3,
      assessed_on,
      result: { assigned_level: 'L2', promotion_eligible: true },
    });
  const marks = async () =>
    rosterMoveUpMarks(
      await store.students.query({}),
      await store.assessments.query({}),
      await store.classSessions.query({}),
    );
  await store.assessments.put(placedOn('2026-01-21'));
  expect((await marks()).get('child-1')).toBe('ELIGIBLE');
  const refusal = { decision: 'REJECTED', reason: '' } as const;
  await decideOnMoveUp(store, { row: { assessment_id: '2026-01-21' }, ...refusal });
  // Spreading the map checks that no child at all has a mark, not just that this one isn't
  // ELIGIBLE.
  expect([...(await marks())]).toEqual([]);
  await store.assessments.put(placedOn('2026-01-24'));
  expect((await marks()).get('child-1')).toBe('ELIGIBLE');
});

test('a placement between two sessions speaks for one move up, not for the next as well', async () => {
  const { store } = await reviewDevice('2026-01-21T15:00:00Z');
  const placed = aPlacement({
    week_number: 3,
    assessed_on: '2026-01-21',
    completed_at: '2026-01-21T14:00:00.000Z',
    result: { assigned_level: 'L3', promotion_eligible: true },
  });
  await store.assessments.put(placed);
  const child = await store.students.get('child-1');
  await store.students.put({ ...child!, last_assessed_at: placed.completed_at });
  // The same placement is passed both times while the child is read afresh, so a changed answer
  // can come only from the stored child. At first L3 supports the move from B1. Once the child is
  // in B2, that placement is used up and the advice is STAY, although its result hasn't changed.
  const advice = async () => moveUpAdvice((await store.students.get('child-1'))!, [placed]);
  expect(await advice()).toMatchObject({ track: 'B1', state: 'READY_TO_MOVE_UP' });
  await decideOnMoveUp(store);
  expect(await advice()).toMatchObject({ track: 'B2', state: 'STAY', reasons: ['REGROUPED'] });
});

test('an approval on a laptop that woke up years ago is later than the refusal of last week', async () => {
  const { store } = await reviewDevice('2026-01-17T12:00:00Z');
  await decideOnMoveUp(store, { decision: 'REJECTED', reason: '' });
  const child = await store.students.get('child-1');
  await Promise.all([
    store.cohorts.put(aClub()),
    store.students.put({ ...child!, active_flags: ['FLAG_PROMOTION_WATCH'] }),
    store.classSessions.put(sessionOfWeek(3, { 'child-1': 'P' })),
  ]);
  // The clock is set back only after the refusal and the child's latest change are stored with
  // times in 2026. `saveMoveUpDecision` passes the clock and the child's `updated_at` through
  // `nextStamp`, so the approval still sorts after the refusal. Stamped with plain 2015 time, it
  // would lose to it in `latestPromotionDecisions`.
  vi.spyOn(store, 'nowIso').mockReturnValue('2015-01-01T09:00:00.000Z');
  expect(await decideOnMoveUp(store, {}, 'w3')).toMatchObject({ ok: true });
  const latest = latestPromotionDecisions(await store.classSessions.query({}));
  expect(latest.get('child-1')).toMatchObject({ decision: 'APPROVED' });
});

test('nobody decides on a child that was deleted meanwhile', async () => {
  const store = await reviewStore();
  await store.deleteStudent('child-1', { by_seat: null, by_roles: [] });
  const saved = await decideOnMoveUp(store);
  expect(saved).toEqual({ ok: false, error: 'CHILD_GONE' });
  expect(await store.students.get('child-1')).toBeUndefined();
  // A missing child ends the save before anything is written, so the session must not hold a
  // decision on it either.
  expect(await store.classSessions.get('session-1')).not.toHaveProperty('huddle_summary');
});

test('a child who was approved in two windows moves up once', async () => {
  const store = await reviewStore();
  await decideOnMoveUp(store);
  // The save works out the target again from the stored child and compares it with the one in the
  // row. After the first approval the child is in UGO_A2, so the two differ and the second is
  // turned down.
  const again = await decideOnMoveUp(store);
  expect(again).toEqual({ ok: false, error: 'CHILD_CHANGED' });
  expect(await store.students.get('child-1')).toMatchObject({ current_group: 'UGO_A2' });
});

test('a refused approval writes nothing', async () => {
  const store = await reviewStore();
  // An approval needs a reason, whereas the refusal further up goes through with an empty one. The
  // error comes back before the write, so the child keeps its group.
  const saved = await decideOnMoveUp(store, { reason: '' });
  expect(saved).toEqual({ ok: false, error: 'NO_REASON' });
  expect(await store.students.get('child-1')).toMatchObject({ current_group: 'UGO_A1' });
});
