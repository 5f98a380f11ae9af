import type { Seat, StaffMode } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { QaLayerId, WidgetType } from '../lesson/lesson-script.ts';
import type { LeftGroup, PlanBlockType } from './block-types/block-catalogue.ts';
import type { BlockContent } from './block-types/block-settings.ts';
import type { BlockType, SettingValue } from './block-types/block-type-record.ts';
import type { ClassBlock } from './classes/class-only-parts.ts';
import type { WhoLeads } from './classes/plan-classes.ts';
import type { LessonRef } from './lessons/block-lessons.ts';
import type { PresetId } from './session-presets.ts';

/*
 * The record of a session plan: what one club session does, block by block. It lies in the class
 * session, in saved templates and in plan files; optional fields are left out rather than empty.
 */

export interface LessonPlan {
  /** The lowest version that can hold the plan, so that older devices read what they can. */
  readonly schema_version: PlanVersion;
  readonly schedule_name: string;
  readonly lesson: LessonId | null;
  /** Local time, `10:00`. */
  readonly start_clock: string;
  readonly target_total_min: number;
  readonly staff_mode: StaffMode;
  readonly preset_id: PresetId | null;
  /** The session runs the enabled ones in this order. */
  readonly blocks: readonly PlanBlock[];
  readonly adapt?: readonly AdaptDecision[];
  /** Teacher ids; null is a seat left empty on purpose. */
  readonly adults?: PlanAdults;
  /** Who leads one row of one class, by `<class>:<row key>`. */
  readonly who?: Readonly<Record<string, WhoLeads>>;
  readonly class_blocks?: readonly ClassBlock[];
  readonly lessons?: PlanLessons;
  /** Types that the club made and this plan uses; only templates and files carry them. */
  readonly block_types?: readonly BlockType[];
}

export type PlanAdults = Readonly<Partial<Record<Seat, string | null>>>;

/** By `<instance id>` or `<instance id>@<class>`; null gives the block no lesson. */
export type PlanLessons = Readonly<Record<string, PlannedLesson | null>>;

export interface PlannedLesson extends LessonRef {
  /** Nobody picked it: it came next. */
  readonly suggested?: true;
}

export interface PlanBlock {
  readonly instance_id: string;
  readonly block_type: PlanBlockType;
  readonly enabled: boolean;
  readonly duration_min: number;
  /** The session clock never changes the minutes of a locked block. */
  readonly locked: boolean;
  readonly content?: BlockContent;
  readonly chime?: BlockChime;
  readonly staff_notes?: Readonly<Partial<Record<Seat, string>>>;
  readonly prompt_add?: readonly string[];
  readonly mentor_note?: string;
  readonly comment?: string;
  /** The one class that takes part: a class key or a level. */
  readonly only?: string;
  /** Settings of the block type that differ from its defaults. */
  readonly values?: Readonly<Record<string, SettingValue>>;
  readonly type_id?: string;
  /** Still shown when the type itself is gone. */
  readonly type_name?: string;
}

/** False silences a bell; the banner comes with the half-time bell. */
export interface BlockChime {
  readonly on_start?: boolean;
  readonly midpoint?: boolean;
  readonly midpoint_banner?: string;
}

/** What an adult decided about a suggestion to adapt the plan. */
export type AdaptDecision =
  | { readonly id: string; readonly decision: 'DISMISSED' }
  | {
      readonly id: string;
      readonly decision: 'APPLIED';
      /** What the suggestion switched on, so that it can be switched off again. */
      readonly undo?: readonly AdaptUndo[];
      readonly prompt_line?: string;
      /** The blocks that got the line. */
      readonly prompt_in?: readonly string[];
    };

export interface AdaptUndo {
  readonly instance_id: string;
  readonly tools_on?: readonly WidgetType[];
  readonly qa_on?: readonly QaLayerId[];
}

export const PLAN_VERSIONS = ['1.4.0', '1.5.0', '1.6.0', '1.7.0'] as const;
export type PlanVersion = (typeof PLAN_VERSIONS)[number];
export const CURRENT_PLAN_VERSION: PlanVersion = '1.7.0';

export const DEFAULT_START_CLOCK = '10:00';
export const MAX_PLAN_BLOCKS = 40;

export const BLOCK_NAMES: Readonly<Record<PlanBlockType, string>> = {
  silent_signal: 'Warm-up',
  station_split: 'Groups',
  break: 'Break',
  storytelling: 'Picture book',
  buddy_reading: 'Reading buddies',
  tiered_qa: 'Story questions',
  learning_game: 'Class game',
  fold_and_bookbank: 'Little book and take home',
  custom_card: 'Custom card',
  one_to_one_tests: 'One-to-one tests',
  typed: 'Your block',
};

type VersionedFields = Pick<LessonPlan, 'blocks' | 'lessons' | 'adults' | 'who' | 'class_blocks'>;

export function planVersionFor(plan: VersionedFields): PlanVersion {
  const { blocks, lessons, adults, who, class_blocks } = plan;
  if (blocks.some(block => block.values || block.type_id || block.content?.book)) return '1.7.0';
  if (lessons || blocks.some(block => block.only)) return '1.6.0';
  return adults || who || class_blocks ? '1.5.0' : '1.4.0';
}

export function withPlanVersion<Plan extends LessonPlan>(plan: Plan): Plan {
  return { ...plan, schema_version: planVersionFor(plan) };
}

/** `storytelling-2`: the lowest number that no block of the plan has. */
export function newInstanceId(
  blocks: readonly Pick<PlanBlock, 'instance_id'>[],
  type: PlanBlockType,
): string {
  const used = new Set(blocks.map(block => block.instance_id));
  let n = 1;
  while (used.has(`${type}-${n}`)) n += 1;
  return `${type}-${n}`;
}

/** Where a block stands among those that the session runs, from 1. */
export function enabledBlockOrdinal(
  blocks: readonly PlanBlock[],
  instanceId: string,
): { block: PlanBlock; ordinal: number; count: number } | null {
  const enabled = blocks.filter(block => block.enabled);
  const at = enabled.findIndex(block => block.instance_id === instanceId);
  const block = enabled[at];
  return block ? { block, ordinal: at + 1, count: enabled.length } : null;
}

/** Groups for every class; after the first such round the adults change over. */
export function isGroupRound({
  block_type,
  only,
}: Pick<PlanBlock, 'block_type' | 'only'>): boolean {
  return block_type === 'station_split' && !only;
}

/** Whether the block's tests give nobody a level. */
export function isForSkillChecks({ values }: Pick<PlanBlock, 'values'>): boolean {
  return values?.main === 'Skill check';
}

/** Only plans of older versions have it, in which the big screen shows who reads with whom. */
export function hasBuddyReading(plan: Pick<LessonPlan, 'blocks'> | undefined): boolean {
  return !!plan?.blocks.some(
    ({ enabled, block_type }) => enabled && block_type === 'buddy_reading',
  );
}

/** The class that works at the big screen in a group split. */
export function leftGroupOf(block: Pick<PlanBlock, 'content'>): LeftGroup {
  return block.content?.left_group ?? 'B1';
}

/** The group that a new split puts at the big screen: F1 has its turn first. */
export function leftGroupOfNewSplit(others: readonly Pick<PlanBlock, 'content'>[]): LeftGroup {
  return others.some(block => block.content?.left_group === 'B1') ? 'B2' : 'B1';
}

/** A block that shares nothing with the one it was copied from. */
export function copyBlock(block: PlanBlock): PlanBlock {
  return structuredClone(block);
}
