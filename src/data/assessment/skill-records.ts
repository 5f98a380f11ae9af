import { withoutRemovedNotes } from '../../rules/assessment/notes/observations.ts';
import type { NextStepPlan } from '../../rules/assessment/skill/next-step-plans.ts';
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
export function loadNextStepPlans(clubId: string, store: Store): Promise<NextStepPlan[]> {
  return store.queryRecords('nextStepPlans', { cohort_id: clubId }).catch(() => []);
}

/** The class notes of a club week. */
export async function loadWeekObservations(store: Store, clubId: string, week_number: number) {
  return withoutRemovedNotes(
    await store.liveObservations.query({ week_number, cohort_id: clubId }),
  );
}
