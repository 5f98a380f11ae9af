import { expect, test } from 'vitest';
import type { ClassesData } from '../../rules/club/figures/classes-overview.ts';
import type { ClassSession, PromotionDecision } from '../../rules/model/class-session.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aChild, aSession, marks } from '../../testing/club/club.ts';
import { openTriggeredChecks, stillToDo, weekInputsOf } from './still-to-do.ts';

function club(records: Partial<ClassesData>): ClassesData {
  const none = { teams: [], assessments: [], diagnostics: [], plans: [], observations: [] };
  return { ...none, sessions: [], students: [], ...records };
}

/**
 * Without a chosen session the current one is looked at. Nobody is on hold here.
 */
function toDo(data: ClassesData, current: ClassSession, chosen = current) {
  return stillToDo(data, weekInputsOf(data, current), current, chosen, new Set());
}

/**
 * Builds a session of the given week with one decision per child. The summary holds nothing but
 * these decisions, hence the cast. The sessions differ in id and week number but share the default
 * date, so the tests depend on the week number.
 */
function sessionWith(week_number: number, decisions: Record<string, 'REJECTED' | 'REASSESS'>) {
  const promotion_decisions = Object.entries(decisions).map(
    ([student_id, decision]): PromotionDecision => ({
      student_id,
      decision,
      kind: 'WATCH',
      assessment_id: null,
      decided_at: '2026-01-17T12:00:00.000Z',
    }),
  );
  return aSession({
    class_session_id: `week-${week_number}`,
    week_number,
    huddle_summary: { promotion_decisions } as ClassSession['huddle_summary'],
  });
}

test('checks asked for in class stay until a result settles them, the oldest first', () => {
  const asked = { trigger: { type: 'TYPE2_EGRA' } } as const;
  // The newer note stands first, so the expected order proves the sorting. The settled one belongs
  // to child-1, whose placement below answers it. Obi's request for a placement stays open, as
  // that result isn't his. The paused one falls away because the child is no longer active, and
  // the last note asks for nothing.
  const observations = [
    aNote({ id: 'second', student_id: 'obi', recorded_at: '2026-01-17T11:00:00.000Z' }, asked),
    aNote(
      { id: 'first', student_id: 'obi', session_id: 's0' },
      { trigger: { type: 'TYPE1_TARL' } },
    ),
    aNote({ id: 'settled' }, { trigger: { type: 'TYPE1_TARL' } }),
    aNote({ id: 'paused', student_id: 'away' }, asked),
    aNote({ id: 'nothing asked', student_id: 'obi' }),
  ];
  const students = [
    aChild(),
    aChild({ student_id: 'obi' }),
    aChild({ student_id: 'away', active: false }),
  ];
  const assessments = [aPlacement({ started_at: '2026-01-17T10:30:00.000Z' })];
  const data = club({ observations, students, assessments });
  // The target carries the session in which the note was made, s0, so the link leads back to that
  // session.
  expect(openTriggeredChecks(data, new Set())).toMatchObject([
    {
      observation_id: 'first',
      kind: 'Placement',
      target: { path: '/assess', query: { student: 'obi', class_session: 's0' } },
    },
    { observation_id: 'second', kind: 'Skill check', target: { path: '/student/assess' } },
  ]);
  // After its big assessment a child isn't placed again before the round is over.
  expect(openTriggeredChecks(data, new Set(['obi']))).toMatchObject([{ observation_id: 'second' }]);
});

test('children who still need their first assessment are listed in week 1 only', () => {
  const first = aSession({
    class_session_id: 'first',
    week_number: 1,
    attendance_records: marks({ 'child-1': 'P' }),
  });
  // The data is the same for both expectations, in which the child came and was never assessed.
  // Only the current session differs.
  const data = club({ students: [aChild()], sessions: [first, aSession()] });
  expect(toDo(data, first)).toMatchObject({ notAssessed: [{ student_id: 'child-1' }], count: 1 });
  expect(toDo(data, aSession())).toMatchObject({ notAssessed: [], count: 0 });
});

test('looking back at an older week adds its decisions to the moves of this week', () => {
  const older = sessionWith(2, { ada: 'REASSESS', obi: 'REJECTED', uche: 'REJECTED' });
  const current = sessionWith(3, { obi: 'REASSESS' });
  // Uche has no flag for a move and so isn't in this week's queue. An old decision about such a
  // child must still be shown.
  const students = ['ada', 'obi', 'uche'].map(student_id =>
    aChild({
      student_id,
      learner_code: student_id,
      active_flags: student_id === 'uche' ? [] : ['FLAG_PROMOTION_WATCH'],
    }),
  );
  const data = club({ students, sessions: [older, current] });
  const decided = (chosen: ClassSession) =>
    toDo(data, current, chosen).decidedMoves.map(row => [row.student_id, row.decision?.decision]);
  expect(decided(current)).toEqual([['obi', 'REASSESS']]);
  // Obi was decided in both weeks and appears once, with this week's REASSESS and not the older
  // REJECTED. The other two follow with their older decisions.
  expect(decided(older)).toEqual([
    ['obi', 'REASSESS'],
    ['ada', 'REASSESS'],
    ['uche', 'REJECTED'],
  ]);
  // Ada is open this week although an older decision is shown for her as well. The count is 1,
  // since decided moves don't add to it.
  expect(toDo(data, current, older)).toMatchObject({
    openMoves: [{ student_id: 'ada' }],
    count: 1,
  });
});

test('a child who is sent this week keeps the refusal of an older one', () => {
  const older = sessionWith(2, { 'child-1': 'REJECTED' });
  // Nothing is decided this week, so the flagged child is open and at the same time listed with
  // last week's refusal.
  const current = sessionWith(3, {});
  const students = [aChild({ active_flags: ['FLAG_PROMOTION_WATCH'] })];
  expect(toDo(club({ students, sessions: [older, current] }), current, older)).toMatchObject({
    openMoves: [{ student_id: 'child-1' }],
    decidedMoves: [{ decision: { decision: 'REJECTED' } }],
  });
});
