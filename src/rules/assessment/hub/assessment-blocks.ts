import { countText } from '../../../base/figure-text.ts';
import { blockTypeName, type TypesConfig } from '../../course/plan/block-types/block-types.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { enabledBlockOrdinal } from '../../course/plan/plan-edits.ts';
import type { StaffMode } from '../../model/club-constants.ts';

/** The block of a session's plan from which the list of children to assess was opened. */
export interface AssessmentBlockRef {
  instance_id: string;
  /** Among the enabled blocks, from 1. */
  ordinal: number;
  label: string;
  /** Only where the plan has exactly two such blocks, as on a club's first day. */
  half: 1 | 2 | null;
}

export const ASSESSMENT_BLOCK_HINTS = {
  GAP_CHECK:
    'Check who has not had a first assessment yet: they can still be assessed in this part.',
  MERGE: 'When this part ends, merge the results and put the children in classes.',
} as const;
export type AssessmentBlockHint = keyof typeof ASSESSMENT_BLOCK_HINTS;

/** When a new child gets a level in a club whose two adults are both busy all through the session. */
export const PLACEMENT_WITHOUT_A3 =
  'New children: do their placement before or after the session, or add “One-to-one tests” to the plan.';

export function hasAssessmentBlock(blocks: readonly PlanBlock[]): boolean {
  return enabledTests(blocks).length > 0;
}

/** Whether the adults of the day are both busy with the class from its beginning to its end. */
export function hasNoPlacementChecks(
  plan: { staff_mode?: StaffMode; blocks: readonly PlanBlock[] } | null | undefined,
): boolean {
  return plan?.staff_mode === '2_ADULTS' && !hasAssessmentBlock(plan.blocks);
}

/** What becomes of the children still to be placed when the plan has no time for them, else null. */
export function waitingListText(
  plan: Parameters<typeof hasNoPlacementChecks>[0],
  hasNew: boolean,
): string | null {
  if (!hasNoPlacementChecks(plan)) return null;
  const reason = 'The plan has 2 adults and no placement checks';
  return hasNew
    ? `${reason}. ${PLACEMENT_WITHOUT_A3}`
    : `${reason}: the list can wait. When there is time, place children before or after the session, or add “One-to-one tests” to the plan.`;
}

/** Without it the list looks as if everybody had to be tested again, week after week. */
export function placementTurnsText(newChildren: number): string {
  return newChildren > 0
    ? `Place ${countText(newChildren, 'new child', 'new children')} first. The others have a level already: place them again only if there is time.`
    : 'These children have a level already: place them again only if there is time.';
}

export function isAssessmentBlock(block: Pick<PlanBlock, 'block_type'>): boolean {
  return block.block_type === 'one_to_one_tests';
}

/** Null for a block that is missing, switched off or of another type. */
export function resolveAssessmentBlock(
  blocks: readonly PlanBlock[],
  instanceId: string | null | undefined,
  config?: TypesConfig,
): AssessmentBlockRef | null {
  const found = instanceId ? enabledBlockOrdinal(blocks, instanceId) : null;
  if (!found || !isAssessmentBlock(found.block)) return null;
  const { block, ordinal } = found;
  const tests = enabledTests(blocks);
  const half = tests[0] === block ? 1 : 2;
  return {
    instance_id: block.instance_id,
    ordinal,
    label: `${blockTypeName(config, block)} (block ${ordinal})`,
    half: tests.length === 2 ? half : null,
  };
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

function enabledTests(blocks: readonly PlanBlock[]): PlanBlock[] {
  return blocks.filter(block => block.enabled && isAssessmentBlock(block));
}
