import {
  focusSkillLabel,
  type NextStepPlan,
} from '../../../rules/assessment/skill/next-step-plans.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';

interface OtherPlansProps {
  /** The one on the card. */
  plan: NextStepPlan | null;
  /** All of its child's. */
  plans: readonly NextStepPlan[];
}

/** Every list names one plan a child: the others would come as a surprise, one after the other. */
export function OtherPlans({ plan, plans }: OtherPlansProps) {
  const waiting = plans.filter(
    ({ id, decision }) => decision === 'PENDING_REVIEW' && id !== plan?.id,
  );
  return waiting.map(({ id, student_id, source_assessment_id: diag, primary_focus_skill }) => (
    <p key={id} data-testid="plan-other">
      One more plan waits for review:{' '}
      <Link href={href('/student/assess', { id: student_id, diag })}>
        {focusSkillLabel(primary_focus_skill)}
      </Link>
    </p>
  ));
}
