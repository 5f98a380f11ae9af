import { localDateOf } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { nextStamp } from '../../base/stamps.ts';
import { resultTime } from '../../rules/assessment/notes/result-day.ts';
import {
  isDecidedPlan,
  latestPlanFor,
  type NextStepPlan,
  newNextStepPlan,
  weakPartsOf,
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
import { latestCompletedSkillCheck } from '../../rules/assessment/skill/skill-check-choice.ts';
import { isSkillCheckResult } from '../../rules/assessment/skill/skill-check-result.ts';
import { settlePlans } from '../../rules/club/children/settled-plans.ts';
import { skillCheckedElsewhereOn } from '../../rules/club/move-up/closer-look.ts';
import { isRegroupedAfter } from '../../rules/club/move-up/move-up-advice.ts';
import {
  childAfterCorrections,
  putBackCheck,
  removeCheck,
} from '../../rules/club/move-up/removed-checks.ts';
import { withFinishedCheck } from '../../rules/club/move-up/word-check.ts';
import { firstNameOf } from '../../rules/model/first-name.ts';
import type { Student } from '../../rules/model/student.ts';
import { ChildGoneError } from '../../store/errors.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { PutOp } from '../../store/write-ops.ts';
import { markAssessed, resultOfCheck } from '../club/mark-assessed.ts';
import { type ResultCorrection, reopenedNotes } from './child-assessments.ts';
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
    const checked = withFinishedCheck(child, check);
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
  const others = known.checks.filter(({ id }) => id !== check.id);
  if (skillCheckedElsewhereOn(child, others)) return null;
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

/**
 * Takes a check out of the child's record, where another child was read to, or puts it back. The child goes on with
 * what its other checks say, also with their plan.
 */
export function correctSkillCheck(
  shown: SkillCheck,
  correction: ResultCorrection,
  store: Store = getStore(),
): Promise<StoredResult & { child: Student }> {
  return besideChild(store, shown, async child => {
    const { id, cohort_id, student_id } = shown;
    const checks = await store.diagnostics.query({ cohort_id, student_id });
    const plans = await plansOf(store, shown);
    const stored = checks.find(check => check.id === id) ?? shown;
    const correct = correction === 'REMOVE' ? removeCheck : putBackCheck;
    const check = correct(stored, store.nowIso());
    // Another window may have done it already.
    if (!check) return { check: stored, plans, child };

    const own = checks.map(other => (other === stored ? check : other));
    const put = childAfterCorrections(child, own);
    const notes = correction === 'REMOVE' ? await reopenedNotes(cohort_id, id, store) : [];
    const [written] = await store.write([
      { table: 'diagnostics', put: check },
      { table: 'students', put, keepStamp: true, derived: true },
      ...plansAfterCorrection(plans, own, put, await notingTime(child, null, store)),
      ...notes.map((note): PutOp => ({ table: 'liveObservations', put: note })),
    ]);
    return { check: written, plans: await plansOf(store, shown), child: put };
  });
}

/**
 * The plan before waits again, as on the other devices: with a new one the lead teacher would be asked twice. The plan of
 * the latest check that counts is made again, unless somebody has decided on it; else one for the gaps that have lost
 * theirs.
 */
function plansAfterCorrection(
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
  child: Student,
  created_at: string,
): PutOp[] {
  const left = settlePlans(plans, checks);
  const changed = left
    .filter(plan => !plans.includes(plan))
    .map((put): PutOp => ({ table: 'nextStepPlans', put, keepStamp: true, derived: true }));
  const planned = checks.filter(check => needsNextStepPlan(check) && latestPlanFor(left, check.id));
  const latest = latestCompletedSkillCheck(planned, child.student_id);
  const before = latest && latestPlanFor(left, latest.id);
  const rest = before && !isDecidedPlan(before) ? withoutLearntParts(latest!, checks) : null;
  const isWaiting = before?.decision === 'PENDING_REVIEW';
  const plan =
    rest && makeNextStepPlan(rest, child, isWaiting ? before : { id: newId(), created_at });
  const open = openParts(checks, child.student_id);
  const isNews =
    plan &&
    !(isWaiting && plan.primary_focus_skill === before.primary_focus_skill) &&
    isPlanOpen(plan, open, checks);
  const unplanned = open.filter(part => !isPlanned(part, left, checks));
  const again = isNews ? plan : planForGaps(unplanned, child, { id: newId(), created_at });
  return [...changed, ...planWrites(again, left, checks)];
}

/** Whether a plan that counts was made from the check that found the gap, or is about the same part. */
function isPlanned(
  { id, check }: OpenPart,
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
): boolean {
  return plans.some(
    plan =>
      plan.decision !== 'SUPERSEDED' &&
      (plan.source_assessment_id === check.id || weakPartsOf(plan, checks).includes(id)),
  );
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

/** A new plan takes the place of those about the same parts that still wait for a decision. */
function planWrites(
  plan: NextStepPlan | null,
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
): PutOp[] {
  const others = plans.filter(({ id }) => id !== plan?.id);
  return settlePlans(plan ? [...others, plan] : plans, checks)
    .filter(settled => !plans.includes(settled))
    .map(asPlanWrite);
}

const asPlanWrite = (put: NextStepPlan): PutOp => ({ table: 'nextStepPlans', put });
