/*
 * Checks which notice movedTwice gives when two devices have decided on the same child's move up.
 * The decision here is made at 11:00, and the one in the bundle comes at the time in the row. In
 * the last column true expects that the child will move up, false that the move is taken back, and
 * null no notice at all.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, anApprovedMove, aSession } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBundle, aState, at } from '../../../testing/sync/states.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import { movedTwice } from './moved-twice.ts';

/**
 * Builds a session with a single decision on child-1. The from_group is fixed to UGO_A1 because an
 * approval is announced only while the child is still in the class it was to leave.
 */
const sessionWith = (time: string, decision: PromotionDecision['decision']) => {
  const { huddle_summary } = anApprovedMove('child-1', 'UGO_A2', time);
  const [move] = huddle_summary!.promotion_decisions!;
  const promotion_decisions = [{ ...move!, decision, from_group: 'UGO_A1' as const }];
  return aSession({ huddle_summary: { ...huddle_summary!, promotion_decisions } });
};

const ada = aChild({ display_name: 'Ada', current_group: 'UGO_A1' });
/**
 * The new class counts from 19 January, so a refusal in nextWeek, on 24 January, comes when the
 * child has already been in it.
 */
const moving = { current_group: 'UGO_A2', group_assigned_at: '2026-01-19T00:00:00.000Z' } as const;
const movedByHand = { current_group: 'ODUM_B', group_assigned_at: at('11:30') } as const;
const sentAgain = { active_flags: ['FLAG_PROMOTION_WATCH'] } as const;
/**
 * Completed between the decision at 11:00 and the approval at 12:00, so whoever approved may have
 * gone by it, and the two decisions don't contradict each other.
 */
const readSince = [aPlacement({ completed_at: at('11:30') })];
/**
 * Completed at 12:30, after the approval at noon, so it is left out of the known results and the
 * notice stays.
 */
const readLast = [aPlacement({ completed_at: at('12:30') })];

const noon = at('12:00');
const nextWeek = '2026-01-24T12:00:00.000Z';
/**
 * An approval from another club week than the decision here may be about the next move, so it is
 * not announced.
 */
const nextMonth = '2026-02-14T12:00:00.000Z';

test.each([
  ['refused here and approved there later', 'REJECTED', 'APPROVED', noon, {}, [], true],
  ['approved here and refused there later', 'APPROVED', 'REJECTED', noon, moving, [], false],
  ['approved here after the refusal there', 'APPROVED', 'REJECTED', at('10:00'), moving, [], null],
  ['refused after a day in the new class', 'APPROVED', 'REJECTED', nextWeek, moving, [], null],
  ['refused after a move by hand', 'APPROVED', 'REJECTED', noon, movedByHand, [], null],
  ['approved after a move by hand', 'REJECTED', 'APPROVED', noon, movedByHand, [], null],
  ['refused here and approved next month', 'REJECTED', 'APPROVED', nextMonth, {}, [], null],
  ['approved on both', 'APPROVED', 'APPROVED', noon, moving, [], null],
  ['sent again since', 'REJECTED', 'APPROVED', noon, sentAgain, [], null],
  ['read with in between', 'REASSESS', 'APPROVED', noon, {}, readSince, null],
  ['read with after both', 'REASSESS', 'APPROVED', noon, {}, readLast, true],
] as const)('a child who was %s', (_, here, there, time, fields, assessments, moves) => {
  const students = [{ ...ada, ...fields }];
  const class_sessions = [sessionWith(at('11:00'), here), sessionOfWeek(3)];
  const notices = movedTwice({
    local: aState({ students, class_sessions, assessments } as never),
    bundle: aBundle({ class_sessions: [sessionWith(time, there)] }, 'RESULTS_SUMMARY'),
  });
  const outcome = moves ? 'Ada will move up' : 'the move up is taken back for Ada';
  const notice = `Changed on another device: ${outcome}.`;
  expect(notices).toEqual(moves === null ? [] : [expect.stringContaining(notice)]);
});
