import { expect, it } from 'vitest';
import {
  enrollmentOf,
  entryCohortFor,
  entryCohortOf,
  withEnrollment,
  withReturn,
} from './enrollment.ts';

it('a child who pauses is no longer active; nothing changes for one who already is', () => {
  const ada = { name: 'Ada', active: true, enrollment_status: 'ACTIVE' } as const;
  expect(withEnrollment(ada, 'ACTIVE')).toBe(ada);
  const paused = withEnrollment(ada, 'PAUSED');
  expect(paused).toEqual({ name: 'Ada', active: false, enrollment_status: 'PAUSED' });
  expect(enrollmentOf(paused)).toBe('PAUSED');
  expect(enrollmentOf({ active: false, enrollment_status: 'ALUMNI' })).toBe('ALUMNI');
  expect(enrollmentOf({ active: false })).toBe('PAUSED');
});

it('a pause taken back on the day it began was a mistake: the family is still to be asked after', () => {
  const last_edits = { active: { updated_at: '2026-02-14T12:00:00.000Z' } };
  const missing = { active: true, consecutive_absences: 2, last_edits };
  const backFrom = (status: 'PAUSED' | 'ALUMNI', today: string) =>
    withReturn(withEnrollment(missing, status), today);
  expect(backFrom('PAUSED', '2026-02-14')).toEqual({ ...missing, enrollment_status: 'ACTIVE' });
  const back = { back_since: '2026-02-15', consecutive_absences: 0 };
  expect(backFrom('PAUSED', '2026-02-15')).toMatchObject(back);
  // It may have been paused for weeks before.
  expect(backFrom('ALUMNI', '2026-02-14')).toMatchObject({ consecutive_absences: 0 });
});

it('a child belongs to the quarter in which it joined', () => {
  expect(['2026-03-31', '2026-04-01', '2026-12-31'].map(entryCohortFor)).toEqual([
    '2026-Q1',
    '2026-Q2',
    '2026-Q4',
  ]);
  const created_at = '2025-08-15T12:00:00Z';
  expect(entryCohortOf({ entry_cohort: '2026-Q1', created_at })).toBe('2026-Q1');
  expect(entryCohortOf({ entry_cohort: '2026-Q5', created_at })).toBe('2025-Q3');
  expect(entryCohortOf({ created_at: 'long ago' })).toBe('');
});
