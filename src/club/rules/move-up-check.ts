import type { SkillCheck } from '../../assessment/engine/skill/skill-check.ts';
import { compareCodeUnits } from '../../base/compare.ts';
import type { MoveUpAdvice } from './move-up-advice.ts';
import { withFlag } from './promotions.ts';
import type { Student } from './student.ts';

/** Percent of made-up words that pass the check. */
export const MOVE_UP_PASS_PCT = 70;

export type MoveUpCheck =
  | { state: 'NEEDS_CHECK'; diagnostic_id: null; pct: null }
  | { state: 'PASSED' | 'MEMORISATION_ALERT'; diagnostic_id: string; pct: number };

/** Percent of made-up words read right, unmarked ones counting as wrong; null without that part. */
export function nonwordPercent(check: SkillCheck): number | null {
  const blend = check.subtests.subtest3_blend;
  if (!blend) return null;
  if (blend.nonword_pct !== undefined) return blend.nonword_pct;
  const right = blend.responses.filter(response => response === true).length;
  return right === 0 ? 0 : Math.round((100 * right) / blend.responses.length);
}

/** Newest first. */
export function compareSkillChecks(a: SkillCheck, b: SkillCheck): number {
  return (
    compareCodeUnits(b.assessed_on, a.assessed_on) ||
    compareCodeUnits(b.updated_at, a.updated_at) ||
    compareCodeUnits(b.id, a.id)
  );
}

/**
 * The child's latest made-up word check. Only one taken on or after `since` says something about
 * the result that made the child ready; an empty `since` takes any.
 */
export function moveUpCheckState(
  checks: readonly SkillCheck[],
  studentId: string,
  since: string,
): MoveUpCheck {
  const latest = checks
    .filter(
      check =>
        check.student_id === studentId &&
        check.purpose === 'MOVE_UP_CHECK' &&
        check.status === 'COMPLETED' &&
        check.assessed_on >= since,
    )
    .sort(compareSkillChecks)[0];
  if (!latest) return { state: 'NEEDS_CHECK', diagnostic_id: null, pct: null };
  const pct = nonwordPercent(latest) ?? 0;
  const state = pct >= MOVE_UP_PASS_PCT ? 'PASSED' : 'MEMORISATION_ALERT';
  return { state, diagnostic_id: latest.id, pct };
}

export type MoveUpReviewResult =
  | { ok: true; student: Student; note: string }
  | { ok: false; error: 'NOT_READY' | 'CHECK_NEEDED' | 'CHECK_FAILED' };

/** Puts a child on the lead teacher's list; the caller stores the child. */
export function sendForMoveUpReview(
  child: Student,
  advice: MoveUpAdvice,
  check: MoveUpCheck,
): MoveUpReviewResult {
  if (advice.state !== 'READY_TO_MOVE_UP' || advice.student_id !== child.student_id) {
    return { ok: false, error: 'NOT_READY' };
  }
  if (check.state === 'NEEDS_CHECK') return { ok: false, error: 'CHECK_NEEDED' };
  if (check.state === 'MEMORISATION_ALERT') return { ok: false, error: 'CHECK_FAILED' };
  return {
    ok: true,
    student: { ...child, active_flags: withFlag(child.active_flags, 'FLAG_PROMOTION_WATCH', true) },
    note: `Move-up check: made-up words ${check.pct}% (pass is ${MOVE_UP_PASS_PCT}%).`,
  };
}
