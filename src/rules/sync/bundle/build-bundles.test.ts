import { expect, test } from 'vitest';
import { aNote, anAttempt } from '../../../testing/assessment/class-notes.ts';
import { anOpenPlacement } from '../../../testing/assessment/placement-runs.ts';
import { aNewSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aClass, aSession, marks } from '../../../testing/club/club.ts';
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

test("a children's list brings the sessions from the week before on, after holidays from the last lessons on", () => {
  const lesson = { pack: 'SEASON_A', lesson: 'L02' } as const;
  const taught = aPlan([aBlock('station_split')], { lessons: { 'station_split-1@B1': lesson } });
  const told = aPlan([aBlock('storytelling')], { lessons: { 'storytelling-1@B1': lesson } });
  const days = ['2026-01-03', '2026-01-09', '2026-01-10', '2026-01-17', '2026-01-24', '2026-03-07'];
  const class_sessions = days.map(day => ({
    ...aSession({ class_session_id: day, session_date: day, ended_at: `${day}T12:00:00.000Z` }),
    ...(day === '2026-01-17' && { club_plan: taught }),
    // The day before the holidays was for assessments and a story.
    ...(day === '2026-01-24' && { club_plan: told }),
  }));
  const listedOn = (created_at: Date) =>
    buildRosterBundle(aSampleState({ class_sessions }), {
      ...SENT,
      created_at: created_at.toISOString(),
    }).class_sessions;
  expect(listedOn(new Date(2026, 0, 17, 0, 30))).toEqual(class_sessions.slice(1));
  expect(listedOn(new Date(2026, 2, 7, 9))).toEqual(class_sessions.slice(3));
});

test("a children's list brings the reading pairs of the two weeks before", () => {
  const class_sessions = ['2026-01-10', '2026-01-17', '2026-01-24'].map((day, i) => ({
    ...aSession({ class_session_id: day, session_date: day, week_number: i + 1 }),
    buddy_plan: { groups: [], with_a3: [] },
  }));
  const created_at = new Date(2026, 0, 31, 9).toISOString();
  const list = buildRosterBundle(aSampleState({ class_sessions }), { ...SENT, created_at });
  expect(list.class_sessions).toEqual(class_sessions.slice(1));
});

test("a children's list brings the day from which a class goes on that had no lesson since", () => {
  const class_sessions = ['2026-01-10', '2026-01-17', '2026-01-31'].map((day, i) => ({
    ...aSession({ class_session_id: day, session_date: day, ended_at: `${day}T12:00:00.000Z` }),
    club_plan: aPlan([aBlock('station_split')], {
      lessons: {
        'station_split-1@red': { pack: 'SEASON_A', lesson: 'L02' },
        'station_split-1@blue': i === 2 ? null : { pack: 'SEASON_A', lesson: 'L02' },
        ...(i === 0 && { 'station_split-1@deleted': { pack: 'SEASON_A', lesson: 'L02' } }),
      },
    }),
  }));
  const deleted = aClass({ team_id: 'deleted', deleted_at: '2026-01-12T09:00:00.000Z' });
  const teams = [...['red', 'blue'].map(team_id => aClass({ team_id })), deleted];
  const listed = buildRosterBundle(aSampleState({ class_sessions, teams }), {
    ...SENT,
    created_at: new Date(2026, 1, 7, 9).toISOString(),
  }).class_sessions;
  expect(listed).toEqual(class_sessions.slice(1));
});

test("a children's list brings the last day that was held, and of those only planned since just the last", () => {
  const lesson = { pack: 'SEASON_A', lesson: 'L02' } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons: { 'station_split-1@B1': lesson } });
  const days = ['2026-01-10', '2026-01-17', '2026-01-24', '2026-01-31'];
  const class_sessions = days.map((day, i) => ({
    ...aSession({ class_session_id: day, session_date: day, club_plan }),
    ...(i < 2 && { attendance_records: marks({ ada: 'P' }) }),
  }));
  const { class_sessions: listed } = buildRosterBundle(aSampleState({ class_sessions }), {
    ...SENT,
    created_at: new Date(2026, 2, 7, 9).toISOString(),
  });
  expect(listed?.map(session => session.session_date)).toEqual(['2026-01-17', '2026-01-31']);
});

test("a children's list brings the last check-in, from which follows who is back after a week away", () => {
  const [checkedIn, unmarked, rainedOff] = [2, 3, 4].map(week => sessionOfWeek(week));
  const state = aSampleState({
    class_sessions: [
      { ...checkedIn!, attendance_records: marks({ ada: 'P' }, checkedIn!.session_date) },
      { ...unmarked!, ended_at: `${unmarked!.session_date}T12:00:00.000Z` },
      { ...rainedOff!, attendance_records: marks({ ada: 'A' }, '2025-01-31') },
    ],
  });
  const { class_sessions: listed } = buildRosterBundle(state, {
    ...SENT,
    created_at: `${saturdayOf(5)}T08:00:00.000Z`,
  });
  expect(listed?.map(session => session.week_number)).toEqual([2, 4]);
});

test('"All present" on one device over an absence by name on another says of no child that it came', () => {
  const ofPhone = sessionOfWeek(3, { bo: 'P' }, { class_session_id: 'phone' });
  const byName = marks({ ada: 'A' }, saturdayOf(3));
  const class_sessions = [
    sessionOfWeek(2, { ada: 'P', bo: 'P' }),
    { ...sessionOfWeek(3), attendance_records: marks({ ada: 'P' }, '2025-01-24') },
    { ...ofPhone, attendance_records: [...ofPhone.attendance_records, ...byName] },
    ...[4, 5, 6].map(week => sessionOfWeek(week, { ada: 'A', bo: 'P' })),
  ];
  const ada = { ...SAMPLE_RECORDS.students, student_id: 'ada', consecutive_absences: 4 };
  const { earlier_attendance } = buildRosterBundle(
    aSampleState({ students: [ada], class_sessions }),
    { ...SENT, created_at: `${saturdayOf(7)}T08:00:00.000Z` },
  );
  expect(earlier_attendance).toEqual([
    { student_id: 'ada', came_on: saturdayOf(2), away_on: [6, 5, 4, 3].map(saturdayOf) },
  ]);
});

test("a children's list says of a planned day that nobody came, also where a phone's own session says so", () => {
  const planned = sessionOfWeek(2, {}, { club_plan: aPlan([aBlock('station_split')]) });
  const ofPhone = sessionOfWeek(2, {}, { class_session_id: 'phone' });
  const nobodyCame = { ...ofPhone, attendance_records: marks({ ada: 'A' }, '2025-01-17') };
  const state = aSampleState({
    class_sessions: [planned, nobodyCame, sessionOfWeek(4, { ada: 'P' })],
  });
  const { class_sessions } = buildRosterBundle(state, {
    ...SENT,
    created_at: `${saturdayOf(5)}T08:00:00.000Z`,
  });
  expect(class_sessions?.map(({ class_session_id }) => class_session_id)).toEqual([
    'w2',
    'phone',
    'w4',
  ]);
});

test("a children's list stays short in a club that was planned once and never ends a session", () => {
  const lesson = { pack: 'SEASON_A', lesson: 'L02' } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons: { 'station_split-1@B1': lesson } });
  const class_sessions = ['2026-01-10', '2026-01-17', '2026-01-24', '2026-01-31'].map((day, i) => ({
    ...aSession({
      class_session_id: day,
      session_date: day,
      attendance_records: marks({ ada: 'P' }),
    }),
    ...(i === 0 && { club_plan }),
  }));
  const state = aSampleState({ class_sessions });
  const daysListedOn = (date: Date) =>
    buildRosterBundle(state, { ...SENT, created_at: date.toISOString() }).class_sessions?.map(
      session => session.session_date,
    );
  expect(daysListedOn(new Date(2026, 1, 7, 9))).toEqual(['2026-01-10', '2026-01-31']);
  // After holidays, too, it brings the last club day.
  expect(daysListedOn(new Date(2026, 2, 7, 9))).toEqual(['2026-01-10', '2026-01-31']);
});
