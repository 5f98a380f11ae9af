import { localDateOf } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { nextStamp } from '../../base/stamps.ts';
import { resultTime } from '../../rules/assessment/notes/result-day.ts';
import { withSkillCheck } from '../../rules/assessment/notes/skill-checked.ts';
import {
  latestPlanFor,
  type NextStepPlan,
  newNextStepPlan,
  supersedePlans,
} from '../../rules/assessment/skill/next-step-plans.ts';
import { suggestNextStep } from '../../rules/assessment/skill/next-step-suggestion.ts';
import {
  checkOfOpenParts,
  isOfSingleParts,
  isPlanOpen,
  type OpenPart,
  openParts,
  withoutLearntParts,
} from '../../rules/assessment/skill/open-parts.ts';
import { skillCheckTrack } from '../../rules/assessment/skill/planned-parts.ts';
import { needsNextStepPlan, type SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import { isSkillCheckResult } from '../../rules/assessment/skill/skill-check-result.ts';
import { isRegroupedAfter } from '../../rules/club/move-up/move-up-advice.ts';
import { firstNameOf } from '../../rules/model/first-name.ts';
import type { Student } from '../../rules/model/student.ts';
import { ChildGoneError } from '../../store/errors.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { PutOp } from '../../store/write-ops.ts';
import { markAssessed, resultOfCheck } from '../club/mark-assessed.ts';
import { notingTime } from './reading-time.ts';

/** A check as stored, and all plans of its child. */
export interface StoredResult {
  check: SkillCheck;
  plans: NextStepPlan[];
}

/**
 * Stores a completed check together with the plan that follows from it and the class note that asked
 * for it, so that a phone that goes out leaves no half of them.
 */
export async function storeFinishedCheck(
  check: SkillCheck,
  noteId: string | null,
  store: Store = getStore(),
): Promise<StoredResult & { child: Student }> {
  const result = await besideChild(store, check, async child => {
    const now = await notingTime(child, null, store);
    const checked = withSkillCheck(child, check);
    const [stored] = await store.write([
      { table: 'diagnostics', put: check },
      ...(checked === child
        ? []
        : [{ table: 'students' as const, put: checked, keepStamp: true, derived: true }]),
      ...(await changedPlans(check, child, now, store)),
      ...(await noteWrites(store, noteId, check)),
    ]);
    return { check: stored, plans: await plansOf(store, check), child: checked };
  });
  await markAssessed(check.cohort_id, [resultOfCheck(result.check)], store);
  return result;
}

/** What a finished check changes among the child's plans. */
async function changedPlans(
  check: SkillCheck,
  child: Student,
  now: string,
  store: Store,
): Promise<PutOp[]> {
  const { cohort_id, student_id, assessed_on } = check;
  const plans = await plansOf(store, check);
  const stored = await store.diagnostics.query({ cohort_id, student_id });
  const others = stored.filter(({ id }) => id !== check.id);
  const updated_at = others.reduce((time, other) => nextStamp(time, other.updated_at), now);
  const checks = [...others, { ...check, updated_at }];
  // Dated like its sheet, the plan of one typed in later stays behind those of later checks.
  const created_at = assessed_on < localDateOf(now)! ? resultTime(assessed_on, now) : now;
  const plan = needsNextStepPlan(check)
    ? planAfter(check, child, { id: newId(), created_at }, { checks, plans })
    : null;
  return planWrites(plan, plans, checks);
}

/**
 * A check of single parts that finds nothing doesn't make a child "on track" in whom others have found a gap: the plan
 * for that goes on, or is made now. Null when there is nothing new to decide.
 */
function planAfter(
  check: SkillCheck,
  child: Student,
  ids: Pick<NextStepPlan, 'id' | 'created_at'>,
  known: { checks: readonly SkillCheck[]; plans: readonly NextStepPlan[] },
): NextStepPlan | null {
  const plan = makeNextStepPlan(check, child, ids);
  if (plan.primary_focus_skill !== 'on_track' || !isOfSingleParts(check)) return plan;
  const open = openParts(known.checks, child.student_id).filter(part => part.check.id !== check.id);
  if (open.length === 0) return plan;
  const hasPlan = known.plans.some(
    other => other.decision !== 'SUPERSEDED' && isPlanOpen(other, open, known.checks),
  );
  return hasPlan ? null : planForGaps(open, child, ids);
}

/** Null when all gaps are from a level that the child has left. */
function planForGaps(
  open: readonly OpenPart[],
  child: Student,
  ids: Pick<NextStepPlan, 'id' | 'created_at'>,
): NextStepPlan | null {
  const ofLevel = open.filter(({ check: { assessed_on, updated_at } }) => {
    return !isRegroupedAfter(child, resultTime(assessed_on, updated_at));
  });
  const left = checkOfOpenParts(ofLevel);
  return left && makeNextStepPlan(left, child, ids);
}

/**
 * After a note on a completed check its plan is made again, unless somebody has decided on it. Gives
 * all plans of the child.
 */
export function remakePendingPlan(
  check: SkillCheck,
  store: Store = getStore(),
): Promise<NextStepPlan[]> {
  return besideChild(store, check, async child => {
    const plans = await plansOf(store, check);
    const plan = latestPlanFor(plans, check.id);
    if (plan?.decision !== 'PENDING_REVIEW') return plans;
    const { cohort_id, student_id } = check;
    const stored = await store.diagnostics.query({ cohort_id, student_id });
    const checks = stored.map(other => (other.id === check.id ? check : other));
    const left = withoutLearntParts(check, checks);
    if (left) await store.write([asPlanWrite(makeNextStepPlan(left, child, plan))]);
    return plansOf(store, check);
  });
}

/** With the child as it is stored now; the page's copy may be minutes old. */
function besideChild<T>(
  store: Store,
  { student_id }: SkillCheck,
  work: (child: Student) => Promise<T>,
): Promise<T> {
  return store.inTurn(async () => {
    const child = await store.students.get(student_id);
    if (!child) throw new ChildGoneError();
    return work(child);
  });
}

function plansOf(store: Store, { cohort_id, student_id }: SkillCheck): Promise<NextStepPlan[]> {
  return store.nextStepPlans.query({ cohort_id, student_id });
}

async function noteWrites(
  store: Store,
  noteId: string | null,
  check: SkillCheck,
): Promise<PutOp[]> {
  // A move-up check that was still open when the note was pressed says nothing about what it asks for.
  const note =
    noteId && isSkillCheckResult(check) ? await store.liveObservations.get(noteId) : undefined;
  if (!note || note.trigger.type === 'NONE') return [];
  const trigger = { ...note.trigger, status: 'DONE', linked_assessment_id: check.id } as const;
  return [{ table: 'liveObservations', put: { ...note, trigger } }];
}

export function makeNextStepPlan(
  check: SkillCheck,
  child: Student,
  ids: Pick<NextStepPlan, 'id' | 'created_at'>,
): NextStepPlan {
  const suggestion = suggestNextStep(check, {
    first_name: firstNameOf(child),
    track: skillCheckTrack(child.current_group, child.current_level),
  });
  return newNextStepPlan(check, suggestion, ids);
}

/**
 * A new plan takes the place of earlier ones about the same parts that still wait for a decision. Nobody has to decide
 * on what the child knows by now.
 */
function planWrites(
  plan: NextStepPlan | null,
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
): PutOp[] {
  const earlier = plans.filter(({ created_at }) => plan && created_at <= plan.created_at);
  const changed = plan ? [plan, ...supersedePlans(earlier, plan, checks)] : [];
  const others = plans.filter(({ id }) => !changed.some(other => other.id === id));
  return [...changed, ...others]
    .map(known =>
      isAnswered(known, checks) ? { ...known, decision: 'SUPERSEDED' as const } : known,
    )
    .filter(known => !plans.includes(known))
    .map(asPlanWrite);
}

function isAnswered(plan: NextStepPlan, checks: readonly SkillCheck[]): boolean {
  const open = openParts(checks, plan.student_id);
  return plan.decision === 'PENDING_REVIEW' && !isPlanOpen(plan, open, checks);
}

const asPlanWrite = (put: NextStepPlan): PutOp => ({ table: 'nextStepPlans', put });
