/*
 * Checks the sentence for approved moves: the date when the deciding session is found, the date
 * when it isn't, and the two ways of staying in the same group.
 */
import { expect, test } from 'vitest';
import type { ClassSession, PromotionDecision } from '../../rules/model/class-session.ts';
import { aSession } from '../../testing/club/club.ts';
import { decisionText } from './decision-text.ts';

const approved: PromotionDecision = {
  student_id: 'child-1',
  decision: 'APPROVED',
  kind: 'WATCH',
  assessment_id: null,
  decided_at: '2026-01-17T12:00:00.000Z',
  from_group: 'UGO_A1',
  to_group: 'UGO_A2',
};
const current = aSession({ class_session_id: 'current', week_number: 5 });
/**
 * Holds the approved decision. The first case relies on the week that aSession gives by default:
 * 19 January is the Monday after week 2 of a club that starts on 5 January.
 */
const ofWeek2 = aSession({
  huddle_summary: { promotion_decisions: [approved] } as ClassSession['huddle_summary'],
});

// The second case changes only decided_at, so no session holds that decision and the current week
// 5 counts: its next Monday is 9 February.
test.each([
  [approved, 'Approved: moves to Fundamental 2 from Monday 19 Jan 2026.'],
  [
    { ...approved, decided_at: '2026-02-07T12:00:00.000Z' },
    'Approved: moves to Fundamental 2 from Monday 9 Feb 2026.',
  ],
  [
    { ...approved, from_group: 'ENYI_C', to_group: 'ENYI_C' } as const,
    'Approved: stays in Advanced, now reading at L4.',
  ],
  [
    { ...approved, from_group: 'MIXED_BC', to_group: 'MIXED_BC' } as const,
    'Approved: stays in Intermediate + Advanced.',
  ],
])('an approved child reads where it goes, and from when', (decision, text) => {
  expect(decisionText(decision, [current, ofWeek2], current, '2026-01-05')).toBe(text);
});
