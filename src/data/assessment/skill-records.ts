import { withoutRemovedNotes } from '../../rules/assessment/notes/observations.ts';
import type { NextStepPlan } from '../../rules/assessment/skill/next-step-plans.ts';
import { checksToKnow, plansAboutSounds } from '../../rules/assessment/skill/review-sounds.ts';
import type { Store } from '../../store/store.ts';

/** Everything between placements that is on record of one child, read side by side. */
export async function loadChildSkillRecords(store: Store, clubId: string, studentId: string) {
  const ofChild = { cohort_id: clubId, student_id: studentId };
  const [diagnostics, next_step_plans, notes, home_links, home_sync_reports] = await Promise.all([
    store.diagnostics.query(ofChild),
    store.nextStepPlans.query(ofChild),
    store.liveObservations.query(ofChild),
    store.homeLinks.query(ofChild),
    store.homeSyncReports.query(ofChild),
  ]);
  const live_observations = withoutRemovedNotes(notes);
  return { diagnostics, next_step_plans, live_observations, home_links, home_sync_reports };
}

/** The plans that the warm-up's review sounds come from. A class can run without them. */
export async function loadPlansAboutSounds(clubId: string, store: Store): Promise<NextStepPlan[]> {
  const plans = await store.queryRecords('nextStepPlans', { cohort_id: clubId }).catch(() => []);
  // A large club has thousands of checks after a year, and few of them matter here.
  const checks = await Promise.all(
    checksToKnow(plans).map(id => store.getRecord('diagnostics', id).catch(() => undefined)),
  );
  return plansAboutSounds(
    plans,
    checks.filter(check => check !== undefined),
  );
}

/** The class notes taken in a session. */
export async function loadSessionObservations(store: Store, clubId: string, sessionId: string) {
  return withoutRemovedNotes(
    await store.liveObservations.query({ cohort_id: clubId, session_id: sessionId }),
  );
}
