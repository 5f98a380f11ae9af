/*
 * Checks that a child's status and its active flag change together, and that the quarter of
 * joining falls back to the day the record was made.
 */
import { expect, it } from 'vitest';
import { enrollmentOf, entryCohortFor, entryCohortOf, withEnrollment } from './enrollment.ts';

it('a child who pauses is no longer active; nothing changes for one who already is', () => {
  const ada = { name: 'Ada', active: true, enrollment_status: 'ACTIVE' } as const;
  // toBe asks for the same object, not an equal copy.
  expect(withEnrollment(ada, 'ACTIVE')).toBe(ada);
  const paused = withEnrollment(ada, 'PAUSED');
  expect(paused).toEqual({ name: 'Ada', active: false, enrollment_status: 'PAUSED' });
  expect(enrollmentOf(paused)).toBe('PAUSED');
  expect(enrollmentOf({ active: false, enrollment_status: 'ALUMNI' })).toBe('ALUMNI');
  expect(enrollmentOf({ active: false })).toBe('PAUSED');
});

it('a child belongs to the quarter in which it joined', () => {
  expect(['2026-03-31', '2026-04-01', '2026-12-31'].map(entryCohortFor)).toEqual([
    '2026-Q1',
    '2026-Q2',
    '2026-Q4',
  ]);
  const created_at = '2025-08-15T12:00:00Z';
  expect(entryCohortOf({ entry_cohort: '2026-Q1', created_at })).toBe('2026-Q1');
  // Q5 fails the pattern, so the quarter comes from August: 8 / 3 rounds up to 3.
  expect(entryCohortOf({ entry_cohort: '2026-Q5', created_at })).toBe('2025-Q3');
  expect(entryCohortOf({ created_at: 'long ago' })).toBe('');
});
