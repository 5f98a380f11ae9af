import type { PlanBlock } from '../lesson-plan.ts';
import { TYPED_BLOCK } from './block-catalogue.ts';
import { blockTypeOf, type TypesConfig } from './block-types.ts';

/** A seat that leads a block of the club's own type is kept where a card keeps its own. */
export function withLead(config: TypesConfig, block: PlanBlock): PlanBlock {
  if (block.block_type !== TYPED_BLOCK) return block;
  const { who } = blockTypeOf(config, block);
  if (who !== 'T2' && who !== 'T3') return block;
  return { ...block, content: { ...block.content, card_lead: who } };
}
