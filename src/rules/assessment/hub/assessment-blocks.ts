import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';

export const ASSESSMENT_BLOCK_HINTS = {
  GAP_CHECK:
    'Check who has not had a first assessment yet: they can still be assessed in this part.',
  MERGE: 'When this part ends, merge the results and put the children in classes.',
} as const;
export type AssessmentBlockHint = keyof typeof ASSESSMENT_BLOCK_HINTS;

export function hasAssessmentBlock(blocks: readonly PlanBlock[]): boolean {
  return enabledTests(blocks).length > 0;
}

/** Whether the placement checks of a day wait for the next one: with two adults nobody is free for them. */
export function doChecksWait(
  { assessment_day }: Pick<ClassSession, 'assessment_day'>,
  plan: { readonly staff_mode: StaffMode; readonly blocks: readonly PlanBlock[] },
  students: readonly Student[],
): boolean {
  if (plan.staff_mode !== '2_ADULTS' || assessment_day) return false;
  // A club that always has two adults must test its new children all the same.
  const hasNewChild = students.some(child => child.active && !child.current_group);
  return !hasNewChild && !hasAssessmentBlock(plan.blocks);
}

export function isAssessmentBlock(block: Pick<PlanBlock, 'block_type'>): boolean {
  return block.block_type === 'one_to_one_tests';
}

/** What to remind the adults of under a block; only the last assessment block has reminders. */
export function assessmentBlockHints(
  blocks: readonly PlanBlock[],
  instanceId: string,
): AssessmentBlockHint[] {
  const tests = enabledTests(blocks);
  const last = tests.at(-1);
  if (last?.instance_id !== instanceId) return [];
  const hints: AssessmentBlockHint[] = [];
  if (tests.length >= 2) hints.push('GAP_CHECK');
  if (blocks.findLast(block => block.enabled) !== last) hints.push('MERGE');
  return hints;
}

export function enabledTests(blocks: readonly PlanBlock[]): PlanBlock[] {
  return blocks.filter(block => block.enabled && isAssessmentBlock(block));
}
