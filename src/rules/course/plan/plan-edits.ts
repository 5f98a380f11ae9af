import { clamp } from '../../../base/clamp.ts';
import { withChanges, withField } from '../../../base/fields.ts';
import { sameJson } from '../../../base/same-json.ts';
import { spliced } from '../../../base/spliced.ts';
import { trimmedTo } from '../../../base/typed-text.ts';
import type { ClubTier } from '../../model/tiers.ts';
import { type PlanBlockType, TYPED_BLOCK } from './block-types/block-catalogue.ts';
import { type BlockContent, normaliseBlockContent } from './block-types/block-settings.ts';
import type { BlockType, BookChoice, SettingValue } from './block-types/block-type-record.ts';
import { allowedMinutes, type TypesConfig, typeSettingDefault } from './block-types/block-types.ts';
import { cleanupForRemovedBlock } from './classes/class-part-edits.ts';
import { minutesToClock, parseClock } from './clock-text.ts';
import {
  copyBlock,
  type LessonPlan,
  leftGroupOf,
  leftGroupOfNewSplit,
  newInstanceId,
  type PlanBlock,
  withPlanVersion,
} from './lesson-plan.ts';
import { copyBlockLessons, dropBlockLessons } from './lessons/lesson-entries.ts';
import { planFromPreset } from './plan-from-preset.ts';
import { defaultBlockMinutes, type PresetId } from './session-presets.ts';
import { cleanStaffNote } from './staff-notes.ts';

/*
 * How a plan is changed, one function for each thing an adult does. An edit that does not
 * apply gives back the very same plan, so that nothing is saved. Blocks are named by their place.
 */

/** Another ready-made session for the same day and the same adults. */
export function switchPreset(plan: LessonPlan, preset: PresetId): LessonPlan {
  const { lesson, start_clock, staff_mode, adapt, adults } = plan;
  return withPlanVersion({
    ...planFromPreset(preset, lesson, start_clock),
    staff_mode,
    ...(adapt && { adapt }),
    ...(adults && { adults }),
  });
}

/** Adds a block for every class, or for `only` one, of this `level`. */
export function addBlock(
  plan: LessonPlan,
  type: PlanBlockType,
  position: number = plan.blocks.length,
  only?: string,
  minutes: number = defaultBlockMinutes(type),
  level?: ClubTier,
): LessonPlan {
  const own = only && (level === 'B1' || level === 'B2') ? level : null;
  const left_group = own ?? leftGroupOfNewSplit(plan.blocks);
  const block: PlanBlock = {
    instance_id: newInstanceId(plan.blocks, type),
    block_type: type,
    enabled: true,
    duration_min: minutes,
    locked: false,
    ...(type === 'station_split' && { content: { left_group } }),
    ...(only && { only }),
  };
  return insertBlock(plan, position, block);
}

export function addTypedBlock(
  plan: LessonPlan,
  type: Pick<BlockType, 'id' | 'name' | 'minutes'>,
  position: number = plan.blocks.length,
  only?: string,
): LessonPlan {
  return insertBlock(plan, position, {
    instance_id: newInstanceId(plan.blocks, TYPED_BLOCK),
    block_type: TYPED_BLOCK,
    enabled: true,
    duration_min: type.minutes,
    locked: false,
    ...(only && { only }),
    type_id: type.id,
    type_name: trimmedTo(type.name, 30),
  });
}

/** The copy takes the lessons of the block along, not who leads it. */
export function duplicateBlock(plan: LessonPlan, index: number): LessonPlan {
  const block = plan.blocks[index];
  if (!block) return plan;
  const instance_id = newInstanceId(plan.blocks, block.block_type);
  const lessons = copyBlockLessons(plan.lessons, block.instance_id, instance_id);
  const copy = { ...copyBlock(block), instance_id };
  const copied = withField(insertBlock(plan, index + 1, copy), 'lessons', lessons);
  // "Undo" has to find the copy's line of a suggestion, too.
  const adapt = plan.adapt?.map(entry =>
    entry.decision === 'APPLIED' && entry.prompt_in?.includes(block.instance_id)
      ? { ...entry, prompt_in: [...entry.prompt_in, instance_id] }
      : entry,
  );
  return withField(copied, 'adapt', adapt);
}

/** What the plan says of the block goes with it; class-only parts after it close up. */
export function removeBlock(plan: LessonPlan, index: number): LessonPlan {
  const block = plan.blocks[index];
  if (!block) return plan;
  const { class_blocks, who } = cleanupForRemovedBlock(plan, index);
  const lessons = dropBlockLessons(plan.lessons, block.instance_id);
  const { class_blocks: _parts, who: _who, lessons: _lessons, ...rest } = plan;
  return withPlanVersion({
    ...rest,
    blocks: spliced(plan.blocks, index, 1),
    ...(who && { who }),
    ...(class_blocks && { class_blocks }),
    ...(lessons && { lessons }),
  });
}

export function setBlockEnabled(plan: LessonPlan, index: number, enabled: boolean): LessonPlan {
  return editBlock(plan, index, block => withChanges(block, { enabled }));
}

export function moveBlock(plan: LessonPlan, from: number, to: number): LessonPlan {
  const block = plan.blocks[from];
  const target = clamp(Math.trunc(to), 0, plan.blocks.length - 1);
  if (!block || target === from) return plan;
  return { ...plan, blocks: spliced(spliced(plan.blocks, from, 1), target, 0, block) };
}

/** Keeps the minutes within what the club allows for the block's type. */
export function setBlockMinutes(
  plan: LessonPlan,
  index: number,
  minutes: number,
  config?: TypesConfig,
): LessonPlan {
  if (!Number.isFinite(minutes)) return plan;
  return editBlock(plan, index, block => {
    const changed = { ...block, duration_min: Math.round(minutes) };
    return withChanges(block, { duration_min: allowedMinutes(config, changed) });
  });
}

export function setBlockContent(
  plan: LessonPlan,
  index: number,
  changes: BlockContent,
): LessonPlan {
  return editBlock(plan, index, block => {
    const content = normaliseBlockContent(block.block_type, { ...block.content, ...changes });
    return sameJson(content, block.content) ? block : withField(block, 'content', content);
  });
}

/** Back to the defaults; a group split always keeps a group at the big screen. */
export function resetBlockContent(plan: LessonPlan, index: number): LessonPlan {
  return editBlock(plan, index, block => {
    if (block.block_type !== 'station_split') {
      return block.content ? withField(block, 'content', undefined) : block;
    }
    const others = plan.blocks.filter(other => other !== block);
    const left_group = block.only ? leftGroupOf(block) : leftGroupOfNewSplit(others);
    const content = { left_group };
    return sameJson(content, block.content) ? block : { ...block, content };
  });
}

/** Only what differs from the type's default is kept; nothing given resets the setting. */
export function setBlockValue(
  plan: LessonPlan,
  index: number,
  settingId: string,
  value: SettingValue | undefined,
  type?: BlockType,
): LessonPlan {
  if (!settingId) return plan;
  const isDefault = type && sameJson(value, typeSettingDefault(type, settingId));
  return editBlock(plan, index, block => {
    const others = Object.entries(block.values ?? {}).filter(([id]) => id !== settingId);
    const entries = value === undefined || isDefault ? others : [...others, [settingId, value]];
    const values = entries.length > 0 ? Object.fromEntries(entries) : undefined;
    return sameJson(values, block.values) ? block : withField(block, 'values', values);
  });
}

/** The picture book of a story block: the lesson's own or one from the story shelf. */
export function setStoryBook(plan: LessonPlan, index: number, book: BookChoice): LessonPlan {
  return editBlock(plan, index, block => {
    if (block.block_type !== 'storytelling') return block;
    const { story: _story, ...others } = block.content ?? {};
    const content = normaliseBlockContent('storytelling', { ...others, book });
    return sameJson(content, block.content) ? block : withField(block, 'content', content);
  });
}

export function setBlockComment(plan: LessonPlan, index: number, text: string): LessonPlan {
  const comment = cleanStaffNote(text);
  return editBlock(plan, index, block =>
    comment === block.comment ? block : withField(block, 'comment', comment),
  );
}

export function setStartClock(plan: LessonPlan, text: string): LessonPlan {
  const minutes = parseClock(text);
  return minutes === null ? plan : withChanges(plan, { start_clock: minutesToClock(minutes) });
}

function insertBlock(plan: LessonPlan, position: number, block: PlanBlock): LessonPlan {
  const at = clamp(Math.trunc(position), 0, plan.blocks.length);
  return withPlanVersion({ ...plan, blocks: spliced(plan.blocks, at, 0, block) });
}

/** The very same plan when there is no such block or the edit leaves it as it is. */
function editBlock(
  plan: LessonPlan,
  index: number,
  edit: (block: PlanBlock) => PlanBlock,
): LessonPlan {
  const block = plan.blocks[index];
  const edited = block && edit(block);
  if (!edited || edited === block) return plan;
  return withPlanVersion({ ...plan, blocks: spliced(plan.blocks, index, 1, edited) });
}
