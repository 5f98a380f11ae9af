import type { StaffMode } from '../../model/club-constants.ts';
import type { LessonPlan } from './lesson-plan.ts';

/** What another number of adults does to the plan: reading buddies need three. */
export interface StaffModeChange {
  readonly to: StaffMode;
  /** The plan has that mode already. */
  readonly same: boolean;
  /** Instance ids of blocks to switch off, and on. */
  readonly hide: readonly string[];
  readonly show: readonly string[];
}

export function staffModeChange(plan: LessonPlan, to: StaffMode): StaffModeChange {
  const same = plan.staff_mode === to;
  const buddyBlocks = (enabled: boolean) =>
    plan.blocks
      .filter(block => block.block_type === 'buddy_reading' && block.enabled === enabled)
      .map(block => block.instance_id);
  return {
    to,
    same,
    hide: !same && to === '2_ADULTS' ? buddyBlocks(true) : [],
    show: !same && to === '3_ADULTS' ? buddyBlocks(false) : [],
  };
}

/** The blocks stay as they are when the session would have none left to run. */
export function applyStaffModeChange(
  plan: LessonPlan,
  { to, hide, show }: StaffModeChange,
): LessonPlan {
  if (plan.staff_mode === to && hide.length + show.length === 0) return plan;
  const blocks = plan.blocks.map(block => {
    const id = block.instance_id;
    const enabled = hide.includes(id) ? false : show.includes(id) || block.enabled;
    return enabled === block.enabled ? block : { ...block, enabled };
  });
  const isRunnable = blocks.some(block => block.enabled);
  return { ...plan, staff_mode: to, ...(isRunnable && { blocks }) };
}
