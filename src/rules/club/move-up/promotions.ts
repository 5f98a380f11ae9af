import { compareCodeUnits } from '../../../base/compare.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { latestRealByStudent } from '../../assessment/placement/latest-results.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import { normalizeName } from '../../model/club-config.ts';
import { LEARNER_FLAGS, type LearnerFlag } from '../../model/club-constants.ts';
import { mondayOfWeek } from '../../model/club-weeks.ts';
import type { GroupCode } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { stepBackFromMentor } from '../../model/tiers.ts';
import { trackOfGroupCode } from '../../model/tracks.ts';
import { SPLIT_BASE_4_TRACKS } from '../sessions/seat-layouts.ts';

/** One row of a week's move-up list; open while it has no decision. */
export interface PromotionRow {
  student_id: string;
  kind: PromotionDecision['kind'];
  assessment_id: string | null;
  target: GroupCode | null;
  decision: PromotionDecision | null;
}

export const DECISION_TEXTS: Readonly<Record<PromotionDecision['decision'], string>> = {
  APPROVED: 'Moved up',
  REJECTED: 'Stay for now',
  REASSESS: 'Check again',
};

const MOVE_UP_TARGETS: ReadonlyMap<string | null, { tracks: GroupCode; others: GroupCode }> =
  new Map([
    ['UGO_A', { tracks: 'UGO_A2', others: 'ODUM_B' }],
    ['UGO_A1', { tracks: 'UGO_A2', others: 'MIXED_BC' }],
    ['UGO_A2', { tracks: 'ODUM_B', others: 'MIXED_BC' }],
    ['MIXED_BC', { tracks: 'MIXED_BC', others: 'MIXED_BC' }],
    ['ODUM_B', { tracks: 'ENYI_C', others: 'ENYI_C' }],
    ['ENYI_C', { tracks: 'ENYI_C', others: 'ENYI_C' }],
  ]);

/** The group above, which is the same one at the top; null for a child without a group. */
export function moveUpTargetGroup(group: GroupCode | null, layout: string): GroupCode | null {
  const target = MOVE_UP_TARGETS.get(group);
  if (!target) return null;
  return layout === SPLIT_BASE_4_TRACKS ? target.tracks : target.others;
}

/** Midnight UTC of the Monday after a club week. */
export function nextWeekStart(week: number, clubStart: string): string {
  return `${mondayOfWeek(week + 1, clubStart)}T00:00:00.000Z`;
}

/** The flags in their fixed order, with one added or removed; unknown ones are dropped. */
export function withFlag(
  flags: readonly LearnerFlag[],
  flag: LearnerFlag,
  on: boolean,
): LearnerFlag[] {
  return LEARNER_FLAGS.filter(known => (known === flag ? on : flags.includes(known)));
}

/** The last decision on each child. */
export function latestPromotionDecisions(
  sessions: readonly ClassSession[],
): Map<string, PromotionDecision> {
  const latest = new Map<string, PromotionDecision>();
  for (const decision of sessions.flatMap(promotionDecisionsOf)) {
    const held = latest.get(decision.student_id);
    if (!held || isLater(decision, held)) latest.set(decision.student_id, decision);
  }
  return latest;
}

export function promotionDecisionsOf(session: ClassSession): PromotionDecision[] {
  return session.huddle_summary?.promotion_decisions ?? [];
}

/** What a session's review keeps of its decisions. */
export function reviewOfDecisions(decisions: readonly PromotionDecision[]) {
  const approved = decisions.filter(({ decision }) => decision === 'APPROVED');
  return {
    promotion_decisions: [...decisions],
    promoted_student_ids: approved.map(({ student_id }) => student_id),
  };
}

/** At equal times the more careful decision wins, so that every device takes the same one. */
function isLater(decision: PromotionDecision, held: PromotionDecision): boolean {
  const order =
    compareCodeUnits(decision.decided_at, held.decided_at) ||
    compareCodeUnits(decision.decision, held.decision);
  return order > 0;
}

/**
 * Whether a decision answers the child's latest result. It stands until the next one, unless a refused child has the
 * flag, which a refusal clears: that child was sent again, and is decided on anew.
 */
export function standsFor(
  decision: PromotionDecision | undefined,
  child: Pick<Student, 'active_flags' | 'last_assessed_at'>,
  latest: Pick<Assessment, 'assessment_id'> | undefined,
): decision is PromotionDecision {
  if (!decision) return false;
  const isWatched = child.active_flags.includes('FLAG_PROMOTION_WATCH');
  if (decision.decision === 'REJECTED' && isWatched) return false;
  // Older versions named the result of the review's week first.
  const answered = decision.latest_result_id ?? decision.assessment_id;
  if (answered && latest) return answered === latest.assessment_id;
  // Decisions and children travel without the results: then the time tells.
  return (child.last_assessed_at ?? '') <= decision.decided_at;
}

/**
 * The move-up list of a review, in learner-code order: from the sessions of its week, and all results, as a decision
 * answers the latest of any week.
 */
export function promotionRows(
  children: readonly Student[],
  assessments: readonly Assessment[],
  sessions: readonly ClassSession[],
  layout: string,
): PromotionRow[] {
  const results = latestRealByStudent(assessments);
  const decisions = latestPromotionDecisions(sessions);
  return children
    .filter(child => child.active)
    .sort((a, b) => compareCodeUnits(a.learner_code, b.learner_code))
    .flatMap((child): PromotionRow[] => {
      const latest = results.get(child.student_id);
      const decision = decisions.get(child.student_id);
      const target = moveUpTargetGroup(child.current_group, layout);
      const { student_id } = child;
      if (standsFor(decision, child, latest)) return [decidedRow(decision, target)];
      if (!child.active_flags.includes('FLAG_PROMOTION_WATCH')) return [];
      const assessment_id = latest?.assessment_id ?? null;
      return [{ student_id, kind: 'WATCH', assessment_id, target, decision: null }];
    });
}

export function decidedRow(
  decision: PromotionDecision,
  target: GroupCode | null = null,
): PromotionRow {
  const { student_id, kind, assessment_id, to_group } = decision;
  return { student_id, kind, assessment_id, target: to_group ?? target, decision };
}

export interface DecisionInput {
  /** Freshly read. */
  student: Student;
  row: PromotionRow;
  decision: PromotionDecision['decision'];
  reason: string;
  /** The club week of the session that records the decision. */
  week: number;
  cohortStart: string;
  now: string;
  layout: string;
}

export type DecisionResult =
  | { ok: true; student: Student; decision: PromotionDecision }
  | { ok: false; error: 'NO_TEAM' | 'NO_REASON' };

/** The child and the decision to store together; an approved child's new group starts on Monday at the earliest. */
export function decidePromotion(input: DecisionInput): DecisionResult {
  const { student, row } = input;
  const reason = normalizeName(input.reason);
  const decision: PromotionDecision = {
    student_id: student.student_id,
    decision: input.decision,
    kind: row.kind,
    assessment_id: row.assessment_id,
    decided_at: input.now,
    ...(reason && { reason }),
  };
  if (input.decision === 'REASSESS') {
    return { ok: true, student: withWatchFlag(student, true), decision };
  }
  const unwatched = withWatchFlag(student, false);
  if (input.decision === 'REJECTED') return { ok: true, student: unwatched, decision };

  const from_group = student.current_group;
  const to_group = moveUpTargetGroup(from_group, input.layout);
  if (!from_group || !to_group) return { ok: false, error: 'NO_TEAM' };
  if (row.kind === 'WATCH' && !reason) return { ok: false, error: 'NO_REASON' };
  const moved =
    to_group === from_group
      ? unwatched
      : inNewGroup(student, to_group, input.now, input.week, input.cohortStart);
  return { ok: true, student: moved, decision: { ...decision, from_group, to_group } };
}

/** An approved child; `week` is that of the session review. */
export function inNewGroup(
  child: Student,
  current_group: GroupCode,
  decidedAt: string,
  week: number,
  clubStart: string,
): Student {
  const group_assigned_at = startOfMove(decidedAt, week, clubStart);
  return { ...withWatchFlag(child, false), current_group, group_assigned_at };
}

/**
 * The Monday after the week of the review, or the decision where that came later: the result that it answers must not
 * speak for another move.
 */
function startOfMove(decidedAt: string, week: number, clubStart: string): string {
  const monday = nextWeekStart(week, clubStart);
  return decidedAt > monday ? decidedAt : monday;
}

/** Whether the child is in the group in which the decision found it, and has not been moved since. */
export function isStillThere(
  { current_group, group_assigned_at }: Pick<Student, 'current_group' | 'group_assigned_at'>,
  { from_group, decided_at }: PromotionDecision,
): boolean {
  return current_group === from_group && (group_assigned_at ?? '') <= decided_at;
}

/**
 * What ends when a child gets another level by hand: its wait for the lead teacher's yes, which given now would
 * be for the level after that, and a mentor's part, which only Advanced children have.
 */
export function settledInNewLevel(child: Student, before: Student): Student {
  const from = trackOfGroupCode(before.current_group);
  if (from === null || from === trackOfGroupCode(child.current_group)) return child;
  return withWatchFlag(from === 'ADV' ? stepBackFromMentor(child) : child, false);
}

export function withWatchFlag(child: Student, on: boolean): Student {
  return { ...child, active_flags: withFlag(child.active_flags, 'FLAG_PROMOTION_WATCH', on) };
}
