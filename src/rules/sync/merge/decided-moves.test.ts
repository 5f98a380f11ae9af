import { expect, test } from 'vitest';
import { aChild, anApprovedMove, aSession } from '../../../testing/club/club.ts';
import { aState } from '../../../testing/sync/states.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import { childrenDecidedOn } from './decided-moves.ts';

const review = (week: number, day: string, fields: Partial<PromotionDecision>) => {
  const { huddle_summary } = anApprovedMove('child-1', 'UGO_A2', `${day}T12:00:00.000Z`);
  const [move] = huddle_summary!.promotion_decisions!;
  return aSession({
    class_session_id: `week-${week}`,
    week_number: week,
    huddle_summary: { ...huddle_summary!, promotion_decisions: [{ ...move!, ...fields }] },
  });
};

test.each([
  [{ from_group: 'UGO_A2', to_group: 'ODUM_B' }, 'ODUM_B', '2026-01-26'],
  [{ decision: 'REJECTED' }, 'UGO_A2', '2026-01-19'],
] as const)(
  'of two weeks that a phone brings at once both decisions count',
  (second, group, from) => {
    const child = aChild({
      current_group: 'UGO_A1',
      group_assigned_at: '2026-01-10T10:00:00.000Z',
    });
    const class_sessions = [
      review(3, '2026-01-24', second),
      review(2, '2026-01-17', { from_group: 'UGO_A1' }),
    ];
    expect(childrenDecidedOn(aState({ students: [child], class_sessions }), [])).toMatchObject([
      { current_group: group, group_assigned_at: `${from}T00:00:00.000Z` },
    ]);
  },
);
