/*
 * Works out in one go what a roster row says about a child. `rowFindings` takes the child's own
 * share of the sorted evidence and builds on it step by step: the records give nudges and advice,
 * and these, with a pending plan, give the next action. Only the home ticks are drawn from the
 * sessions of the whole club.
 */
import { type PatternNudge, patternNudges } from '../../assessment/engine/notes/nudges.ts';
import { latestRealByStudent } from '../../assessment/engine/placement/latest-results.ts';
import { pendingPlanOf } from '../../assessment/engine/skill/next-step-plans.ts';
import { isReadingAmbassador } from '../../base/tiers.ts';
import { homeTickCell, homeTickSummary } from '../rules/home-ticks.ts';
import { type MoveUpAdvice, moveUpAdvice } from '../rules/move-up-advice.ts';
import { type NextAction, nextAction, undismissedNudges } from '../rules/next-action.ts';
import { placementLineOf, placementText } from '../rules/roster-status.ts';
import { isSkillCheckResult, type SkillCheckChip, skillCheckChip } from '../rules/skill-check-chip.ts';
import type { Student } from '../rules/student.ts';
import type { RosterEvidence } from './roster-evidence.ts';

/** What a row says about a child from the club's other records. */
export interface RowFindings {
  home: { text: string; title: string };
  chip: SkillCheckChip;
  placement: string;
  nudges: PatternNudge[];
  advice: MoveUpAdvice;
  action: NextAction;
  isAmbassador: boolean;
}

export interface RowContext {
  today: string;
  week: number;
  dismissed: ReadonlySet<string>;
}

export function rowFindings(
  child: Student,
  evidence: RosterEvidence,
  { today, week, dismissed }: RowContext,
): RowFindings {
  const id = child.student_id;
  const { assessments, checks, plans, notes } = evidence.of(id);
  const due = patternNudges(id, notes, week, { diagnostics: checks, placements: assessments });
  // Closed suggestions drop out before anything else uses them, so they neither show in the row
  // nor steer the next action.
  const nudges = undismissedNudges(id, due, dismissed);
  const advice = moveUpAdvice(child, assessments);
  // The same `nudges` and `advice` go to the row and to `nextAction`, which keeps the two in step.
  // A child missing from `weeksHere` counts as 0 weeks.
  return {
    home: homeTickCell(homeTickSummary(evidence.sessions, id, today)),
    chip: skillCheckChip(checks, id),
    placement: placementText(placementLineOf(latestRealByStudent(assessments).get(id))),
    nudges,
    advice,
    action: nextAction({
      pending: pendingPlanOf(plans, id),
      advice,
      nudges,
      hasSkillCheck: checks.some(isSkillCheckResult),
    }),
    isAmbassador: isReadingAmbassador(evidence.weeksHere.get(id) ?? 0),
  };
}
