import { messageOf } from '../../../base/message-of.ts';
import { adoptBlockTypes, clubTemplates } from '../../../data/planning/plan-templates.ts';
import { hideStrayBlocks } from '../../../rules/course/plan/classes/stray-blocks.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import { switchPreset } from '../../../rules/course/plan/plan-edits.ts';
import { applyPlanTemplate } from '../../../rules/course/plan/plan-templates.ts';
import { PRESET_IDS } from '../../../rules/course/plan/session-presets.ts';
import { session } from '../../../shell/session/session.ts';
import { finishBeforeLock } from '../../../ui/finish-before-lock.ts';
import { afterPlanWrites, type Planner } from '../planner.ts';

/** Puts a ready-made plan (`preset:<id>`) or one of the club's (`tpl:<id>`) in place of the shown one. */
export function choosePreset(planner: Planner, choice: string): void {
  const preset = PRESET_IDS.find(id => choice === `preset:${id}`);
  const template = clubTemplates(planner.club.config).find(
    ({ template_id }) => choice === `tpl:${template_id}`,
  );
  const before = planner.plan.value;
  const shownChoice = planner.presetChoice.value;
  const isTaken = planner.change(plan => {
    if (preset) return switchPreset(plan, preset);
    return template ? fittedToDay(applyPlanTemplate(plan, template), planner) : plan;
  });
  if (isTaken && before) {
    planner.presetChoice.value = choice;
    const last = planner.replaced.value;
    // Whoever looks at several lengths, one after the other, still goes back to the plan that they had made.
    const first = last?.after === before ? last : { before, choice: shownChoice };
    planner.replaced.value = { ...first, after: planner.plan.value };
  }
  if (template) void finishBeforeLock(adoptTypesOf(template, planner));
}

/** A template or a file, as this day can run it. */
export function fittedToDay(plan: LessonPlan, { day }: Planner): LessonPlan {
  return hideStrayBlocks(plan, day.classes);
}

export function undoPreset(planner: Planner): void {
  const { before, choice } = planner.replaced.value!;
  if (planner.commitPlan(before)) planner.presetChoice.value = choice;
}

/** The plan doesn't wait for this: until the club has a type, its blocks show as cards. */
export async function adoptTypesOf({ block_types }: LessonPlan, planner: Planner): Promise<void> {
  if (!block_types?.length) return;
  try {
    await adoptBlockTypes(planner.club, block_types);
    await session.refreshCohort();
  } catch (error) {
    // The plan's own save would clear the error line.
    await afterPlanWrites();
    planner.fail(messageOf(error));
  }
}
