import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { latestCompletedSkillCheck } from '../../assessment/skill/skill-check-choice.ts';
import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import type { Student } from '../../model/student.ts';
import type { MoveUpAdvice } from './move-up-advice.ts';
import { withWatchFlag } from './promotions.ts';

export type MoveUpCheck =
  | { state: 'NEEDS_CHECK'; diagnostic_id: null; pct: null; assessed_on: null }
  | {
      state: 'PASSED' | 'MEMORISATION_ALERT';
      diagnostic_id: string;
      pct: number;
      assessed_on: string;
    };

/** Percent of made-up words read right, unmarked ones counting as wrong; null without that part. */
export function nonwordPercent(check: SkillCheck): number | null {
  const blend = check.subtests.subtest3_blend;
  if (!blend) return null;
  if (blend.nonword_pct !== undefined) return blend.nonword_pct;
  const right = blend.responses.filter(response => response === true).length;
  return right === 0 ? 0 : Math.round((100 * right) / blend.responses.length);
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
  const sinceThen = checks.filter(
    check => check.purpose === 'MOVE_UP_CHECK' && check.assessed_on >= since,
  );
  const latest = latestCompletedSkillCheck(sinceThen, studentId);
  if (!latest) return { state: 'NEEDS_CHECK', diagnostic_id: null, pct: null, assessed_on: null };
  const pct = nonwordPercent(latest) ?? 0;
  const state = pct >= MOVE_UP_PASS_PCT ? 'PASSED' : 'MEMORISATION_ALERT';
  return { state, diagnostic_id: latest.id, pct, assessed_on: latest.assessed_on };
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
    student: withWatchFlag(child, true),
    note: `Move-up check: made-up words ${check.pct}% (pass is ${MOVE_UP_PASS_PCT}%).`,
  };
}
