/*
 * Shows what another number of adults would change in the plan, and lets the adult apply it or
 * leave it. Every button ends in clearing planner.staffAdvice, the signal that PlanNotices.tsx
 * draws this notice from.
 */
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import {
  applyStaffModeChange,
  type StaffModeChange,
} from '../../../rules/course/plan/staff-mode-change.ts';
import { staffAdviceText } from '../../../rules/planning/builder/staff-advice.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import type { Planner } from '../planner.ts';
import { LineList, PageNotice } from './PageNotice.tsx';

interface StaffAdviceProps {
  planner: Planner;
  plan: LessonPlan;
  advice: StaffModeChange;
}

/** What a day with another number of adults changes in the plan. */
export function StaffAdvice({ planner, plan, advice }: StaffAdviceProps) {
  const { heading, items } = staffAdviceText(plan, advice);
  const close = () => {
    planner.staffAdvice.value = null;
  };
  // commitPlan settles and stores the new plan; a refusal is told through planner.error.
  const apply = () => {
    planner.commitPlan(applyStaffModeChange(plan, advice));
    close();
  };
  // With one block to hide and none to show the sum is 1, and there is a choice to make. With 0
  // there is nothing to apply, so a single OK closes the notice.
  const actions =
    advice.hide.length + advice.show.length > 0 ? (
      <>
        <Button data-testid="staff-not-now" onClick={close}>
          Not now
        </Button>
        <Button variant="primary" data-testid="staff-apply" onClick={apply}>
          Apply
        </Button>
      </>
    ) : (
      <Button variant="primary" data-testid="staff-ok" onClick={close}>
        OK
      </Button>
    );
  return (
    <PageNotice title={heading} actions={actions} testid="staff-advice">
      <LineList lines={items} />
    </PageNotice>
  );
}
