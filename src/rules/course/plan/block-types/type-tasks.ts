import type { PlanBlock } from '../lesson-plan.ts';
import { applyBlockTypes } from './block-type-effects.ts';
import type { TypesConfig } from './block-types.ts';
import { withLead } from './type-lead.ts';

/** The blocks under the club's types, as the adults are told of them. Only for showing: a plan is stored without it. */
export function blocksForAdults(
  config: TypesConfig,
  blocks: readonly PlanBlock[],
): readonly PlanBlock[] {
  return applyBlockTypes(config, blocks).map(block => withLead(config, block));
}
