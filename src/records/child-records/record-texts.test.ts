/*
 * Checks the sentences that families read on the records sheet, comparing whole strings so that
 * punctuation and optional parts count too.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { assessmentNotes, decisionLine } from './record-texts.ts';

// The second decision has neither a group nor a reason, so both optional parts must vanish without
// leaving brackets, “Note:” or a full stop behind.
test('a family reads what was decided on a move up, and why', () => {
  const decision = { student_id: 'child-1', kind: 'WATCH', assessment_id: null } as const;
  const dated = { ...decision, decided_at: '2026-03-28T12:00:00.000Z', session_date: '2026-03-28' };
  expect(
    decisionLine({ ...dated, decision: 'APPROVED', to_group: 'ODUM_B', reason: 'Reads well.' }),
  ).toBe('28 Mar 2026: Moved up (to Intermediate). Note: Reads well.');
  expect(decisionLine({ ...dated, decision: 'REASSESS' })).toBe(
    '28 Mar 2026: To be assessed again',
  );
});

// E-bd occurs in both results but is explained once. The marks note is read with at(-1) because a
// note about profiles may stand before it. An assessment that has no result gives no notes.
test('a family reads what the codes among its child’s results mean', () => {
  const accent = aPlacement({ tags: { 'A-th': 1, 'E-bd': 3 } });
  expect(assessmentNotes([accent, aPlacement({ tags: { 'E-bd': 1 } })]).at(-1)).toBe(
    'Marks: A-th means “Accent: th said as t/d”, E-bd means “Letter mix-up (b/d) or guessing”.',
  );
  expect(assessmentNotes([aPlacement({ result: null, status: 'ABORTED_NO_ASSENT' })])).toEqual([]);
});
