import type { PlanBlock } from '../../course/plan/lesson-plan.ts';

export const ASSESSMENT_BLOCK_HINTS = {
  GAP_CHECK:
    'Check who has not had a first assessment yet: they can still be assessed in this part.',
  MERGE: 'When this part ends, merge the results and put the children in classes.',
} as const;
export type AssessmentBlockHint = keyof typeof ASSESSMENT_BLOCK_HINTS;

export function hasAssessmentBlock(blocks: readonly PlanBlock[]): boolean {
  return enabledTests(blocks).length > 0;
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
