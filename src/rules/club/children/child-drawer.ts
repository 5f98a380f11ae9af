/*
 * Builds everything the child drawer shows from one child's record, placements, skill checks,
 * plans and sounds. Each line has its own helper that returns null when there is nothing to show,
 * and none of them changes its input. The tier is read from the child as grouped today, while the
 * other lines use the child as passed in. The status and detail of a skill part are also exported
 * for use outside the drawer.
 */
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { currentPlanOf, type NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { type PartStatus, subtestStatus } from '../../assessment/skill/part-results.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { latestCompletedSkillCheck } from '../../assessment/skill/skill-check-choice.ts';
import { isSkillCheckResult } from '../../assessment/skill/skill-check-result.ts';
import { SUBTESTS, type Subtest } from '../../assessment/skill/skill-enums.ts';
import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import { partStatusText } from '../../assessment/skill/skill-views.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import { entryCohortOf } from '../../model/enrollment.ts';
import { LEVEL_LABELS, type Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { type ClubTier, tierOf } from '../../model/tiers.ts';
import { TRACK_NAMES } from '../../model/tracks.ts';
import { withGroupsOfToday } from '../classes/team-members.ts';
import type { MoveUpAdvice } from '../move-up/move-up-advice.ts';
import { moveUpStateLabel } from '../move-up/move-up-advice-card.ts';
import { moveUpCheckState } from '../move-up/move-up-check.ts';
import { moveUpState } from '../move-up/move-up-state.ts';
import { DECISION_TEXTS, standsFor } from '../move-up/promotions.ts';
import { wordsPerMinute } from './skill-check-chip.ts';

export const SUBTEST_LABELS: Readonly<Record<Subtest, string>> = {
  subtest1_letters: 'Letters',
  subtest2_sounds: 'Sounds',
  subtest3_blend: 'Blend',
  subtest4_read: 'Reading',
  subtest5_understand: 'Understand',
  subtest6_grammar: 'Grammar',
};

export interface SkillPart {
  id: Subtest;
  label: string;
  /**
   * Null when the part wasn't done; statusText then says so in words.
   */
  status: PartStatus | null;
  statusText: string;
  detail: string | null;
}

export interface ChildDrawerModel {
  tier: ClubTier | null;
  entry: string | null;
  placement: { week: string; level: string; advice: string; ready: boolean } | null;
  /** In place of `placement`: a children's list brings the level without its result. */
  levelAlone: string | null;
  /**
   * Null until a move-up check gives a result; passed and text come from the same state and so
   * agree.
   */
  nonword: { pct: number; passed: boolean; on: string; text: string } | null;
  skill: { id: string; on: string; parts: SkillPart[] } | null;
  /** A sound read right only once is in neither list. */
  sounds: { needsWork: string[]; secure: string[]; hasResults: boolean } | null;
  plan: NextStepPlan | null;
}

export function childDrawerModel(input: {
  student: Student;
  teams: readonly Team[];
  placements: readonly Assessment[];
  diagnostics: readonly SkillCheck[];
  plans: readonly NextStepPlan[];
  /** The last one on the child's move up. */
  decision?: PromotionDecision | undefined;
  /** The child's state in each sound; null without a sound matrix. */
  sounds: ReadonlyMap<string, string> | null;
}): ChildDrawerModel {
  const { student, teams, diagnostics, plans, sounds } = input;
  const entry = entryCohortOf(student);
  // One child goes in, so the first entry is that child. Its class can hold it in an older group
  // than its own record names, and the tier must follow the class.
  const today = withGroupsOfToday([student], teams)[0]!;
  return {
    tier: tierOf(today),
    entry: entry ? `Entry ${entry}` : null,
    placement: placementLine(student, input),
    levelAlone: student.last_assessed_at && LEVEL_LABELS[student.current_level],
    nonword: nonwordLine(student, diagnostics),
    skill: skillLine(student, diagnostics),
    sounds: sounds && {
      needsWork: soundsInState(sounds, 'NEEDS_WORK'),
      secure: soundsInState(sounds, 'SECURE'),
      hasResults: [...sounds.values()].some(state => state !== 'NONE'),
    },
    plan: currentPlanOf(plans, student.student_id),
  };
}

/**
 * The placement line rests on the assessment behind the move-up state, so level, week and advice
 * all speak of the same one.
 */
function placementLine(
  student: Student,
  { placements, diagnostics, decision }: Parameters<typeof childDrawerModel>[0],
): ChildDrawerModel['placement'] {
  const state = moveUpState(student, placements, diagnostics);
  const { advice, basis } = state;
  // Without a computed result there is no level to name, so the whole line is left out.
  if (!basis?.computed_result) return null;
  // Weeks are shown from 1 up: week 0 and week 1 both read "Week 1".
  const result = {
    week: `Week ${Math.max(1, basis.week_number)}`,
    level: LEVEL_LABELS[basis.computed_result.assigned_level],
  };
  // An answer that stands for this placement replaces the computed advice, and ready is false
  // whatever was decided. It has to be tested before the advice below, or an answered child would
  // still be shown as ready.
  if (standsFor(decision, student, basis)) {
    return { ...result, advice: DECISION_TEXTS[decision.decision], ready: false };
  }
  // The stay text is the fallback for a state that has no label of its own.
  return {
    ...result,
    advice: moveUpStateLabel(state) ?? stayText(advice),
    ready: advice.state === 'READY_TO_MOVE_UP',
  };
}

function stayText({ track }: MoveUpAdvice): string {
  return track ? `Stay in ${TRACK_NAMES[track]}` : 'No track yet';
}

/**
 * No line at all while the check is still needed. Otherwise 65% with a pass mark of 70 reads "65%
 * · under 70%".
 */
function nonwordLine(student: Student, checks: readonly SkillCheck[]): ChildDrawerModel['nonword'] {
  const { state, pct, assessed_on } = moveUpCheckState(checks, student.student_id, '');
  if (state === 'NEEDS_CHECK') return null;
  const passed = state === 'PASSED';
  const verdict = passed ? 'passed' : `under ${MOVE_UP_PASS_PCT}%`;
  return { pct, passed, on: assessed_on, text: `${pct}% · ${verdict}` };
}

function skillLine(student: Student, checks: readonly SkillCheck[]): ChildDrawerModel['skill'] {
  // The list is narrowed to real results before the latest is picked, so a newer check that isn't
  // one can't hide an older one that is.
  const check = latestCompletedSkillCheck(checks.filter(isSkillCheckResult), student.student_id);
  if (!check) return null;
  // Goes over all subtests, not just the recorded ones, so the drawer keeps the same parts in the
  // same order for every check.
  const parts = SUBTESTS.map(id => {
    const { status, detail } = subtestPartStatus(check, id);
    // The missing record decides on "Not done", so partStatusText is used only for parts that have
    // one.
    const statusText = check.subtests[id] ? partStatusText(status) : 'Not done';
    return { id, label: SUBTEST_LABELS[id], status, statusText, detail };
  });
  return { id: check.id, on: check.assessed_on, parts };
}

/** How a part of a skill check stands; both are null for a part that wasn't done. */
export function subtestPartStatus(
  check: SkillCheck,
  part: Subtest,
): { status: PartStatus | null; detail: string | null } {
  return { status: subtestStatus(check.subtests, part), detail: partDetail(check, part) };
}

/**
 * Just reading and blending have a figure to show; the other parts give null. A nonword score of 0
 * is kept, as the test is for undefined.
 */
function partDetail(check: SkillCheck, part: Subtest): string | null {
  if (part === 'subtest4_read') {
    const wpm = wordsPerMinute(check);
    return wpm === null ? null : `${wpm} wpm`;
  }
  const pct = part === 'subtest3_blend' ? check.subtests.subtest3_blend?.nonword_pct : undefined;
  return pct === undefined ? null : `nonwords ${pct}%`;
}

/**
 * The sounds come out in the order in which the map holds them.
 */
function soundsInState(sounds: ReadonlyMap<string, string>, state: string): string[] {
  return [...sounds].filter(([, held]) => held === state).map(([sound]) => sound);
}
