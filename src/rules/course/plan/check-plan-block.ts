/*
 * Checks one block of a plan that was read and builds a clean block from it. Faults do not stop
 * the check: each adds a line to the shared `problems` list, so one pass can report several. At
 * the end the length of that list decides, and a block that added a line is dropped as a whole.
 * The helpers for content, chime and values write to the same list, so their results count only if
 * that last test passes.
 */
import { type Fields, isFields } from '../../../base/fields.ts';
import { asText, isNameUpTo, isTextUpTo } from '../../../base/typed-text.ts';
import {
  type BlockLimits,
  isBuiltinType,
  type PlanBlockType,
  TYPED_BLOCK,
} from './block-types/block-catalogue.ts';
import {
  type BlockContent,
  normalisePromptAdd,
  parseStaffNotes,
  validateBlockContent,
} from './block-types/block-settings.ts';
import { CUSTOM_TYPE_PREFIX } from './block-types/block-type-record.ts';
import { isSettingValue } from './block-types/setting-values.ts';
import { isClassName } from './classes/plan-classes.ts';
import type { BlockChime, PlanBlock } from './lesson-plan.ts';
import { cleanStaffNote, STAFF_NOTE_MAX } from './staff-notes.ts';

const MAX_VALUES = 13;

export function isPlanBlockType(value: unknown): value is PlanBlockType {
  return value === TYPED_BLOCK || isBuiltinType(value);
}

/** A block as it was read, made sound; nothing when it left a line in `problems`. */
export function checkPlanBlock(
  raw: unknown,
  path: string,
  limits: BlockLimits,
  problems: string[],
): PlanBlock | undefined {
  // The list may already hold lines about other parts of the plan. Comparing with this length
  // later shows whether this block added any.
  const before = problems.length;
  const report = (problem: string) => problems.push(`${path}${problem}`);
  if (!isFields(raw)) {
    report(': should be a block.');
    return undefined;
  }
  const { instance_id, block_type, enabled, locked, duration_min, type_id } = raw;
  // An unknown type becomes undefined, and the checks that depend on the type are then skipped
  // instead of adding misleading lines.
  const type = isPlanBlockType(block_type) ? block_type : undefined;

  if (!isNameUpTo(instance_id, 60)) report('.instance_id: should be a short name.');
  if (!type) report(`.block_type: unknown block "${asText(block_type)}".`);
  if (type === TYPED_BLOCK && type_id === undefined) {
    report('.type_id: a block of your own type needs its type.');
  }
  if (typeof enabled !== 'boolean') report('.enabled: should be true or false.');
  if (typeof locked !== 'boolean') report('.locked: should be true or false.');
  if (type) {
    // The limits can depend on the club's own type, so its id is passed along when it is a string.
    const { min, max } = limits(type, typeof type_id === 'string' ? type_id : undefined);
    // Anything but a whole number becomes NaN, and comparisons with NaN are false. The negated
    // test below therefore reports it, while `minutes < min || minutes > max` would let it
    // through. With limits of 5 and 30, both "10" and 31 are reported.
    const minutes = Number.isInteger(duration_min) ? (duration_min as number) : Number.NaN;
    if (!(minutes >= min && minutes <= max)) {
      report(`.duration_min: should be a whole number from ${min} to ${max}.`);
    }
  }
  const content = checkContent(raw.content, type, path, problems);
  // Asked only while the block has no other fault, since content that failed its own check may
  // come back as undefined and would be reported a second time here.
  if (type === 'station_split' && !content?.left_group && problems.length === before) {
    report('.content.left_group: a split block needs B1 or B2 on the left.');
  }
  const chime = checkChime(raw.chime, path, problems);
  const staff_notes =
    raw.staff_notes === undefined
      ? undefined
      : parseStaffNotes(raw.staff_notes, `${path}.staff_notes`, problems);
  // A `prompt_add` that is not a list is left out without a line in `problems`, so it does not
  // cost the plan its block.
  const prompt_add = Array.isArray(raw.prompt_add) ? normalisePromptAdd(raw.prompt_add) : undefined;
  for (const key of ['mentor_note', 'comment'] as const) {
    if (raw[key] !== undefined && !isTextUpTo(raw[key], STAFF_NOTE_MAX)) {
      report(`.${key}: should be text up to ${STAFF_NOTE_MAX} letters.`);
    }
  }
  if (raw.only !== undefined && !isClassName(raw.only)) report('.only: should be a class.');
  const values = checkValues(raw.values, path, problems);
  // The id is checked for every block that carries one, not just for those of the club's own type.
  if (type_id !== undefined && !isOwnTypeId(type_id)) {
    report('.type_id: should be a block type id.');
  }
  if (raw.type_name !== undefined && !isNameUpTo(raw.type_name, 30)) {
    report('.type_name: should be a name up to 30 letters.');
  }
  // Everything below relies on this return: the casts and `type_name.trim()` hold only because
  // each field has passed its check.
  if (problems.length > before) return undefined;

  const mentor_note = cleanStaffNote(raw.mentor_note);
  const comment = cleanStaffNote(raw.comment);
  const { only, type_name } = raw as Pick<PlanBlock, 'only' | 'type_name'>;
  // The block is rebuilt from named fields, so unknown keys of the raw data do not travel on.
  // Optional fields are added only when they have something to hold, which keeps keys with
  // undefined out of the stored plan.
  return {
    ...({ instance_id, block_type, enabled, duration_min, locked } as PlanBlock),
    ...(content && { content }),
    ...(chime && { chime }),
    ...(staff_notes && { staff_notes }),
    ...(prompt_add && { prompt_add }),
    ...(mentor_note && { mentor_note }),
    ...(comment && { comment }),
    ...(only !== undefined && { only }),
    ...(values && { values }),
    ...(type_id !== undefined && { type_id: type_id as string }),
    ...(type_name !== undefined && { type_name: type_name.trim() }),
  };
}

/** Types that did not come with the application are known by such an id. */
export function isOwnTypeId(value: unknown): value is string {
  // The prefix keeps these ids apart from the built-in ones.
  return isTextUpTo(value, 60) && value.startsWith(CUSTOM_TYPE_PREFIX);
}

function checkContent(
  raw: unknown,
  type: PlanBlockType | undefined,
  path: string,
  problems: string[],
): BlockContent | undefined {
  if (raw === undefined) return undefined;
  if (!isFields(raw)) {
    problems.push(`${path}.content: should be an object.`);
    return undefined;
  }
  // Without a known type there are no rules to check against; the caller has already reported the
  // type.
  return type && validateBlockContent(type, raw, `${path}.content`, problems);
}

function checkChime(raw: unknown, path: string, problems: string[]): BlockChime | undefined {
  if (raw === undefined) return undefined;
  if (!isFields(raw)) {
    problems.push(`${path}.chime: should be an object.`);
    return undefined;
  }
  // A wrong entry is reported but still copied below. That does no harm, because the caller drops
  // the whole block once a line was added.
  for (const key of ['on_start', 'midpoint'] as const) {
    if (raw[key] !== undefined && typeof raw[key] !== 'boolean') {
      problems.push(`${path}.chime.${key}: should be true or false.`);
    }
  }
  if (raw.midpoint_banner !== undefined && !isTextUpTo(raw.midpoint_banner, 120)) {
    problems.push(`${path}.chime.midpoint_banner: should be text up to 120 letters.`);
  }
  return keepFields<BlockChime>(raw, ['on_start', 'midpoint', 'midpoint_banner']);
}

function checkValues(raw: unknown, path: string, problems: string[]): PlanBlock['values'] {
  if (raw === undefined) return undefined;
  // Too many settings are refused together; the list is not cut to fit.
  if (!isFields(raw) || Object.keys(raw).length > MAX_VALUES) {
    problems.push(`${path}.values: should be up to ${MAX_VALUES} settings.`);
    return undefined;
  }
  for (const [key, value] of Object.entries(raw)) {
    // The type may be unknown on this device, so only the key's length and the general shape of
    // the value are tested, not whether they match a field.
    if (key.length === 0 || key.length > 60 || !isSettingValue(value)) {
      problems.push(`${path}.values.${key}: should be a setting's value.`);
    }
  }
  // An empty object counts as no settings at all.
  return Object.keys(raw).length > 0 ? (raw as PlanBlock['values']) : undefined;
}

function keepFields<Result extends object>(
  raw: Fields,
  keys: readonly (keyof Result & string)[],
): Result | undefined {
  // Only undefined is left out, so a false that was set on purpose stays.
  const kept = keys.filter(key => raw[key] !== undefined).map(key => [key, raw[key]]);
  return kept.length > 0 ? (Object.fromEntries(kept) as Result) : undefined;
}
