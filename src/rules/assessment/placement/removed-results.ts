import { nextStamp } from '../../../base/stamps.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from './assessment-record.ts';
import { compareAssessments, isRealAssessment } from './latest-results.ts';

/**
 * A finished assessment that turned out to be another child's. It counts like one that was stopped, also for
 * older versions, and keeps its marks and its result: it can be looked at and put back.
 */
export function isRemovedResult({
  status,
  computed_result,
}: Pick<Assessment, 'status' | 'computed_result'>): boolean {
  return status === 'ABANDONED' && computed_result !== null;
}

/**
 * Whether a result makes the child ready to move up is stored by the level that the child had. Where only a result that
 * was removed since had given it that level, the next one is its first, and speaks for no move.
 */
export function withFirstResults(assessments: readonly Assessment[]): readonly Assessment[] {
  return assessments.map(record => {
    const { computed_result, student_id, child_before } = record;
    if (!computed_result?.promotion_eligible || child_before) return record;
    const before = assessments.filter(
      other => other.student_id === student_id && compareAssessments(record, other) < 0,
    );
    const isNowFirst = before.some(isRemovedResult) && !before.some(isRealAssessment);
    if (!isNowFirst) return record;
    return { ...record, computed_result: { ...computed_result, promotion_eligible: false } };
  });
}

/** Null for an assessment that gave no result. */
export function removeResult(record: Assessment, now: string): Assessment | null {
  const hasResult = isRealAssessment(record) && record.computed_result;
  return hasResult ? corrected(record, 'ABANDONED', now) : null;
}

export function putBackResult(record: Assessment, now: string): Assessment | null {
  return isRemovedResult(record) ? corrected(record, 'COMPLETED', now) : null;
}

function corrected(
  { seat_before: _, unsent_at: __, ...record }: Assessment,
  status: Assessment['status'],
  now: string,
): Assessment {
  return { ...record, status, corrected_at: nextStamp(now, record.corrected_at) };
}

/** A child's level and class, and since when it has the level. */
export type Seating = Pick<Student, 'current_group' | 'group_assigned_at' | 'team_id'>;

/** Notes the level and class that a child has from this result, and loses as it is taken out. */
export function withSeatOf(child: Student, removed: Assessment): Assessment {
  const { current_group, group_assigned_at, team_id } = child;
  if (group_assigned_at !== finishedAt(removed)) return removed;
  const seat_before = { current_group, group_assigned_at, ...(team_id && { team_id }) };
  return { ...removed, seat_before };
}

/**
 * The child where it was before the result was taken out, unless an adult or an earlier result has given it another
 * level since.
 */
export function seatedAsBefore(
  child: Student,
  { seat_before: seat, corrected_at = '' }: Assessment,
): Student {
  if (!seat?.group_assigned_at) return child;
  const since = child.group_assigned_at ?? corrected_at;
  const isFromLaterResult = since > seat.group_assigned_at && since <= corrected_at;
  if (!isFromLaterResult) return child;
  const isSeated = child.team_id && child.current_group === seat.current_group;
  return { ...child, ...seat, ...(isSeated && { team_id: child.team_id }) };
}

export function finishedAt({
  completed_at,
  entered_at,
}: Pick<Assessment, 'completed_at' | 'entered_at'>): string {
  return completed_at ?? entered_at;
}

/** Whether what a child took over at this time came from a result that was removed since. */
export function isFromRemoved(time: string | null, assessments: readonly Assessment[]): boolean {
  return time !== null && assessments.some(one => isRemovedResult(one) && finishedAt(one) === time);
}
