import { clamp } from '../../../../base/clamp.ts';
import { compareCodeUnits } from '../../../../base/compare.ts';
import type { ClubConfig } from '../../../model/club-config.ts';
import type { Phase } from '../../../model/club-constants.ts';
import type { PlanBlock } from '../lesson-plan.ts';
import {
  BLOCK_CATALOGUE,
  BLOCK_TYPES,
  type BlockLimits,
  type BuiltinBlockType,
  isBuiltinType,
  type PlanBlockType,
  TYPED_BLOCK,
} from './block-catalogue.ts';
import {
  type BlockField,
  type BlockType,
  CUSTOM_TYPE_PREFIX,
  MAIN_FIELD,
  type MainControl,
  REMOVED_TYPE_PREFIX,
  type SettingValue,
} from './block-type-record.ts';
import { BUILTIN_BLOCK_TYPES, CATALOGUE_STAMP } from './builtin-block-types.ts';
import { normalizeBlockType } from './clean-block-type.ts';
import { isFieldValue } from './setting-values.ts';

/*
 * The block types of a club: the built-in ones, edited or taken off the list by the club, and the
 * types that it made itself. Every screen asks here what a block of a plan is.
 */

/** The club setting `club_block_types`. Deleted types stay in it, so that every device learns. */
export interface BlockTypesConfig {
  readonly builtin?: Readonly<Record<string, BlockType>>;
  readonly custom?: readonly BlockType[];
}

/** The club settings, as far as block types go; without any the built-in types apply. */
export type TypesConfig = Pick<ClubConfig, 'club_block_types'> | null | undefined;

/** A block as far as its type goes. */
export type TypeOfBlock = Pick<PlanBlock, 'block_type' | 'type_id' | 'type_name'>;

/** The types that a plan may use: built-in ones in their usual order, then the club's by name. */
export function usableBlockTypes(config: TypesConfig): BlockType[] {
  const builtin = BLOCK_TYPES.filter(id => !isRemovedBuiltin(config, id));
  const custom = (config?.club_block_types?.custom ?? [])
    .filter(type => !type.deleted_at && type.id.startsWith(CUSTOM_TYPE_PREFIX))
    .map(normalizeBlockType)
    .sort((a, b) => a.name.localeCompare(b.name, 'en') || compareCodeUnits(a.id, b.id));
  return [...builtin.map(id => builtinType(config, id)), ...custom];
}

export function removedBuiltinTypes(config: TypesConfig): BlockType[] {
  return BLOCK_TYPES.filter(id => isRemovedBuiltin(config, id)).map(id => builtinType(config, id));
}

export function isRemovedBuiltin(config: TypesConfig, id: string): boolean {
  return !!editedCopy(config, id)?.removed_at;
}

/** Whether the club changed the built-in type and still uses it. */
export function isBuiltinEdited(config: TypesConfig, id: string): boolean {
  const copy = editedCopy(config, id);
  return !!copy && !copy.deleted_at && !copy.removed_at;
}

/** The built-in type as the club edited it. */
export function builtinType(config: TypesConfig, id: BuiltinBlockType): BlockType {
  const copy = editedCopy(config, id);
  if (!copy || copy.deleted_at) return BUILTIN_BLOCK_TYPES[id];
  return normalizeBlockType({ ...copy, id });
}

/** A type that the club made and still has. */
export function customBlockType(config: TypesConfig, typeId: string | undefined): BlockType | null {
  const type = config?.club_block_types?.custom?.find(({ id }) => id === typeId);
  return type && !type.deleted_at ? normalizeBlockType(type) : null;
}

export function removedTypeId(id: BuiltinBlockType): string {
  return REMOVED_TYPE_PREFIX + id;
}

export function builtinOfRemovedId(typeId: string | undefined): BuiltinBlockType | null {
  if (!typeId?.startsWith(REMOVED_TYPE_PREFIX)) return null;
  const id = typeId.slice(REMOVED_TYPE_PREFIX.length);
  return isBuiltinType(id) ? id : null;
}

/** What is still known of a type that a block names but that can't be used any more. */
export function goneBlockType(config: TypesConfig, typeId: string | undefined): BlockType | null {
  const builtin = builtinOfRemovedId(typeId);
  if (builtin) return isRemovedBuiltin(config, builtin) ? builtinType(config, builtin) : null;
  const type = config?.club_block_types?.custom?.find(({ id }) => id === typeId);
  return type?.deleted_at ? normalizeBlockType(type) : null;
}

export function hasDeletedType(config: TypesConfig, block: TypeOfBlock): boolean {
  return block.block_type === TYPED_BLOCK && !customBlockType(config, block.type_id);
}

/** Whether the type was made on another device and has not come here yet: results bring plans, but no settings. */
export function isUnheardType(config: TypesConfig, block: TypeOfBlock): boolean {
  return hasDeletedType(config, block) && !goneBlockType(config, block.type_id);
}

/** The type that a block of a plan really has. */
export function blockTypeOf(config: TypesConfig, block: TypeOfBlock): BlockType {
  if (block.block_type === TYPED_BLOCK) {
    return customBlockType(config, block.type_id) ?? fallbackBlockType(config, block);
  }
  return block.type_id ? fallbackBlockType(config, block) : builtinType(config, block.block_type);
}

/** A plain card in place of a deleted type, as close to it as the records allow. */
export function fallbackBlockType(config: TypesConfig, block: TypeOfBlock): BlockType {
  const gone = goneBlockType(config, block.type_id);
  const card = BUILTIN_BLOCK_TYPES.custom_card;
  const name = block.type_name?.trim() || (gone?.name ?? card.name);
  const takesBook = gone?.main.kind === 'LESSON' || gone?.main.kind === 'BOOK';
  return {
    id: block.type_id ?? TYPED_BLOCK,
    name,
    about: 'This block type was deleted. The block shows as a custom card.',
    phase: gone?.phase ?? null,
    place: 'SCREEN',
    scope: gone?.scope ?? 'EVERY',
    minutes: gone?.minutes ?? card.minutes,
    min: 1,
    max: 90,
    who: gone?.who ?? 'T1',
    main: gone && !takesBook ? gone.main : { kind: 'NONE', label: '' },
    fields: gone?.fields ?? [],
    screen: 'CARD',
    screen_text: name,
    updated_at: CATALOGUE_STAMP,
  };
}

export function blockTypeName(config: TypesConfig, block: TypeOfBlock | BuiltinBlockType): string {
  return blockTypeOf(config, asBlock(block)).name;
}

export function blockTypePhase(
  config: TypesConfig,
  block: TypeOfBlock | BuiltinBlockType,
): Phase | null {
  return blockTypeOf(config, asBlock(block)).phase;
}

/** The minutes that a block of each type may last in this club. */
export function blockLimitsFor(config: TypesConfig): BlockLimits {
  return (type, typeId) => {
    const { min, max } =
      type === TYPED_BLOCK
        ? (customBlockType(config, typeId) ?? BLOCK_CATALOGUE.typed)
        : builtinType(config, type);
    return { min, max };
  };
}

/** The nearest to the block's minutes that the club's types allow. */
export function allowedMinutes(
  config: TypesConfig,
  { block_type, type_id, duration_min }: Pick<PlanBlock, 'block_type' | 'type_id' | 'duration_min'>,
): number {
  const { min, max } = blockLimitsFor(config)(block_type, type_id);
  return clamp(duration_min, min, max);
}

/** The main control as a setting like the others; null when the type has none. */
export function mainAsField({ kind, ...main }: MainControl): BlockField | null {
  if (kind === 'NONE') return null;
  const { label, options, renamed, value, app } = main;
  return {
    id: MAIN_FIELD,
    label,
    kind,
    ...(options && { options }),
    ...(renamed && { renamed }),
    ...(value !== undefined && { value }),
    ...(app && { app: true }),
  };
}

export function typeSettingDefault(type: BlockType, id: string): SettingValue | undefined {
  return settingOf(type, id)?.value;
}

/** A block's own value of a setting, by the name that it has now, else its type's default. */
export function blockSettingValue(
  type: BlockType,
  block: Pick<PlanBlock, 'values'>,
  id: string,
): SettingValue | undefined {
  const field = settingOf(type, id);
  if (!field) return undefined;
  const { values = {} } = block;
  const stored = Object.hasOwn(values, id) ? values[id] : undefined;
  if (isFieldValue(field, stored)) return stored;
  const { renamed = {} } = field;
  const now =
    typeof stored === 'string' && Object.hasOwn(renamed, stored) ? renamed[stored] : undefined;
  return isFieldValue(field, now) ? now : field.value;
}

function settingOf(type: BlockType, id: string): BlockField | null | undefined {
  return id === MAIN_FIELD ? mainAsField(type.main) : type.fields.find(field => field.id === id);
}

function editedCopy(config: TypesConfig, id: string): BlockType | undefined {
  return isBuiltinType(id) ? config?.club_block_types?.builtin?.[id] : undefined;
}

export function asBlock(block: TypeOfBlock | PlanBlockType): TypeOfBlock {
  return typeof block === 'string' ? { block_type: block } : block;
}
