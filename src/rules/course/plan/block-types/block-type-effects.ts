import { withField } from '../../../../base/fields.ts';
import { sameJson } from '../../../../base/same-json.ts';
import { forEachSlotKey, type SlotKey, TRACKS } from '../../../model/tracks.ts';
import type { WhoLeads } from '../classes/plan-classes.ts';
import { type LessonPlan, leftGroupOfNewSplit, type PlanBlock } from '../lesson-plan.ts';
import { dropBlockLessons } from '../lessons/lesson-entries.ts';
import { isBuiltinType, type PlanBlockType, TYPED_BLOCK } from './block-catalogue.ts';
import type { BlockContent } from './block-settings.ts';
import type { BlockField, BlockPlace, BlockType } from './block-type-record.ts';
import {
  allowedMinutes,
  blockTypeOf,
  builtinOfRemovedId,
  builtinType,
  customBlockType,
  goneBlockType,
  isRemovedBuiltin,
  removedTypeId,
  type TypesConfig,
} from './block-types.ts';
import { BLOCK_CHOICE_CODES, BUILTIN_BLOCK_TYPES } from './builtin-block-types.ts';

/*
 * What the club's edits of its block types do to the blocks of a plan. Every plan passes through
 * here before it is shown, printed or run.
 */

/** Types that bring every class together when their scope leaves it open. */
export const EVERY_CLASS_TYPES: readonly PlanBlockType[] = [
  'silent_signal',
  'storytelling',
  'tiered_qa',
  'learning_game',
  'fold_and_bookbank',
  'break',
  'custom_card',
  'one_to_one_tests',
  'typed',
];

/** Choices that belong to the block, whatever its type says. */
export const PER_BLOCK_KEYS: readonly string[] = [
  'spiral',
  'book',
  'story',
  'game',
  'card_title',
  'card_lines',
  'card_lead',
  'left_group',
];

/** The blocks under the club's types; the very same list when no type changes them. */
export function applyBlockTypes(
  config: TypesConfig,
  blocks: readonly PlanBlock[],
): readonly PlanBlock[] {
  return changeEach(blocks, (block, others) => applyBlockType(config, block, others));
}

/** One block under its type. The other blocks of the plan tell which group a split takes. */
export function applyBlockType(
  config: TypesConfig,
  stored: PlanBlock,
  others: readonly PlanBlock[] = [],
): PlanBlock {
  const block = convertRemovedType(config, stored, others);
  if (block.block_type === TYPED_BLOCK || block.type_id) return block;
  const content = typeContent(builtinType(config, block.block_type), block.content);
  return sameContent(content, block.content) ? block : withField(block, 'content', content);
}

/** Removed built-in types stand in the plan as cards; types that came back are blocks again. */
export function convertRemovedTypes(config: TypesConfig, plan: LessonPlan): LessonPlan {
  const { blocks } = convertRemovedBlocks(config, plan);
  if (blocks === plan.blocks) return plan;
  const removed = blocks.filter(
    ({ block_type }, i) => block_type === TYPED_BLOCK && block_type !== plan.blocks[i]!.block_type,
  );
  const lessons = removed.reduce(
    (left, block) => dropBlockLessons(left, block.instance_id),
    plan.lessons,
  );
  return withField({ ...plan, blocks }, 'lessons', lessons);
}

/** The same for the blocks alone, which is all that a running session keeps of its plan. */
export function convertRemovedBlocks<Part extends Pick<LessonPlan, 'blocks'>>(
  config: TypesConfig,
  part: Part,
): Part {
  const blocks = changeEach(part.blocks, (block, others) =>
    withTypeName(config, convertRemovedType(config, block, others)),
  );
  return blocks === part.blocks ? part : { ...part, blocks };
}

/** A plan from elsewhere under the club's types: removed ones as cards, each block within its minutes. */
export function fitToTypes(config: TypesConfig, plan: LessonPlan): LessonPlan {
  const usable = convertRemovedTypes(config, plan);
  const blocks = changeEach(usable.blocks, block => {
    const duration_min = allowedMinutes(config, block);
    return duration_min === block.duration_min ? block : { ...block, duration_min };
  });
  return blocks === usable.blocks ? usable : { ...usable, blocks };
}

/** The adults' tasks quote the name that the block was added with, and its type may have been renamed. */
function withTypeName(config: TypesConfig, block: PlanBlock): PlanBlock {
  const { type_id, type_name } = block;
  if (!type_name) return block;
  const type = customBlockType(config, type_id) ?? goneBlockType(config, type_id);
  return !type || type.name === type_name ? block : { ...block, type_name: type.name };
}

export function convertRemovedType(
  config: TypesConfig,
  block: PlanBlock,
  others: readonly PlanBlock[] = [],
): PlanBlock {
  if (block.block_type !== TYPED_BLOCK) {
    const { block_type } = block;
    if (block.type_id || !isRemovedBuiltin(config, block_type)) return block;
    return {
      ...block,
      block_type: TYPED_BLOCK,
      type_id: removedTypeId(block_type),
      type_name: builtinType(config, block_type).name,
    };
  }
  const back = builtinOfRemovedId(block.type_id);
  if (!back || isRemovedBuiltin(config, back)) return block;
  const { type_id: _id, type_name: _name, ...kept } = block;
  // As a card the block had wider limits and no group: without both the plan would be refused.
  const needsGroup = back === 'station_split' && !block.content?.left_group;
  return {
    ...kept,
    block_type: back,
    duration_min: allowedMinutes(config, { ...kept, block_type: back }),
    ...(needsGroup && { content: { ...block.content, left_group: leftGroupOfNewSplit(others) } }),
  };
}

/** Whether every class does the block together. */
export function isEveryClassBlock(
  type: Pick<BlockType, 'scope'>,
  block: Pick<PlanBlock, 'block_type' | 'only'>,
): boolean {
  if (block.only) return false;
  return type.scope === 'EITHER'
    ? EVERY_CLASS_TYPES.includes(block.block_type)
    : type.scope === 'EVERY';
}

export function isEveryClassSplit(
  type: Pick<BlockType, 'scope'>,
  block: Pick<PlanBlock, 'block_type' | 'only'>,
): boolean {
  return block.block_type === 'station_split' && isEveryClassBlock(type, block);
}

/** A group split that every class does together has one lesson for all of them. */
export function sameLessonForEveryClass<Lesson>(
  config: TypesConfig,
  block: PlanBlock,
  lessons: Readonly<Record<SlotKey, Lesson | null>>,
  fallback: Lesson | null = null,
): Readonly<Record<SlotKey, Lesson | null>> {
  if (block.type_id || !isEveryClassSplit(blockTypeOf(config, block), block)) return lessons;
  const first = [...TRACKS, 'WHOLE' as const].find(slot => lessons[slot]);
  const lesson = first ? lessons[first] : fallback;
  return forEachSlotKey(() => lesson);
}

/** The place that the club gave a built-in type in place of its usual one. */
export function changedPlace({ id, place }: BlockType): Exclude<BlockPlace, 'EITHER'> | null {
  if (!isBuiltinType(id) || place === 'EITHER') return null;
  return place === BUILTIN_BLOCK_TYPES[id].place ? null : place;
}

export function changedWho({ id, who }: BlockType): WhoLeads | null {
  return isBuiltinType(id) && who !== BUILTIN_BLOCK_TYPES[id].who ? who : null;
}

export function blockTypeMinutes(
  config: TypesConfig,
  block_type: PlanBlockType,
  type_id?: string,
): number {
  return blockTypeOf(config, { block_type, ...(type_id && { type_id }) }).minutes;
}

/** The block's own choices, and what the club set for the type. */
function typeContent(type: BlockType, content: BlockContent = {}): BlockContent | undefined {
  const original = isBuiltinType(type.id) ? BUILTIN_BLOCK_TYPES[type.id] : undefined;
  const own = Object.entries(content).filter(([key]) => PER_BLOCK_KEYS.includes(key));
  const ofType = type.fields
    .filter(field => field.app && !PER_BLOCK_KEYS.includes(field.id) && field.value !== undefined)
    .filter(({ id, value }) => {
      const usual = original?.fields.find(field => field.id === id);
      return !sameJson(value, usual?.value);
    })
    .map(field => [field.id, storedValue(field)]);
  const merged: Record<string, unknown> = Object.fromEntries([...own, ...ofType]);

  const { main } = type;
  const isCardsChanged = main.app === 'spiral' && main.value !== original?.main.value;
  if (isCardsChanged && merged.spiral === undefined) {
    merged.spiral = main.value === main.options?.[0];
  }
  return Object.keys(merged).length > 0 ? (merged as BlockContent) : undefined;
}

/** Choices are stored by their code, so that a renamed option keeps its meaning. */
function storedValue({ id, options, value }: BlockField): unknown {
  const codes = BLOCK_CHOICE_CODES[id];
  return codes && typeof value === 'string' ? codes[options?.indexOf(value) ?? -1] : value;
}

/** The order of the settings says nothing. */
function sameContent(a: BlockContent = {}, b: BlockContent = {}): boolean {
  return sameJson(Object.entries(a).sort(), Object.entries(b).sort());
}

function changeEach(
  blocks: readonly PlanBlock[],
  change: (block: PlanBlock, others: readonly PlanBlock[]) => PlanBlock,
): readonly PlanBlock[] {
  const changed = [...blocks];
  blocks.forEach((block, i) => {
    changed[i] = change(block, changed);
  });
  return changed.every((block, i) => block === blocks[i]) ? blocks : changed;
}
