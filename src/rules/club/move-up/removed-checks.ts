import { nextStamp } from '../../../base/stamps.ts';
import { resultTime } from '../../assessment/notes/result-day.ts';
import {
  latestPlanFor,
  type NextStepPlan,
  type PlanDecision,
} from '../../assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { Student } from '../../model/student.ts';
import { withFinishedCheck } from './word-check.ts';

/**
 * A finished skill check that turned out to be another child's. It counts like one that was stopped, also for
 * older versions, and keeps its result: it can be looked at and put back.
 */
export function isRemovedCheck({
  status,
  computed,
}: Pick<SkillCheck, 'status' | 'computed'>): boolean {
  return status === 'ABANDONED' && computed !== null;
}

/** Null for a check that gave no result. */
export function removeCheck(check: SkillCheck, now: string): SkillCheck | null {
  return check.status === 'COMPLETED' && check.computed ? corrected(check, 'ABANDONED', now) : null;
}

export function putBackCheck(check: SkillCheck, now: string): SkillCheck | null {
  return isRemovedCheck(check) ? corrected(check, 'COMPLETED', now) : null;
}

/** Never before the stamp that storing gives the check: `removalOf` must say the same before and after. */
function corrected(check: SkillCheck, status: SkillCheck['status'], now: string): SkillCheck {
  const stamp = nextStamp(now, check.updated_at);
  return { ...check, status, corrected_at: nextStamp(stamp, check.corrected_at) };
}

/** The child as its checks leave it, where one was taken out or put back. */
export function childAfterCorrections(child: Student, own: readonly SkillCheck[]): Student {
  if (!own.some(check => check.corrected_at) && !child.removed_checks) return child;
  const removals = own.filter(isRemovedCheck).map(removalOf);
  return own.reduce(withFinishedCheck, withRemovals(child, removals));
}

/**
 * One for each time that a check was taken out. No copy of the child can have a time from that check which sorts
 * after it.
 */
function removalOf({ id, assessed_on, updated_at, corrected_at = '' }: SkillCheck): string {
  const times = [resultTime(assessed_on, updated_at), updated_at, corrected_at];
  return `${times.sort().at(-1)} ${id} ${corrected_at}`;
}

/**
 * The child without what it may have from checks that it hadn't heard were taken out; the very same one when it knew
 * of all. What else it loses comes back from the checks themselves, or with the copy of a device that has them.
 */
export function withRemovals(child: Student, removals: readonly string[]): Student {
  const known = child.removed_checks ?? [];
  const news = removals.filter(removal => !known.includes(removal)).sort();
  const last = news.at(-1);
  if (!last) return child;
  const { skill_checked_at, skill_checked_form, word_check, ...rest } = child;
  const isChecked = skill_checked_at && skill_checked_at > last;
  return {
    ...rest,
    ...(isChecked && { skill_checked_at }),
    ...(isChecked && skill_checked_form && { skill_checked_form }),
    ...(word_check && word_check.checked_at > last && { word_check }),
    removed_checks: [...new Set([...known, ...news])].sort(),
  };
}

/**
 * The plans without those that follow from another child's reading. A check that counts again gets its plan anew,
 * as other devices keep a replaced one replaced: of the same check only the last then says anything.
 */
export function withoutRemovedPlans(
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
): NextStepPlan[] {
  const removed = new Set(checks.filter(isRemovedCheck).map(({ id }) => id));
  return plans.filter(plan => {
    const { source_assessment_id: check, decision } = plan;
    if (removed.has(check)) return false;
    return decision !== 'SUPERSEDED' || latestPlanFor(plans, check) === plan;
  });
}

/** The same plans: those counting no more, whatever was decided on them, until their check is put back. */
export function plansAfterCorrections(
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
): readonly NextStepPlan[] {
  const changed = new Map(
    checks.filter(check => check.corrected_at).map(check => [check.id, check]),
  );
  if (changed.size === 0) return plans;
  return plans.map(plan => {
    const check = changed.get(plan.source_assessment_id);
    const decision = check && (isRemovedCheck(check) ? 'SUPERSEDED' : decisionOn(plan));
    return decision && decision !== plan.decision ? { ...plan, decision } : plan;
  });
}

function decisionOn({ decision, decided_at, override_note }: NextStepPlan): PlanDecision {
  if (decision !== 'SUPERSEDED' || !decided_at) return decision;
  return override_note ? 'OVERRIDDEN' : 'APPROVED';
}
