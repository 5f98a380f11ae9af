/*
 * Makes the records of weeks 3 and 4 as a chain: checks point at notes, plans at checks, home
 * codes at plans and check-ins at codes, so a step needs the results of earlier ones.
 */
import type { LiveObservation } from '../../../rules/assessment/notes/observations.ts';
import type { SkillCheck } from '../../../rules/assessment/skill/skill-check.ts';
import { demoClassNotes } from './class-notes.ts';
import type { DemoSetting } from './demo-setting.ts';
import { demoCheckIns, demoHomeLinks } from './home-codes.ts';
import { demoNextStepPlans } from './next-step-plans.ts';
import { demoSkillChecks } from './skill-checks.ts';

/** What follows the children between their placements. The order of making decides the ids. */
export function demoRecords(setting: DemoSetting) {
  const notes = demoClassNotes(setting);
  const diagnostics = demoSkillChecks(setting, notes);
  const next_step_plans = demoNextStepPlans(setting, diagnostics);
  const home_links = demoHomeLinks(setting, next_step_plans);
  return {
    diagnostics,
    next_step_plans,
    live_observations: notes.map(note => settled(note, diagnostics)),
    home_links,
    home_sync_reports: demoCheckIns(setting, home_links),
  };
}

/**
 * Links back once the checks exist: a note that a check names becomes DONE and gets the check's
 * id. Others stay as they are, so the week 4 notes of children 7 and 17 remain QUEUED.
 */
function settled(note: LiveObservation, checks: readonly SkillCheck[]): LiveObservation {
  const check = checks.find(({ trigger_observation_id }) => trigger_observation_id === note.id);
  if (!check || note.trigger.type === 'NONE') return note;
  return { ...note, trigger: { ...note.trigger, status: 'DONE', linked_assessment_id: check.id } };
}
