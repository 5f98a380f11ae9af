/*
 * Builds the three kinds of bundle from small sample states and checks which records get in. A
 * state goes to a builder with `SENT`, or with another creation time where the day counts, and the
 * lists that come out are compared with those that went in. The first test holds the builders to
 * `LISTS_OF_KIND` and `bundleRefs`, which must agree with them on what a bundle carries. The
 * others take the rules one by one: runs under way, marks, a single week, the last sessions and
 * the decided plans.
 */
import { expect, test } from 'vitest';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { anOpenPlacement } from '../../../testing/assessment/placement-runs.ts';
import { aNewSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { aSampleState, at, SAMPLE_RECORDS, SENT } from '../../../testing/sync/states.ts';
import { LIST_NAMES, recordId } from '../cohort-state.ts';
import { buildFullBundle, buildResultsBundle, buildRosterBundle } from './build-bundles.ts';
import { bundleRefs } from './bundle-refs.ts';
import { LISTS_OF_KIND } from './sync-bundle.ts';

const DELETED = {
  tombstones: [{ student_id: 'gone-child', deleted_at: at('08:00') }],
  session_tombstones: [{ class_session_id: 'gone-session', deleted_at: at('08:30') }],
};
/**
 * A roster takes only decided plans, so the sample's plan is approved here; the first test counts
 * on one record in each list of a kind.
 */
const STATE = aSampleState({
  ...DELETED,
  next_step_plans: [
    { ...SAMPLE_RECORDS.next_step_plans, decision: 'APPROVED', decided_at: at('10:30') },
  ],
});

test.each([
  ['ROSTER', buildRosterBundle],
  ['RESULTS_SUMMARY', buildResultsBundle],
  ['FULL', buildFullBundle],
] as const)('a %s carries its own lists, and all that it carries counts as sent', (kind, build) => {
  const bundle = build(STATE, SENT);
  expect(bundle).toMatchObject({ v: 1, kind, cohort_id: 'club-1', ...SENT, ...DELETED });
  // A list that is absent, empty or longer than one record drops out. Both sides filter
  // `LIST_NAMES`, so their order agrees.
  expect(LIST_NAMES.filter(list => bundle[list]?.length === 1)).toEqual(
    LIST_NAMES.filter(list => LISTS_OF_KIND[kind].includes(list)),
  );
  expect('cohort' in bundle).toBe(kind !== 'RESULTS_SUMMARY');
  const records = LISTS_OF_KIND[kind].map(list => recordId(list, SAMPLE_RECORDS[list]));
  const club = kind === 'RESULTS_SUMMARY' ? [] : ['club-1'];
  expect(new Set(bundleRefs(bundle).map(({ id }) => id))).toEqual(
    new Set(['gone-child', 'gone-session', ...club, ...records]),
  );
});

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
  // If the sample had no marks, the comparison below would not show that they are emptied.
  expect(finished.subtasks.letter_sounds?.marks.length).toBeGreaterThan(0);
  const emptied = JSON.parse(JSON.stringify(finished), (key, v) => (key === 'marks' ? [] : v));
  expect(summary.assessments).toEqual([{ ...emptied, has_marks: false }]);
});

test('the results of one week leave out other weeks, but nothing that belongs to no week', () => {
  // The key itself has to go: `isOfWeek` asks whether `week_number` is in the record, and an
  // undefined one would count as another week.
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
  // Seen from week 10, weeks 1 to 9 are past and the last eight of them are 2 to 9. With 10, 11
  // and 12 still to come, only week 1 falls out. Week 12 stands first because the builder sorts a
  // copy to choose, but keeps the order it was given.
  const weeks = [12, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11];
  const class_sessions = weeks.map(week => sessionOfWeek(week, { ada: 'P' }, { club_plan }));
  const created_at = new Date(`${saturdayOf(10)}T00:30:00`).toISOString();
  const list = buildRosterBundle(aSampleState({ class_sessions }), { ...SENT, created_at });
  expect(list.class_sessions).toEqual(class_sessions.filter(held => held.week_number > 1));
});

test('it brings the plans that an adult has decided on in the last four weeks', () => {
  const plan = (id: string, day: string, decision: 'APPROVED' | 'PENDING_REVIEW') => ({
    ...SAMPLE_RECORDS.next_step_plans,
    id,
    decision,
    created_at: `${day}T10:00:00.000Z`,
    ...(decision === 'APPROVED' && { decided_at: `${day}T11:00:00.000Z` }),
  });
  // 28 days before 14 March is 14 February. Dates are compared as text, and `2026-02-14T11:00…`
  // sorts after the bare `2026-02-14`, so `first` gets in. `old` is a day too early, and `waits`
  // is recent but undecided.
  const next_step_plans = [
    plan('old', '2026-02-13', 'APPROVED'),
    plan('first', '2026-02-14', 'APPROVED'),
    plan('waits', '2026-03-07', 'PENDING_REVIEW'),
  ];
  const created_at = '2026-03-14T08:00:00.000Z';
  const list = buildRosterBundle(aSampleState({ next_step_plans }), { ...SENT, created_at });
  expect(list.next_step_plans?.map(({ id }) => id)).toEqual(['first']);
});
