import type { Cohort } from '../../rules/model/club-config.ts';
import { type ScriptPlan, scriptPlanOf } from '../../rules/print/script-plan.ts';
import { getStore } from '../../store/store.ts';

export interface ScriptSession {
  readonly week: number;
  readonly plan: ScriptPlan | null;
}

export async function loadScriptSession(
  club: Cohort | null,
  sessionId: string | null,
): Promise<ScriptSession | null> {
  if (!club || !sessionId) return null;
  const found = await getStore().classSessions.get(sessionId);
  return found ? { week: found.week_number, plan: scriptPlanOf(found, club.config) } : null;
}
