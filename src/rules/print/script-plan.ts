import type { TypesConfig } from '../course/plan/block-types/block-types.ts';
import type { PlanBlock } from '../course/plan/lesson-plan.ts';
import { parseStoredPlan } from '../course/plan/plan-file.ts';
import { type Pacing, type PacingSnapshot, snapshotPacing } from '../course/run/pacing.ts';
import { runUnderTypes } from '../course/run/plan-run.ts';
import type { ClassSession } from '../model/class-session.ts';

/** The plan of a session, as far as the script cards follow it. */
export interface ScriptPlan {
  readonly name: string;
  readonly blocks: readonly PlanBlock[];
  readonly staff_mode: PacingSnapshot['staff_mode'];
  readonly pacing: Pacing;
}

/** A running session keeps the blocks and adults it started with, whatever was planned since. */
export function scriptPlanOf(
  { club_plan, timeline_run }: Pick<ClassSession, 'club_plan' | 'timeline_run'>,
  config: TypesConfig,
): ScriptPlan | null {
  const parsed = parseStoredPlan(club_plan, config);
  const stored = parsed.ok ? parsed.schedule : null;
  const followed = (timeline_run && runUnderTypes(config, timeline_run).pacing) ?? stored;
  if (!followed) return null;
  const { blocks, staff_mode } = followed;
  const pacing = snapshotPacing({ blocks, staff_mode }, config);
  return pacing && { name: stored?.schedule_name ?? 'Lesson plan', blocks, staff_mode, pacing };
}
