import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { Student } from '../../model/student.ts';
import { type MoveUpSendStep, moveUpSendState } from '../children/next-action.ts';
import { needsCloserLook } from './closer-look.ts';
import { type MoveUpAdvice, moveUpAdvice } from './move-up-advice.ts';
import { type MoveUpCheck, moveUpCheckState } from './move-up-check.ts';

/** Later than any check: without a result to rest on, no check counts. */
const NEVER = '9999-12-31';

/** Where a child stands on its way up. Every page that speaks of a move asks here. */
export interface MoveUpState {
  advice: MoveUpAdvice;
  /** The result that the advice rests on. */
  basis: Assessment | undefined;
  /** Done anew after each placement. */
  check: MoveUpCheck;
  /** The advice asks for a skill check that nobody has done yet. */
  needsCloserLook: boolean;
  /** Null for a child who isn't ready. */
  step: MoveUpSendStep | null;
}

/** The records may be those of the whole club. */
export function moveUpState(
  child: Student,
  assessments: readonly Assessment[],
  checks: readonly SkillCheck[],
): MoveUpState {
  const advice = moveUpAdvice(child, assessments);
  const basis = assessments.find(({ assessment_id }) => assessment_id === advice.assessment_id);
  const check = moveUpCheckState(checks, child.student_id, basis?.assessed_on ?? NEVER);
  return {
    advice,
    basis,
    check,
    needsCloserLook: needsCloserLook(child, advice, basis, checks),
    step: moveUpSendState(advice, check, child),
  };
}
