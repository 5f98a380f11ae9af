/*
 * Checks the figures counted over a whole club: placements and climbs, levels at the start of a
 * cycle against now, children waiting to move up, and the rows of the classes. Most tests build
 * placements with one helper that derives day and id from the week, then override the day where
 * the order matters. The shared constants fill in inputs that a test does not vary.
 */
import { expect, test } from 'vitest';
import { countText } from '../../../base/figure-text.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { Student } from '../../model/student.ts';
import { type ClassOverviewInput, classOverviewRows, taughtSoundsSecure } from './class-figures.ts';
import { levelsStartNow, moveUpToCheck, placementSummary } from './club-figures.ts';

const { config, start_date } = aClub();
const CLUB = { config, start_date };
const EMPTY = { start_date, diagnostics: [], sessions: [] };
/**
 * The day is 10 plus the week, so week 3 becomes 13 January and a later week sorts as newer. The
 * level is part of the id, which keeps two results of one child in one week apart.
 */
const result = (student_id: string, week_number: number, assigned_level: 'L1' | 'L2' | 'L3') =>
  aPlacement({
    assessment_id: `${student_id}-${week_number}-${assigned_level}`,
    student_id,
    week_number,
    assessed_on: `2026-01-${10 + week_number}`,
    result: { assigned_level },
  });
/**
 * 'none' never gets a placement, so there is one child to be counted as not placed.
 */
const children = ['up', 'same', 'early', 'none'].map(student_id => aChild({ student_id }));

test('children who were placed and who climbed are counted over the weeks asked for', () => {
  const placements = [
    result('up', 3, 'L1'),
    result('up', 4, 'L2'),
    result('same', 3, 'L2'),
    result('same', 4, 'L1'),
    result('early', 1, 'L1'),
    result('early', 3, 'L2'),
  ];
  const summary = (range: { from: number; to: number | null } | null) =>
    placementSummary({ ...EMPTY, students: children, placements, range });
  // From week 3 on, 'up' rises from L1 to L2 and 'same' falls from L2 to L1. 'early' has only its
  // L2 of week 3 in the range, which is both its first and its newest result, so it has not risen.
  expect(summary({ from: 3, to: null })).toEqual({
    placed: 3,
    total: 4,
    moved_up: 1,
    to_check: 0,
    not_placed: 1,
  });
  // Only the week 1 result of 'early' is in the range. `not_placed` stays 1, as it looks at all
  // weeks whatever the range.
  expect(summary({ from: 1, to: 2 })).toMatchObject({ placed: 1, moved_up: 0, not_placed: 1 });
  // Without a range the L1 of 'early' in week 1 counts as well, which makes it the second child to
  // climb.
  expect(summary(null)).toMatchObject({ placed: 3, moved_up: 2 });
});

test('a child whom two adults placed on one day has not climbed, and began at the later level', () => {
  // Both results are of 11 January, twenty minutes apart. Only the later one of a day is kept, so
  // L2 is the start and the newest at once.
  const placements = [
    { ...result('up', 1, 'L1'), entered_at: '2026-01-11T09:00:00.000Z' },
    { ...result('up', 1, 'L2'), entered_at: '2026-01-11T09:20:00.000Z' },
  ];
  const input = { ...EMPTY, students: children, placements, range: null };
  expect(placementSummary(input)).toMatchObject({ placed: 1, moved_up: 0 });
  expect(levelsStartNow({ ...input, ...CLUB, week: 1 }).start).toMatchObject({ L2: 1, total: 1 });
});

test('on a phone those count too whom another device has placed, each at the level of the children’s list', () => {
  // These are 'up', 'same', 'early' and 'none' in that order, which the student ids of the
  // placements below rely on.
  const [here, there, climbed, none] = children as [Student, Student, Student, Student];
  const last_assessed_at = '2026-01-17T09:00:00.000Z';
  // 'same' has no placement here and is known only by its last day and level. 'early' has an L1
  // here and a newer L3 that only the child itself tells of.
  const students = [
    here,
    { ...there, last_assessed_at, current_level: 'L2' as const },
    { ...climbed, last_assessed_at, current_level: 'L3' as const },
    none,
  ];
  const first = { assessed_on: '2026-01-10', entered_at: '2026-01-10T09:00:00.000Z' };
  const placements = [
    result('up', 1, 'L1'),
    { ...result('early', 1, 'L1'), ...first, completed_at: first.entered_at },
  ];
  const range = { from: 1, to: 24 };
  // The climber is 'early', from L1 here to L3 elsewhere; 'same' has a single result and cannot
  // have risen.
  expect(placementSummary({ ...EMPTY, students, placements, range })).toMatchObject({
    placed: 3,
    moved_up: 1,
    not_placed: 1,
  });
  const { now } = levelsStartNow({ ...CLUB, students, placements, week: 2 });
  expect(now).toEqual({ L0: 0, L1: 1, L2: 1, L3: 1, L4: 0, total: 3 });
});

test('a later cycle starts with each child’s first result of its Start round', () => {
  const placements = [
    result('up', 1, 'L1'),
    result('early', 1, 'L1'),
    result('early', 3, 'L2'),
    { ...result('up', 25, 'L2'), assessed_on: '2026-07-01' },
    { ...result('up', 27, 'L3'), assessed_on: '2026-07-15' },
    { ...result('same', 27, 'L1'), assessed_on: '2026-07-15' },
  ];
  const levels = (week: number, students = children) =>
    levelsStartNow({ ...CLUB, students, placements, week });
  // 'up' starts with its L2 of week 25, not the L3 of week 27. 'early' was not tested in this
  // cycle and brings along the L2 of week 3. 'same' was first tested in week 27, after the Start
  // round, so it is missing from the start but counts now.
  expect(levels(28)).toMatchObject({
    start: { L2: 2, total: 2 },
    now: { L3: 1, L2: 1, L1: 1, total: 3 },
  });
  // Seen from week 5 the Start round is that of the first cycle, so the newer results of weeks 25
  // and 27 do not touch it.
  expect(levels(5).start).toMatchObject({ L1: 2, total: 2 });

  // The placements of 'up' are still passed in; the totals must follow the list of children.
  const others = children.filter(child => child.student_id !== 'up');
  expect(levels(28, others).start).toMatchObject({ L2: 1, total: 1 });
});

test('first tests that take two Saturdays all count as the start', () => {
  const levels = (firstWeek: number, ...earlier: Assessment[]) => {
    // 'same' is tested a week after 'up' and still counts as starting, whereas 'early', three
    // weeks after, is too late for the start. The December day makes the L3 of 'same' its newest
    // result in either cycle.
    const placements = [
      ...earlier,
      result('up', firstWeek, 'L1'),
      result('same', firstWeek + 1, 'L1'),
      { ...result('same', firstWeek + 9, 'L3'), assessed_on: '2026-12-01' },
      result('early', firstWeek + 3, 'L2'),
    ];
    return levelsStartNow({ ...CLUB, students: children, placements, week: firstWeek + 10 });
  };
  const expected = {
    start: { L1: 2, total: 2 },
    now: { L1: 1, L2: 1, L3: 1, total: 3 },
    has_late_starts: true,
  };
  expect(levels(1)).toMatchObject(expected);
  // The L2 of week 12 must not become the start of 'same', because a result inside the Start round
  // goes before an older one.
  expect(levels(25, result('same', 12, 'L2'))).toMatchObject(expected);
});

test('ready children are listed until they have been sent to the lead teacher', () => {
  const ready = aChild({ current_group: 'UGO_A1' });
  const placement = aPlacement({ result: { assigned_level: 'L2' } });
  // With no skill check and no decision passed in, the child stands at the step RUN_CHECK.
  const toCheck = (child = ready) => moveUpToCheck([child], [placement], [], new Map());
  expect(toCheck()).toEqual([{ student: ready, step: 'RUN_CHECK' }]);
  expect(toCheck({ ...ready, active: false })).toEqual([]);
});

const cells = (...states: string[]) => states as ('SECURE' | 'NEEDS_WORK' | 'NONE')[];

test('a class shows how secure its sounds are once half of it was checked', () => {
  // The cells of a row follow the order of `students`, so the second cell belongs to 'b'.
  const matrix = {
    students: ['a', 'b', 'c', 'other'],
    rows: [
      { sound: 's', cells: cells('SECURE', 'NEEDS_WORK', 'NONE', 'SECURE') },
      { sound: 'a', cells: cells('SECURE', 'NONE', 'NONE', 'SECURE') },
      { sound: 'th', cells: cells('NEEDS_WORK', 'NONE', 'NONE', 'NONE') },
      { sound: 'z', cells: cells('NEEDS_WORK', 'NONE', 'SECURE', 'NONE') },
    ],
  } as unknown as Parameters<typeof taughtSoundsSecure>[3];
  const lesson = { lesson: 'L01' as const };
  const secure = (...ids: string[]) => taughtSoundsSecure('B1', lesson, ids, matrix);
  // The figures come from the rows 's' and 'a' alone: two secure cells out of three that were
  // checked, 2 / 3 = 67%. With 'th' and 'z' it would be 3 of 6. The column of 'other' is left out,
  // as its id was not asked for.
  expect(secure('a', 'b', 'c')).toEqual({
    pct: 67,
    secure: 2,
    checked: 3,
    children: 3,
    checkedChildren: 2,
  });
  // 'd' and 'e' are not in the matrix but count as children, so 2 of 5 were checked, less than
  // half.
  expect(secure('a', 'b', 'c', 'd', 'e')?.pct).toBeNull();
  expect(taughtSoundsSecure('ADV', lesson, ['a'], matrix)).toBeNull();
});

test('each class has its row, with the attendance of the last four weeks', () => {
  const session = (week: number, ada: 'P' | 'A') => sessionOfWeek(week, { ada, obi: 'P' });
  const input: ClassOverviewInput = {
    students: [aChild({ student_id: 'ada', team_id: 'class-1' }), aChild({ team_id: 'gone' })],
    teams: [aClass()],
    sessions: [session(5, 'A'), session(6, 'A'), session(8, 'P'), session(9, 'P')],
    today: '2026-03-08',
    matrix: null,
    todos: [{ studentIds: ['ada', 'x'] }, { studentIds: ['x'] }],
    lessonOf: () => ({ lesson: 'L07', pack: 'SEASON_B' }),
    hadBy: () => 'L06',
  };
  const { rows, unplaced } = classOverviewRows(input);
  expect(rows).toMatchObject([
    {
      id: 'class-1',
      children: 1,
      attendance: 67,
      todos: 1,
      pack: 'SEASON_B',
      slot: { lesson: 'L07', lesson_no: 7 },
    },
  ]);
  // The second child names a class that is not in the list.
  expect(unplaced).toBe(1);
});

test('numbers are followed by the right form of the word', () => {
  expect([countText(1, 'child', 'children'), countText(0, 'book')]).toEqual(['1 child', '0 books']);
});
