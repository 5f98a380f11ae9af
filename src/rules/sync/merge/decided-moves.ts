import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { nextStamp } from '../../../base/stamps.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { finishedAt, isRemovedResult } from '../../assessment/placement/removed-results.ts';
import { isRegroupedAfter } from '../../club/move-up/move-up-advice.ts';
import {
  inNewGroup,
  isStillThere,
  latestPromotionDecisions,
  promotionDecisionsOf,
  weekOfReview,
  withWatchFlag,
} from '../../club/move-up/promotions.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import type { StateOfClub } from '../bundle/build-bundles.ts';
import { editOf, editsOf, noteEdits, withRoll } from './child-edits.ts';
import { type MergeConflict, partsInConflict, type StudentConflict } from './conflicts.ts';
import { compareTimes } from './pick-newer.ts';

/**
 * A phone's results bring its session review, but not the children. So what was decided there on a move up
 * is done here, too: else the review would call a child approved who stays in the old group on every list.
 */
export function childrenDecidedOn(
  { cohort, students, class_sessions, assessments }: StateOfClub,
  before: readonly ClassSession[],
): Student[] {
  const known = latestPromotionDecisions(before);
  const news = class_sessions.flatMap(session =>
    promotionDecisionsOf(session)
      .filter(({ student_id, decided_at }) => {
        const latest = known.get(student_id);
        return !latest || decided_at > latest.decided_at;
      })
      .filter(made => made.decision !== 'REASSESS' || !isOnRemovedResult(made, assessments))
      .map(decision => ({
        decision,
        week: weekOfReview(decision, session.week_number, cohort.start_date),
      })),
  );
  // In turn: a phone may bring two weeks' moves at once.
  news.sort((a, b) => compareCodeUnits(a.decision.decided_at, b.decision.decided_at));
  const byChild = groupedBy(news, ({ decision }) => decision.student_id);
  return students.flatMap(child => {
    const made = byChild.get(child.student_id) ?? [];
    const decided = made.reduce(
      (moved, { decision, week }) => afterDecision(moved, decision, week, cohort.start_date),
      child,
    );
    if (decided === child) return [];
    const { decision } = made.at(-1)!;
    const moved = withDecision(child, decided, decision.decided_at);
    if (moved.current_group === child.current_group || !isOnRemovedResult(decision, assessments)) {
      return [moved];
    }
    // Dated later, the move would pass for one that was made knowing that the result had been taken out.
    const { updated_at: before } = editOf(child, 'current_group');
    const current_group = {
      ...editOf(moved, 'current_group'),
      updated_at: nextStamp(before, before),
    };
    return [{ ...moved, last_edits: withRoll({ ...editsOf(moved), current_group }) }];
  });
}

/** The device that decided may not have heard that the result was another child's. */
function isOnRemovedResult(
  { assessment_id, latest_result_id, latest_result_at }: PromotionDecision,
  assessments: readonly Assessment[],
): boolean {
  const latest = latest_result_at ?? latest_result_id ?? assessment_id;
  return assessments.some(
    record =>
      isRemovedResult(record) && (record.assessment_id === latest || finishedAt(record) === latest),
  );
}

/**
 * Later than the copies that other phones have, also than that of one which approved the child's move before, but no
 * later than that of the phone that decided.
 */
export function withDecision(child: Student, decided: Student, at = child.updated_at): Student {
  return noteEdits(child, { ...decided, updated_at: nextStamp(at, child.updated_at) });
}

/** The child itself where somebody has arranged something else since. */
function afterDecision(
  child: Student,
  made: PromotionDecision,
  week: number,
  clubStart: string,
): Student {
  const { decision, decided_at, from_group, to_group } = made;
  if (decision === 'APPROVED') {
    return isStillThere(child, made) && to_group && to_group !== from_group
      ? inNewGroup(child, to_group, decided_at, week, clubStart)
      : child;
  }
  if (compareTimes(editOf(child, 'watch').updated_at, decided_at) > 0) return child;
  const isWatched = child.active_flags.includes('FLAG_PROMOTION_WATCH');
  if (decision === 'REJECTED') return isWatched ? withWatchFlag(child, false) : child;
  // Nothing speaks for one more move of a child who has moved since its last result.
  const times = [decided_at, child.last_assessed_at ?? decided_at];
  const hasMoved = times.some(time => isRegroupedAfter(child, time));
  return isWatched || hasMoved ? child : withWatchFlag(child, true);
}

/**
 * The levels that are nobody's word: the copy that was changed last comes from an older version, which has one time for
 * the whole child, and it shows the child as it was before an approved move up.
 */
export function unheardMoves(
  conflicts: readonly MergeConflict[],
  sessions: readonly ClassSession[],
): StudentConflict[] {
  return conflictsOfMoves(conflicts, sessions, ([later, other], decision) => {
    return (
      !editsOf(later).current_group &&
      isBeforeMove(later, decision) &&
      other.current_group === decision.to_group
    );
  });
}

/** Nothing to choose, either: the copy that gives way is the child as the approved move found it. */
export function heardMoves(
  conflicts: readonly MergeConflict[],
  sessions: readonly ClassSession[],
): StudentConflict[] {
  return conflictsOfMoves(conflicts, sessions, ([later, other], decision) => {
    return later.current_group === decision.to_group && isBeforeMove(other, decision);
  });
}

/** Those about nothing but the level and class of a child whose move up was approved; the copy changed last first. */
function conflictsOfMoves(
  conflicts: readonly MergeConflict[],
  sessions: readonly ClassSession[],
  isWanted: (copies: readonly [Student, Student], decision: PromotionDecision) => boolean,
): StudentConflict[] {
  if (conflicts.length === 0) return [];
  const decisions = latestPromotionDecisions(sessions);
  return conflicts.filter((conflict): conflict is StudentConflict => {
    const decision = decisions.get(conflict.student_id);
    if (conflict.kind !== 'STUDENT_FIELDS' || decision?.decision !== 'APPROVED') return false;
    const { local, incoming, kept } = conflict;
    return (
      partsInConflict(conflict).every(part => part === 'current_group') &&
      isWanted(kept === 'LOCAL' ? [local, incoming] : [incoming, local], decision)
    );
  });
}

function isBeforeMove(child: Student, decision: PromotionDecision): boolean {
  return (
    child.current_group === decision.from_group &&
    (child.group_assigned_at ?? undefined) === decision.from_group_at &&
    (child.team_id ?? undefined) === decision.from_team_id
  );
}
