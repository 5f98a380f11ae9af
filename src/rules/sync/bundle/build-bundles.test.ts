import { expect, test } from 'vitest';
import { aNote, anAttempt } from '../../../testing/assessment/class-notes.ts';
import { anOpenPlacement } from '../../../testing/assessment/placement-runs.ts';
import { aNewSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { marks } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { aSampleState, at, SAMPLE_RECORDS, SENT } from '../../../testing/sync/states.ts';
import { LIST_NAMES } from '../cohort-state.ts';
import { buildFullBundle, buildResultsBundle, buildRosterBundle } from './build-bundles.ts';
import { bundleRefs } from './bundle-refs.ts';
import { LISTS_OF_KIND } from './sync-bundle.ts';

const DELETED = {
  tombstones: [{ student_id: 'gone-child', deleted_at: at('08:00') }],
  session_tombstones: [{ class_session_id: 'gone-session', deleted_at: at('08:30') }],
};
const STATE = aSampleState({
  ...DELETED,
  students: [{ ...SAMPLE_RECORDS.students, removed_results: ['placement-1', 'check-1'] }],
  quiz_attempts: [anAttempt({ removed_at: at('10:30') })],
  live_observations: [aNote({ removed_at: at('10:30') })],
  next_step_plans: [
    { ...SAMPLE_RECORDS.next_step_plans, decision: 'APPROVED', decided_at: at('10:30') },
  ],
});
const CHILDREN = ['club-1', 'child-1', 'class-1'];
const RESULTS =
  'session-1 attempt-s-2026-01-17 book-1 loan-1 check-1 plan-1 note-1 link-1 report-1'.split(' ');

test.each([
  ['ROSTER', buildRosterBundle, CHILDREN],
  ['RESULTS_SUMMARY', buildResultsBundle, RESULTS],
  ['FULL', buildFullBundle, [...CHILDREN, ...RESULTS, 'placement-1', 'form-1', 'practice-1']],
] as const)(
  'a %s carries its own lists and counts only whole ones as sent',
  (kind, build, sent) => {
    const bundle = build(STATE, SENT);
    expect(bundle).toMatchObject({ v: 1, kind, cohort_id: 'club-1', ...SENT, ...DELETED });
    expect(LIST_NAMES.filter(list => bundle[list]?.length === 1)).toEqual(LISTS_OF_KIND[kind]);
    expect('cohort' in bundle).toBe(kind !== 'RESULTS_SUMMARY');
    expect(bundleRefs(bundle).map(({ id }) => id)).toEqual(['gone-child', 'gone-session', ...sent]);
  },
);

test('what is under way stays on the device, and marks travel only in a full bundle', () => {
  const { assessments: finished, diagnostics: check } = SAMPLE_RECORDS;
  const state = aSampleState({
    assessments: [finished, anOpenPlacement({ assessment_id: 'open' })],
    diagnostics: [check, aNewSkillCheck({ id: 'open' })],
    home_links: [{ ...SAMPLE_RECORDS.home_links, status: 'IN_PROGRESS' } as never],
  });
  expect(buildFullBundle(state, SENT)).toMatchObject({
    assessments: [finished],
    diagnostics: [check],
    home_links: state.home_links,
  });
  const summary = buildResultsBundle(state, SENT);
  expect(summary.diagnostics).toEqual([check]);
  expect(finished.subtasks.letter_sounds?.marks.length).toBeGreaterThan(0);
  const emptied = JSON.parse(JSON.stringify(finished), (key, v) => (key === 'marks' ? [] : v));
  expect(summary.assessments).toEqual([{ ...emptied, has_marks: false }]);
});

test('the results of one week leave out other weeks, but nothing that belongs to no week', () => {
  const { week_number: _, ...undated } = SAMPLE_RECORDS.home_links;
  const state = aSampleState({
    ...DELETED,
    quiz_attempts: [anAttempt(), anAttempt({ attempt_id: 'third', week_number: 3 })],
    home_links: [SAMPLE_RECORDS.home_links, { ...undated, id: 'undated' } as never],
  });
  const bundle = buildResultsBundle(state, SENT, 3);
  expect(bundle).toMatchObject({
    ...DELETED,
    assessments: [],
    class_sessions: [],
    live_observations: [],
    quiz_attempts: [{ attempt_id: 'third' }],
    home_links: [{ id: 'undated' }],
    bank_books: state.bank_books,
    book_loans: state.book_loans,
  });
});

test("a children's list brings the last eight sessions and all from today on, whole", () => {
  const club_plan = aPlan([aBlock('station_split')]);
  const weeks = [12, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11];
  const class_sessions = weeks.map(week => sessionOfWeek(week, { ada: 'P' }, { club_plan }));
  const created_at = new Date(`${saturdayOf(10)}T00:30:00`).toISOString();
  const list = buildRosterBundle(aSampleState({ class_sessions }), { ...SENT, created_at });
  expect(list.class_sessions).toEqual(class_sessions.filter(held => held.week_number > 1));
});

test('"All present" on one device over an absence by name on another says of no child that it came', () => {
  const ofPhone = sessionOfWeek(3, { bo: 'P' }, { class_session_id: 'phone' });
  const byName = marks({ ada: 'A' }, saturdayOf(3));
  const class_sessions = [
    sessionOfWeek(2, { ada: 'P', bo: 'P' }),
    { ...sessionOfWeek(3), attendance_records: marks({ ada: 'P' }, '2025-01-24') },
    { ...ofPhone, attendance_records: [...ofPhone.attendance_records, ...byName] },
    ...[4, 5, 6, 7, 8, 9, 10, 11].map(week => sessionOfWeek(week, { ada: 'A', bo: 'P' })),
  ];
  const ada = { ...SAMPLE_RECORDS.students, student_id: 'ada', consecutive_absences: 9 };
  const { earlier_attendance } = buildRosterBundle(
    aSampleState({ students: [ada], class_sessions }),
    { ...SENT, created_at: `${saturdayOf(12)}T08:00:00.000Z` },
  );
  expect(earlier_attendance).toEqual([
    {
      student_id: 'ada',
      came_on: saturdayOf(2),
      away_on: [11, 10, 9, 8, 7, 6, 5, 4, 3].map(saturdayOf),
    },
  ]);
});
