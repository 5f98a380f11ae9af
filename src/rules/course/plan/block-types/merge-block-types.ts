import { laterEdit } from '../../../../base/stamps.ts';
import { BLOCK_TYPES } from './block-catalogue.ts';
import type { BlockType } from './block-type-record.ts';
import type { BlockTypesConfig } from './block-types.ts';

/**
 * The block types of two devices as one. For each type the later edit wins, deletions included;
 * both devices come to the same result whichever of them asks.
 */
export function mergeBlockTypes(
  first: BlockTypesConfig | undefined,
  second: BlockTypesConfig | undefined,
): BlockTypesConfig | undefined {
  if (!first || !second) return first ?? second;
  const builtin = BLOCK_TYPES.flatMap(id => {
    const winner = laterEdit(first.builtin?.[id], second.builtin?.[id]);
    return winner ? [[id, winner] as const] : [];
  });
  const custom = new Map<string, BlockType>();
  for (const type of [...(first.custom ?? []), ...(second.custom ?? [])]) {
    custom.set(type.id, laterEdit(custom.get(type.id), type)!);
  }
  const byId = [...custom.values()].sort((a, b) => a.id.localeCompare(b.id, 'en'));
  return {
    ...(builtin.length > 0 && { builtin: Object.fromEntries(builtin) }),
    ...(byId.length > 0 && { custom: byId }),
  };
}
