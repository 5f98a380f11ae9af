/*
 * Works out which children are marked as ready to move up and which are only watched. The base
 * function takes the promotion candidates and weighs each one's latest result against the latest
 * decision and the time its group was set. The roster version then removes "ready" marks that the
 * advice doesn't share, and the weekly version narrows the records to one week beforehand. A child
 * without a mark has no entry in the map.
 */
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { latestRealByStudent } from '../../assessment/placement/latest-results.ts';
import { promotionCandidates } from '../../assessment/placement/promotion-candidates.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { assessmentsOfWeek, isInWeek } from '../sessions/records-of-week.ts';
import { isSettledSince, moveUpAdvice } from './move-up-advice.ts';
import { latestPromotionDecisions, standsFor } from './promotions.ts';

export type MoveUpMark = 'ELIGIBLE' | 'WATCH';
export type MoveUpMarks = Map<string, MoveUpMark>;

export const MOVE_UP_MARK_TITLES: Readonly<Record<MoveUpMark, string>> = {
  ELIGIBLE: 'Ready to move up',
  WATCH: 'Watch: check before moving up',
};

/** A child whose result was decided on, or whose level was set since, is only watched. */
export function moveUpMarks(
  children: readonly Student[],
  assessments: readonly Assessment[],
  sessions: readonly ClassSession[],
): MoveUpMarks {
  const latest = latestRealByStudent(assessments);
  const decisions = latestPromotionDecisions(sessions);
  const childById = new Map(children.map(child => [child.student_id, child]));
  const marks: MoveUpMarks = new Map();
  for (const { student_id, kind } of promotionCandidates(children, assessments)) {
    // Relies on the candidates being drawn from the same list of children; an id from elsewhere
    // would give undefined here.
    const child = childById.get(student_id)!;
    const result = latest.get(student_id);
    // Two things answer a result: a decision that still stands for it, or a group set since it was
    // completed.
    const isAnswered =
      standsFor(decisions.get(student_id), child, result) ||
      (result && isSettledSince(child, result));
    // An eligible child whose result is answered falls through to the flag test, so it can still
    // be marked as watched.
    if (kind === 'ELIGIBLE' && !isAnswered) marks.set(student_id, 'ELIGIBLE');
    else if (child.active_flags.includes('FLAG_PROMOTION_WATCH')) marks.set(student_id, 'WATCH');
  }
  return marks;
}

/** The roster promises "Ready" only to children whom the move-up advice calls ready too. */
export function rosterMoveUpMarks(
  children: readonly Student[],
  assessments: readonly Assessment[],
  sessions: readonly ClassSession[],
): MoveUpMarks {
  const marks = moveUpMarks(children, assessments, sessions);
  for (const child of children) {
    if (marks.get(child.student_id) !== 'ELIGIBLE') continue;
    const { state } = moveUpAdvice(child, assessments);
    // The mark is deleted, not lowered to WATCH, even if the child has the flag.
    if (state !== 'READY_TO_MOVE_UP') marks.delete(child.student_id);
  }
  return marks;
}

/**
 * Results and sessions are both cut to the week, so a decision recorded in another week doesn't
 * hide a mark here. The advice isn't asked, which is why this list can differ from the roster.
 */
export function moveUpMarksForWeek(
  children: readonly Student[],
  assessments: readonly Assessment[],
  sessions: readonly ClassSession[],
  week: number,
): MoveUpMarks {
  const sessionsThen = sessions.filter(session => isInWeek(session, week));
  return moveUpMarks(children, assessmentsOfWeek(assessments, week), sessionsThen);
}
