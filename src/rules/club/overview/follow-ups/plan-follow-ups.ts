/*
 * Lists skill check plans that wait for approval, and for each child the newest plan that was
 * decided. A plan holds no session itself, so its session and week come from the check it was made
 * from. A waiting plan is listed even if that check is not found, but a decided one needs it to be
 * placed in the cycle.
 */
import { compareCodeUnits } from '../../../../base/compare.ts';
import {
  isDecidedPlan,
  type NextStepPlan,
  pendingPlanOf,
} from '../../../assessment/skill/next-step-plans.ts';
import type { Student } from '../../../model/student.ts';
import { pendingPlanChildren } from '../../children/next-action.ts';
import type { FollowUp, FollowUps } from './follow-up.ts';
import { type FollowUpSetting, openProfile } from './follow-up-setting.ts';

/** The next-step plans of skill checks: those that wait, and each child's latest decided one. */
export function planFollowUps(setting: FollowUpSetting): FollowUps {
  const { roster, plans, diagnostics, isInCycle, aboutChild, fromText } = setting;
  const checkOf = (plan: NextStepPlan) =>
    diagnostics.find(check => check.id === plan.source_assessment_id);
  // Without a check the session is null and the source is plain 'Skill check'.
  const aboutPlan = (child: Student, plan: NextStepPlan) => {
    const session_id = checkOf(plan)?.session_id ?? null;
    const from = fromText('Skill check', session_id);
    return { ...aboutChild('PLAN_REVIEW', child, plan.id), from, session_id };
  };

  // Sorted back into roster order, whatever order the children come in. The lookup is by object,
  // so they must be the roster's own.
  const open = pendingPlanChildren(roster, id => pendingPlanOf(plans, id))
    .sort((a, b) => roster.indexOf(a.student) - roster.indexOf(b.student))
    .map(
      ({ student, plan }): FollowUp => ({
        ...aboutPlan(student, plan),
        detail: `Skill check plan waiting · ${plan.primary_focus_skill.replaceAll('_', ' ')}`,
        action: {
          label: 'Approve',
          path: '/student/assess',
          query: { id: student.student_id, diag: plan.source_assessment_id },
        },
      }),
    );

  // The filter makes a new array, so sorting it newest first leaves the shared plans alone.
  const decided = plans
    .filter(isDecidedPlan)
    .sort((a, b) => compareCodeUnits(b.created_at, a.created_at));
  const done = roster.flatMap((child): FollowUp[] => {
    // The first match is the child's newest. If its check is outside the cycle, no older plan
    // takes its place.
    const plan = decided.find(({ student_id }) => student_id === child.student_id);
    const check = plan && checkOf(plan);
    if (!plan || !check || !isInCycle(check.week_number)) return [];
    // Any decided plan other than an approved one, such as 'OVERRIDDEN', reads as changed.
    const detail = plan.decision === 'APPROVED' ? 'Plan approved' : 'Plan changed';
    return [{ ...aboutPlan(child, plan), detail, action: openProfile(child) }];
  });
  return { open, done };
}
