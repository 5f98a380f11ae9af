/*
 * Covers the limits for the date of a sheet and the choice of the earlier assessment that it is
 * judged against.
 */
import { expect, test } from 'vitest';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { checkPaperDate } from './paper-date.ts';
import { previousRealBefore } from './paper-record.ts';

// Both limits are included: the 17th is today, and 5 January is the Monday of week 1 although the
// club began on the 7th. The Sunday before it is refused.
test.each([
  ['', 'Enter the date written on the paper.'],
  ['2026-02-30', 'Enter the date written on the paper.'],
  ['2026-01-18', 'The date cannot be after today.'],
  ['2026-01-04', 'This date is before week 1 of the club.'],
  ['2026-01-05', null],
  ['2026-01-17', null],
])('the date %o of a sheet typed in on 17 January: %o', (date, problem) => {
  // The club began on a Wednesday; its first week has a Monday before that.
  expect(checkPaperDate(date, '2026-01-17', '2026-01-07')).toBe(problem);
});

test('a sheet found later is compared with what was known before its day', () => {
  const on = (assessed_on: string, fields = {}) =>
    aPlacementRun('L2', { assessment_id: assessed_on, assessed_on, ...fields });
  const assessments = [
    on('2026-01-10'),
    on('2026-01-17'),
    on('2026-02-07'),
    on('2026-01-20', { is_irr_practice: true }),
    on('2026-01-21', { student_id: 'child-2' }),
    // The same sheet, typed in by another adult.
    on('2026-01-24', { form_id: 'FORM_A', entered_at: '2026-02-07T09:00:00Z' }),
  ];
  const sheet = {
    assessment_id: 'x',
    form_id: 'FORM_A' as const,
    assessed_on: '2026-01-24',
    entered_at: '2026-02-14T09:00:00Z',
  };
  // The 10th and the 17th are left, and the newer wins. The practice on the 20th is no real
  // assessment, the 21st is another child's, and the record of the 24th shares day and form with
  // the sheet.
  expect(previousRealBefore(assessments, 'child-1', sheet)?.assessed_on).toBe('2026-01-17');
});
