import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { RunSubtasks } from '../../assessment/placement/placement-state.ts';
import { readWithoutResult, runsReadSince } from '../../assessment/placement/used-forms.ts';
import { wasSentUp } from '../../assessment/queue/waits-for-approval.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { MoveUpSendStep } from '../../club/children/next-action.ts';
import { openMoveUps } from '../../club/figures/club-figures.ts';
import { type MoveUpAdvice, speaksForMove } from '../../club/move-up/move-up-advice.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import { type KnownAdvice, withKnownAdvice } from '../../model/known-advice.ts';
import type { Student } from '../../model/student.ts';
import type { RecordLists } from '../cohort-state.ts';

type CorrectedList = 'assessments' | 'diagnostics';

/**
 * The results that were taken out of a child's record, or put back since, and the runs that were stopped as it read:
 * all devices then give it another text.
 */
export function listedResults({
  students,
  assessments,
  diagnostics,
}: Pick<RecordLists, 'students' | CorrectedList>): Pick<RecordLists, CorrectedList> {
  const runs = readWithoutResult(assessments);
  const ids = new Set(
    students.flatMap(child => [
      ...(child.removed_results ?? []),
      ...(child.active ? runsReadSince(child, runs).map(run => run.assessment_id) : []),
    ]),
  );
  if (ids.size === 0) return { assessments: [], diagnostics: [] };
  return {
    assessments: assessments.filter(({ assessment_id }) => ids.has(assessment_id)),
    diagnostics: diagnostics.filter(({ id }) => ids.has(id)),
  };
}

/**
 * The child with what follows from its results and checks as long as nobody has decided on it: any adult may test it next,
 * and a phone has neither.
 */
export function withAdvice(
  child: Student,
  assessments: readonly Assessment[],
  checks: readonly SkillCheck[],
  decisions: ReadonlyMap<string, PromotionDecision>,
): Student {
  const { known_advice, ...rest } = child;
  const [open] = openMoveUps([child], assessments, checks, decisions);
  if (!open || !(open.step || open.needsCloserLook || waitsInVain(child, open.advice))) return rest;
  const { state, reasons } = open.advice;
  const todo = open.needsCloserLook ? 'SKILL_CHECK' : open.step && TODO_OF_STEP[open.step];
  return withKnownAdvice(rest, { state, reasons, ...(todo && { todo }) });
}

/** The lead teacher still decides on a child who was sent up and has read too little for it since. */
function waitsInVain(child: Student, advice: MoveUpAdvice): boolean {
  return wasSentUp(child) && !speaksForMove(advice) && !advice.reasons.includes('NO_PLACEMENT');
}

const TODO_OF_STEP: Readonly<Partial<Record<MoveUpSendStep, KnownAdvice['todo']>>> = {
  RUN_CHECK: 'WORD_CHECK',
  PLACE_AGAIN: 'PLACE_AGAIN',
};

export function withoutMarks(assessment: Assessment): Assessment {
  return { ...assessment, has_marks: false, subtasks: stripMarks(assessment.subtasks) };
}

export function stripMarks(subtasks: RunSubtasks): RunSubtasks {
  return Object.fromEntries(
    Object.entries(subtasks).map(([name, subtask]) => [
      name,
      subtask?.marks === undefined ? subtask : { ...subtask, marks: [] },
    ]),
  );
}
