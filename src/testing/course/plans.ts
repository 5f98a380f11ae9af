import type { PlanBlockType } from '../../rules/course/plan/block-types/block-catalogue.ts';
import type { BlockType } from '../../rules/course/plan/block-types/block-type-record.ts';
import type { TypesConfig } from '../../rules/course/plan/block-types/block-types.ts';
import { normalizeBlockType } from '../../rules/course/plan/block-types/clean-block-type.ts';
import type { LessonPlan, PlanBlock } from '../../rules/course/plan/lesson-plan.ts';
import { defaultBlockMinutes } from '../../rules/course/plan/session-presets.ts';

/** A block that is on and has its usual minutes: `aBlock('break')` is `break-1`. */
export function aBlock(type: PlanBlockType, fields: Partial<PlanBlock> = {}): PlanBlock {
  return {
    instance_id: `${type}-1`,
    block_type: type,
    enabled: true,
    duration_min: defaultBlockMinutes(type),
    locked: false,
    ...(type === 'station_split' && { content: { left_group: 'B1' } }),
    ...fields,
  };
}

/** A plan of these blocks that starts at ten. */
export function aPlan(blocks: readonly PlanBlock[], fields: Partial<LessonPlan> = {}): LessonPlan {
  return {
    schema_version: '1.4.0',
    schedule_name: 'Saturday',
    lesson: null,
    start_clock: '10:00',
    target_total_min: 120,
    staff_mode: '3_ADULTS',
    preset_id: null,
    blocks,
    ...fields,
  };
}

/** A type that the club made itself. */
export function aBlockType(fields: Partial<BlockType> = {}): BlockType {
  return normalizeBlockType({ id: 'bt-1', name: 'Drumming', ...fields });
}

/** Club settings with built-in types as the club edited them, and its own types. */
export function withTypes(
  builtin: Readonly<Record<string, Partial<BlockType>>>,
  custom: readonly BlockType[] = [],
): NonNullable<TypesConfig> {
  const edited = Object.entries(builtin).map(([id, fields]) => [
    id,
    { ...normalizeBlockType({ id }), ...fields },
  ]);
  return { club_block_types: { builtin: Object.fromEntries(edited), custom } };
}
