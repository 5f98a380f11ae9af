/*
 * Exercises mergeBundle as a whole: each test builds a local state and a received bundle with the
 * testing helpers, merges them and compares the next state, the report and the lists of ids. Where
 * a merge has to succeed it goes through merge, which throws on a refusal; the refusals are tested
 * on mergeBundle directly. Several tests merge in both directions, because two devices that swap
 * bundles have to end with the same data.
 */
import { expect, test } from 'vitest';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../../testing/assessment/placement-runs.ts';
import { aChild, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { aBundle, aSampleState, aState, at, by } from '../../../testing/sync/states.ts';
import type { SyncBundle } from '../bundle/sync-bundle.ts';
import { type CohortState, EMPTY_STATE, LIST_NAMES } from '../cohort-state.ts';
import { noteEdits } from './child-edits.ts';
import { type Merged, mergeBundle } from './merge-bundle.ts';

/**
 * Narrows the result to Merged for the tests. A refusal is thrown with its error code, so a test
 * stops there and not later at a missing field.
 */
function merge(local: CohortState, bundle: SyncBundle): Merged {
  const result = mergeBundle(local, bundle);
  if (!result.ok) throw new Error(result.error);
  return result;
}

/**
 * Keeps the order of LIST_NAMES, so the expectations that use it depend on that order too.
 */
const filledLists = (state: CohortState) => LIST_NAMES.filter(list => state[list].length > 0);

test('an empty device gets the whole club, and the same bundle again brings nothing', () => {
  const bundle = aBundle(aSampleState());
  const first = merge(EMPTY_STATE, bundle);
  expect(first.nextState).toEqual(aSampleState());
  // The club record counts as one addition, and each list of the sample brings one more.
  expect(first.report).toMatchObject({ added: 1 + LIST_NAMES.length, updated: 0 });
  // The clone is equal in content but shares no objects with the state, so a merge that compared
  // records by identity would report updates here.
  expect(merge(first.nextState, structuredClone(bundle))).toMatchObject({
    report: { added: 0, updated: 0, conflicts: [], removed: 0, wave_replaced: [] },
    affected_student_ids: [],
  });
});

test('results need a club, and no bundle of another club is taken', () => {
  // A results bundle does not bring the club record, so on an empty device there is no club that
  // the results could belong to.
  expect(mergeBundle(EMPTY_STATE, aBundle({}, 'RESULTS_SUMMARY'))).toEqual({
    ok: false,
    error: 'NO_COHORT',
  });
  expect(mergeBundle(aState(), aBundle({ cohort: aClub({ cohort_id: 'club-2' }) }))).toEqual({
    ok: false,
    error: 'COHORT_MISMATCH',
  });
});

test('each kind gives only its own lists, whatever else it holds', () => {
  // The renamed club is dated 11:00, so the name shows whether the kind let the club through: a
  // roster brings it, a results summary leaves the local club as it was.
  const everything = aSampleState({ cohort: aClub({ name: 'Renamed', ...by('phone', '11:00') }) });
  const roster = merge(aState(), aBundle(everything, 'ROSTER')).nextState;
  expect(filledLists(roster)).toEqual(['students', 'class_sessions', 'teams', 'next_step_plans']);
  expect(roster.cohort.name).toBe('Renamed');
  const results = merge(aState(), aBundle(everything, 'RESULTS_SUMMARY')).nextState;
  expect(results).toMatchObject({ students: [], teams: [], vrnh_forms: [], cohort: aClub() });
});

test('entries that are no records of the club are passed over; one sent twice counts once', () => {
  // Covers values that are no objects, records without a usable id and a child of another club;
  // incomingLists has to drop each of them before the merge reads its fields.
  const junk = [null, 7, [], {}, aChild({ student_id: '' }), aChild({ cohort_id: 'club-2' })];
  // The id __proto__ would get lost as a key of a plain object, so this child only arrives if
  // records are kept by id in another way.
  const later = aChild({ student_id: '__proto__', ...by('device-1', '11:00') });
  // The later version stands first, so the test fails if simply the last entry with an id wins.
  const students = [...junk, later, aChild({ student_id: '__proto__' })] as never;
  const { nextState, report } = merge(aState(), { ...aBundle(), students });
  expect(nextState.students).toEqual([later]);
  expect(report).toMatchObject({ added: 1, updated: 0 });
});

test('a deleted child goes with all its records, on whichever side they are and however new', () => {
  // The child was changed at 12:00, four hours after its deletion at 08:00. The edit still loses,
  // as the two times are not weighed against each other.
  const holding = aSampleState({ students: [aChild(by('laptop', '12:00'))] });
  const deleting = aState({ tombstones: [{ student_id: 'child-1', deleted_at: at('08:00') }] });
  // Deletions are taken in from a results summary too, although that kind does not bring the
  // children’s list.
  const here = merge(holding, aBundle(deleting, 'RESULTS_SUMMARY'));
  expect(filledLists(here.nextState)).toEqual([
    'class_sessions',
    'irr_runs',
    'bank_books',
    'teams',
  ]);
  expect(here).toMatchObject({
    nextState: { class_sessions: [{ attendance_records: [] }], tombstones: deleting.tombstones },
    report: { added: 0, updated: 0, removed: 1 },
    removed_student_ids: ['child-1'],
    unknown_student_ids: [],
  });
  // The other direction: the device that has deleted the child receives it again. It ends with the
  // same state but reports no removal, since the child was not on its list before.
  const there = merge(deleting, aBundle(holding));
  expect(there.nextState).toEqual(here.nextState);
  expect(there.removed_student_ids).toEqual([]);
});

test('of two deletions of one child the earlier is kept', () => {
  const deleted = (time: string) => ({ tombstones: [{ student_id: 'a', deleted_at: at(time) }] });
  // Held at 10:00 and received at 09:00, then the reverse: both end at 09:00, so the devices agree
  // whichever of them merges first.
  expect(merge(aState(deleted('10:00')), aBundle(deleted('09:00'))).nextState).toMatchObject(
    deleted('09:00'),
  );
  expect(merge(aState(deleted('09:00')), aBundle(deleted('10:00'))).nextState).toMatchObject(
    deleted('09:00'),
  );
});

test('a deleted session goes here and does not come back; its scores stay', () => {
  const holding = { class_sessions: [aSession()], quiz_attempts: [anAttempt()] };
  const deleting = {
    session_tombstones: [{ class_session_id: 'session-1', deleted_at: at('08:00') }],
  };
  // Both directions end in this state. They differ only in the removed ids, because the second
  // device no longer held the session when the bundle came.
  const nextState = { ...holding, ...deleting, class_sessions: [] };
  expect(merge(aState(holding), aBundle(deleting))).toMatchObject({
    nextState,
    removed_session_ids: ['session-1'],
  });
  expect(merge(aState(deleting), aBundle(holding))).toMatchObject({
    nextState,
    removed_session_ids: [],
  });
});

test('what two devices changed differently is a conflict, and nothing else', () => {
  const local = {
    students: [aChild({ display_name: 'Adaeze', ...by('laptop', '11:00') })],
    assessments: [aPlacementRun('L1', by('laptop', '10:00'))],
  };
  const incoming = {
    students: [aChild({ current_group: 'ODUM_B', age_years: 9, ...by('phone', '10:00') })],
    assessments: [aPlacementRun('L0', by('phone', '11:00'))],
  };
  // The child’s local copy is the newer one, 11:00 against 10:00, and so is the incoming
  // assessment, which is why one conflict keeps LOCAL and the other INCOMING. The age differs as
  // well but is not among the fields asked about.
  expect(merge(aState(local), aBundle(incoming)).report.conflicts).toEqual([
    {
      kind: 'STUDENT_FIELDS',
      student_id: 'child-1',
      fields: ['display_name', 'current_group'],
      local: local.students[0],
      incoming: incoming.students[0],
      kept: 'LOCAL',
    },
    {
      kind: 'ASSESSMENT_MARKS',
      student_id: 'child-1',
      assessment_id: 'placement-1',
      local: local.assessments[0],
      incoming: incoming.assessments[0],
      kept: 'INCOMING',
    },
  ]);
  // Both versions of the name come from the laptop, so one merely follows the other, and an
  // assessment without marks has nothing to set against the local ones.
  const harmless = {
    students: [aChild({ display_name: 'Ada', ...by('laptop', '10:00') })],
    assessments: [{ ...incoming.assessments[0]!, has_marks: false }],
  };
  expect(merge(aState(local), aBundle(harmless)).report.conflicts).toEqual([]);
});

const unplaced = aChild(by('laptop', '09:00'));
/**
 * Goes through noteEdits so that only the age counts as changed at 11:00. The record as a whole is
 * then newer than the placement of 10:00, while its missing group is still as old as 09:00.
 */
const withLaterAge = noteEdits(unplaced, { ...unplaced, age_years: 9, ...by('laptop', '11:00') });
// Each row gives the fields of the other copy and the fields that a conflict has to name; an empty
// list means that the placement must win without a question.
test.each([
  ['no group yet', { ...by('laptop', '09:00') }, []],
  ['no group, of which another part is newer', withLaterAge, []],
  [
    'another class of its level',
    { current_group: 'UGO_A1', team_id: 'b', ...by('laptop', '09:00') },
    ['team_id'],
  ],
  ['another group', { current_group: 'UGO_A2', ...by('laptop', '09:00') }, ['current_group']],
  ['no group, inactive', { active: false, ...by('laptop', '09:00') }, ['current_group', 'active']],
] as const)('a child placed on a phone meets a copy with %s', (_, other, asked) => {
  const placed = aChild({ current_group: 'UGO_A1', team_id: 'a', ...by('phone', '10:00') });
  // The copy has no group unless the row sets one, since the row’s fields are spread last.
  const copy = aChild({ current_group: null, ...other });
  // The placed child is once the local and once the received one, as the outcome must not depend
  // on the side.
  for (const [here, there] of [
    [placed, copy],
    [copy, placed],
  ] as const) {
    const { report, nextState } = merge(
      aState({ students: [here] }),
      aBundle({ students: [there] }),
    );
    expect(report.conflicts).toMatchObject(asked.length > 0 ? [{ fields: asked }] : []);
    // Only the rows without a conflict go on to check that the group and the class of 10:00 have
    // survived.
    if (asked.length > 0) continue;
    expect(nextState.students).toMatchObject([{ current_group: 'UGO_A1', team_id: 'a' }]);
  }
});

test('children with new marks or results are affected, and those not on the list are named', () => {
  const local = aState({
    students: [aChild({ student_id: 'ada' }), aChild({ student_id: 'obi' })],
    class_sessions: [aSession({ attendance_records: marks({ ada: 'P' }) })],
  });
  const bundle = aBundle({
    class_sessions: [aSession({ attendance_records: marks({ ada: 'P', obi: 'A', zik: 'P' }) })],
    assessments: [aPlacementRun('L1', { student_id: 'eze' })],
    quiz_attempts: [anAttempt({ student_id: 'uche' })],
  });
  // Ada’s mark is the same on both sides, so she is not affected. Uche’s quiz attempt makes him
  // unknown but not affected, as quiz attempts do not count for that list. The two additions are
  // the assessment and the attempt; the update is the session.
  expect(merge(local, bundle)).toMatchObject({
    report: { added: 2, updated: 1 },
    affected_student_ids: ['eze', 'obi', 'zik'],
    unknown_student_ids: ['eze', 'uche', 'zik'],
  });
});

test('a big assessment done twice is reported by the merge that brings the second', () => {
  const first = aBigAssessment('L1', 'BASELINE', { assessment_id: 'first' });
  const second = { ...first, assessment_id: 'second', completed_at: at('11:00') };
  const midline = aBigAssessment('L2', 'MIDLINE', { assessment_id: 'midline' });
  const twice = merge(aState({ assessments: [first] }), aBundle({ assessments: [second] }));
  expect(twice.report.wave_replaced).toEqual([
    { student_id: 'child-1', wave: 'BASELINE', kept_id: 'second', replaced_ids: ['first'] },
  ]);
  // Both baselines are still in the state, but they were there before this merge, so the pair is
  // not reported a second time.
  expect(merge(twice.nextState, aBundle({ assessments: [midline] })).report.wave_replaced).toEqual(
    [],
  );
});
