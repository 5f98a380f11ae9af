/*
 * Lists what was assessed in one session as short lines, one per finished record. Assessments and
 * skill checks are filtered to the session, turned into lines by assessmentLine and
 * skillCheckLine, sorted by kind and then dealt out child by child along the roster. Move-up marks
 * are worked out for the whole week and show only on placements; decisions on next-step plans show
 * only on skill checks.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import {
  isRealAssessment,
  latestRealByStudent,
} from '../../assessment/placement/latest-results.ts';
import { formLabel } from '../../assessment/placement/placement-cards.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { nonwordPercent } from '../move-up/move-up-check.ts';
import { type MoveUpMark, moveUpMarksForWeek } from '../move-up/move-up-marks.ts';
import { assessmentsOfWeek } from '../sessions/records-of-week.ts';
import { isCheckOf, isResultOf } from '../sessions/results-of-session.ts';

/**
 * The order matters: sessionChecks sorts the lines by their place in this list.
 */
const CHECK_KINDS = ['PLACEMENT', 'BIG', 'SKILL', 'NONWORD'] as const;

/** One assessment of one child in a session. */
export interface SessionCheck {
  id: string;
  student_id: string;
  kind: (typeof CHECK_KINDS)[number];
  result: string;
}

export const CHECK_KIND_LABELS: Readonly<Record<SessionCheck['kind'], string>> = {
  PLACEMENT: 'Placement',
  BIG: 'Big assessment',
  SKILL: 'Skill check',
  NONWORD: 'Nonword check',
};

/**
 * Keyed by every decision, so a new one without a text does not compile.
 */
export const PLAN_DECISION_TEXTS: Readonly<Record<NextStepPlan['decision'], string>> = {
  PENDING_REVIEW: 'plan waiting',
  APPROVED: 'plan approved',
  OVERRIDDEN: 'plan changed',
  SUPERSEDED: 'plan replaced',
};

export const MOVE_UP_MARK_TEXTS: Readonly<Record<MoveUpMark, string>> = {
  ELIGIBLE: 'Move up?',
  WATCH: 'Watch',
};

/** Child after child, in the order of the roster. */
export function sessionChecks(input: {
  session: ClassSession;
  roster: readonly Student[];
  sessions: readonly ClassSession[];
  assessments: readonly Assessment[];
  diagnostics: readonly SkillCheck[];
  plans: readonly NextStepPlan[];
}): SessionCheck[] {
  const { session, roster, sessions, assessments, diagnostics, plans } = input;
  const week = session.week_number;
  const marks = moveUpMarksForWeek(roster, assessments, sessions, week);
  // A mark speaks of the last result: a placement that was done again has none.
  const marked = latestRealByStudent(assessmentsOfWeek(assessments, week));
  // Compares the records themselves, not their ids, so it needs latestRealByStudent to hand back
  // the very objects it was given.
  const markOf = (record: Assessment) =>
    marked.get(record.student_id) === record ? marks.get(record.student_id) : undefined;
  // The sort is stable: two placements of one child keep the order in which `assessments` has
  // them.
  const lines = [
    ...assessments
      .filter(record => isRealAssessment(record) && isResultOf(session, record, sessions))
      .flatMap(record => assessmentLine(record, markOf(record)) ?? []),
    ...diagnostics
      .filter(check => check.status === 'COMPLETED' && isCheckOf(session, check))
      .map(check => skillCheckLine(check, plans)),
  ].sort((a, b) => CHECK_KINDS.indexOf(a.kind) - CHECK_KINDS.indexOf(b.kind));
  // Lines of children outside the roster are dropped here, and a child without any adds nothing.
  return roster.flatMap(child => lines.filter(line => line.student_id === child.student_id));
}

function assessmentLine(record: Assessment, mark: MoveUpMark | undefined): SessionCheck | null {
  const { assessment_id: id, student_id, computed_result, form_id, wave } = record;
  // Without a computed result there is nothing to show; the `?? []` in sessionChecks leaves the
  // record out.
  if (!computed_result) return null;
  const level = computed_result.assigned_level;
  // A big assessment returns here, before the mark is used.
  if (wave) {
    return { id, student_id, kind: 'BIG', result: `${formLabel(form_id) ?? form_id} · ${level}` };
  }
  const result = mark ? `${level} · ${MOVE_UP_MARK_TEXTS[mark]}` : level;
  return { id, student_id, kind: 'PLACEMENT', result };
}

function skillCheckLine(check: SkillCheck, plans: readonly NextStepPlan[]): SessionCheck {
  const { id, student_id } = check;
  if (check.purpose === 'MOVE_UP_CHECK') {
    const pct = nonwordPercent(check) ?? 0;
    // Reaching the threshold exactly is a pass.
    const verdict = pct >= MOVE_UP_PASS_PCT ? 'passed' : 'Memorisation alert';
    return { id, student_id, kind: 'NONWORD', result: `${pct}% · ${verdict}` };
  }
  // `filter` makes a new array, so the sort leaves the caller's plans as they are. The newest plan
  // comes first; without one the line shows the form alone.
  const [plan] = plans
    .filter(({ source_assessment_id }) => source_assessment_id === id)
    .sort((a, b) => compareCodeUnits(b.created_at, a.created_at));
  const form = `Form ${check.form_id}`;
  const result = plan ? `${form} · ${PLAN_DECISION_TEXTS[plan.decision]}` : form;
  return { id, student_id, kind: 'SKILL', result };
}
