import { localDateOf } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { nextStamp } from '../../base/stamps.ts';
import { resultTime } from '../../rules/assessment/notes/result-day.ts';
import {
  latestPlanFor,
  type NextStepPlan,
  newNextStepPlan,
  supersedePlans,
} from '../../rules/assessment/skill/next-step-plans.ts';
import { suggestNextStep } from '../../rules/assessment/skill/next-step-suggestion.ts';
import { skillCheckTrack } from '../../rules/assessment/skill/planned-parts.ts';
import { needsNextStepPlan, type SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import {
  checksPassedSince,
  latestCompletedSkillCheck,
} from '../../rules/assessment/skill/skill-check-choice.ts';
import { isSkillCheckResult } from '../../rules/assessment/skill/skill-check-result.ts';
import {
  childAfterCorrections,
  plansAfterCorrections,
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
): Promise<StoredResult> {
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
    return { check: stored, plans: await plansOf(store, check) };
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
  const passed = checksPassedSince(checks);
  if (!needsNextStepPlan(check)) return plansOver(plans, passed);

  const isTypedLater = assessed_on < localDateOf(now)!;
  // Dated like its sheet, the plan stays behind those of later checks on other devices, too.
  const created_at = isTypedLater ? resultTime(assessed_on, now) : now;
  const plan = makeNextStepPlan(check, child, { id: newId(), created_at });
  const latest = latestCompletedSkillCheck(checks.filter(needsNextStepPlan), student_id);
  const isOutdated = isTypedLater && latest && latest.assessed_on > assessed_on;
  return isOutdated || passed.has(check.id)
    ? [asPlanWrite({ ...plan, decision: 'SUPERSEDED' })]
    : planWrites(plan, plans);
}

/** The plans that still wait although the child has passed the check since. */
function plansOver(plans: readonly NextStepPlan[], passed: ReadonlySet<string>): PutOp[] {
  return plans
    .filter(plan => plan.decision === 'PENDING_REVIEW' && passed.has(plan.source_assessment_id))
    .map(plan => asPlanWrite({ ...plan, decision: 'SUPERSEDED' }));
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
    await store.write(planWrites(makeNextStepPlan(check, child, plan), plans));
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

/** The plan of the latest check that counts is made again, if the one that was corrected had replaced it. */
function plansAfterCorrection(
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
  child: Student,
  created_at: string,
): PutOp[] {
  const left = plansAfterCorrections(plans, checks);
  const changed = left
    .filter(plan => !plans.includes(plan))
    .map((put): PutOp => ({ table: 'nextStepPlans', put, keepStamp: true, derived: true }));
  const latest = latestCompletedSkillCheck(checks.filter(needsNextStepPlan), child.student_id);
  const passed = checksPassedSince(checks);
  if (latest && passed.has(latest.id)) return [...changed, ...plansOver(left, passed)];
  if (!latest || latestPlanFor(left, latest.id)?.decision !== 'SUPERSEDED') return changed;
  const plan = makeNextStepPlan(latest, child, { id: newId(), created_at });
  return [...changed, ...planWrites(plan, left)];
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

/** A new plan takes the place of those that still wait for a decision. */
function planWrites(plan: NextStepPlan, plans: readonly NextStepPlan[]): PutOp[] {
  return [plan, ...supersedePlans(plans, plan)].map(asPlanWrite);
}

const asPlanWrite = (put: NextStepPlan): PutOp => ({ table: 'nextStepPlans', put });
