import { expect, test } from 'vitest';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { anApprovedMove } from '../../testing/club/club.ts';
import { assessmentNotes, decisionLine } from './record-texts.ts';

test('an approved child has moved up only from the Monday after', () => {
  const { huddle_summary } = anApprovedMove('child-1', 'ODUM_B', '2026-03-28T12:00:00.000Z');
  const [move] = huddle_summary!.promotion_decisions!;
  const approved = { ...move!, from_group: 'UGO_A2', session_date: '2026-03-28' } as const;
  expect(['2026-03-29', '2026-03-30'].map(today => decisionLine(approved, today))).toEqual([
    '28 Mar 2026: Moves up on Monday 30 Mar 2026 (to Intermediate)',
    '28 Mar 2026: Moved up (to Intermediate)',
  ]);
});

test('a family reads what the codes among its child’s results mean', () => {
  const accent = aPlacement({ tags: { 'A-th': 1, 'E-bd': 3 } });
  expect(assessmentNotes([accent, aPlacement({ tags: { 'E-bd': 1 } })]).at(-1)).toBe(
    'Marks: A-th means “Accent: th said as t/d”, E-bd means “Letter mix-up (b/d) or guessing”.',
  );
  expect(assessmentNotes([aPlacement({ result: null, status: 'ABORTED_NO_ASSENT' })])).toEqual([]);
});
