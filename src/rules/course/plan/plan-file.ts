import { clamp } from '../../../base/clamp.ts';
import { compareCodeUnits } from '../../../base/compare.ts';
import { type Fields, isFields, isOneOf } from '../../../base/fields.ts';
import { sameJson } from '../../../base/same-json.ts';
import { asText, isNameUpTo } from '../../../base/typed-text.ts';
import { STAFF_MODES } from '../../model/club-constants.ts';
import { isLessonId } from '../../model/lesson-ids.ts';
import { cleanAdaptLog } from './adapt-log.ts';
import { BLOCK_CATALOGUE, type BlockLimits, TYPED_BLOCK } from './block-types/block-catalogue.ts';
import { convertRemovedTypes, fitToTypes } from './block-types/block-type-effects.ts';
import type { BlockType } from './block-types/block-type-record.ts';
import {
  type BlockTypesConfig,
  blockLimitsFor,
  customBlockType,
  type TypesConfig,
} from './block-types/block-types.ts';
import { normalizeBlockType } from './block-types/clean-block-type.ts';
import { customCardProblems } from './block-types/custom-cards.ts';
import { mergeBlockTypes } from './block-types/merge-block-types.ts';
import { checkPlanBlock, isOwnTypeId, isPlanBlockType } from './check-plan-block.ts';
import { checkAdults, checkClassBlocks, checkWho } from './classes/check-class-parts.ts';
import { minutesToClock, parseClock } from './clock-text.ts';
import {
  CURRENT_PLAN_VERSION,
  type LessonPlan,
  MAX_PLAN_BLOCKS,
  PLAN_VERSIONS,
  type PlanBlock,
  planVersionFor,
} from './lesson-plan.ts';
import { checkPlanLessons } from './lessons/lesson-entries.ts';
import { PRESET_IDS } from './session-presets.ts';

/*
 * Every plan from outside the running edit passes through here: stored in a session, saved as a
 * template or opened from a file. A plan with any fault is refused with a line for each.
 */

export type ParsedPlan =
  | { readonly ok: true; readonly schedule: LessonPlan }
  | { readonly ok: false; readonly problems: string[] };

const MAX_BLOCK_TYPES = 40;
/** The widest limits that a club can give a block type. */
const ANY_CLUBS_MINUTES = BLOCK_CATALOGUE[TYPED_BLOCK];

export function parseLessonPlan(raw: unknown, config?: TypesConfig): ParsedPlan {
  return parseWithin(blockLimitsFor(config), raw);
}

function parseWithin(limits: BlockLimits, raw: unknown): ParsedPlan {
  if (!isFields(raw)) {
    return { ok: false, problems: ['This file does not hold a lesson plan.'] };
  }
  if (!isOneOf(PLAN_VERSIONS, raw.schema_version)) {
    const problem = `Unknown plan version "${asText(raw.schema_version)}". This app reads version ${CURRENT_PLAN_VERSION}.`;
    return { ok: false, problems: [problem] };
  }
  const problems: string[] = [];
  checkPlanFields(raw, problems);
  const blocks = checkPlanBlocks(raw.blocks, limits, problems);
  const adults = checkAdults(raw.adults, problems);
  const who = checkWho(raw.who, problems);
  const class_blocks = checkClassBlocks(raw.class_blocks, problems, blocks);
  const lessons = checkPlanLessons(raw.lessons, blocks, problems);
  if (problems.length > 0) return { ok: false, problems };

  const fields = raw as unknown as LessonPlan;
  const adapt = cleanAdaptLog(raw.adapt);
  const block_types = readBlockTypes(raw.block_types);
  return {
    ok: true,
    schedule: {
      schema_version: planVersionFor({ blocks, lessons, adults, who, class_blocks }),
      schedule_name: fields.schedule_name.trim(),
      lesson: fields.lesson,
      start_clock: minutesToClock(parseClock(fields.start_clock)!),
      target_total_min: fields.target_total_min,
      staff_mode: fields.staff_mode,
      preset_id: fields.preset_id,
      blocks,
      ...(adapt && { adapt }),
      ...(adults && { adults }),
      ...(who && { who }),
      ...(class_blocks && { class_blocks }),
      ...(lessons && { lessons }),
      ...(block_types && { block_types }),
    },
  };
}

/**
 * Reads a plan that the application stored itself. A club may have changed its block types since. Their
 * limits: the blocks are brought within them, or the session's whole plan would be lost. A type was deleted
 * or restored: its blocks are cards or themselves again, for the big screen and the adults alike.
 */
export function parseStoredPlan(raw: unknown, config: TypesConfig): ParsedPlan {
  if (!isFields(raw) || !Array.isArray(raw.blocks)) return parseLessonPlan(raw, config);
  const limits = blockLimitsFor(config);
  const blocks = raw.blocks.map((block: unknown) => {
    if (!isFields(block) || !isPlanBlockType(block.block_type)) return block;
    const { duration_min, type_id } = block;
    if (!Number.isFinite(duration_min)) return block;
    const { min, max } = limits(
      block.block_type,
      typeof type_id === 'string' ? type_id : undefined,
    );
    return { ...block, duration_min: clamp(duration_min as number, min, max) };
  });
  const parsed = parseLessonPlan({ ...raw, blocks }, config);
  return parsed.ok ? { ...parsed, schedule: convertRemovedTypes(config, parsed.schedule) } : parsed;
}

/**
 * Checked for no club, a file keeps to the built-in minutes. The club that made it may have changed them:
 * for a club, the blocks are brought within its own.
 */
export function parsePlanFile(text: string, config?: TypesConfig): ParsedPlan {
  let raw: unknown;
  try {
    raw = JSON.parse(text);
  } catch {
    return { ok: false, problems: ['This is not a lesson plan file (it is not JSON).'] };
  }
  if (!config) return parseLessonPlan(raw);
  const parsed = parseWithin(() => ANY_CLUBS_MINUTES, raw);
  return parsed.ok ? { ...parsed, schedule: fitToTypes(config, parsed.schedule) } : parsed;
}

/** The plan for another device: without this club's adults and its decisions on suggestions. */
export function writePlanFile(plan: LessonPlan, config?: TypesConfig): string {
  const { who, class_blocks, lessons } = plan;
  const block_types = config ? usedBlockTypes(plan.blocks, config) : (plan.block_types ?? []);
  const content = {
    schedule_name: plan.schedule_name,
    lesson: plan.lesson,
    start_clock: plan.start_clock,
    target_total_min: plan.target_total_min,
    staff_mode: plan.staff_mode,
    preset_id: plan.preset_id,
    blocks: plan.blocks,
    ...(who && Object.keys(who).length > 0 && { who }),
    ...(class_blocks && { class_blocks }),
    ...(lessons && { lessons }),
    ...(block_types.length > 0 && { block_types }),
  };
  const file = { schema_version: planVersionFor(content), ...content };
  return `${JSON.stringify(file, null, 2)}\n`;
}

/** `lesson-plan-L03-standard-120-minutes.json` */
export function planFileName({
  lesson,
  schedule_name,
}: Pick<LessonPlan, 'lesson' | 'schedule_name'>): string {
  const slug = schedule_name
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');
  return `${['lesson-plan', lesson, slug].filter(Boolean).join('-')}.json`;
}

/** What the plan's cards say that children must not read on the big screen. */
export function planCardProblems(plan: LessonPlan, config?: TypesConfig): string[] {
  const parsed = parseLessonPlan(plan, config);
  if (!parsed.ok) return parsed.problems;
  return parsed.schedule.blocks.flatMap(({ block_type, content = {} }, i) => {
    if (block_type === 'custom_card') {
      return customCardProblems(content, `Part ${i + 1} (custom card)`);
    }
    if (block_type === 'one_to_one_tests') {
      return customCardProblems(content, `Part ${i + 1} (quiet activity card)`);
    }
    return [];
  });
}

/** The club's own types among those of the blocks. */
export function usedBlockTypes(blocks: readonly PlanBlock[], config: TypesConfig): BlockType[] {
  const ids = new Set(
    blocks.flatMap(({ block_type, type_id }) =>
      block_type === TYPED_BLOCK && type_id ? [type_id] : [],
    ),
  );
  return [...ids].sort(compareCodeUnits).flatMap(id => customBlockType(config, id) ?? []);
}

/** The club's block types with those that a file or template brought along. */
export function mergePlanBlockTypes(
  club: BlockTypesConfig | undefined,
  brought: readonly BlockType[] | undefined,
): BlockTypesConfig | undefined {
  if (!brought?.length) return club;
  const merged = mergeBlockTypes(club, { custom: brought });
  return sameJson(merged, club) ? club : merged;
}

function checkPlanFields(raw: Fields, problems: string[]): void {
  const { schedule_name, lesson, start_clock, target_total_min: total, staff_mode } = raw;
  if (!isNameUpTo(schedule_name, 60)) {
    problems.push('schedule_name: should be a name up to 60 letters.');
  }
  if (lesson !== null && !isLessonId(lesson)) {
    problems.push('lesson: should be L01 to L12, or null.');
  }
  if (typeof start_clock !== 'string' || parseClock(start_clock) === null) {
    problems.push('start_clock: should be a time like 10:00.');
  }
  if (!Number.isInteger(total) || (total as number) < 10 || (total as number) > 300) {
    problems.push('target_total_min: should be a whole number from 10 to 300.');
  }
  if (!isOneOf(STAFF_MODES, staff_mode)) {
    problems.push('staff_mode: should be 3_ADULTS or 2_ADULTS.');
  }
  if (raw.preset_id !== null && !isOneOf(PRESET_IDS, raw.preset_id)) {
    problems.push(`preset_id: unknown preset "${asText(raw.preset_id)}".`);
  }
}

function checkPlanBlocks(raw: unknown, limits: BlockLimits, problems: string[]): PlanBlock[] {
  if (!Array.isArray(raw) || raw.length === 0 || raw.length > MAX_PLAN_BLOCKS) {
    problems.push(`blocks: should be a list of 1 to ${MAX_PLAN_BLOCKS} blocks.`);
    return [];
  }
  const blocks = new Map<string, PlanBlock>();
  let isEverySound = true;
  raw.forEach((entry: unknown, i) => {
    const block = checkPlanBlock(entry, `blocks[${i}]`, limits, problems);
    if (!block) {
      isEverySound = false;
    } else if (blocks.has(block.instance_id)) {
      problems.push(`blocks[${i}].instance_id: "${block.instance_id}" is used twice.`);
    } else {
      blocks.set(block.instance_id, block);
    }
  });
  const sound = [...blocks.values()];
  if (isEverySound && !sound.some(block => block.enabled)) {
    problems.push('blocks: at least one block must be on.');
  }
  return sound;
}

/** Readable types of the plan's own; the others are dropped silently. */
function readBlockTypes(raw: unknown): BlockType[] | undefined {
  const types = new Map<string, BlockType>();
  for (const entry of Array.isArray(raw) ? raw : []) {
    if (!isFields(entry) || !isOwnTypeId(entry.id) || entry.deleted_at !== undefined) continue;
    if (types.size === MAX_BLOCK_TYPES) break;
    types.set(entry.id, normalizeBlockType(entry));
  }
  return types.size > 0 ? [...types.values()] : undefined;
}
