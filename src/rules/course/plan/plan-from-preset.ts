/*
 * Builds a complete lesson plan from a session preset, always starting from three adults. A
 * requested staff mode is then applied to that plan as a change.
 */
import type { StaffMode } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { DEFAULT_START_CLOCK, type LessonPlan } from './lesson-plan.ts';
import { type PresetId, presetBlocks, SESSION_PRESETS } from './session-presets.ts';
import { applyStaffModeChange, staffModeChange } from './staff-mode-change.ts';

export function planFromPreset(
  preset: PresetId,
  lesson: LessonId | null,
  startClock: string = DEFAULT_START_CLOCK,
  staffMode?: StaffMode,
): LessonPlan {
  const { label, total_min } = SESSION_PRESETS[preset];
  const plan: LessonPlan = {
    schema_version: '1.4.0',
    schedule_name: label,
    lesson,
    start_clock: startClock,
    target_total_min: total_min,
    staff_mode: '3_ADULTS',
    preset_id: preset,
    blocks: presetBlocks(preset),
  };
  // The change is worked out from the plan itself, so its blocks must be in place first.
  return staffMode ? applyStaffModeChange(plan, staffModeChange(plan, staffMode)) : plan;
}
