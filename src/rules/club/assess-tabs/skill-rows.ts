/*
 * Turns skill checks and the plans made from them into what the skill tab shows: the text and
 * button for a picked child, the newest checks, and the plans that still wait for a decision. The
 * first two take their order from newestResults; the third starts from the plans and looks up the
 * check behind each one. All three get their gaps from gapLabels, so a check names the same gaps
 * wherever it is shown.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import {
  DECISION_LABELS,
  latestPlanFor,
  type NextStepPlan,
  pendingPlanOf,
} from '../../assessment/skill/next-step-plans.ts';
import { skillCheckTrack, takesGrammar } from '../../assessment/skill/planned-parts.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { nextSkillCheckForm, openSkillCheckOn } from '../../assessment/skill/skill-check-choice.ts';
import { isSkillCheckResult } from '../../assessment/skill/skill-check-result.ts';
import { SUBTESTS } from '../../assessment/skill/skill-enums.ts';
import { skillCheckFormLabel } from '../../assessment/skill/skill-views.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { SUBTEST_LABELS, subtestPartStatus } from '../children/child-drawer.ts';
import { pendingPlanChildren } from '../children/next-action.ts';
import { teamOfStudent } from '../classes/team-members.ts';
import type { PickInfo } from './child-pick.ts';
import { daysAgo } from './tab-dates.ts';

export interface SkillRecords {
  students: readonly Student[];
  teams: readonly Team[];
  diagnostics: readonly SkillCheck[];
  plans: readonly NextStepPlan[];
}

export interface RecentSkillCheck {
  id: string;
  student: Student;
  team: Team | null;
  on: string;
  form: string;
  gaps: string[];
  /** Of the plan that was made from it. */
  status: string;
  /**
   * False for a check without a plan too, since only the decision PENDING_REVIEW sets it.
   */
  pending: boolean;
}

export interface PlanToReview {
  plan: NextStepPlan;
  student: Student;
  team: Team | null;
  /** The day of its skill check. */
  on: string;
  /** Null, and no gaps, where this device has not its skill check. */
  form: string | null;
  /**
   * Also empty when the check is here but its status is not COMPLETED, so an empty list does not
   * mean that no gaps were found.
   */
  gaps: string[];
}

/**
 * The labels come in the order of SUBTESTS, whatever order the parts were done in.
 */
function gapLabels(check: SkillCheck): string[] {
  const gaps = SUBTESTS.filter(part => subtestPartStatus(check, part).status === 'GAP');
  return gaps.map(part => SUBTEST_LABELS[part]);
}

export function skillPick(
  child: Student,
  diagnostics: readonly SkillCheck[],
  deviceId: string,
  today: string,
): PickInfo {
  const { student_id } = child;
  // An open check keeps its own form, and the button offers to go on with it. Only without one is
  // a next form chosen, and the button then says "Start".
  const open = openSkillCheckOn(diagnostics, child, deviceId);
  // The adult lays out the cards that the button names.
  const form = open?.form_id ?? nextSkillCheckForm(diagnostics, child, deviceId, today);
  const [last] = newestResults(diagnostics, id => id === student_id);
  const track = skillCheckTrack(child.current_group, child.current_level);
  const history = last ? lastCheckText(last, today) : 'No skill check yet.';
  // The text begins with a space because it is joined straight onto the sentence about the last
  // check.
  const grammar = takesGrammar(track)
    ? ''
    : ' No grammar part: that is for Intermediate and Advanced.';
  const button = `${open ? 'Go on with the' : 'Start'} skill check · ${skillCheckFormLabel(form)}`;
  return { text: history + grammar, form, button };
}

function lastCheckText(check: SkillCheck, today: string): string {
  const gaps = gapLabels(check);
  const found = gaps.length === 0 ? 'no gaps' : `gaps: ${gaps.join(', ')}`;
  const when = daysAgo(check.assessed_on, today);
  return `Last skill check ${when} · ${skillCheckFormLabel(check.form_id)} · ${found}.`;
}

/** The newest results, also of children who have left since. */
export function recentSkillChecks(records: SkillRecords & { n?: number }): RecentSkillCheck[] {
  const { diagnostics, plans, teams, n = 10 } = records;
  const children = new Map(records.students.map(child => [child.student_id, child]));
  // Cut after the filter, so checks of unknown children take none of the n places. It also makes
  // the lookup below certain to find a student.
  const newest = newestResults(diagnostics, id => children.has(id)).slice(0, n);
  return newest.map(check => {
    const student = children.get(check.student_id)!;
    // Undefined when the check has no plan, which gives the status 'No plan'.
    const decision = latestPlanFor(plans, check.id)?.decision;
    return {
      id: check.id,
      student,
      team: teamOfStudent(student, teams),
      on: check.assessed_on,
      form: skillCheckFormLabel(check.form_id),
      gaps: gapLabels(check),
      status: decision ? DECISION_LABELS[decision] : 'No plan',
      pending: decision === 'PENDING_REVIEW',
    };
  });
}

/** Each active child's newest plan that nobody has decided yet, by name. */
export function plansToReview(records: SkillRecords): PlanToReview[] {
  // Grouped once, so that each child's lookup below goes through that child's plans alone. A child
  // without plans has no entry and gets an empty list.
  const plans = groupedBy(records.plans, plan => plan.student_id);
  // Holds checks of every status, not just results, because a plan's source is looked up by id
  // whatever its state.
  const checks = new Map(records.diagnostics.map(check => [check.id, check]));
  const waiting = pendingPlanChildren(records.students, id =>
    pendingPlanOf(plans.get(id) ?? [], id),
  );
  return waiting.map(({ student, plan }) => {
    // Without the source check the day is cut from the plan's own stamp:
    // '2026-01-17T10:00:00.000Z' gives '2026-01-17'. A source that is not COMPLETED still gives
    // its day and form, but no gaps.
    const source = checks.get(plan.source_assessment_id);
    return {
      plan,
      student,
      team: teamOfStudent(student, records.teams),
      on: source?.assessed_on ?? plan.created_at.slice(0, 10),
      form: source ? skillCheckFormLabel(source.form_id) : null,
      gaps: source?.status === 'COMPLETED' ? gapLabels(source) : [],
    };
  });
}

function newestResults(
  checks: readonly SkillCheck[],
  isWanted: (studentId: string) => boolean,
): SkillCheck[] {
  // With b before a, the latest day comes first: a check of 2026-01-17 stands above one of
  // 2026-01-10, whatever their updated_at. That stamp decides only within one day, and the id
  // settles what is still equal, so the order does not hang on the order of the input.
  return checks
    .filter(check => isWanted(check.student_id) && isSkillCheckResult(check))
    .sort(
      (a, b) =>
        compareCodeUnits(b.assessed_on, a.assessed_on) ||
        compareCodeUnits(b.updated_at, a.updated_at) ||
        compareCodeUnits(b.id, a.id),
    );
}
