/*
 * Chooses the plan shown beside a skill check and sends the teacher's decision on it to storage.
 * The visit's signals supply the check, the child and the plans. A finished check looks for its
 * own latest plan, while an unfinished one falls back to a plan still pending for the child. The
 * stored plan that comes back from an approval or an override is handed to takePlan, so the visit
 * holds the decided state.
 */
import { formatDate } from '../../../base/dates.ts';
import {
  saveApprovedPlan,
  saveOverriddenPlan,
} from '../../../data/assessment/next-step-decisions.ts';
import { latestPlanFor, pendingPlanOf } from '../../../rules/assessment/skill/next-step-plans.ts';
import { isChildReading, type SkillCheck } from '../../../rules/assessment/skill/skill-check.ts';
import { session } from '../../../shell/session/session.ts';
import { useOnReturn } from '../../../shell/windows/window-return.ts';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { RecommendationReviewCard } from '../next-step/RecommendationReviewCard.tsx';
import styles from './PlanColumn.module.css';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** The next step that follows from the check; until then the one that still waits for a decision. */
export function PlanColumn({ run }: { run: SkillCheckVisit }) {
  // A plan can be decided in another window, so the plans are read again on return to this one.
  useOnReturn(run.readPlans);
  const check = run.outline.value;
  const child = run.child.value;
  const plans = run.plans.value;
  const { teacher } = session;
  // The check in hand replaces its entry in the list, so no id stands twice and the live state
  // wins.
  const checks = [check, ...run.checks.value.filter(({ id }) => id !== check.id)];
  // While the result is being stored, its plan is still to come.
  const isDone = check.status === 'COMPLETED' && !run.isFinishing.value;
  const plan = isDone ? latestPlanFor(plans, check.id) : pendingPlanOf(plans, child.student_id);
  const source = checks.find(({ id }) => id === plan?.source_assessment_id);
  const card = (
    <>
      <RecommendationReviewCard
        key={plan?.id}
        plan={plan}
        emptyNote={emptyNote(check, isDone)}
        onApprove={async () => {
          if (plan && teacher) run.takePlan(await saveApprovedPlan(plan, teacher.teacher_id));
        }}
        onOverride={async (note, changes) => {
          // Without a plan or a signed-in teacher nothing is stored.
          if (!plan || !teacher) return;
          const { teacher_id } = teacher;
          run.takePlan(await saveOverriddenPlan(plan, note, teacher_id, changes, child));
        }}
      />
      {source && source.id !== check.id && (
        <p class="muted">From the skill check on {formatDate(source.assessed_on)}.</p>
      )}
    </>
  );
  // While the child reads from this screen, the plan is folded away.
  return (
    <aside class={styles.column} aria-label="Suggested plan">
      {plan && isChildReading(check) ? (
        <Fold title="Suggested plan" note="For teachers only">
          {card}
        </Fold>
      ) : (
        card
      )}
    </aside>
  );
}

function emptyNote({ purpose }: SkillCheck, isDone: boolean): string {
  // An empty card after a finished move-up check is itself a result: 60% would have brought a
  // plan.
  if (purpose !== 'MOVE_UP_CHECK') return 'The suggested plan appears here after the skill check.';
  return isDone
    ? 'The check passed: no extra practice needed.'
    : 'If the check is under 70%, a blending plan appears here.';
}
