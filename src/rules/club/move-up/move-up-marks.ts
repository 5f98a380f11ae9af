import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { latestRealByStudent } from '../../assessment/placement/latest-results.ts';
import { assessedElsewhereOn } from '../../assessment/placement/newest-result.ts';
import { promotionCandidates } from '../../assessment/placement/promotion-candidates.ts';
import { waitsForApproval } from '../../assessment/queue/waits-for-approval.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { assessmentsOfWeek, isInWeek } from '../sessions/records-of-week.ts';
import { isSettled, moveUpAdvice, speaksForMove } from './move-up-advice.ts';
import { hasFailedWordCheck } from './move-up-check.ts';
import {
  isDecidedOn,
  isSentAgain,
  isWordCheckedSince,
  latestPromotionDecisions,
} from './promotions.ts';

export type MoveUpMark = 'ELIGIBLE' | 'WATCH';
export type MoveUpMarks = Map<string, MoveUpMark>;

export const MOVE_UP_MARK_TITLES: Readonly<Record<MoveUpMark, string>> = {
  ELIGIBLE: 'Ready to move up',
  WATCH: 'Watch: check before moving up',
};

/**
 * The children whose latest result has been decided on. A newer one may call for the next move up, and so may a made-up
 * word check that one of the `children` has done since. Who was sent once more after a refusal waits again.
 */
function decidedPromotionIds(
  sessions: readonly ClassSession[],
  assessments: readonly Assessment[],
  children: readonly Student[] = [],
  elsewhere: ReadonlyMap<string, string> = new Map(),
): Set<string> {
  const latest = latestRealByStudent(assessments);
  const decisions = latestPromotionDecisions(sessions);
  const openAgain = children.filter(child => {
    const decision = decisions.get(child.student_id);
    return decision && (isWordCheckedSince(child, decision) || isSentAgain(child, decision));
  });
  for (const { student_id } of openAgain) decisions.delete(student_id);
  const decided = [...decisions.values()].filter(decision => {
    // A phone has the decision without the result, or with an older one.
    const at = elsewhere.get(decision.student_id);
    return at ? at <= decision.decided_at : isDecidedOn(latest.get(decision.student_id), decision);
  });
  return new Set(decided.map(({ student_id }) => student_id));
}

/** The children whose newest result only another device has, with its time. */
function assessedElsewhere(
  children: readonly Student[],
  assessments: readonly Assessment[],
): ReadonlyMap<string, string> {
  const resultsOf = groupedBy(assessments, ({ student_id }) => student_id);
  const there = children.filter(child =>
    assessedElsewhereOn(child, resultsOf.get(child.student_id) ?? []),
  );
  return new Map(there.map(child => [child.student_id, child.last_assessed_at!]));
}

/** A child who was decided on, or regrouped since the result, is only watched. */
export function moveUpMarks(
  children: readonly Student[],
  assessments: readonly Assessment[],
  decidedIds: ReadonlySet<string> = new Set(),
): MoveUpMarks {
  const latest = latestRealByStudent(assessments);
  const childById = new Map(children.map(child => [child.student_id, child]));
  const marks: MoveUpMarks = new Map();
  for (const { student_id, kind } of promotionCandidates(children, assessments)) {
    const child = childById.get(student_id);
    const result = latest.get(student_id);
    if (!child) continue;
    const isOpen =
      kind === 'ELIGIBLE' && !decidedIds.has(student_id) && !(result && isSettled(child, result));
    if (isOpen) marks.set(student_id, 'ELIGIBLE');
    else if (child.active_flags.includes('FLAG_PROMOTION_WATCH')) marks.set(student_id, 'WATCH');
  }
  return marks;
}

/** The roster promises "Ready" only to children whom the move-up advice calls ready too. */
export function rosterMoveUpMarks(
  children: readonly Student[],
  assessments: readonly Assessment[],
  sessions: readonly ClassSession[],
  checks: readonly SkillCheck[],
): MoveUpMarks {
  const elsewhere = assessedElsewhere(children, assessments);
  const decided = decidedPromotionIds(sessions, assessments, children, elsewhere);
  // An older result here no longer speaks for the child.
  const newest = assessments.filter(({ student_id }) => !elsewhere.has(student_id));
  const marks = moveUpMarks(children, newest, decided);
  for (const child of children) {
    const { student_id: id } = child;
    const mark = marks.get(id);
    if (mark === 'ELIGIBLE' && !speaksForMove(moveUpAdvice(child, assessments))) marks.delete(id);
    if (mark !== 'WATCH' || decided.has(id) || !waitsForApproval(child)) continue;
    // The children's list brings everything that speaks for the move but the result.
    if (elsewhere.has(id)) marks.set(id, 'ELIGIBLE');
  }
  return watchedAfterFailure(marks, children, checks);
}

export function moveUpMarksForWeek(
  children: readonly Student[],
  assessments: readonly Assessment[],
  sessions: readonly ClassSession[],
  checks: readonly SkillCheck[],
  week: number,
): MoveUpMarks {
  const ofWeek = assessmentsOfWeek(assessments, week);
  const sessionsThen = sessions.filter(session => isInWeek(session, week));
  const marks = moveUpMarks(children, ofWeek, decidedPromotionIds(sessionsThen, ofWeek));
  return watchedAfterFailure(marks, children, checks);
}

/** Whoever failed the last made-up word check may read from memory, however good the placement was. */
function watchedAfterFailure(
  marks: MoveUpMarks,
  children: readonly Student[],
  checks: readonly SkillCheck[],
): MoveUpMarks {
  for (const child of children) {
    const isReady = marks.get(child.student_id) === 'ELIGIBLE';
    if (isReady && hasFailedWordCheck(child, checks)) marks.set(child.student_id, 'WATCH');
  }
  return marks;
}
