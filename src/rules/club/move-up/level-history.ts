import { compareCodeUnits } from '../../../base/compare.ts';
import { localDateOf } from '../../../base/dates.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { lastOfEachDay } from '../../assessment/placement/latest-results.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import { bandOfLevel, type GroupCode } from '../../model/levels.ts';
import type { EarlierGroup, Student } from '../../model/student.ts';
import { lessonTrackOf } from '../../model/tiers.ts';
import { TRACKS, type Track, trackOfGroupCode } from '../../model/tracks.ts';
import { type RealResult, realPlacements } from './move-up-advice.ts';
import { groupSince, isStillThere, promotionDecisionsOf, startOfMove } from './promotions.ts';

/** What tells the levels that a child has had. */
interface LevelHistory {
  readonly student: Student;
  readonly sessions: readonly ClassSession[];
  readonly assessments: readonly Assessment[];
}

/** The result with which the child began. */
export function intakeOf({
  student,
  assessments,
}: Omit<LevelHistory, 'sessions'>): RealResult | undefined {
  return lastOfEachDay(realPlacements(student.student_id, assessments)).at(-1);
}

/**
 * The oldest first, each with the day from which the child is in its new group. Without one that another device
 * has refused, not having heard of it: the child stayed, and its next move begins where this one did. One is called off
 * where an adult has given the child a lower level before it began.
 */
export function approvedMoves({ student, sessions }: Omit<LevelHistory, 'assessments'>) {
  const moves = sessions
    .flatMap(session =>
      promotionDecisionsOf(session)
        .filter(move => move.student_id === student.student_id && move.decision === 'APPROVED')
        .map(move => {
          const reviewed = move.review_date ?? session.session_date;
          // Counted from the day of the review, its week is the first.
          const group_assigned_at = startOfMove(move.decided_at, 1, reviewed);
          const starts = localDateOf(groupSince({ group_assigned_at }))!;
          return { ...move, group_assigned_at, starts };
        }),
    )
    .sort((a, b) => compareCodeUnits(a.decided_at, b.decided_at));
  return moves.flatMap((move, i) => {
    const next = moves[i + 1];
    const after = next
      ? { current_group: next.from_group ?? null, group_assigned_at: next.from_group_at ?? null }
      : student;
    if (isStillThere(after, move)) return [];
    const { group_assigned_at: start, decided_at, to_group } = move;
    // An adult may have changed the level once more after that.
    const earlier = student.earlier_groups?.find(
      ({ since, until }) => decided_at < since && since < start && start <= until,
    );
    const { group, since } = earlier ?? {
      group: after.current_group,
      since: after.group_assigned_at,
    };
    const isSetBefore = since !== null && since < start;
    return { ...move, is_called_off: isSetBefore && rankOf(group) < rankOf(to_group) };
  });
}

const rankOf = (group: GroupCode | null | undefined) =>
  TRACKS.findIndex(track => track === trackOfGroupCode(group ?? null));

/**
 * Whether a review's decision moved the child up. An approval doesn't where another device has refused the move, not
 * having heard of it, or an adult has given the child a lower level before the move began.
 */
export function hasMovedUpBy(
  { decided_at }: PromotionDecision,
  student: Student,
  sessions: readonly ClassSession[],
): boolean {
  return approvedMoves({ student, sessions }).some(
    move => move.decided_at === decided_at && !move.is_called_off,
  );
}

/**
 * Gives the group and class that the child had at a time, if an adult has given it another one since, or has taken out
 * the result that it came from. What was put right on the same day was never the child's, as with a slip of an adult.
 */
export function earlierGroupsOf({
  student: { student_id, earlier_groups = [] },
  assessments,
}: Omit<LevelHistory, 'sessions'>): (at: string) => EarlierGroup | undefined {
  const lost = assessments.flatMap(result => {
    const { current_group: group, group_assigned_at: since, team_id } = result.seat_before ?? {};
    const { corrected_at: until } = result;
    const isOwn = result.student_id === student_id;
    if (!isOwn || !group || !since || !team_id || !until) return [];
    return localDateOf(since) === localDateOf(until) ? [] : [{ group, team_id, since, until }];
  });
  // The group after a lost one counts from an earlier day, too: the child had the one that ended first.
  const groups = [...earlier_groups, ...lost].sort((a, b) => compareCodeUnits(a.until, b.until));
  return at =>
    groups.find(({ since, until }) => groupSince({ group_assigned_at: since }) <= at && at < until);
}

/** Gives the level whose lessons the child took at a time, as far as its results and the reviews tell. */
export function lessonTracksOf(history: LevelHistory): (at: string) => Track | null {
  const since = groupSince(history.student);
  const now = lessonTrackOf(history.student);
  const groupAt = earlierGroupsOf(history);
  let steps: readonly LevelStep[] | undefined;
  return at => {
    // First: after a result was taken out, the group counts from the day of the next, before the child had it.
    const former = groupAt(at);
    if (former) return trackOfGroupCode(former.group);
    if (!since || at >= since) return now;
    steps ??= earlierSteps(history);
    const day = localDateOf(at) ?? '';
    return (steps.findLast(step => step.since <= day) ?? steps[0])?.track ?? now;
  };
}

/** The day on which the child got its first level, as far as its results and the reviews tell. */
export function firstLevelOn(history: LevelHistory): string | undefined {
  return earlierSteps(history)
    .map(({ since }) => since)
    .sort()[0];
}

interface LevelStep {
  readonly track: Track;
  readonly since: string;
}

function earlierSteps(history: LevelHistory): LevelStep[] {
  const steps: LevelStep[] = [];
  const add = (track: Track | null, since: string | undefined) => {
    if (track && since) steps.push({ track, since: since.slice(0, 10) });
  };
  const intake = intakeOf(history);
  if (intake) add(bandOfLevel(intake.computed_result.assigned_level), intake.assessed_on);
  for (const { from_group, from_group_at, to_group, starts } of approvedMoves(history)) {
    add(trackOfGroupCode(from_group ?? null), from_group_at);
    add(trackOfGroupCode(to_group ?? null), starts);
  }
  return steps;
}
