import { newId } from '../../base/ids.ts';
import { withSkillCheck } from '../../rules/assessment/notes/skill-checked.ts';
import {
  latestPlanFor,
  type NextStepPlan,
  newNextStepPlan,
  supersedePlans,
} from '../../rules/assessment/skill/next-step-plans.ts';
import { suggestNextStep } from '../../rules/assessment/skill/next-step-suggestion.ts';
import { skillCheckTrack } from '../../rules/assessment/skill/planned-parts.ts';
import { needsNextStepPlan, type SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import { isSkillCheckResult } from '../../rules/assessment/skill/skill-check-result.ts';
import { firstNameOf } from '../../rules/model/first-name.ts';
import type { Student } from '../../rules/model/student.ts';
import { ChildGoneError } from '../../store/errors.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { PutOp } from '../../store/write-ops.ts';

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
  return besideChild(store, check, async child => {
    const checked = withSkillCheck(child, check);
    const plan = needsNextStepPlan(check)
      ? makeNextStepPlan(check, child, { id: newId(), created_at: store.nowIso() })
      : null;
    const [stored] = await store.write([
      { table: 'diagnostics', put: check },
      ...(checked === child
        ? []
        : [{ table: 'students' as const, put: checked, keepStamp: true, derived: true }]),
      ...(plan ? planWrites(plan, await plansOf(store, check)) : []),
      ...(await noteWrites(store, noteId, check)),
    ]);
    return { check: stored, plans: await plansOf(store, check), child: checked };
  });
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
  return [plan, ...supersedePlans(plans, plan)].map(put => ({ table: 'nextStepPlans', put }));
}
