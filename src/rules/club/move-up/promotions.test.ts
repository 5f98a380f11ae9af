/*
 * Covers the life of a move-up decision: who is listed, which decision counts, how long it answers
 * a result, and what it changes on the child. One part builds rows from children, results and
 * sessions, and the other makes a decision and looks at the child and record to be stored
 * together. Shared helpers fill in a watched child in UGO_A1, so each case names only what
 * differs. Many cases turn on the flag, which a refusal or approval clears and a second look sets.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aReview, aSession } from '../../../testing/club/club.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import { SPLIT_BASE_4_TRACKS } from '../sessions/seat-layouts.ts';
import {
  type DecisionInput,
  decidePromotion,
  latestPromotionDecisions,
  moveUpTargetGroup,
  promotionRows,
  withFlag,
} from './promotions.ts';

const watched = aChild({ current_group: 'UGO_A1', active_flags: ['FLAG_PROMOTION_WATCH'] });

const reviewed = (...decisions: Partial<PromotionDecision>[]) => aSession(aReview(...decisions));

/**
 * The defaults give one watched child with one result, listed under the four-track layout; a case
 * replaces only the arguments it needs.
 */
const rows = (child = watched, assessments = [aPlacement()], sessions = [reviewed()]) =>
  promotionRows([child], assessments, sessions, SPLIT_BASE_4_TRACKS);

test('a watched child is on the list until it is decided on', () => {
  // The row is open although nothing is decided, because the flag is set. Its target comes from
  // the layout: UGO_A1 leads to UGO_A2.
  expect(rows()).toEqual([
    {
      student_id: 'child-1',
      kind: 'WATCH',
      assessment_id: 'placement-1',
      target: 'UGO_A2',
      decision: null,
    },
  ]);
  expect(rows({ ...watched, active: false })).toEqual([]);
  // Without the flag and without a decision that stands, a child has no row.
  expect(rows({ ...watched, active_flags: [] })).toEqual([]);
});

test('of two decisions at the same moment the more careful one counts', () => {
  // Both decisions keep the helper's default time, so the tie is settled by comparing the decision
  // words: REJECTED sorts after REASSESS, and that after APPROVED.
  const approved = reviewed({ decision: 'APPROVED' });
  // Both orders are tried, since the outcome must not depend on which session comes first.
  for (const sessions of [
    [approved, reviewed({})],
    [reviewed({}), approved],
  ]) {
    expect(latestPromotionDecisions(sessions).get('child-1')?.decision).toBe('REJECTED');
  }
});

/**
 * OPEN stands for a row without a decision, and null for no row at all.
 */
type Made = PromotionDecision['decision'];
/**
 * These two lie on either side of the default placement in time, so that a case can make the
 * answered result the latest one or an outdated one.
 */
const earlier = aPlacement({ assessment_id: 'earlier', assessed_on: '2026-01-10', week_number: 1 });
const next = aPlacement({ assessment_id: 'next', assessed_on: '2026-01-24', week_number: 3 });

/** A refusal and an approval clear the flag, and a re-assess decision leaves it. */
test.each<[string, Made, Partial<PromotionDecision>, boolean, Assessment[], Made | 'OPEN' | null]>([
  ['approved', 'APPROVED', {}, false, [aPlacement()], 'APPROVED'],
  ['refused', 'REJECTED', {}, false, [aPlacement()], 'REJECTED'],
  ['refused, and sent again', 'REJECTED', {}, true, [aPlacement()], 'OPEN'],
  ['to hear again', 'REASSESS', {}, true, [aPlacement()], 'REASSESS'],
  [
    'refused on an older week’s result',
    'REJECTED',
    { assessment_id: 'earlier' },
    false,
    [earlier],
    'REJECTED',
  ],
  [
    'refused by an older version on it',
    'REJECTED',
    { assessment_id: null, latest_result_id: 'earlier' },
    false,
    [earlier],
    'REJECTED',
  ],
  ['refused without any result', 'REJECTED', { assessment_id: null }, false, [], 'REJECTED'],
  ['refused where its result is missing', 'REJECTED', {}, false, [], 'REJECTED'],
  [
    'refused by a device that lacks its result',
    'REJECTED',
    { assessment_id: null },
    false,
    [aPlacement()],
    'REJECTED',
  ],
  ['approved, then read again', 'APPROVED', {}, false, [aPlacement(), next], null],
  ['refused, then read again', 'REJECTED', {}, false, [aPlacement(), next], null],
  ['heard again', 'REASSESS', {}, true, [aPlacement(), next], 'OPEN'],
])(
  'a decision answers the latest result until the next one: %s',
  (_, made, fields, isWatched, assessments, expected) => {
    // The flag decides what is left once a newer result outdates a decision: with it the child
    // returns as an open row, without it the child drops off the list.
    const child = { ...watched, active_flags: isWatched ? watched.active_flags : [] };
    // There is one child, so the list holds one row at most.
    const [row] = rows(child, assessments, [reviewed({ decision: made, ...fields })]);
    expect(row ? (row.decision?.decision ?? 'OPEN') : null).toBe(expected);
  },
);

test('a device that lacks the results goes by when the child was last read with', () => {
  // No results are passed in below, so ids can't be compared and the time of the last reading has
  // to tell.
  const child = { ...watched, last_assessed_at: '2026-01-24T10:00:00.000Z' };
  const decided = (decided_at: string) =>
    rows(child, [], [reviewed({ decision: 'REASSESS', decided_at })])[0]?.decision;
  // Decided at 12:00, two hours after the reading at 10:00, so the decision still stands.
  expect(decided('2026-01-24T12:00:00.000Z')).toMatchObject({ decision: 'REASSESS' });
  // A week before the reading is too early. Null also shows that the open row is there, as a list
  // without a row would give undefined.
  expect(decided('2026-01-17T12:00:00.000Z')).toBeNull();
});

/**
 * The defaults are an approval of a watched child on 24 January in club week 3, with spaces around
 * the reason to show that they are trimmed. Fields passed in replace whole entries, so a changed
 * row must be given in full.
 */
const decide = (fields: Partial<DecisionInput>) =>
  decidePromotion({
    student: watched,
    row: {
      student_id: 'child-1',
      kind: 'WATCH',
      assessment_id: null,
      target: null,
      decision: null,
    },
    decision: 'APPROVED',
    reason: ' Reads well. ',
    week: 3,
    cohortStart: '2026-01-07',
    now: '2026-01-24T12:00:00.000Z',
    layout: SPLIT_BASE_4_TRACKS,
    ...fields,
  });

test('an approved child is in the next group at once, dated from the Monday to come', () => {
  const inClass = { ...watched, team_id: 'class-1' };
  // Week 4 begins on Monday 26 January, after the decision on the 24th, so the later of the two
  // becomes the start in the new group. The class stays as it was.
  expect(decide({ student: inClass })).toEqual({
    ok: true,
    student: {
      ...inClass,
      active_flags: [],
      current_group: 'UGO_A2',
      group_assigned_at: '2026-01-26T00:00:00.000Z',
    },
    decision: {
      student_id: 'child-1',
      decision: 'APPROVED',
      kind: 'WATCH',
      assessment_id: null,
      decided_at: '2026-01-24T12:00:00.000Z',
      reason: 'Reads well.',
      from_group: 'UGO_A1',
      to_group: 'UGO_A2',
    },
  });
});

// The 28th is past Monday the 26th, so the decision time is taken. Otherwise a result heard
// between the two could count towards another move.
test.each([['in the week after', '2026-01-28T12:00:00.000Z', '2026-01-28T12:00:00.000Z']])(
  'a move that is approved after its Monday counts from the decision: %s',
  (_, now, group_assigned_at) => {
    expect(decide({ now })).toMatchObject({ student: { group_assigned_at } });
  },
);

test('a child at the top keeps its group and its date', () => {
  // The target of ENYI_C is ENYI_C itself, so only the flag is cleared. A new start date would
  // wrongly suggest a move.
  const top = { ...watched, current_group: 'ENYI_C' as const };
  expect(decide({ student: top })).toMatchObject({
    student: { ...top, active_flags: [] },
    decision: { from_group: 'ENYI_C', to_group: 'ENYI_C' },
  });
});

test('an approval needs a group and a reason; a refusal and a second look need neither', () => {
  const ungrouped = { ...watched, current_group: null };
  // A reason of blanks counts as none, and the approval of a watched child requires one.
  expect(decide({ reason: ' ' })).toEqual({ ok: false, error: 'NO_REASON' });
  // Both are lacking here, and the group is tested first, so its error is the one returned.
  expect(decide({ student: ungrouped, reason: '' })).toEqual({ ok: false, error: 'NO_TEAM' });
  // A refusal returns before the group and reason are tested. The blank reason is left out of the
  // record altogether, not stored as an empty text.
  expect(decide({ student: ungrouped, decision: 'REJECTED', reason: ' ' })).toMatchObject({
    ok: true,
    student: { active_flags: [] },
    decision: expect.not.objectContaining({ reason: expect.anything() }),
  });
  // A second look sets the flag even on a child that didn't have it, which keeps the child on the
  // list.
  expect(
    decide({ student: { ...ungrouped, active_flags: [] }, decision: 'REASSESS' }),
  ).toMatchObject({
    student: { active_flags: ['FLAG_PROMOTION_WATCH'] },
  });
});

test('groups lead one track up, in the older layouts to the mixed group', () => {
  expect(moveUpTargetGroup('UGO_A2', SPLIT_BASE_4_TRACKS)).toBe('ODUM_B');
  // Any layout other than the four-track one takes the second target, so UGO_A2 leads to MIXED_BC
  // and not to ODUM_B.
  expect(moveUpTargetGroup('UGO_A2', 'SPLIT_BASE_HETERO_BC')).toBe('MIXED_BC');
  expect(moveUpTargetGroup(null, SPLIT_BASE_4_TRACKS)).toBeNull();
});

test('flags keep their fixed order', () => {
  // The result is filtered from the fixed list of flags, so the added one lands in its own place
  // and not at the end.
  expect(withFlag(['FLAG_ABSENT_CATCHUP'], 'FLAG_ROTE_MEMORIZER', true)).toEqual([
    'FLAG_ROTE_MEMORIZER',
    'FLAG_ABSENT_CATCHUP',
  ]);
});
