import type { PlanBlock } from '../lesson-plan.ts';
import { TYPED_BLOCK } from './block-catalogue.ts';
import { blockTypeOf, isBuiltinEdited, type TypesConfig } from './block-types.ts';
import { BUILTIN_BLOCK_TYPES } from './builtin-block-types.ts';

/** The label of a block's row or view under the name that the club gave its type. */
export function blockTypeLabel(
  config: TypesConfig,
  block: PlanBlock | null | undefined,
  view: string | null,
  label: string,
): string {
  if (!block) return label;
  const { name } = blockTypeOf(config, block);
  if (block.block_type === TYPED_BLOCK) return name;
  const isRenamed = name !== BUILTIN_BLOCK_TYPES[block.block_type].name;
  if (block.type_id || !isBuiltinEdited(config, block.block_type) || !isRenamed) return label;
  if (view === 'P3') return `${name}, round 1`;
  return view === 'P4' ? `${name}, round 2` : name;
}
