import { blockTypeName, type TypesConfig } from '../../course/plan/block-types/block-types.ts';
import { enabledBlockOrdinal, type PlanBlock } from '../../course/plan/lesson-plan.ts';
import { enabledTests, isAssessmentBlock } from './assessment-blocks.ts';

/** The block of a session's plan from which the list of children to assess was opened. */
export interface AssessmentBlockRef {
  instance_id: string;
  /** Among the enabled blocks, from 1. */
  ordinal: number;
  label: string;
  /** Only where the plan has exactly two such blocks, as on a club's first day. */
  half: 1 | 2 | null;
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
