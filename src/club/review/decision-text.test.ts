import { expect, test } from 'vitest';
import { DEFAULT_WAVE_WINDOWS } from '../../rules/assessment/big/assessment-windows.ts';
import { placementsOnHoldNext } from '../../rules/club/assess-board/asked-checks.ts';
import type { ClassSession, PromotionDecision } from '../../rules/model/class-session.ts';
import { aBigAssessment } from '../../testing/assessment/big-assessments.ts';
import { aChild, aClub, aSession } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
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
const ofWeek2 = aSession({
  huddle_summary: { promotion_decisions: [approved] } as ClassSession['huddle_summary'],
});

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
  expect(decisionText(decision, [current, ofWeek2], current, '2026-01-05', new Set())).toBe(text);
});

test('where the club meets twice a week, a child placed this week is assessed again in the next', () => {
  const placed = { ...approved, decision: 'REASSESS', assessment_id: 'placement-1' } as const;
  const textOf = (decision: PromotionDecision, ...more: ClassSession[]) =>
    decisionText(decision, [current, ofWeek2, ...more], current, '2026-01-05', new Set());
  const midweek = aSession({ session_date: '2026-01-14' });
  expect(textOf(placed)).toMatch(/the next session\.$/);
  expect(textOf(placed, midweek)).toMatch(/the next week\.$/);
  expect(textOf({ ...placed, assessment_id: null }, midweek)).toMatch(/the next session\.$/);
});

test.each([
  [12, 'after the big assessment'],
  [13, 'after the big assessment'],
  [14, 'for the next session'],
])(
  'who has had the big assessment is heard again only after it: next session in week %i',
  (week, when) => {
    const cohort = aClub({ config: { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS } });
    const held = sessionOfWeek(12, {}, { ended_at: `${saturdayOf(12)}T12:00:00.000Z` });
    const sessions = week === 12 ? [held] : [held, sessionOfWeek(week)];
    const big = aBigAssessment('L1', 'MIDLINE', { student_id: 'child-1', week_number: 12 });
    const club = { cohort, sessions, students: [aChild()], assessments: [big] };
    const onHold = placementsOnHoldNext(club, saturdayOf(12));
    const again = { ...approved, decision: 'REASSESS' } as const;
    const text = decisionText(again, sessions, held, cohort.start_date, onHold);
    expect(text).toBe(`Re-assess: first in the queue ${when}.`);
  },
);
