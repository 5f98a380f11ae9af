import type { PatternNudge } from '../../assessment/notes/nudges.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { byChildName } from '../../model/child-names.ts';
import type { Student } from '../../model/student.ts';
import { type MoveUpAdvice, moveUpAdviceLabel } from '../move-up/move-up-advice.ts';
import type { MoveUpCheck } from '../move-up/move-up-check.ts';

export type NextAction =
  | { kind: 'REVIEW_PLAN'; label: string; diagnostic_id: string }
  | { kind: 'MOVE_UP' | 'PLACEMENT' | 'SKILL_CHECK' | 'PROFILE'; label: string };

export const VIEW_PROFILE: NextAction = { kind: 'PROFILE', label: 'View profile' };

/** The one thing the roster suggests to do next for a child. */
export function nextAction(child: {
  /** The child's plan that waits for review. */
  pending: NextStepPlan | null | undefined;
  /** Nobody knows yet how the child reads. */
  isUnplaced?: boolean;
  /** Null once the lead teacher has answered it. */
  advice: MoveUpAdvice | null;
  /** The advice asks for a skill check that nobody has done yet. */
  needsCloserLook: boolean;
  /** Without the dismissed ones. */
  nudges: readonly PatternNudge[];
  hasSkillCheck: boolean;
}): NextAction {
  const { pending, advice, needsCloserLook, nudges, hasSkillCheck } = child;
  if (pending) {
    const diagnostic_id = pending.source_assessment_id;
    return { kind: 'REVIEW_PLAN', label: 'Review plan', diagnostic_id };
  }
  if (child.isUnplaced) return { kind: 'PLACEMENT', label: 'Placement →' };
  if (advice?.state === 'READY_TO_MOVE_UP') {
    return { kind: 'MOVE_UP', label: moveUpAdviceLabel(advice) ?? '' };
  }
  const needsCheck =
    needsCloserLook || nudges.some(({ kind }) => kind === 'TYPE2') || !hasSkillCheck;
  if (needsCheck) return { kind: 'SKILL_CHECK', label: 'Skill check →' };
  return VIEW_PROFILE;
}

/** The active children with a plan to review, by name. */
export function pendingPlanChildren(
  children: readonly Student[],
  pendingPlanOf: (studentId: string) => NextStepPlan | null | undefined,
): { student: Student; plan: NextStepPlan }[] {
  return children
    .flatMap(student => {
      const plan = student.active && pendingPlanOf(student.student_id);
      return plan ? [{ student, plan }] : [];
    })
    .sort((a, b) => byChildName(a.student, b.student));
}

/** Names the latest note, so that a newer one brings a dismissed nudge back. */
export function nudgeKey(studentId: string, nudge: PatternNudge): string {
  return `${studentId}:${nudge.kind}:${nudge.observation_ids.at(-1) ?? ''}`;
}

export function undismissedNudges(
  studentId: string,
  nudges: readonly PatternNudge[],
  dismissedKeys: ReadonlySet<string>,
): PatternNudge[] {
  return nudges.filter(nudge => !dismissedKeys.has(nudgeKey(studentId, nudge)));
}

export type MoveUpSendStep = 'RUN_CHECK' | 'ALERT' | 'SEND' | 'SENT';

/** How far a ready child is on its way to the lead teacher; null for one who isn't ready. */
export function moveUpSendState(
  advice: MoveUpAdvice,
  check: MoveUpCheck,
  child: Pick<Student, 'active_flags'>,
): MoveUpSendStep | null {
  if (advice.state !== 'READY_TO_MOVE_UP') return null;
  if (check.state === 'NEEDS_CHECK') return 'RUN_CHECK';
  if (check.state === 'MEMORISATION_ALERT') return 'ALERT';
  return child.active_flags.includes('FLAG_PROMOTION_WATCH') ? 'SENT' : 'SEND';
}
