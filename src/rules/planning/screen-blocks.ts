import type { ClassTimelineRow } from '../course/plan/classes/timeline-rows.ts';
import type { LessonPlan } from '../course/plan/lesson-plan.ts';
import { blockViewNumber } from '../course/run/stop-navigation.ts';

/** A block of the plan that a class takes at the big screen. */
export interface ScreenBlock {
  /** The block's instance id. */
  readonly id: string;
  /** Its step on the big screen, from 1. */
  readonly no: number;
  readonly label: string;
  /** Of a card: a plan may have several. */
  readonly title: string | undefined;
  readonly clock: string | null;
  /** Every class takes it together. */
  readonly whole: boolean;
}

/** The blocks that the big screen can jump to for one class; a block taken in two halves comes once. */
export function screenBlocksOf(plan: LessonPlan, rows: readonly ClassTimelineRow[]): ScreenBlock[] {
  const blocks = new Map<string, ScreenBlock>();
  for (const { on_screen, enabled, block_index, label, start_clock, whole } of rows) {
    if (!on_screen || !enabled || block_index === null) continue;
    const block = plan.blocks[block_index];
    const id = block?.instance_id;
    if (!id || blocks.has(id)) continue;
    const no = blockViewNumber(plan, id);
    const title = block.block_type === 'custom_card' ? block.content?.card_title : undefined;
    if (no !== null) blocks.set(id, { id, no, label, title, clock: start_clock, whole });
  }
  return [...blocks.values()].sort((a, b) => a.no - b.no);
}
