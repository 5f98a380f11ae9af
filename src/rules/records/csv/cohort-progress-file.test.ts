/*
 * Checks the cohort progress file from the outside: a small club goes in, and the finished rows
 * are read back by column name. fileOf fills in one child and fixed options, so that a test states
 * only what matters to it. The cases cover month arithmetic, levels at a point in time, cohort
 * totals, alumni, the log entry, and which assessments and skill checks are used.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { rowsByColumn } from '../../../testing/csv-rows.ts';
import type { PlacementLevel } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import {
  type CohortProgressOptions,
  type CohortProgressSource,
  cohortProgressEntry,
  cohortProgressFile,
} from './cohort-progress-file.ts';
import { addMonths } from './level-progress.ts';

const OPTIONS = { include_names: false, include_alumni: false, today: '2026-10-01' };

/**
 * The id doubles as the learner code, so the order of rows can be read from the ids. Joining on 31
 * August puts the six-month point on a day that February lacks.
 */
const joined = (id: string, fields: Partial<Student> = {}) =>
  aChild({
    student_id: id,
    learner_code: id,
    created_at: '2025-08-31T12:00:00',
    entry_cohort: '2025-Q3',
    ...fields,
  });

const placed = (student_id: string, assessed_on: string, assigned_level: PlacementLevel) =>
  aPlacement({ student_id, assessed_on, result: { assigned_level } });

/**
 * A list of students in club replaces the default child altogether. Without diagnostics the file
 * is built as if there were no skill checks.
 */
function fileOf(club: Partial<CohortProgressSource>, options: Partial<CohortProgressOptions> = {}) {
  const source = { students: [joined('a')], assessments: [], config: aClub().config, ...club };
  return cohortProgressFile(source, { ...OPTIONS, ...options });
}

// A day that the target month lacks becomes its last day: 31 August plus 6 months is 28 February,
// or 29 February in a leap year.
test.each([
  ['2025-08-31', 6, '2026-02-28'],
  ['2025-08-31', 12, '2026-08-31'],
  ['2023-08-30', 6, '2024-02-29'],
  ['2024-02-29', 12, '2025-02-28'],
  ['2026-06-05', 6, '2026-12-05'],
])('%s and %i months is %s', (day, months, later) => {
  expect(addMonths(day, months)).toBe(later);
});

test('the level at six months is filled from that very day, with what was known by then', () => {
  // The list is out of order on purpose. The L4 is older than the L0 but was practice, and the
  // newest placement has no result, so neither may show up as first or latest level.
  const assessments = [
    placed('a', '2026-03-01', 'L3'),
    placed('a', '2025-09-06', 'L0'),
    placed('a', '2026-02-28', 'L2'),
    aPlacement({ student_id: 'a', assessed_on: '2026-03-08', result: null }),
    { ...placed('a', '2025-09-01', 'L4'), is_irr_practice: true },
  ];
  const on = (today: string) => rowsByColumn(fileOf({ assessments }, { today }))[0];
  // One day short of six months the cell is empty, although the L0 of September is known by then.
  expect(on('2026-02-27')).toMatchObject({ level_6mo: null, level_6mo_on: null });
  expect(on('2026-02-28')).toMatchObject({ level_6mo: 'L2', level_12mo: null });
  // The L3 of 1 March came a day too late for the six-month point, which keeps L2, but it counts
  // at twelve months. The gain is 3 − 0 = 3.
  expect(on('2026-08-31')).toMatchObject({
    entry_date: '2025-08-31',
    first_level: 'L0',
    first_level_on: '2025-09-06',
    level_6mo_on: '2026-02-28',
    level_12mo: 'L3',
    level_now: 'L3',
    levels_gained: 3,
  });
});

test('a child whom two adults placed on one day has gained no level by that', () => {
  // Both placements share the day, so only entered_at tells them apart. The later entry, L3,
  // serves as first and as current level, and the gain is 3 − 3 = 0.
  const on = (time: string, level: PlacementLevel) => ({
    ...placed('a', '2025-09-06', level),
    entered_at: `2025-09-06T${time}:00.000Z`,
  });
  const [row] = rowsByColumn(fileOf({ assessments: [on('09:00', 'L1'), on('09:30', 'L3')] }));
  expect(row).toMatchObject({ first_level: 'L3', level_now: 'L3', levels_gained: 0 });
});

test('each entry cohort gets one total, over the children who have the figure', () => {
  // The child "new" has no stored cohort and gets one from its date of joining. For "odd" neither
  // field is usable, so its cohort cell is empty and its row comes first.
  const students = [
    joined('new', { created_at: '2026-09-05T12:00:00', entry_cohort: undefined }),
    ...['c', 'b', 'a', 'never'].map(id => joined(id)),
    joined('odd', { created_at: 'unknown', entry_cohort: 'soon' }),
  ];
  // At six months, 28 February, a has gained 1 and b 0, which averages 0.5 over 2; c was first
  // placed in April and is not counted. By now the gains are 1, 2 and 2, so 5 / 3 gives 1.7 over
  // 3.
  const assessments = [
    ...[placed('a', '2025-09-06', 'L0'), placed('a', '2026-01-10', 'L1')],
    ...[placed('b', '2025-09-06', 'L0'), placed('b', '2026-05-02', 'L2')],
    ...[placed('c', '2026-04-04', 'L1'), placed('c', '2026-05-02', 'L3')],
    placed('new', '2026-09-05', 'L2'),
  ];
  const file = fileOf({ students, assessments }, { include_names: true });
  expect(
    rowsByColumn(file)
      .slice(0, 6)
      .map(row => row.learner_code),
  ).toEqual(['odd', 'a', 'b', 'c', 'never', 'new']);
  const totals = rowsByColumn(file).slice(6);
  // Dropping the nulls shortens the lists, so a position no longer tells the column. In the first
  // total the zeros are the three counts, as its averages are null.
  const filled = totals.map(row => Object.values(row).filter(cell => cell !== null));
  expect(filled).toEqual([
    ['COHORT', 1, 0, 0, 0],
    ['COHORT', '2025-Q3', 4, 0.5, 2, 1.7, 3, 1.7, 3],
    ['COHORT', '2026-Q3', 1, 0, 0, 0, 1],
  ]);
  expect(totals[2]).toMatchObject({ cohort_gain_12mo_avg: null, cohort_gain_now_avg: 0 });
});

test('alumni are in the file only when asked for, and the log counts children, not totals', () => {
  const students = [
    joined('left', { active: false, enrollment_status: 'ALUMNI' }),
    joined('paused', { active: false, enrollment_status: 'PAUSED' }),
  ];
  // The null at the end comes from the total row, which has no enrollment status.
  const statuses = (include_alumni: boolean) =>
    rowsByColumn(fileOf({ students }, { include_alumni })).map(row => row.enrollment_status);
  expect(statuses(false)).toEqual(['PAUSED', null]);
  expect(statuses(true)).toEqual(['ALUMNI', 'PAUSED', null]);

  const file = fileOf({ students });
  expect(file.rows.flat()).not.toContain('Ada');
  // The file has two rows here, the paused child and the total, yet the log must say 1.
  expect(cohortProgressEntry(file, OPTIONS, { seat: 'T1', roles: ['ADMIN'] }, 'now')).toMatchObject(
    {
      range: { from: null, to: null },
      files: [{ name: 'cohort_progress.csv', rows: 1 }],
    },
  );
});

test('only the big assessments of the latest cycle are in the file', () => {
  // Week 36 lies in the second block, weeks 25–48. The baseline of week 1 belongs to the first
  // block and must not fill the gap beside this midline.
  const midline = aBigAssessment('L4', 'MIDLINE', { student_id: 'a', week_number: 36 });
  const assessments = [
    midline,
    aBigAssessment('L1', 'BASELINE', { student_id: 'a', week_number: 1 }),
  ];
  const check = (assessed_on: string) => aSkillCheck({ student_id: 'a', assessed_on });
  // The last three checks are newer but drop out for different reasons: a move-up check, an
  // abandoned one and one without computed figures. That leaves 7 February as the latest.
  const diagnostics = [
    check('2026-01-17'),
    check('2026-02-07'),
    { ...check('2026-03-07'), purpose: 'MOVE_UP_CHECK' as const },
    { ...check('2026-03-14'), status: 'ABANDONED' as const },
    { ...check('2026-03-21'), computed: null },
  ];
  expect(rowsByColumn(fileOf({ assessments, diagnostics }))[0]).toMatchObject({
    big_assessment_cycle_no: 2,
    baseline_level: null,
    midline_level: 'L4',
    midline_cwpm: midline.wave!.orf.rate_per_min,
    skill_check_on: '2026-02-07',
    skill_check_weakest: 'NONE',
    skill_check_memorisation_alert: false,
  });
});
