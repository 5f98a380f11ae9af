/*
 * Reads and changes the plan templates and block types kept in a club's config. Reading works on
 * the config it is given. The writes hand a function from old to new config to one shared helper,
 * which applies it to the stored club and skips the write when the same config object comes back.
 */
import { nowIso } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import type { BlockType } from '../../rules/course/plan/block-types/block-type-record.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { mergePlanBlockTypes } from '../../rules/course/plan/plan-file.ts';
import {
  deletePlanTemplate,
  type PlanTemplate,
  readPlanTemplates,
  type SavedTemplate,
  savePlanTemplate,
} from '../../rules/course/plan/plan-templates.ts';
import type { ClubConfig, Cohort } from '../../rules/model/club-config.ts';
import { changeRecord } from '../../store/change-record.ts';
import { getStore } from '../../store/store.ts';

/* The club's plan templates. Each write starts from the club as it is stored, not as it is shown. */

export function clubTemplates(config: ClubConfig): PlanTemplate[] {
  return readPlanTemplates(config.club_schedule_templates, config);
}

/** A refusal writes nothing. */
export async function storeTemplate(
  club: Cohort,
  plan: LessonPlan,
  name: string,
): Promise<SavedTemplate> {
  // Set inside the callback, which has run by the time `changeConfig` resolves.
  let saved!: SavedTemplate;
  await changeConfig(club, config => {
    const made = { template_id: newId(), now: nowIso() };
    saved = savePlanTemplate(config.club_schedule_templates, plan, name, made, config);
    return saved.ok ? { ...config, club_schedule_templates: saved.stored } : config;
  });
  return saved;
}

export function removeTemplate(club: Cohort, templateId: string): Promise<void> {
  return changeConfig(club, config => ({
    ...config,
    club_schedule_templates: deletePlanTemplate(
      config.club_schedule_templates,
      templateId,
      nowIso(),
    ),
  }));
}

/** Takes in the block types that a template or a file brought along. */
export function adoptBlockTypes(club: Cohort, types: readonly BlockType[]): Promise<void> {
  return changeConfig(club, config => {
    const merged = mergePlanBlockTypes(config.club_block_types, types);
    // Nothing to merge, or the same list back, must return `config` itself: a copy would count as
    // a change and be written.
    return !merged || merged === config.club_block_types
      ? config
      : { ...config, club_block_types: merged };
  });
}

/**
 * Falls back to the club passed in when no stored record was there to change, and then stores that
 * one.
 */
async function changeConfig(
  club: Cohort,
  change: (config: ClubConfig) => ClubConfig,
): Promise<void> {
  const changed = (stored: Cohort) => {
    const config = change(stored.config);
    // The same object back means that nothing changed; the comparison with `club` below relies on
    // it too.
    return config === stored.config ? stored : { ...stored, config };
  };
  const store = getStore();
  if (await changeRecord(store, 'cohorts', club.cohort_id, changed)) return;
  const shown = changed(club);
  if (shown !== club) await store.cohorts.put(shown);
}
