import { compareCodeUnits } from '../../../base/compare.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { latestRealByStudent } from '../../assessment/placement/latest-results.ts';
import { finishedAt } from '../../assessment/placement/removed-results.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import { normalizeName } from '../../model/club-config.ts';
import { LEARNER_FLAGS, type LearnerFlag } from '../../model/club-constants.ts';
import { LONGEST_BREAK_WEEKS, mondayOfWeek, weekNumberOf } from '../../model/club-weeks.ts';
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

const MIDNIGHT_UTC = 'T00:00:00.000Z';
const WEEK_MS = 7 * 24 * 60 * 60 * 1000;

/** Midnight UTC of the Monday after a club week. */
export function nextWeekStart(week: number, clubStart: string): string {
  return `${mondayOfWeek(week + 1, clubStart)}${MIDNIGHT_UTC}`;
}

/** The club week of the review that made a decision; `week` is that of the session that holds it. */
export function weekOfReview(
  { review_date }: Pick<PromotionDecision, 'review_date'>,
  week: number,
  clubStart: string,
): number {
  return review_date ? weekNumberOf(review_date, clubStart) : week;
}

/**
 * From when a child has its group. An approved move is stored alike in all time zones, but starts on Monday by the
 * clock on the wall.
 */
export function groupSince({ group_assigned_at: at }: Pick<Student, 'group_assigned_at'>): string {
  return at?.endsWith(MIDNIGHT_UTC) ? new Date(at.slice(0, -1)).toISOString() : (at ?? '');
}

/** The Monday for which an approved child still waits in its old class; null for one who waits for none. */
export function mondayToMove(
  { group_assigned_at: at }: Pick<Student, 'group_assigned_at'>,
  today: string,
): string | null {
  if (!at?.endsWith(MIDNIGHT_UTC)) return null;
  const wait = Date.parse(at) - Date.parse(today);
  // A date more than a week ahead means that a clock is wrong.
  return wait > 0 && wait <= WEEK_MS ? at.slice(0, 10) : null;
}

/** The flags in their fixed order, with one added or removed; unknown ones are dropped. */
export function withFlag(
  flags: readonly LearnerFlag[],
  flag: LearnerFlag,
  on: boolean,
): LearnerFlag[] {
  return LEARNER_FLAGS.filter(known => (known === flag ? on : flags.includes(known)));
}

/** The last decision on each child, or the last of one kind. */
export function latestPromotionDecisions(
  sessions: readonly ClassSession[],
  kind?: PromotionDecision['decision'],
): Map<string, PromotionDecision> {
  const latest = new Map<string, PromotionDecision>();
  for (const decision of sessions.flatMap(promotionDecisionsOf)) {
    if (kind && decision.decision !== kind) continue;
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

/** A refusal or a second look lapses with the child's next real assessment. */
function decisionStillStands(decision: PromotionDecision, latest: Assessment | undefined): boolean {
  return decision.decision === 'APPROVED' || isDecidedOn(latest, decision);
}

/** A children's list brings a decision without its result. It holds until the child is assessed again. */
function restsOnResultElsewhere(
  { last_assessed_at }: Student,
  { assessment_id, decided_at }: PromotionDecision,
  assessments: readonly Assessment[],
): boolean {
  if (assessment_id === null || (last_assessed_at ?? '') > decided_at) return false;
  return !assessments.some(record => record.assessment_id === assessment_id);
}

/**
 * A decision names a result of its own week, and beside it the one that was the latest. Without the first it rests on
 * all results before it.
 */
export function isDecidedOn(
  latest: Assessment | undefined,
  { assessment_id, latest_result_id, latest_result_at, decided_at }: PromotionDecision,
): boolean {
  if (!latest) return assessment_id === null;
  if (latest.assessment_id === latest_result_id) return true;
  if (finishedAt(latest) === latest_result_at) return true;
  if (assessment_id === null) return latest.assessed_on < decided_at.slice(0, 10);
  return latest.assessment_id === assessment_id;
}

/**
 * What the lead teacher last decided on a child's result, unless the child was sent once more since, or was refused and
 * has done the made-up word check since.
 */
export function decisionOnResult(
  child: Student,
  result: Assessment | undefined,
  sessions: readonly ClassSession[],
): PromotionDecision | null {
  const decision = latestPromotionDecisions(sessions).get(child.student_id);
  if (!decision || isSentAgain(child, decision) || !isDecidedOn(result, decision)) return null;
  return decision.decision === 'REJECTED' && isWordCheckedSince(child, decision) ? null : decision;
}

/**
 * A refusal clears the flag: a refused child who has it was sent again, and is decided anew. So is one who has done the
 * made-up word check that was asked for.
 */
export function isSentAgain(child: Student, decision: PromotionDecision): boolean {
  if (!child.active_flags.includes('FLAG_PROMOTION_WATCH')) return false;
  const isChecked = decision.asks_word_check && isWordCheckedSince(child, decision);
  return decision.decision === 'REJECTED' || Boolean(isChecked);
}

/** Whether the child has done the made-up word check, on whichever device, after a decision. */
export function isWordCheckedSince(
  { word_check }: Pick<Student, 'word_check'>,
  { decided_at }: Pick<PromotionDecision, 'decided_at'>,
): boolean {
  return word_check !== undefined && word_check.checked_at > decided_at;
}

/** The move-up list of the given records, usually those of one week, in learner-code order. */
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
      const isWatched = child.active_flags.includes('FLAG_PROMOTION_WATCH');
      const isInForce =
        decision &&
        !isSentAgain(child, decision) &&
        (decisionStillStands(decision, latest) ||
          restsOnResultElsewhere(child, decision, assessments));
      if (isInForce) {
        const { kind, assessment_id, to_group } = decision;
        return [{ student_id, kind, assessment_id, target: to_group ?? target, decision }];
      }
      if (!isWatched) return [];
      const assessment_id = latest?.assessment_id ?? null;
      return [{ student_id, kind: 'WATCH', assessment_id, target, decision: null }];
    });
}

export interface DecisionInput {
  /** Freshly read. */
  student: Student;
  row: PromotionRow;
  /** The child's latest result, of whichever week. */
  latest?: Assessment | undefined;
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
    ...decidedResults(student, input.latest, row.assessment_id),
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
  if (to_group === from_group) {
    return { ok: true, student: unwatched, decision: { ...decision, from_group, to_group } };
  }
  const { group_assigned_at: from_group_at, team_id: from_team_id } = student;
  return {
    ok: true,
    student: inNewGroup(student, to_group, input.now, input.week, input.cohortStart),
    decision: {
      ...decision,
      from_group,
      ...(from_group_at && { from_group_at }),
      ...(from_team_id && { from_team_id }),
      to_group,
    },
  };
}

/** What a decision made now rests on: the result of its week, and beside it the latest where that is another. */
export function decidedResults(
  { last_assessed_at: latest_result_at }: Student,
  latest: Assessment | undefined,
  assessment_id: string | null,
): Pick<PromotionDecision, 'assessment_id' | 'latest_result_id' | 'latest_result_at'> {
  const latest_result_id = latest?.assessment_id;
  const isOfOtherWeek = latest_result_id && latest_result_id !== assessment_id;
  const isElsewhere = latest_result_at && !(latest && finishedAt(latest) === latest_result_at);
  return {
    assessment_id,
    ...(isOfOtherWeek && { latest_result_id }),
    ...(isElsewhere && { latest_result_at }),
  };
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
 * The Monday after the week of the review. A decision after that Monday holds at once: until then the child was in its
 * old class, also on a club day that is typed in afterwards. Under a clock that was ahead the child would be in its old
 * class until that day.
 */
export function startOfMove(decidedAt: string, week: number, clubStart: string): string {
  const monday = nextWeekStart(week, clubStart);
  const isLater = decidedAt > groupSince({ group_assigned_at: monday });
  const isAhead = Date.parse(decidedAt) - Date.parse(monday) > LONGEST_BREAK_WEEKS * WEEK_MS;
  return isLater && !isAhead ? decidedAt : monday;
}

/**
 * Whether the child still waits for its first club day after an approved move. `week` is that of the
 * session that holds the decision, `day` the one to ask for.
 */
export function isYetToMove(
  child: Student,
  made: PromotionDecision,
  sessions: readonly ClassSession[],
  { week, clubStart, day }: { week: number; clubStart: string; day: string },
): boolean {
  const { decision, decided_at, from_group, to_group } = made;
  const start = startOfMove(decided_at, weekOfReview(made, week, clubStart), clubStart);
  return (
    decision === 'APPROVED' &&
    from_group !== to_group &&
    child.current_group === to_group &&
    child.group_assigned_at === start &&
    !sessions.some(({ session_date }) => session_date >= start.slice(0, 10) && session_date <= day)
  );
}

/** Whether the child is in the group in which the decision found it, and has not been moved since. */
export function isStillThere(
  { current_group, group_assigned_at }: Pick<Student, 'current_group' | 'group_assigned_at'>,
  { from_group, decided_at }: PromotionDecision,
): boolean {
  return current_group === from_group && (group_assigned_at ?? '') <= decided_at;
}

/** After an approval by mistake: the child is in its group as if it had never been to leave it. */
export function takeBackMove(
  child: Student,
  { from_group, from_group_at, from_team_id }: PromotionDecision,
  { decision, decided_at }: PromotionDecision,
): Student {
  const group_assigned_at = from_group_at ?? decided_at;
  const stays = { ...child, current_group: from_group!, group_assigned_at };
  // It may be in its new class by now, also where the refusal was made before and comes from another device.
  const seated = from_team_id ? { ...stays, team_id: from_team_id } : stays;
  return withWatchFlag(seated, decision === 'REASSESS');
}

/**
 * What ends when a child gets another level by hand: its wait for the lead teacher's yes, which given now would
 * be for the level after that, and a mentor's part, which only Advanced children have.
 */
export function settledInNewLevel(child: Student, before: Student): Student {
  const from = trackOfGroupCode(before.current_group);
  if (from === null || from === trackOfGroupCode(child.current_group)) return child;
  if (isBackInLevel(child, before)) return child;
  return withWatchFlag(from === 'ADV' ? stepBackFromMentor(child) : child, false);
}

/** Whether a child has been taken back to the level that it had left by mistake on the same day. */
export function isBackInLevel(child: Student, before: Student): boolean {
  return (child.earlier_groups?.length ?? 0) < (before.earlier_groups?.length ?? 0);
}

export function withWatchFlag(child: Student, on: boolean): Student {
  return { ...child, active_flags: withFlag(child.active_flags, 'FLAG_PROMOTION_WATCH', on) };
}
