import { expect, test, vi } from 'vitest';
import { overridePlacementGroup } from '../../rules/assessment/placement/assessment-record.ts';
import { moveUpToCheck } from '../../rules/club/figures/club-figures.ts';
import { moveUpAdvice } from '../../rules/club/move-up/move-up-advice.ts';
import { rosterMoveUpMarks } from '../../rules/club/move-up/move-up-marks.ts';
import { moveUpState } from '../../rules/club/move-up/move-up-state.ts';
import {
  decisionOnResult,
  latestPromotionDecisions,
  promotionRows,
} from '../../rules/club/move-up/promotions.ts';
import { childrenToHearAgain } from '../../rules/club/move-up/to-hear-again.ts';
import { SPLIT_BASE_4_TRACKS } from '../../rules/club/sessions/seat-layouts.ts';
import { growthPath } from '../../rules/records/growth/growth-path.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import {
  correctResult,
  giveGroupOfResult,
  storeAssessment,
} from '../assessment/child-assessments.ts';
import { storeFinishedCheck } from '../assessment/skill-check-results.ts';
import { deleteSession } from './delete-session.ts';
import { saveMoveUpDecision, takeBackApproval } from './move-up-decision.ts';
import { moveChild, saveClass } from './store-classes.ts';
import { ensureTeams } from './teams.ts';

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

test.each([
  ['REASSESS', 'SENT', 1, 'LEAD_APPROVAL'],
  ['REJECTED', 'SEND', 0, 'CONFIRM_MOVE'],
] as const)(
  'a child who lacks only the made-up word check is asked for that, not placed again, after %s',
  async (decision, nextStep, reviewed, milestone) => {
    const { store, setNow } = await reviewDevice('2026-01-17T12:00:00Z');
    const first = { assessment_id: 'first', assessed_on: '2026-01-10' };
    await store.assessments.putMany([
      aPlacement(first),
      aPlacement({ result: { assigned_level: 'L2' } }),
    ]);
    await saveMoveUpDecision('session-1', { ...approval, decision }, basis, store);
    const standing = async () => {
      const students = await store.students.list();
      const sessions = await store.classSessions.list();
      const records = [await store.assessments.list(), await store.diagnostics.list()] as const;
      const decisions = latestPromotionDecisions(sessions);
      return {
        toPlace: childrenToHearAgain(students, sessions, null).size,
        steps: moveUpToCheck(students, ...records, decisions).map(({ step }) => step),
        state: moveUpState(students[0]!, ...records).step,
        milestone: growthPath({
          student: students[0]!,
          sessions,
          assessments: records[0],
          diagnostics: records[1],
        }).milestone?.kind,
        toDecide: promotionRows(students, records[0], sessions, approval.layout).filter(
          row => !row.decision,
        ).length,
      };
    };
    expect(await standing()).toEqual({
      toPlace: 0,
      steps: ['RUN_CHECK'],
      state: 'RUN_CHECK',
      milestone: 'ALIEN_CHECK',
      toDecide: 0,
    });

    setNow('2026-01-24T10:00:00Z');
    const passed = { assessed_on: '2026-01-24', parts: { subtest3_blend: {} } };
    await storeFinishedCheck(aSkillCheck({ purpose: 'MOVE_UP_CHECK', ...passed }), null, store);
    const steps = nextStep === 'SEND' ? ['SEND'] : [];
    expect(await standing()).toMatchObject({
      toPlace: 0,
      steps,
      state: nextStep,
      milestone,
      toDecide: reviewed,
    });
  },
);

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
    huddle_summary: { promoted_student_ids: ['child-1'] },
  });
});

test('an approved child is in a class of its new level, whatever is changed in the old one then', async () => {
  const store = await reviewStore();
  await store.teams.putMany([aClass(), aClass({ team_id: 'class-2', level: 'B2' })]);
  const child = await store.students.get('child-1');
  await store.students.put({ ...child!, team_id: 'class-1' });
  await saveMoveUpDecision('session-1', approval, basis, store);
  const inClass = async () => (await store.students.get('child-1'))!.team_id;
  expect(await inClass()).toBe('class-2');

  const edit = {
    fields: { name: 'Sunshine' },
    added: new Set<string>(),
    removed: new Set<string>(),
  };
  await saveClass('club-1', 'class-1', { ...edit, reason: '' }, store);
  await ensureTeams('club-1', store);
  expect(await inClass()).toBe('class-2');
});

test('until its Monday an approval can be taken back, and the child stays where it is', async () => {
  const { store, setNow } = await reviewDevice('2026-01-17T12:00:00Z');
  await store.teams.putMany([aClass(), aClass({ team_id: 'class-2', level: 'B2' })]);
  const child = await store.students.get('child-1');
  const group_assigned_at = '2026-01-10T10:00:00.000Z';
  await store.students.put({ ...child!, team_id: 'class-1', group_assigned_at });
  const approved = await saveMoveUpDecision('session-1', approval, basis, store);
  if (!approved.ok) throw new Error(approved.error);
  const takeBack = () =>
    takeBackApproval('session-1', approved.decision, 'REJECTED', approval.cohortStart, store);

  expect(await takeBack()).toMatchObject({ ok: true, decision: { decision: 'REJECTED' } });
  expect(await takeBack()).toEqual({ ok: false, error: 'CHILD_CHANGED' });
  const session = await store.classSessions.get('session-1');
  expect(session!.huddle_summary).toMatchObject({
    promoted_student_ids: [],
    promotion_decisions: [{ decision: 'REJECTED' }],
  });
  setNow('2026-01-24T08:00:00Z');
  await ensureTeams('club-1', store);
  expect(await store.students.get('child-1')).toMatchObject({
    current_group: 'UGO_A1',
    group_assigned_at,
    team_id: 'class-1',
  });
});

test('an approval can be taken back until the next session, and the child returns to its own class', async () => {
  const { store, setNow } = await reviewDevice('2026-01-18T12:00:00Z');
  const ownClass = aClass({ team_id: 'own', name: 'Lions' });
  const [first, above] = [aClass(), aClass({ team_id: 'class-2', level: 'B2' })];
  await store.teams.putMany([first, ownClass, above]);
  const child = await store.students.get('child-1');
  await store.students.put({ ...child!, team_id: 'own' });
  const approved = await saveMoveUpDecision('session-1', approval, basis, store);
  if (!approved.ok) throw new Error(approved.error);
  const takeBack = () =>
    takeBackApproval('session-1', approved.decision, 'REJECTED', approval.cohortStart, store);

  setNow('2026-01-24T12:00:00Z');
  await ensureTeams('club-1', store);
  expect(await store.students.get('child-1')).toMatchObject({ team_id: 'class-2' });
  await store.classSessions.put(sessionOfWeek(3));
  expect(await takeBack()).toEqual({ ok: false, error: 'CHILD_CHANGED' });
  await store.classSessions.put(sessionOfWeek(3, {}, { session_date: '2026-01-31' }));
  expect(await takeBack()).toMatchObject({ ok: true });
  expect(await store.students.get('child-1')).toMatchObject({
    current_group: 'UGO_A1',
    team_id: 'own',
  });
});

test('on a laptop whose clock is months ahead, what was approved in class can be taken back there', async () => {
  const now = '2026-06-17T12:00:00.000Z';
  const { store } = await reviewDevice(now);
  await store.cohorts.put(aClub());
  const [mark] = marks({ 'child-1': 'P' });
  const today = sessionOfWeek(
    2,
    {},
    {
      attendance_records: [{ ...mark!, updated_at: now }],
      timeline_run: { template: 'CUSTOM', started_at: now, events: [] },
    },
  );
  await store.classSessions.putMany([today, sessionOfWeek(3)]);
  const approved = await saveMoveUpDecision('w2', approval, basis, store);
  if (!approved.ok) throw new Error(approved.error);
  const { decision } = approved;
  expect(decision.decided_at).toMatch(/^2026-01-17/);
  expect(
    await takeBackApproval('w2', decision, 'REJECTED', approval.cohortStart, store),
  ).toMatchObject({ ok: true, decision: { decided_at: expect.stringMatching(/^2026-01-17/) } });
});

test('an approved child stays in its new group when the session is deleted', async () => {
  const store = await reviewStore();
  await saveMoveUpDecision('session-1', approval, basis, store);
  await deleteSession(aSession(), store);
  expect(await store.classSessions.list()).toEqual([]);
  await ensureTeams('club-1', store);
  expect(await store.students.get('child-1')).toMatchObject({ current_group: 'UGO_A2' });
});

test('a child who was put into its new class early leaves it when the approval is taken back', async () => {
  const { store } = await reviewDevice('2026-01-17T12:00:00Z');
  await store.teams.putMany([aClass(), aClass({ team_id: 'class-2', level: 'B2' })]);
  const child = await store.students.get('child-1');
  await store.students.put({ ...child!, team_id: 'class-1' });
  const approved = await saveMoveUpDecision('session-1', approval, basis, store);
  if (!approved.ok) throw new Error(approved.error);
  const reason = 'Starts today.';
  await moveChild('club-1', { student_id: 'child-1', team_id: 'class-2', reason }, store);
  expect(await store.students.get('child-1')).toMatchObject({ team_id: 'class-2' });

  await takeBackApproval('session-1', approved.decision, 'REJECTED', approval.cohortStart, store);
  expect(await store.students.get('child-1')).toMatchObject({
    current_group: 'UGO_A1',
    team_id: 'class-1',
  });
});

test('an approval taken back after a newer result is not asked for again', async () => {
  const { store } = await reviewDevice('2026-01-17T12:00:00Z');
  const child = await store.students.get('child-1');
  await store.students.put({ ...child!, group_assigned_at: '2026-01-10T10:00:00.000Z' });
  const approved = await saveMoveUpDecision('session-1', approval, basis, store);
  if (!approved.ok) throw new Error(approved.error);
  const result = { assigned_level: 'L2', promotion_eligible: true } as const;
  await store.assessments.put(aPlacement({ week_number: 2, assessed_on: '2026-01-17', result }));
  await takeBackApproval('session-1', approved.decision, 'REJECTED', approval.cohortStart, store);
  const [children, results, sessions] = await Promise.all([
    store.students.query({}),
    store.assessments.query({}),
    store.classSessions.query({}),
  ]);
  expect([...rosterMoveUpMarks(children, results, sessions, [])]).toEqual([]);
});

test('a refusal holds for a placement of the same day between two sessions, until the next one', async () => {
  const { store } = await reviewDevice('2026-01-21T15:00:00Z');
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
      [],
    );
  await store.assessments.put(placedOn('2026-01-21'));
  expect((await marks()).get('child-1')).toBe('ELIGIBLE');
  const refusal = { ...approval, decision: 'REJECTED', reason: '' } as const;
  await saveMoveUpDecision('session-1', refusal, basis, store);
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
  const advice = async () => moveUpAdvice((await store.students.get('child-1'))!, [placed]);
  expect(await advice()).toMatchObject({ track: 'B1', state: 'READY_TO_MOVE_UP' });
  await saveMoveUpDecision('session-1', approval, basis, store);
  expect(await advice()).toMatchObject({ track: 'B2', state: 'STAY', reasons: ['REGROUPED'] });
});

test.each([
  ['before the move', '2026-01-17T15:00:00Z'],
  ['after it', '2026-01-24T09:00:00Z'],
])(
  'whoever moves up for another child’s result is asked about when that is taken out %s',
  async (_, at) => {
    const { store, setNow } = await reviewDevice('2026-01-17T12:00:00Z');
    const classes = [aClass(), aClass({ team_id: 'class-2', level: 'B2' })];
    await store.write([
      ...classes.map(put => ({ table: 'teams' as const, put })),
      { table: 'students', put: { ...(await store.students.get('child-1'))!, team_id: 'class-1' } },
    ]);
    const first = aPlacement({ assessment_id: 'first', assessed_on: '2026-01-10' });
    const wrong = aPlacement({ result: { assigned_level: 'L2' } });
    await store.assessments.putMany([first, wrong]);
    await saveMoveUpDecision('session-1', approval, basis, store);
    const reasons = async () => {
      const child = await store.students.get('child-1');
      return moveUpAdvice(child!, await store.assessments.list()).reasons;
    };
    setNow(at);
    await correctResult(wrong, 'REMOVE', store);
    expect(await reasons()).toEqual(['BELOW_TRACK']);

    setNow('2026-01-24T10:00:00Z');
    await ensureTeams('club-1', store);
    expect((await store.students.get('child-1'))!.team_id).toBe('class-2');
    const next = await store.assessments.put(
      aPlacement({ assessment_id: 'next', assessed_on: '2026-01-24' }),
    );
    expect(await reasons()).toEqual(['BELOW_TRACK']);

    setNow('2026-01-24T11:00:00Z');
    const kept = overridePlacementGroup(next, 'B2', 'Reads well.')!;
    await giveGroupOfResult(await storeAssessment(kept, store), store);
    expect(await reasons()).toEqual(['BELOW_THRESHOLD']);
  },
);

test('an approval on a laptop that woke up years ago is later than the refusal of last week', async () => {
  const { store } = await reviewDevice('2026-01-17T12:00:00Z');
  const refusal = { ...approval, decision: 'REJECTED', reason: '' } as const;
  await saveMoveUpDecision('session-1', refusal, basis, store);
  const child = await store.students.get('child-1');
  await Promise.all([
    store.cohorts.put(aClub()),
    store.students.put({ ...child!, active_flags: ['FLAG_PROMOTION_WATCH'] }),
    store.classSessions.put(sessionOfWeek(3, { 'child-1': 'P' })),
  ]);
  vi.spyOn(store, 'nowIso').mockReturnValue('2015-01-01T09:00:00.000Z');
  expect(await saveMoveUpDecision('w3', approval, basis, store)).toMatchObject({ ok: true });
  const latest = latestPromotionDecisions(await store.classSessions.query({}));
  expect(latest.get('child-1')).toMatchObject({ decision: 'APPROVED' });
});

test('a refusal holds though the clock of the phone with the made-up word check is some minutes ahead', async () => {
  const { store } = await reviewDevice('2026-01-17T12:00:00Z');
  const [child] = await store.students.list();
  const word_check = { checked_at: '2026-01-17T12:05:00.000Z', pct: 90 };
  await store.students.put({ ...child!, word_check });
  const placed = aPlacement({ result: { assigned_level: 'L2' } });
  await store.assessments.put(placed);
  const saved = await saveMoveUpDecision(
    'session-1',
    { ...approval, decision: 'REJECTED' },
    basis,
    store,
  );
  const { student, session } = saved as Extract<typeof saved, { ok: true }>;
  expect(decisionOnResult(student, placed, [session])).toMatchObject({ decision: 'REJECTED' });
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
