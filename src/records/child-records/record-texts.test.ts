import { expect, test } from 'vitest';
import { anApprovedMove } from '../../testing/club/club.ts';
import { decisionLine } from './record-texts.ts';

test('an approved child has moved up only from the Monday after', () => {
  const { huddle_summary } = anApprovedMove('child-1', 'ODUM_B', '2026-03-28T12:00:00.000Z');
  const [move] = huddle_summary!.promotion_decisions!;
  const approved = { ...move!, from_group: 'UGO_A2', session_date: '2026-03-28' } as const;
  expect(['2026-03-29', '2026-03-30'].map(today => decisionLine(approved, today))).toEqual([
    '28 Mar 2026: Moves up on Monday 30 Mar 2026 (to Intermediate)',
    '28 Mar 2026: Moved up (to Intermediate)',
  ]);
});
