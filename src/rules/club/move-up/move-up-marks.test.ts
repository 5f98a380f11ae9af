import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aSession } from '../../../testing/club/club.ts';
import type { ClassSession, HuddleSummary, PromotionDecision } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { moveUpMarks, moveUpMarksForWeek, rosterMoveUpMarks } from './move-up-marks.ts';

const child = aChild({ current_group: 'UGO_A1' });
const eligible = aPlacement({ result: { assigned_level: 'L2', promotion_eligible: true } });
const rejected: PromotionDecision = {
  student_id: 'child-1',
  decision: 'REJECTED',
  kind: 'WATCH',
  assessment_id: 'placement-1',
  decided_at: '2026-01-17T12:00:00.000Z',
};
const reviewed = aSession({
  huddle_summary: { promotion_decisions: [rejected] } as unknown as HuddleSummary,
});

test('a child with an eligible result is marked until it is decided on', () => {
  expect([...rosterMoveUpMarks([child], [eligible], [], [])]).toEqual([['child-1', 'ELIGIBLE']]);
  expect([...rosterMoveUpMarks([child], [eligible], [reviewed], [])]).toEqual([]);
  const again = aPlacement({
    ...eligible,
    assessment_id: 'placement-2',
    assessed_on: '2026-02-07',
  });
  const newer = { ...again, computed_result: eligible.computed_result };
  expect(rosterMoveUpMarks([child], [eligible, newer], [reviewed], []).get('child-1')).toBe(
    'ELIGIBLE',
  );
});

test('a failed word check makes a ready child one to watch, also after another placement', () => {
  const failed = aSkillCheck({
    purpose: 'MOVE_UP_CHECK',
    assessed_on: '2026-01-24',
    parts: { subtest3_blend: { attempted: 6 } },
  });
  const again = { ...eligible, assessment_id: 'placement-2', assessed_on: '2026-01-31' };
  expect(rosterMoveUpMarks([child], [eligible], [], [failed]).get('child-1')).toBe('WATCH');
  expect(rosterMoveUpMarks([child], [eligible, again], [], [failed]).get('child-1')).toBe('WATCH');
  expect(moveUpMarksForWeek([child], [eligible], [], [failed], 2).get('child-1')).toBe('WATCH');
});

test('a phone with only the list of children marks those who wait as the laptop does', () => {
  const listed = aChild({
    ...child,
    current_level: 'L2',
    active_flags: ['FLAG_PROMOTION_WATCH'],
    last_assessed_at: '2026-01-17T10:00:00.000Z',
    word_check: { checked_at: '2026-01-24T10:00:00.000Z', pct: 90 },
  });
  const markOf = (...sessions: ClassSession[]) =>
    rosterMoveUpMarks([listed], [], sessions, []).get('child-1');
  expect(markOf()).toBe('ELIGIBLE');
  const hasReadWorse = { ...listed, current_level: 'L1' } as const;
  expect(rosterMoveUpMarks([hasReadWorse], [], [], []).get('child-1')).toBe('WATCH');
  const asked = { ...rejected, decision: 'REASSESS', decided_at: '2026-01-24T12:00:00.000Z' };
  for (const decision of [asked, { ...asked, asks_word_check: true }]) {
    const summary = { promotion_decisions: [decision] } as unknown as HuddleSummary;
    expect(markOf(aSession({ huddle_summary: summary }))).toBe('WATCH');
  }
});

test('a decision on the result that a phone holds says nothing about a newer one on the laptop', () => {
  const again = aChild({ ...child, last_assessed_at: '2026-02-07T10:00:00.000Z' });
  const asked = { ...rejected, decision: 'REASSESS' };
  const summary = { promotion_decisions: [asked] } as unknown as HuddleSummary;
  const reassessed = aSession({ huddle_summary: summary });
  const markOf = (listed: Student, session: ClassSession) =>
    rosterMoveUpMarks([listed], [eligible], [session], []).get('child-1');
  const sentUp = { active_flags: ['FLAG_PROMOTION_WATCH' as const] };
  // Nobody here knows how well the child has read.
  expect(markOf({ ...again, ...sentUp }, reassessed)).toBe('WATCH');
});

test('a child who is sent to the lead teacher again after a refusal is marked as before it', () => {
  const sentAgain = aChild({ ...child, active_flags: ['FLAG_PROMOTION_WATCH'] });
  expect(rosterMoveUpMarks([sentAgain], [eligible], [reviewed], []).get('child-1')).toBe(
    'ELIGIBLE',
  );
});

test('a child who has moved up is marked again when it is ready for the level after', () => {
  const approved: PromotionDecision = { ...rejected, decision: 'APPROVED', to_group: 'UGO_A2' };
  const inReview = aSession({
    huddle_summary: { promotion_decisions: [approved] } as unknown as HuddleSummary,
  });
  const moved = aChild({
    current_group: 'UGO_A2',
    group_assigned_at: '2026-01-19T00:00:00.000Z',
  });
  const result = { assigned_level: 'L3', promotion_eligible: true } as const;
  const before = aPlacement({ result });
  expect(rosterMoveUpMarks([moved], [before], [inReview], []).size).toBe(0);
  const after = {
    ...before,
    assessment_id: 'placement-2',
    assessed_on: '2026-02-14',
    completed_at: '2026-02-14T10:00:00.000Z',
  };
  expect([...rosterMoveUpMarks([moved], [before, after], [inReview], [])]).toEqual([
    ['child-1', 'ELIGIBLE'],
  ]);
});

test('a refusal in a week without a result counts for the result before it', () => {
  const later = { ...rejected, assessment_id: null, decided_at: '2026-01-24T12:00:00.000Z' };
  const inReview = aSession({
    huddle_summary: { promotion_decisions: [later] } as unknown as HuddleSummary,
  });
  expect(rosterMoveUpMarks([child], [eligible], [inReview], []).size).toBe(0);
  const sameDay = { ...eligible, assessed_on: '2026-01-24' };
  expect(rosterMoveUpMarks([child], [sameDay], [inReview], []).get('child-1')).toBe('ELIGIBLE');
});

test('a child regrouped since its result is only watched', () => {
  const moved = { ...child, group_assigned_at: eligible.completed_at };
  expect(moveUpMarks([moved], [eligible]).size).toBe(0);
  const watched = { ...moved, active_flags: ['FLAG_PROMOTION_WATCH' as const] };
  expect(moveUpMarks([watched], [eligible]).get('child-1')).toBe('WATCH');
});

test('the roster trusts the advice, the list of the week the result', () => {
  const climbed = { ...child, current_group: 'UGO_A2' as const };
  expect(rosterMoveUpMarks([climbed], [eligible], [], []).size).toBe(0);
  expect(moveUpMarksForWeek([climbed], [eligible], [], [], 2).get('child-1')).toBe('ELIGIBLE');
  expect(moveUpMarksForWeek([climbed], [eligible], [], [], 3).size).toBe(0);
});
