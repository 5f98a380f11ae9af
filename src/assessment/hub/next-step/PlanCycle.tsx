/*
 * Lists the stages of PLAN_CYCLE_STAGES in their order and marks the one that planCycleStage gives
 * for the plan, which is also asked when the plan is null.
 */
import {
  type NextStepPlan,
  PLAN_CYCLE_STAGES,
  planCycleStage,
} from '../../../rules/assessment/skill/next-step-plans.ts';
import styles from './PlanCycle.module.css';

/** Where a child stands between two checks. */
export function PlanCycle({ plan }: { plan: NextStepPlan | null }) {
  const current = planCycleStage(plan);
  return (
    <ol class={styles.cycle} aria-label="Five steps">
      {PLAN_CYCLE_STAGES.map(stage => (
        <li key={stage} aria-current={stage === current ? 'step' : undefined}>
          {stage}
        </li>
      ))}
    </ol>
  );
}
