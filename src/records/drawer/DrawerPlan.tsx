/*
 * Draws the plan part of the child drawer according to what the signed-in adult may do. Someone
 * who may run assessments gets the review card, and both of its answers pass through one function
 * that saves the decision and then hands the stored plan to the parent. Anyone else sees only a
 * notice, and only while the plan is pending review.
 */
import { RecommendationReviewCard } from '../../assessment/hub/next-step/RecommendationReviewCard.tsx';
import { saveApprovedPlan, saveOverriddenPlan } from '../../data/assessment/next-step-decisions.ts';
import type { NextStepPlan } from '../../rules/assessment/skill/next-step-plans.ts';
import type { Student } from '../../rules/model/student.ts';
import { session } from '../../shell/session/session.ts';
import { Alert } from '../../ui/status/Alert.tsx';

interface DrawerPlanProps {
  student: Student;
  plan: NextStepPlan | null;
  /** All of the child's. */
  plans: readonly NextStepPlan[];
  onSaved: (plan: NextStepPlan) => void;
}

export function DrawerPlan({ student, plan, plans, onSaved }: DrawerPlanProps) {
  // Approving and overriding share this guard: without a plan or a signed-in teacher nothing is
  // saved. onSaved runs after the save has resolved, so a rejected save leaves the parent's plan
  // as it was, and the rejection goes back to the card through the returned promise.
  async function decide(save: (plan: NextStepPlan, teacherId: string) => Promise<NextStepPlan>) {
    const { teacher } = session;
    if (plan && teacher) onSaved(await save(plan, teacher.teacher_id));
  }

  return (
    <div data-testid="drawer-plan">
      {session.can('assessment.run') ? (
        <RecommendationReviewCard
          plan={plan}
          emptyNote={
            <>
              No suggested plan {plans.length > 0 ? 'now' : 'yet'}: it appears after a skill check.
            </>
          }
          onApprove={() => decide(saveApprovedPlan)}
          onOverride={(note, changes) =>
            decide((shown, by) => saveOverriddenPlan(shown, note, by, changes, student))
          }
        />
      ) : (
        plan?.decision === 'PENDING_REVIEW' && (
          <Alert>A suggested plan is waiting for review by a teacher who runs skill checks.</Alert>
        )
      )}
    </div>
  );
}
