import { localDateOf } from '../../../base/dates.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { latestCompletedSkillCheck } from '../../assessment/skill/skill-check-choice.ts';
import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import type { Student } from '../../model/student.ts';
import type { MoveUpAdvice } from './move-up-advice.ts';
import { withWatchFlag } from './promotions.ts';
import { isWordCheck, nonwordPercent, wordCheckOf } from './word-check.ts';

export type MoveUpCheck =
  | { state: 'NEEDS_CHECK'; diagnostic_id: null; pct: null; assessed_on: null }
  | {
      state: 'PASSED' | 'MEMORISATION_ALERT';
      /** Null when the check itself is on another device. */
      diagnostic_id: string | null;
      pct: number;
      assessed_on: string;
    };

/**
 * The child's latest made-up word check, on whichever device. Only one taken on or after `since` says
 * something about the result that made the child ready; an empty `since` takes any.
 */
export function moveUpCheckState(
  checks: readonly SkillCheck[],
  child: Pick<Student, 'student_id' | 'word_check'>,
  since: string,
): MoveUpCheck {
  const { student_id, word_check } = child;
  const ofChild = checks.filter(check => check.student_id === student_id);
  const latest = latestCompletedSkillCheck(ofChild.filter(isWordCheck), student_id);
  const own = latest && wordCheckOf(latest);
  const isElsewhere = word_check && word_check.checked_at > (own?.checked_at ?? '');
  const newest = isElsewhere ? word_check : own;
  const assessed_on = newest && localDateOf(newest.checked_at);
  const isAnswered = latest && !isElsewhere && isAlertAnswered(latest, ofChild);
  if (!assessed_on || assessed_on < since || isAnswered) {
    return { state: 'NEEDS_CHECK', diagnostic_id: null, pct: null, assessed_on: null };
  }
  const { pct } = newest;
  const state = pct >= MOVE_UP_PASS_PCT ? 'PASSED' : 'MEMORISATION_ALERT';
  return { state, diagnostic_id: isElsewhere ? null : latest!.id, pct, assessed_on };
}

/** A later whole check may find the words read right, only not as fast: then the short one has to tell. */
function isAlertAnswered(alert: SkillCheck, ofChild: readonly SkillCheck[]): boolean {
  if (alert.purpose === 'MOVE_UP_CHECK' || !alert.computed?.memorisation_alert) return false;
  const readRight = ofChild.filter(check => (nonwordPercent(check) ?? 0) >= MOVE_UP_PASS_PCT);
  const latest = latestCompletedSkillCheck(readRight, alert.student_id);
  return latest !== null && wordCheckOf(latest).checked_at > wordCheckOf(alert).checked_at;
}

/** Whatever was placed since: only another check can take that back. */
export function hasFailedWordCheck(
  child: Pick<Student, 'student_id' | 'word_check'>,
  checks: readonly SkillCheck[],
): boolean {
  return moveUpCheckState(checks, child, '').state === 'MEMORISATION_ALERT';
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
