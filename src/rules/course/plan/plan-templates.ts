import { isFields } from '../../../base/fields.ts';
import { trimmedTo } from '../../../base/typed-text.ts';
import type { TypesConfig } from './block-types/block-types.ts';
import { type LessonPlan, withPlanVersion } from './lesson-plan.ts';
import { partsWithoutLesson } from './lessons/lesson-entries.ts';
import { parseLessonPlan, parseStoredPlan, usedBlockTypes } from './plan-file.ts';
import { withTemplateEntry } from './stored-templates.ts';

/** A plan that the club saved under a name, without what belongs to one day. Of its lessons, "no lesson" stays. */
export interface PlanTemplate extends Omit<LessonPlan, 'adapt' | 'adults'> {
  readonly template_id: string;
}

export type SavedTemplate =
  | { readonly ok: true; readonly stored: unknown[]; readonly template: PlanTemplate }
  | { readonly ok: false; readonly reason: 'NO_NAME' | 'INVALID' | 'FULL' };

const MAX_TEMPLATES = 30;

/** The readable templates of the club settings. */
export function readPlanTemplates(stored: unknown, config?: TypesConfig): PlanTemplate[] {
  return (Array.isArray(stored) ? stored : []).flatMap((entry: unknown) => {
    if (!isFields(entry) || typeof entry.template_id !== 'string' || entry.deleted_at) return [];
    const parsed = parseStoredPlan(entry, config);
    return parsed.ok ? [templateOf(parsed.schedule, entry.template_id)] : [];
  });
}

/**
 * Saves the plan under a name and gives the club setting as it is to be stored; a template of that
 * name is replaced and keeps its id.
 */
export function savePlanTemplate(
  stored: unknown,
  plan: LessonPlan,
  name: string,
  made: { readonly template_id: string; readonly now: string },
  config?: TypesConfig,
): SavedTemplate {
  const schedule_name = trimmedTo(name, 60);
  if (!schedule_name) return { ok: false, reason: 'NO_NAME' };
  const block_types = usedBlockTypes(plan.blocks, config);
  const ofAnyDay = { ...plan, schedule_name, lesson: null, block_types };
  const parsed = parseLessonPlan(ofAnyDay, config);
  if (!parsed.ok) return { ok: false, reason: 'INVALID' };

  const templates = readPlanTemplates(stored, config);
  const replaced = templates.find(
    template => template.schedule_name.toLowerCase() === schedule_name.toLowerCase(),
  );
  if (!replaced && templates.length >= MAX_TEMPLATES) return { ok: false, reason: 'FULL' };
  const template = templateOf(parsed.schedule, replaced?.template_id ?? made.template_id);
  return { ok: true, stored: withTemplateEntry(stored, template, made.now), template };
}

/** The setting without the template. */
export function deletePlanTemplate(stored: unknown, templateId: string, now: string): unknown[] {
  return withTemplateEntry(stored, { template_id: templateId, deleted_at: now }, now);
}

/** The template's session on the plan's day, with the plan's lesson and as many adults as it has. */
export function applyPlanTemplate(plan: LessonPlan, template: PlanTemplate): LessonPlan {
  const { lesson, start_clock, staff_mode, adapt, adults } = plan;
  const { who, class_blocks, lessons } = template;
  return withPlanVersion({
    schema_version: template.schema_version,
    schedule_name: template.schedule_name,
    lesson,
    start_clock,
    target_total_min: template.target_total_min,
    staff_mode,
    preset_id: template.preset_id,
    blocks: template.blocks,
    ...(adapt && { adapt }),
    ...(adults && { adults }),
    ...(who && { who }),
    ...(class_blocks && { class_blocks }),
    ...(lessons && { lessons }),
  });
}

function templateOf(plan: LessonPlan, template_id: string): PlanTemplate {
  const { adapt: _adapt, adults: _adults, lessons: _lessons, ...kept } = plan;
  const blocks = plan.blocks.map(({ prompt_add: _lines, ...block }) => block);
  const none = partsWithoutLesson(plan.lessons);
  const lessons = Object.keys(none).length > 0 && { lessons: none };
  return { ...withPlanVersion({ ...kept, lesson: null, blocks, ...lessons }), template_id };
}
