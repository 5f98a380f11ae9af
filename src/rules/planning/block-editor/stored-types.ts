import { withField } from '../../../base/fields.ts';
import { sameJson } from '../../../base/same-json.ts';
import { spliced } from '../../../base/spliced.ts';
import { nextStamp } from '../../../base/stamps.ts';
import {
  type BuiltinBlockType,
  isBuiltinType,
} from '../../course/plan/block-types/block-catalogue.ts';
import type { BlockType } from '../../course/plan/block-types/block-type-record.ts';
import {
  type BlockTypesConfig,
  isBuiltinEdited,
} from '../../course/plan/block-types/block-types.ts';
import { BUILTIN_BLOCK_TYPES } from '../../course/plan/block-types/builtin-block-types.ts';
import { normalizeBlockType } from '../../course/plan/block-types/clean-block-type.ts';

/*
 * Changes to the club setting `club_block_types`. Nothing is ever taken out of it: a reset, a removal
 * and a deletion are stamped entries, so that a merge carries them to the other devices.
 */

type Stored = BlockTypesConfig | undefined;

export function saveBlockType(stored: Stored, type: BlockType, now: string): BlockTypesConfig {
  const live = withField(type, 'deleted_at', undefined);
  if (isBuiltinType(type.id)) return withBuiltin(stored, live, now);
  const custom = stored?.custom ?? [];
  const index = custom.findIndex(({ id }) => id === type.id);
  const saved = { ...live, updated_at: nextStamp(now, custom[index]?.updated_at) };
  return { ...stored, custom: index < 0 ? [...custom, saved] : spliced(custom, index, 1, saved) };
}

/** Stores what an adult has edited; a built-in type edited back to how it came counts as unedited. */
export function saveEditedType(stored: Stored, type: BlockType, now: string): Stored {
  const { id } = type;
  if (!isBuiltinType(id) || !isCatalogueForm(type)) return saveBlockType(stored, type, now);
  return isBuiltinEdited({ club_block_types: stored }, id)
    ? resetBuiltinType(stored, id, now)
    : stored;
}

export function isCatalogueForm(type: BlockType): boolean {
  return isBuiltinType(type.id) && sameJson(formOf(type), formOf(BUILTIN_BLOCK_TYPES[type.id]));
}

export function resetBuiltinType(
  stored: Stored,
  id: BuiltinBlockType,
  now: string,
): BlockTypesConfig {
  return withBuiltin(stored, { ...BUILTIN_BLOCK_TYPES[id], deleted_at: now }, now);
}

/** The entry keeps the type's form, so that it comes back as it was. */
export function removeBuiltinType(stored: Stored, type: BlockType, now: string): BlockTypesConfig {
  if (!isBuiltinType(type.id)) return stored ?? {};
  return saveBlockType(stored, { ...type, removed_at: now }, now);
}

export function restoreBuiltinType(stored: Stored, id: string, now: string): BlockTypesConfig {
  const entry = stored?.builtin?.[id];
  if (!entry?.removed_at) return stored ?? {};
  return saveBlockType(stored, withField(entry, 'removed_at', undefined), now);
}

export function deleteCustomType(stored: Stored, id: string, now: string): BlockTypesConfig {
  const custom = (stored?.custom ?? []).map(type =>
    type.id === id
      ? { ...type, updated_at: nextStamp(now, type.updated_at), deleted_at: now }
      : type,
  );
  return { ...stored, custom };
}

function withBuiltin(stored: Stored, type: BlockType, now: string): BlockTypesConfig {
  const updated_at = nextStamp(now, stored?.builtin?.[type.id]?.updated_at);
  return { ...stored, builtin: { ...stored?.builtin, [type.id]: { ...type, updated_at } } };
}

/** Cleaning also puts the fields into one order, which the comparison of texts relies on. */
function formOf(type: BlockType) {
  const { updated_at: _updated, deleted_at: _deleted, ...form } = normalizeBlockType(type);
  return form;
}
