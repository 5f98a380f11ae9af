/*
 * Works out what a roster row says about a child, in two separate parts. `readingFindings` takes
 * one child, that child's own records and the facts of the day, and ends in the next action.
 * `presenceFindings` takes the sessions of the whole club first and returns a function to ask for
 * each child, so the counting isn't repeated for every row.
 */
import { groupedBy } from '../../base/grouped-by.ts';
import { type PatternNudge, patternNudges } from '../../rules/assessment/notes/nudges.ts';
import { pendingPlanOf } from '../../rules/assessment/skill/next-step-plans.ts';
import { isSkillCheckResult } from '../../rules/assessment/skill/skill-check-result.ts';
import type { Evidence } from '../../rules/club/children/evidence.ts';
import {
  type MoveUpSendStep,
  type NextAction,
  nextAction,
  undismissedNudges,
  VIEW_PROFILE,
} from '../../rules/club/children/next-action.ts';
import { placementLineOf, placementText } from '../../rules/club/children/roster-status.ts';
import { type SkillCheckChip, skillCheckChip } from '../../rules/club/children/skill-check-chip.ts';
import { newestResult } from '../../rules/club/move-up/move-up-advice.ts';
import { moveUpState } from '../../rules/club/move-up/move-up-state.ts';
import { standsFor } from '../../rules/club/move-up/promotions.ts';
import { homeTickCell, homeTickSummaries } from '../../rules/club/sessions/home-ticks.ts';
import type { ClassSession, PromotionDecision } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { isReadingAmbassador } from '../../rules/model/tiers.ts';

/** What a row says about how a child reads, and what to do next. */
export interface ReadingFindings {
  chip: SkillCheckChip;
  /** The day of that skill check. */
  checked_on: string | undefined;
  placement: string;
  nudges: PatternNudge[];
  /** Null for a child who isn't ready to move up. */
  step: MoveUpSendStep | null;
  action: NextAction;
}

interface RosterDay {
  week: number;
  /**
   * Keys as `nudgeKey` makes them from a student id and a nudge, so closing one for a child leaves
   * the other children's alone.
   */
  dismissed: ReadonlySet<string>;
  /** The last one on each child. */
  decisions: ReadonlyMap<string, PromotionDecision>;
}

export function readingFindings(
  child: Student,
  evidence: Evidence,
  { week, dismissed, decisions }: RosterDay,
): ReadingFindings {
  const id = child.student_id;
  // The evidence must hold this child's records only: `checks.some` further down compares no ids,
  // so another child's check would count as this one's.
  const { assessments, checks, plans, notes } = evidence;
  const known = { child, diagnostics: checks, placements: assessments };
  const due = patternNudges(id, notes, week, known);
  // Filtered before both uses, so a closed suggestion leaves the row and the choice of action
  // alike.
  const nudges = undismissedNudges(id, due, dismissed);
  const { advice, basis, step, needsCloserLook } = moveUpState(child, assessments, checks);
  const newest = newestResult(child, assessments);
  const chip = skillCheckChip(checks, id);
  // `checked_on` is found by the id that the chip carries, so the day belongs to the check shown.
  // It is undefined when no check has that id.
  const found = {
    chip,
    checked_on: checks.find(check => check.id === chip.diagnostic_id)?.assessed_on,
    placement: placementText(placementLineOf(newest), child),
    nudges,
  };
  // The session review, which would have to decide, lists active children only.
  if (!child.active) return { ...found, step: null, action: VIEW_PROFILE };
  // The dates on the child's record stand in for records that aren't in the evidence: a child is
  // unplaced only if both are missing, and either one proves a skill check. A decision that still
  // stands turns the advice into null for `nextAction`, but leaves `step` as it is.
  return {
    ...found,
    step,
    action: nextAction({
      pending: pendingPlanOf(plans, id),
      isUnplaced: !newest && !child.last_assessed_at,
      advice: standsFor(decisions.get(id), child, basis) ? null : advice,
      needsCloserLook,
      nudges,
      hasSkillCheck: checks.some(isSkillCheckResult) || child.skill_checked_at !== undefined,
    }),
  };
}

/** What a row says about how a child comes to the club. */
export interface PresenceFindings {
  home: { text: string; title: string };
  isAmbassador: boolean;
}

export function presenceFindings(
  sessions: readonly ClassSession[],
  today: string,
): (child: Student) => PresenceFindings {
  // These two lines run once for each call of `presenceFindings`, so a caller should keep the
  // function it gets, not ask for a new one per child.
  const weeksHere = countWeeksHere(sessions);
  const homeTicksOf = homeTickSummaries(sessions, today);
  return ({ student_id }) => ({
    home: homeTickCell(homeTicksOf(student_id)),
    isAmbassador: isReadingAmbassador(weeksHere.get(student_id) ?? 0),
  });
}

/** In how many weeks each child was here at all. */
function countWeeksHere(sessions: readonly ClassSession[]): Map<string, number> {
  const counts = new Map<string, number>();
  for (const ofWeek of groupedBy(sessions, session => session.week_number).values()) {
    // Records of all the week's sessions are put together first, and any status but 'P' is left
    // out.
    const here = ofWeek
      .flatMap(session => session.attendance_records)
      .filter(({ status }) => status === 'P');
    // One entry per child and week: 'P' in both sessions of week 1 and in one of week 2 makes 2.
    for (const id of new Set(here.map(record => record.student_id))) {
      counts.set(id, (counts.get(id) ?? 0) + 1);
    }
  }
  return counts;
}
